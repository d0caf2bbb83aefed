#include "screens/roadmap/RoadmapView.h"

#include "flowkit/Flowchart.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "house_activities/RoadmapController.h"
#include "screens/levelup/PendingLevels.h"
#include "screens/popups/ModalPopUpWithEvents.h"
#include "screens/popups/PopUpUtilities.h"
#include "screens/roadmap/RoadmapZoneView.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

using framework::PopupNavigationController;

ENGINE_TYPE(RoadmapView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_zones, _flowchart, _roadmapController);
  ENGINE_METHODS(OnFlowchartFinished);
}

ENGINE_TYPE(RoadmapStartupTrigger) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_roadmapController);
}

engine::Routine RoadmapView::Begin() {
  _targetZone = nullptr;
  for (RoadmapZoneView* entry : _zones) {
    if (!_targetZone && entry->Zone()->IsToBeUnlocked()) _targetZone = entry;
    entry->RegisterCompletion();
  }
  if (!_isShowingOnboarding && _targetZone &&
      _roadmapController->ShouldTriggerConstructorDialog(false)) {
    _isShowingOnboarding = true;
    _flowchart->SetValue("MissingReputation", _targetZone->Zone()->UnlockData().Status() ==
                                                  inn::UnlockData::AvailableStatus::Locked);
    _flowchart->Owner()->SetActive(true);
    PopupNavigationController::SetAllowBackButton(false);
  }
  co_await engine::NextFrame();
}

void RoadmapView::OnFlowchartFinished() {
  if (_targetZone) _targetZone->Highlight();
}

void RoadmapView::OnDestroy() {
  PopupNavigationController::SetAllowBackButton(true);
  if (_isShowingOnboarding) _roadmapController->RegisterLastOpenedDate();
}

bool RoadmapStartupTrigger::IsDue(const house_activities::RoadmapController* roadmap) {
  return roadmap && engine::FindFirst<RoadmapStartupTrigger>() &&
         roadmap->ShouldTriggerConstructorDialog(true);
}

engine::Routine RoadmapStartupTrigger::Begin() {
  co_await engine::EndOfFrame();
  // Rewards of levels that are still owed come first.
  while (!BWTutorialControllerBase::IsTutorialRegistered("Main") || !PendingLevels::Get().empty() ||
         !PopUpUtilities::CanOpenPopUp(true)) {
    co_await engine::Seconds(1);
  }
  auto* navigation = framework::Tovra::PopUp();
  if (!navigation || !_roadmapController->ShouldTriggerConstructorDialog(true)) co_return;
  if (auto* popUp = navigation->GetPopup<ModalPopUpWithEvents>("RoadmapView")) {
    popUp->SetonClose({navigation, &PopupNavigationController::PopNavigationItem});
    navigation->PushNavigationItem(popUp);
  }
}

}  // namespace screens
