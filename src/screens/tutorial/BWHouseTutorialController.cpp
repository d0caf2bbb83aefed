/*
 * Runs the decorating lessons in the house once the player is there and nothing stands in the way.
 * InitializeTutorial waits for the house to be unlocked or for the zone to change, and both ways
 * meet in WaitForHome. That routine either finishes the tutorial at once, for a house furnished
 * otherwise, or clears the room and triggers the first block. After that TriggerNext moves Index
 * on block by block until FinishTutorial.
 */
#include "screens/tutorial/BWHouseTutorialController.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/popups/PopupNavigationController.h"
#include "house_activities/grid/GridEvents.h"
#include "house_activities/grid/GridShapeBuilder.h"
#include "inn/HotelController.h"
#include "screens/popups/PopUpUtilities.h"
#include "screens/tutorial/HouseSteps.h"

namespace screens {

using house_activities::GridShapeBuilder;
using inn::HotelController;

ENGINE_TYPE(BWHouseTutorialController) {
  type.Base<BWTutorialControllerBase>();
  ENGINE_FIELDS(_houseZone);
}

bool BWHouseTutorialController::AllRequestFinished() const {
  // With three blocks, Index 3 means that the last one is done. The saved mark counts as well,
  // since Index starts at 0 again with a new controller.
  return Index >= static_cast<int>(Blocks().size()) || IsFinished();
}

engine::Routine BWHouseTutorialController::InitializeTutorial() {
  inn::UnlockData& house = _houseZone->UnlockData();
  if (!house.IsUnlocked()) {
    house.UnlockStateChanged.Add(this, &BWHouseTutorialController::OnUnlockStateChanged);
    co_return;
  }
  if (IsFinished()) {
    // Registered although it is over, so that those who ask by id get "finished" rather than
    // "unknown".
    RegisterTutorial(this);
    co_return;
  }
  while (!HotelController::IsInstanceAvailable()) co_await engine::NextFrame();
  HotelController::Instance()->CurrentZoneChanged.Add(this,
                                                      &BWHouseTutorialController::OnZoneChanged);
}

void BWHouseTutorialController::OnUnlockStateChanged(inn::UnlockData& house) {
  if (!house.IsUnlocked()) return;
  // Unsubscribes before the routine starts, so a later change of state can't start a second one.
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

bool BWHouseTutorialController::HasFurnished(const GridShapeBuilder& house) const {
  auto steps = Owner()->GetAllInChildren<TSPlaceFurnitureItem>();
  return std::ranges::any_of(house.Furniture(), [&](const auto& item) {
    // One piece that no step puts is enough. An empty house gives false, and so does one that
    // holds just what the steps put there.
    return std::ranges::none_of(steps, [&](auto* step) { return step->Puts(item); });
  });
}

engine::Routine BWHouseTutorialController::WaitForHome() {
  GridShapeBuilder* house = nullptr;
  do {
    co_await engine::NextFrame();
    // Looked up again on each pass, because the house may come into the scene, or be replaced,
    // while this waits.
    house = engine::FindFirst<GridShapeBuilder>();
  } while (!IsAtHome() || !PopUpUtilities::CanOpenPopUp(true) || !house || !house->IsLoaded());
  if (HasFurnished(*house)) {
    // Registered before it is finished, so that listeners to the finished event can already find
    // it by id.
    RegisterTutorial(this);
    FinishTutorial(this);
    co_return;
  }
  // What a lesson that was broken off left behind would stand in the way.
  toolkit::EventBus::Instance().PublishEvent(
      this, house_activities::GridEvents::ClearRoomClicked{.ForceSave = true});
  // Stays off during the lessons, except while a block waits to begin. FinishTutorial turns it on
  // again.
  framework::PopupNavigationController::SetAllowBackButton(false);
  TriggerTutorialStarted();
  RegisterTutorial(this);
  TriggerCurrent();
}

void BWHouseTutorialController::TriggerCurrent() {
  // Also covers a tutorial without blocks, which finishes right away.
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
