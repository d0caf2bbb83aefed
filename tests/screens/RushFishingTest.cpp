/*
 * Starts fishing in slot 1, taps rush on its view and pays in the pop-up, then checks that the
 * slot is hooked and the pop-up gone.
 */
#include "ScreenGame.h"
#include "house_activities/fishing/FishingManager.h"
#include "screens/activities/FishingSlotView.h"

namespace screens {
namespace {

using Status = house_activities::FishingSlot::FishingStatus;

using RushFishingTest = ScreenGame;

TEST_F(RushFishingTest, SellsABiteToTheImpatient) {
  auto* pond = house_activities::FishingManager::Instance();
  pond->StartFishing(1, "NormalGuestsBaker");
  // From a known 100, any lower balance at the end shows that paying took something.
  economy->SetHardCurrency(100);
  auto* seat = engine::FindObject("PondSeat2")->GetInChildren<FishingSlotView>();
  Play(0.5);
  seat->OnRushClicked();
  Play(1);
  ExpectFits("RushFishingScreen(Clone)");
  Tap("Pay");
  Play(1);
  EXPECT_EQ(pond->GetSlot(1)->Status(), Status::Hooked);
  EXPECT_LT(economy->HardCurrency(), 100);
  EXPECT_FALSE(navigation->IsPopupEnabled("RushFishingScreen(Clone)"));
}

}  // namespace
}  // namespace screens
