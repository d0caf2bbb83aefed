/*
 * Calls special guests into the inn by name and checks what they pay, take or block. Most amounts
 * are multiples of the tips per minute, which the fixture measures after emptying the purse and
 * furnishing two items. Guests act in their own time, so the tests mostly play frames until a
 * pop-up, a room or the guest itself reaches the expected state.
 */
#include "ScreenGame.h"
#include "inn/economy/TipsCounter.h"
#include "sim/guests/DropsManager.h"
#include "sim/guests/GuestsController.h"
#include "sim/guests/RoomController.h"
#include "sim/queues/QueueSelector.h"
#include "sim/visitors/InnRooms.h"
#include "sim/visitors/SpecialGuestsController.h"

namespace screens {
namespace {

using sim::SpecialGuestHolder;
using sim::SpecialGuestsController;

class VisitorTest : public ScreenGame {
 protected:
  // The order matters: the tips are read after the furnishing that produces them, and the tests
  // count coins from zero.
  VisitorTest() {
    economy->SetSoftCurrency(0);
    economy->SetAdTicket(0);
    // Tips to reckon with.
    for (const char* name : {"Room1", "ReceptionCounter"})
      Item(name)->SetCurrentSkin(Skin(name, 0));
    tips = inn::EconomyManager::TipsPerMinute();
  }
  SpecialGuestHolder* Call(const std::string& kind) {
    auto* guests = hotel->GuestsController();
    auto* data = engine::Assets::Load<inn::SpecialGuestData>("inn/Visitors/" + kind);
    bool isUnwanted = data->UnlockData().InventoryName() == "UnwantedGuests";
    // Unwanted guests and special guests have separate controllers. The cast below relies on both
    // being a SpecialGuestsController.
    sim::IVisitorsController* family =
        isUnwanted ? guests->UnwantedGuests() : guests->SpecialGuests();
    return static_cast<SpecialGuestsController*>(family)->Call(data);
  }
  double Coins() { return economy->SoftCurrency(); }
  static bool Sees(const char* name) { return engine::FindObject(name); }
  // Until it holds, for two minutes at most.
  template <class Condition>
  bool PlayUntil(Condition condition) {
    // When the condition holds, the loop ends and it is evaluated once more for the result. A
    // condition that hits the guest therefore hits once extra, and must still hold then.
    for (int i = 0; i < 6000 && !condition(); ++i) Frame();
    return condition();
  }

  double tips = 0;
};

TEST_F(VisitorTest, TheInvestorPaysEachTapAndDoublesForAnAd) {
  ASSERT_GT(tips, 0);
  for (bool watches : {false, true}) {
    // Without this the second round would start with the coins of the first.
    economy->SetSoftCurrency(0);
    SpecialGuestHolder* guest = Call("Crypto");
    Play(4);
    for (int i = 0; i < 5; ++i) guest->Hit();
    Play(2);
    EXPECT_EQ(Coins(), 5 * tips);
    ASSERT_TRUE(PlayUntil([] { return Sees("CryptoBroDuplicateAdScreen"); }));
    Play(1);
    ExpectFits("CryptoBroDuplicateAdScreen");
    if (watches) {
      Tap("Watch");
    } else {
      Back();
    }
    Play(10);
    // The five taps earned 5 × `tips`. Watching adds twice that, making 15; going back leaves 5.
    EXPECT_EQ(Coins(), (watches ? 15 : 5) * tips);
    EXPECT_TRUE(PlayUntil([guest] { return !guest->Owner()->IsActive(); }));
  }
}

TEST_F(VisitorTest, TheInfluencerPaysOnceHoweverLongTheAdTakes) {
  SpecialGuestHolder* guest = Call("Influencer");
  ASSERT_TRUE(PlayUntil([&] {
    guest->Hit();
    return Sees("InfluencerAdScreen");
  }));
  Play(100);  // longer than it stays
  ExpectFits("InfluencerAdScreen");
  Tap("Watch");
  Play(12);
  EXPECT_EQ(Coins(), 10 * tips);
  EXPECT_TRUE(PlayUntil([&] { return !guest->Owner()->IsActive(); }));
  // Checked again after the guest has left, in case leaving were to pay a second time.
  EXPECT_EQ(Coins(), 10 * tips);
}

TEST_F(VisitorTest, ThoseWhoWaitLeaveWhenTheirOfferIsClosedOrTheirTimeIsUp) {
  for (const char* kind : {"Influencer", "SeedMascot"}) {
    SpecialGuestHolder* guest = Call(kind);
    ASSERT_TRUE(PlayUntil([&] {
      guest->Hit();
      return navigation->IsAnyPopupOpen();
    }));
    Play(1);
    Back();
    Play(1);
    EXPECT_FALSE(navigation->IsAnyPopupOpen());
    EXPECT_TRUE(PlayUntil([&] { return !guest->Owner()->IsActive(); }));
  }
  // This one is never hit, so no offer opens and it must leave by itself within PlayUntil's two
  // minutes. No ad was watched for any of the three, so the coins stay at zero.
  SpecialGuestHolder* ignored = Call("Influencer");
  EXPECT_TRUE(PlayUntil([&] { return !ignored->Owner()->IsActive(); }));
  EXPECT_EQ(Coins(), 0);
}

TEST_F(VisitorTest, TheMascotDancesForCoins) {
  SpecialGuestHolder* guest = Call("SeedMascot");
  ASSERT_TRUE(PlayUntil([&] {
    guest->Hit();
    return Sees("SeedMascotAdScreen");
  }));
  Play(1);
  Tap("Watch");
  Play(20);
  double lying = 0;
  for (auto* coin : engine::FindAll<sim::DroppedCurrency>()) lying += coin->Amount();
  // Each coin is rounded by itself: ten minutes of tips over fifty coins is `tips` / 5 apiece.
  // With tips of 12, that is 2.4, rounded to 2, so 100 lie there and not 120.
  EXPECT_EQ(lying, 50 * std::round(tips / 5)) << "ten minutes of tips in fifty coins";
}

TEST_F(VisitorTest, AThiefGivesBackWhatItTook) {
  sim::RoomController* room = sim::InnRooms().front();
  engine::Vec3 place = room->Owner()->Position();
  for (double amount : {10, 15}) {
    sim::DropsManager::Instance()->DropPayment(amount, place.x, place.y + 1, room->Owner());
  }
  SpecialGuestHolder* guest = Call("Thief");
  ASSERT_TRUE(PlayUntil([&] { return room->CurrentCurrencies() == 0; }));
  EXPECT_EQ(Coins(), 0);
  // Exactly enough hits to drive it off; the extra one below comes after it has gone and must not
  // add to the sum.
  for (int i = 0; i < guest->Special()->HitsToLeave(); ++i) guest->Hit();
  EXPECT_FALSE(guest->Owner()->IsActive());
  guest->Hit();
  Play(2);
  // The two payments make 25. Each half of 12.5 comes out as 12, hence 24.
  EXPECT_EQ(Coins(), 24) << "12.5 twice, rounded";
  EXPECT_EQ(TextOf("TheftInsuranceAdScreen/Panel/Content/Reward/Amount"), "125");
  Tap("Watch");
  Play(12);
  // The 125 from the ad, five times the 25 that was dropped, comes on top of the 24 already
  // returned.
  EXPECT_EQ(Coins(), 24 + 125);
}

TEST_F(VisitorTest, ASnailClosesItsRoomOnlyWhileItSettles) {
  sim::RoomController* room = sim::InnRooms().front();
  SpecialGuestHolder* guest = Call("Snail");
  ASSERT_TRUE(PlayUntil([&] { return guest->Animator() && !room->IsAvailable(); }));
  EXPECT_TRUE(PlayUntil([&] { return room->IsAvailable(); }));
  // The snail still occupies a place although the room is available again; the count falls to 0
  // some time after it is repelled.
  EXPECT_EQ(room->GetCurrentUsedCount(), 1);
  guest->OnRepelled();
  EXPECT_TRUE(PlayUntil([&] { return room->GetCurrentUsedCount() == 0; }));

  guest = Call("Snail");
  ASSERT_TRUE(PlayUntil([&] { return !room->IsAvailable(); }));
  // Repelled while still settling, it must free the room at once: no frame is played before the
  // check.
  guest->OnRepelled();
  EXPECT_TRUE(room->IsAvailable());
}

TEST_F(VisitorTest, ComeOneAtATimeOnceTheyAreKnown) {
  auto* controller =
      static_cast<SpecialGuestsController*>(hotel->GuestsController()->SpecialGuests());
  // Plays in coarse steps of 0.1 to get through a long time quickly. Nobody may come until a guest
  // is unlocked.
  Play(300, 0.1);
  EXPECT_FALSE(controller->CurrentSpecial());
  controller->UnlockRandom();
  bool came = false;
  for (int i = 0; i < 600 && !came; ++i) {
    Play(1, 0.1);
    came = controller->CurrentSpecial();
  }
  EXPECT_TRUE(came);
}

}  // namespace
}  // namespace screens
