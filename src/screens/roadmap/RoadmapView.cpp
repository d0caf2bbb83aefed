/*
 * Gives the roadmap's advice and decides when the roadmap opens by itself. When enabled,
 * RoadmapView registers finished zones, picks the zone to be unlocked next and, if the controller
 * agrees, starts a flowchart told what is missing; the end of the flowchart highlights that zone.
 * RoadmapStartupTrigger waits at the start until other things have had their turn, then pushes the
 * pop-up if IsDue holds. Both ask RoadmapController, each with its own argument.
 */
#include "screens/roadmap/RoadmapView.h"

#include "flowkit/Flowchart.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/start/Invitation.h"
#include "framework/tools/Tovra.h"
#include "house_activities/RoadmapController.h"
#include "inn/economy/EconomyManager.h"
#include "screens/daily/DailyRewardsView.h"
#include "screens/levelup/PendingLevels.h"
#include "screens/popups/ModalPopUpWithEvents.h"
#include "screens/popups/PopUpUtilities.h"
#include "screens/roadmap/RoadmapZoneView.h"
#include "screens/tutorial/BWTutorialControllerBase.h"
#include "toolkit/core/Extensions.h"
#include "toolkit/screens/HighlightSystem.h"

namespace screens {

using framework::PopupNavigationController;

ENGINE_TYPE(RoadmapView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_zones, _flowchart, _closeButton, _roadmapController);
  ENGINE_METHODS(OnFlowchartFinished);
}

ENGINE_TYPE(RoadmapStartupTrigger) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_roadmapController);
}

engine::Routine RoadmapView::Begin() {
  _targetZone = nullptr;
  for (RoadmapZoneView* entry : _zones) {
    // The first match is kept, but the loop runs on, because the later entries have completions to
    // register too.
    if (!_targetZone && entry->Zone()->IsToBeUnlocked()) _targetZone = entry;
    entry->RegisterCompletion();
  }
  // _isShowingOnboarding is not reset, so one view advises at most once, however often it is
  // enabled.
  if (!_isShowingOnboarding && _targetZone &&
      _roadmapController->ShouldTriggerConstructorDialog(false)) {
    Advise();
  }
  co_await engine::NextFrame();
}

void RoadmapView::Advise() {
  _isShowingOnboarding = true;
  // At once: a game that ends meanwhile must not begin with it again.
  _roadmapController->RegisterLastOpenedDate();
  inn::ZoneData* zone = _targetZone->Zone();
  inn::PurchaseData price = zone->PurchaseData();
  // A price of 500 with a balance of 350 leaves 150 missing. A balance of 600 gives -100, and
  // MissingCoins is then false.
  double missing = price.Price() - inn::EconomyManager::Instance()->Balance(price.CurrencyType());
  _flowchart->SetValue("MissingReputation",
                       zone->UnlockData().Status() == inn::UnlockData::AvailableStatus::Locked);
  _flowchart->SetValue("MissingCoins", missing > 0);
  _flowchart->SetValue("Missing", toolkit::Extensions::DisplayNumber(missing));
  _flowchart->Owner()->SetActive(true);
  PopupNavigationController::SetAllowBackButton(false);
}

void RoadmapView::OnFlowchartFinished() {
  PopupNavigationController::SetAllowBackButton(true);
  if (!_targetZone) return;
  _targetZone->Highlight();
  // The map may always be closed.
  toolkit::HighlightSystem::Instance()->AddToHighlight(
      _closeButton, toolkit::HighlightSystem::HighlightType::Dark);
}

void RoadmapView::OnDestroy() {
  // Covers a view that goes away before the flowchart has ended, which would otherwise leave the
  // back button disabled.
  PopupNavigationController::SetAllowBackButton(true);
}

bool RoadmapStartupTrigger::IsDue(const house_activities::RoadmapController* roadmap) {
  // Once the trigger has decided, _isWaiting is false and so is the answer, which lets those who
  // wait for the roadmap go on.
  auto* trigger = engine::FindFirst<RoadmapStartupTrigger>();
  return roadmap && trigger && trigger->_isWaiting && !framework::HadInvitation() &&
         roadmap->ShouldTriggerConstructorDialog(true);
}

engine::Routine RoadmapStartupTrigger::Begin() {
  co_await engine::EndOfFrame();
  // Rewards of levels that are still owed come first, and the day's gift.
  while (!BWTutorialControllerBase::IsTutorialRegistered("Main") || !PendingLevels::Due().empty() ||
         DailyRewardsView::IsDue() || !PopUpUtilities::CanOpenPopUp(true)) {
    co_await engine::Seconds(1);
  }
  // Asked before _isWaiting is cleared, since IsDue is false without that flag.
  bool isDue = IsDue(_roadmapController);
  _isWaiting = false;
  auto* navigation = framework::Tovra::PopUp();
  if (!navigation || !isDue) co_return;
  if (auto* popUp = navigation->GetPopup<ModalPopUpWithEvents>("RoadmapView")) {
    // Set only when the pop-up was found; from here on it also makes IsDue false.
    framework::HadInvitation() = true;
    popUp->SetonClose({popUp, &framework::NavigationItem::Dismiss});
    navigation->PushNavigationItem(popUp);
  }
}

}  // namespace screens
