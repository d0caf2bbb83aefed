#pragma once

#include <string>

#include "engine/core/Component.h"
#include "inn/messages/GameplayMessages.h"

namespace framework {
class LocalizedTextComponent;
}

// What the player is told of zones.
namespace screens {

class DrawableView;
class ReputationAvailableView;

// Celebrates each new zone.
class ZoneUnlockedWarningListener final : public engine::Component {
 public:
  void OnStart() override;
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(ZoneUnlockedWarningListener);
  void OnZoneUnlocked(toolkit::IEventPublisher*, const inn::ZoneUnlocked& news);
  std::string _defaultWarning = "WarningZoneUnlocked";
};

// On that pop-up. Bind its close button to `OnCloseClicked`: what the zone serves is told next.
class ZoneUnlockedView final : public engine::Component, public toolkit::IEventPublisher {
 public:
  void Initialize(inn::ZoneData* zone);
  void OnCloseClicked();

 private:
  ENGINE_DESCRIBED(ZoneUnlockedView);
  engine::Ref<framework::LocalizedTextComponent> _txtDescription;
  engine::Ref<DrawableView> _drawable;
  engine::Ref<inn::ZoneData> _zone;
};

// Answers a tap on the tab of a locked zone. Its screen stands in it until the start.
class ZoneLockedView final : public engine::Component {
 public:
  static constexpr const char* WarningPopUpName = "WarningZoneLocked";

  void OnGoClicked();

  void OnStart() override;
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(ZoneLockedView);
  void OnZoneLocked(toolkit::IEventPublisher*, const inn::ZoneLockedTriggered& news);

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<framework::LocalizedTextComponent> _description;
  engine::Ref<ReputationAvailableView> _reputationAvailableView;
  inn::ZoneLockedTriggered _args;
};

}  // namespace screens
