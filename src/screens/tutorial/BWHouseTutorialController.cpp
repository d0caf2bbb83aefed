#include "screens/tutorial/BWHouseTutorialController.h"

#include "engine/platform/Log.h"
#include "framework/popups/PopupNavigationController.h"
#include "house_activities/grid/GridEvents.h"
#include "inn/HotelController.h"
#include "screens/popups/PopUpUtilities.h"

namespace screens {

using inn::HotelController;

ENGINE_TYPE(BWHouseTutorialController) {
  type.Base<BWTutorialControllerBase>();
  ENGINE_FIELDS(_houseZone);
}

bool BWHouseTutorialController::AllRequestFinished() const {
  return Index >= static_cast<int>(Blocks().size()) || IsFinished();
}

engine::Routine BWHouseTutorialController::InitializeTutorial() {
  inn::UnlockData& house = _houseZone->UnlockData();
  if (!house.IsUnlocked()) {
    house.UnlockStateChanged.Add(this, &BWHouseTutorialController::OnUnlockStateChanged);
    co_return;
  }
  if (IsFinished()) {
    RegisterTutorial(this);
    co_return;
  }
  while (!HotelController::IsInstanceAvailable()) co_await engine::NextFrame();
  HotelController::Instance()->CurrentZoneChanged.Add(this,
                                                      &BWHouseTutorialController::OnZoneChanged);
}

void BWHouseTutorialController::OnUnlockStateChanged(inn::UnlockData& house) {
  if (!house.IsUnlocked()) return;
  house.UnlockStateChanged.Remove(this, &BWHouseTutorialController::OnUnlockStateChanged);
  StartRoutine(WaitForHome());
}

bool BWHouseTutorialController::IsAtHome() const {
  return HotelController::Instance()->CurrentZone() == _houseZone;
}

void BWHouseTutorialController::OnZoneChanged() {
  if (!IsAtHome()) return;
  HotelController::Instance()->CurrentZoneChanged.Remove(this,
                                                         &BWHouseTutorialController::OnZoneChanged);
  StartRoutine(WaitForHome());
}

engine::Routine BWHouseTutorialController::WaitForHome() {
  do {
    co_await engine::NextFrame();
  } while (!IsAtHome() || !PopUpUtilities::CanOpenPopUp(true));
  // What a lesson that was broken off left behind would stand in the way.
  toolkit::EventBus::Instance().PublishEvent(
      this, house_activities::GridEvents::ClearRoomClicked{.ForceSave = true});
  framework::PopupNavigationController::SetAllowBackButton(false);
  TriggerTutorialStarted();
  RegisterTutorial(this);
  TriggerCurrent();
}

void BWHouseTutorialController::TriggerCurrent() {
  if (AllRequestFinished()) return FinishTutorial(this);
  BWTutorialBlock* block = Blocks()[static_cast<size_t>(Index)].Memory();
  engine::Log::Info("Tutorial trigger " + block->BlockKey());
  block->OnTrigger();
}

void BWHouseTutorialController::TriggerNext() {
  ++Index;
  TriggerCurrent();
}

}  // namespace screens
