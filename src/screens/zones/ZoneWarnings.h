#pragma once

#include <string>

#include "engine/core/Component.h"
#include "inn/catalog/Capabilities.h"
#include "inn/messages/GameplayMessages.h"

namespace framework {
class LocalizedTextComponent;
class ModalWithClosePopup;
}  // namespace framework
namespace house_activities {
class RoadmapController;
}
namespace inn {
class DailyRewardsManager;
}

// What the player is told of zones.
namespace screens {

class DrawableView;
class IapProductView;
class ReputationAvailableView;

// Tells of each zone that the inn has become known enough for, while it costs less than usual.
class ZoneDiscoveredListener final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ZoneDiscoveredListener);
  engine::Routine Begin();
  void OnStatusChanged(inn::UnlockData& unlock) { Check(unlock, false); }
  void Check(inn::UnlockData& unlock, bool isFromStart);
  engine::Routine OpenLater(inn::ZoneData* zone, bool isFromStart);
  void Open(inn::ZoneData* zone, bool isFromStart);

  engine::Ref<house_activities::RoadmapController> _roadmapController;
  engine::Ref<inn::DailyRewardsManager> _dailyRewards;
  engine::Ref<framework::ModalWithClosePopup> _modal;
};

// On that pop-up. Bind its button to `OnGoClicked`.
class ZoneAvailableView final : public engine::Component {
 public:
  void Initialize(inn::ZoneData* zone);
  void OnGoClicked();

 private:
  ENGINE_DESCRIBED(ZoneAvailableView);
  engine::Ref<DrawableView> _drawable;
  engine::Ref<IapProductView> _iapProduct;
  engine::Ref<inn::ZoneData> _zone;
};

// Celebrates each new zone.
class ZoneUnlockedWarningListener final : public engine::Component {
 public:
  void OnStart() override;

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

 private:
  ENGINE_DESCRIBED(ZoneLockedView);
  void OnZoneLocked(toolkit::IEventPublisher*, const inn::ZoneLockedTriggered& news);

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<framework::LocalizedTextComponent> _description;
  engine::Ref<ReputationAvailableView> _reputationAvailableView;
  inn::ZoneLockedTriggered _args;
};

}  // namespace screens
