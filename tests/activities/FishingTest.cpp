/*
 * Tests the fishing seats of a running inn: waits that go on while the game is closed, rewards,
 * the variety of the catch and damaged saves. The tests drive FishingManager by seat number and
 * read the result from the seat. Time passes by moving the device's clock by hand, so long waits
 * cost no frames.
 */
#include <map>

#include "engine/core/AssetStore.h"
#include "framework/save/SaveManager.h"
#include "house_activities/fishing/FishingManager.h"
#include "inn/InnGame.h"

namespace house_activities {
namespace {

using framework::SaveManager;
using Status = FishingSlot::FishingStatus;

class FishingTest : public inn::InnGame {
 protected:
  // Asked for anew on each call, because StartAgain and Reopen replace the running game.
  FishingManager* Pond() { return FishingManager::Instance(); }
  FishingSlot* Seat(int index) { return Pond()->GetSlot(index); }
  void Wait(double seconds) {
    platform->Manual()->Advance(seconds);
    // A few frames, so that the game can notice the new time.
    Play(0.1);
  }
};

TEST_F(FishingTest, AWaitGoesOnWhileTheGameIsClosed) {
  Pond()->StartFishing(0, "NormalGuestsBaker");
  Pond()->StartFishing(2, "NormalGuestsSailor");
  // The seat is taken already. This call must change neither the guest nor the wait, as the checks
  // on the sailor show.
  Pond()->StartFishing(2, "Somebody");
  EXPECT_EQ(Seat(2)->RemainingSeconds(), Pond()->CalculateDuration(2, 0));
  EXPECT_EQ(Seat(2)->DurationInSeconds(), Pond()->CalculateDuration(2, 0));
  run->Quit();
  // The clock moves on while the game is closed, so the 100 seconds must be counted from what was
  // saved.
  platform->Manual()->Advance(100);
  StartAgain();
  Open();
  EXPECT_EQ(Seat(0)->Status(), Status::Hooked);
  EXPECT_EQ(Seat(0)->GuestID(), "NormalGuestsBaker");
  EXPECT_EQ(Seat(1)->Status(), Status::Empty);
  // The length of this wait is a matter of balancing, so the expected status is derived from it.
  EXPECT_EQ(Seat(2)->Status(),
            Pond()->CalculateDuration(2, 0) > 100 ? Status::Fishing : Status::Hooked);
  Wait(1000);
  EXPECT_EQ(Seat(2)->Status(), Status::Hooked);
  EXPECT_EQ(Seat(2)->GuestID(), "NormalGuestsSailor");
}

TEST_F(FishingTest, NobodyWaitsForAYearThatTheClockHadByMistake) {
  // The wait begins under a clock a year ahead. Once the clock is right again, that start lies in
  // the future, and the fish is expected at once.
  platform->Manual()->SetUtcNow(platform->clock->UtcNow().AddDays(365));
  Pond()->StartFishing(0, "NormalGuestsBaker");
  run->Quit();
  platform->Manual()->SetUtcNow(platform->clock->UtcNow().AddDays(-365));
  StartAgain();
  Open();
  EXPECT_EQ(Seat(0)->Status(), Status::Hooked);
}

TEST_F(FishingTest, ACatchIsPaidOnce) {
  Pond()->PrepareReward(0);
  Pond()->RushFishingSlot(0);
  EXPECT_EQ(Seat(0)->Status(), Status::Empty) << "nobody fishes there";
  Pond()->StartFishing(0, "Guest");
  // A claim before the bite must not clear the seat; the rush after it still finds somebody to
  // hook a fish for.
  Pond()->ClaimFishingReward(0, {});
  Pond()->RushFishingSlot(0);
  ASSERT_EQ(Seat(0)->Status(), Status::Hooked);
  Pond()->PrepareReward(0);
  const inn::RewardData* reward = Seat(0)->Reward();
  ASSERT_TRUE(reward && reward->IsNewFish());
  EXPECT_EQ(reward->UnlockedFish()->Owner()->Name(), "FishingFishMedium") << "as every first fish";
  Pond()->ClaimFishingReward(0, {});
  // The second claim finds nothing to pay, so the count stays at 1.
  Pond()->ClaimFishingReward(0, {});
  EXPECT_EQ(Seat(0)->CurrentFishingCount(), 1);
}

TEST_F(FishingTest, EveryFishBitesSoonerOrLater) {
  std::map<std::string, int> caught;
  for (int i = 0; i < 300; ++i) {
    Pond()->StartFishing(0, "Guest");
    Pond()->RushFishingSlot(0);
    Pond()->PrepareReward(0);
    ++caught[Seat(0)->Reward()->UnlockedFish()->Name()];
    Pond()->ClaimFishingReward(0, {});
  }
  size_t kinds = 0;
  for (const char* size : {"Small", "Medium", "Big"}) {
    kinds += engine::Assets::Load<inn::FurnitureData>(
                 std::string("inn/pond/Furniture/FishingFish") + size)
                 ->Skins()
                 .size();
  }
  // Fewer names than skins would mean that some fish never came in 300 catches.
  EXPECT_EQ(caught.size(), kinds);
}

TEST_F(FishingTest, ADamagedSeatStartsAnew) {
  auto store = [](int seat, const char* text) {
    SaveManager::SetPersistentVariable<std::string>(
        "FishingSystem:FishingSlot" + std::to_string(seat), text);
  };
  store(0, "{\"_status\": 1, ");
  // One record has no count, one has a count that is no number and one fish appears twice. Perch
  // must come out as 3, not as the sum 5.
  store(
      1,
      R"({"_status":2,"_currentFishingCount":4,"_guestId":"A","_unlockedFishesRecord":["Carp","Eel;x","Perch;2","Perch;3"]})");
  Reopen();
  EXPECT_EQ(Seat(0)->Status(), Status::Empty);
  EXPECT_EQ(Seat(1)->Status(), Status::Hooked);
  EXPECT_EQ(Seat(1)->GetFishCount("Perch"), 3);
  EXPECT_EQ(Seat(1)->GetFishCount("Eel"), 0);
}

}  // namespace
}  // namespace house_activities
