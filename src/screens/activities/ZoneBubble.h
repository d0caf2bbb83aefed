#pragma once

#include "engine/core/Component.h"
#include "house_activities/fishing/FishingSlot.h"
#include "house_activities/minigames/MiniGameMessages.h"

namespace inn {
class ZoneData;
}
namespace toolkit {
class TweenUtilities;
}

namespace screens {

// A bubble on the home screen that calls the player to another zone, and leads there.
class ZoneBubble : public engine::Component {
 public:
  void OnNotificationClicked();

  void OnCreate() override;
  void OnEnable() override;

 protected:
  ENGINE_DESCRIBED(ZoneBubble);
  // The zone to call to now, or none.
  virtual inn::ZoneData* FindZone() const = 0;
  // To what may change the answer, while enabled.
  virtual void Subscribe() = 0;
  void CheckNotificationStatus();

 private:
  engine::Routine SubscribeAndInitialize();
  engine::Routine HideCoroutine();
  void ShowNotification();
  void HideNotification();

  engine::Ref<toolkit::TweenUtilities> _notificationTween;
  engine::Ref<engine::SceneObject> _notificationContainer;
  engine::Ref<inn::ZoneData> _targetZone;
  bool _isShowing = false;
};

// Another zone has a mini-game ready.
class MiniGameNotification : public ZoneBubble {
 protected:
  inn::ZoneData* FindZone() const override;
  void Subscribe() override;

 private:
  void OnGameAvailable(toolkit::IEventPublisher*,
                       const house_activities::MiniGameAvailableTriggered&) {
    CheckNotificationStatus();
  }
  void OnGameExpired(toolkit::IEventPublisher*, const house_activities::MiniGameExpired&) {
    CheckNotificationStatus();
  }
};

// A fish has bitten at the pond.
class FishingHomeNotification : public ZoneBubble {
 protected:
  inn::ZoneData* FindZone() const override;
  void Subscribe() override;

 private:
  ENGINE_DESCRIBED(FishingHomeNotification);
  void OnFishingChanged(toolkit::IEventPublisher*, const house_activities::FishingCompleted&) {
    CheckNotificationStatus();
  }

  engine::Ref<inn::ZoneData> _zoneTarget;
};

}  // namespace screens
