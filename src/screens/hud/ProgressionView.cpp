/*
 * Waits until the economy exists and has loaded its reputation, then subscribes to level and
 * progress changes. The wait and the subscriptions begin anew at each enabling. Derived views get
 * their data through OnProgressionUpdated alone.
 */
#include "screens/hud/ProgressionView.h"

#include "inn/economy/EconomyManager.h"
#include "inn/messages/ViewMessages.h"

namespace screens {

using inn::EconomyManager;

ENGINE_TYPE(ProgressionView) {
  type.Base<engine::Component>();
  ENGINE_METHODS(OnOpenStatsClicked);
}

void ProgressionView::OnEnable() {
  StartRoutine(Follow());
}

engine::Routine ProgressionView::Follow() {
  auto isKnown = [] {
    return EconomyManager::IsInstanceAvailable() && EconomyManager::Instance()->ReputationLoaded();
  };
  if (!isKnown()) co_await engine::Until(isKnown);
  inn::ProgressionData& progression = EconomyManager::Instance()->Progression();
  progression.LevelUpdated.Add(WhileEnabled(this), &ProgressionView::OnProgressionUpdated);
  progression.ProgressChanged.Add(WhileEnabled(this), &ProgressionView::OnProgressionUpdated);
  // Fills the view at once; the next change may be long in coming.
  OnProgressionUpdated(progression);
}

void ProgressionView::OnOpenStatsClicked() {
  toolkit::EventBus::Instance().PublishEvent(this, inn::OpenStatsRequested{});
}

}  // namespace screens
