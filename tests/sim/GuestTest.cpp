/*
 * Plays the life of hotel guests in a small inn: arrival, check-in, room service, the cafe,
 * payment and departure. The fixture counts what the hotel and the event bus report, and Attend
 * stands in for the player by checking guests in and serving the last one who asked. Most tests
 * let guests in, then call HostUntilDeparted, which attends while time passes, and compare the
 * coins earned and the drops left lying. Others leave the player's part undone, restart the game
 * or switch parts of the inn off to see that nobody is stuck or counted twice.
 */
#include <gmock/gmock.h>

#include "SmallInn.h"
#include "inn/economy/MoneyInFlight.h"
#include "sim/guests/WheelController.h"

namespace sim {
namespace {

using Status = NormalGuestHolder::Status;
using testing::ElementsAre;

class Guests : public SmallInn, public engine::Tracked {
 public:
  Guests() {
    Open();
    Prepare();
  }
  // Has to run again after each restart, since the room and the hotel are then new ones. The
  // counters are left as they are, so tests that need them at zero reset them themselves.
  void Prepare() {
    serves = true;
    room = inn->Find("Room");
    hotel->GuestDeparted.Add(this, &Guests::OnDeparted);
    toolkit::EventBus::Instance().SubscribeListener(this, &Guests::OnRequested);
    toolkit::EventBus::Instance().SubscribeListener(this, &Guests::OnCancelled);
  }
  void OnDeparted(inn::CharacterData*) { ++departed; }
  void OnRequested(toolkit::IEventPublisher*, const inn::ServiceRequested& message) {
    ++requests;
    // Only the latest guest to ask is remembered. With serves off the request is counted but
    // forgotten, so turning it on later does not serve that guest.
    if (serves) waiting = message.Guest;
  }
  void OnCancelled(toolkit::IEventPublisher*, const inn::ServiceCancelled&) { ++cancelled; }

  // As a player who misses nothing.
  void Attend() {
    if (inn->Find("Reception/CheckIn")->IsActive()) {
      Find<ReceptionTurnValidator>("Reception")->OnBalloonClicked();
    }
    if (waiting) {
      NormalGuestHolder* guest = waiting;
      // Cleared before the order is filled, so that a new request made during the call is not
      // lost.
      waiting = nullptr;
      guest->FulfillRoomServiceRequest(Content<inn::CharacterData>("Waiter"),
                                       Content<inn::RecipeData>("Soup"));
    }
  }
  // The count is compared with the running total, not with departures since the call. False means
  // the time ran out first.
  bool HostUntilDeparted(int count, double seconds) {
    return PlayUntil(
        [&] {
          Attend();
          return departed >= count;
        },
        seconds);
  }
  // Skips the boat and the reception: the guest starts in the lobby and queues for the single room
  // at once. Visits to other zones are off, so that its stay ends with the room.
  NormalGuestHolder* CheckIn(const std::string& kind) {
    NormalGuestHolder* guest = Arrive(kind, {4, 0}, "Lobby");
    guest->SetShouldVisitOtherZones(false);
    Find<LocationQueue>("Room/Single")->AddToQueue(guest->Navigation());
    return guest;
  }
  double Coins() { return inn::EconomyManager::Instance()->SoftCurrency(); }
  // What a guest of this kind pays for a room, without playing its stay. Gives 0 when the guest
  // drops nothing.
  double Payment(const std::string& kind, int services, int dirt) {
    NormalGuestHolder* guest = Arrive(kind, {10, 0}, "Floor");
    for (int i = 0; i < services; ++i) {
      guest->RequestService();
      guest->FulfillRoomServiceRequest(nullptr, Content<inn::RecipeData>("Soup"));
    }
    if (!guest->DropRoomPayment(room, dirt)) return 0;
    // Takes the last drop in the list for the new one, so it relies on new drops being added at
    // the end.
    auto* coin = static_cast<DroppedCurrency*>(
        DropsManager::Instance()->GetAllDrops("Roompay").back().Get());
    return coin->Amount();
  }

  engine::SceneObject* room;
  engine::Ref<NormalGuestHolder> waiting;
  bool serves = true;
  int departed = 0, requests = 0, cancelled = 0;
};

TEST_F(Guests, ComeByBoatStayPayAndGoHome) {
  for (float scale : {1.0f, 2.0f}) {
    departed = requests = 0;
    // The payment of the first round still lies there in the second, so each round compares with
    // its own start.
    int lying = Lying("Roompay");
    double coins = Coins();
    engine::Time::SetScale(scale);
    hotel->Spawner()->SpawnClient(Kind("Plain"));
    ASSERT_TRUE(HostUntilDeparted(1, 200));
    EXPECT_EQ(requests, 1);
    EXPECT_EQ(Lying("Roompay"), lying + 1);
    EXPECT_EQ(Coins() - coins, 2);  // the tip: half of 5, to even
    EXPECT_EQ(hotel->Spawner()->CurrentGuestsInHotel(), 0);
    // Some more time shows that a guest who left is not reported again.
    Play(5);
    EXPECT_EQ(departed, 1);
  }
  EXPECT_EQ(toolkit::StatisticsController::Instance()->GetStatisticValue("DepartedGuests"), 2);
}

TEST_F(Guests, WithoutThePlayerTheyWait) {
  serves = false;
  for (int i = 0; i < 3; ++i) hotel->Spawner()->SpawnClient();
  // Nobody attends during this time, as Play does not call Attend. Two guests fill the reception
  // and the third waits at the dock.
  Play(60);
  EXPECT_TRUE(inn->Find("Reception/CheckIn")->IsActive());
  EXPECT_EQ(hotel->Reception()->GetCurrentUsedCount(), 2);
  EXPECT_EQ(hotel->Spawner()->DockQueue()->GetCurrentUsedCount(), 1);
  serves = true;
  EXPECT_TRUE(HostUntilDeparted(3, 200));
}

TEST_F(Guests, AreGoneAfterARestartAndWhatTheyPaidStays) {
  // Each time stops the game at another point of the stay. Money still lying there is neither kept
  // nor added to the balance after the restart.
  for (double seconds : {3, 12, 16, 20, 25, 30, 40}) {
    for (int i = 0; i < 3; ++i) hotel->Spawner()->SpawnClient();
    serves = seconds < 25;  // later some wait for their order
    // So many never leave, so this simply hosts for the given time, and the result doesn't matter.
    HostUntilDeparted(1000, seconds);
    double coins = Coins();
    run->Quit();
    StartAgain();
    Open();
    Prepare();
    Play(1);
    EXPECT_EQ(Coins(), coins);
    EXPECT_EQ(hotel->Spawner()->CurrentGuestsInHotel(), 0);
    EXPECT_EQ(Lying("Roompay"), 0);
  }
}

TEST_F(Guests, OrderAsOftenAsTheirKindDoes) {
  for (auto [kind, orders] : {std::pair("Plain", 1), std::pair("Hungry", 3), {"Traveller", 2}}) {
    requests = departed = 0;
    CheckIn(kind);
    ASSERT_TRUE(HostUntilDeparted(1, 100)) << kind;
    EXPECT_EQ(requests, orders) << kind;
  }
}

TEST_F(Guests, GoToTheCafeAfterTheirRoomEatAndPayThere) {
  NormalGuestHolder* guest = CheckIn("Plain");
  // CheckIn has just switched this off, and no time has passed since, so the guest still decides
  // with it on.
  guest->SetShouldVisitOtherZones(true);
  ASSERT_TRUE(PlayUntil(
      [&] {
        Attend();
        return guest->GuestZone() != nullptr;
      },
      60));
  ASSERT_TRUE(HostUntilDeparted(1, 60));
  EXPECT_EQ(Lying("Roompay"), 1);
  ASSERT_EQ(Lying("Cafepay"), 1);
  auto* coin = static_cast<DroppedCurrency*>(DropsManager::Instance()->GetRandomDrop("Cafepay"));
  EXPECT_EQ(coin->Amount(), 5);
}

TEST_F(Guests, ThatAreUpsetLeaveDirtButNoMoney) {
  // The order must stay open, so that the guest is waiting for it when it gets upset and there is
  // a request to cancel.
  serves = false;
  NormalGuestHolder* guest = CheckIn("Plain");
  ASSERT_TRUE(PlayUntil([&] { return guest->ServiceStatus() == Status::WaitingService; }, 10));
  guest->SetUpset();
  EXPECT_EQ(cancelled, 1);
  ASSERT_TRUE(HostUntilDeparted(1, 30));
  EXPECT_EQ(Lying("Roompay"), 0);
  EXPECT_GE(Lying("Roomdirt"), 1);
}

TEST_F(Guests, PayForTheRoomItsServicesAndItsDirt) {
  EXPECT_EQ(Payment("Plain", 0, 0), 10);
  EXPECT_EQ(Payment("Rich", 1, 0), 22);  // 22.5 to even
  EXPECT_EQ(Payment("Plain", 0, 3), 8);  // 8.5 and a bit less
  // Three pieces of dirt take about 1.5 from the price of 10, so twenty would take all of it.
  EXPECT_EQ(Payment("Plain", 0, 20), 0);
}

TEST_F(Guests, EatInRealTimeAndOneOrderOnce) {
  engine::Time::SetScale(2);
  double coins = Coins();
  NormalGuestHolder* guest = Arrive("Generous", {10, 0}, "Floor");
  guest->RequestService();
  // The second call brings the same order again and must not earn a second tip.
  for (int i = 0; i < 2; ++i) {
    guest->FulfillRoomServiceRequest(Content<inn::CharacterData>("Waiter"),
                                     Content<inn::RecipeData>("Soup"));
  }
  EXPECT_EQ(Coins() - coins, 3);
  // Even at double speed the meal ends between 4.9 and 5.1 seconds of play.
  Play(4.9);
  EXPECT_EQ(guest->ServiceStatus(), Status::Eating);
  Play(0.2);
  EXPECT_EQ(guest->ServiceStatus(), Status::None);
}

TEST_F(Guests, AreDroppedFromAWheelThatIsReset) {
  auto* wheels = Content<inn::FurnitureData>("Wheels");
  wheels->SetCurrentSkin(wheels->Skins().front());
  auto* wheel = Find<WheelController>("Room/WheelHolder");
  ASSERT_TRUE(wheel->IsAvailable());
  NormalGuestHolder* guest = nullptr;
  // Not every guest goes to the wheel, so up to twenty are tried. Each try waits until one runs in
  // it or its own guest has left: in the first, with tries at 0, that is one departure.
  for (int tries = 0; tries < 20 && wheel->HamstersCount() == 0; ++tries) {
    guest = CheckIn("Plain");
    PlayUntil(
        [&] {
          Attend();
          return wheel->HamstersCount() > 0 || departed > tries;
        },
        100);
  }
  ASSERT_EQ(wheel->HamstersCount(), 1);
  // The last guest checked in is the one in the wheel. Switching it off must free both the wheel
  // and its place in the room.
  guest->Owner()->SetActive(false);
  Play(0.3);
  EXPECT_EQ(wheel->HamstersCount(), 0);
  EXPECT_EQ(Find<LocationQueue>("Room/Single")->GetCurrentUsedCount(), 0);
}

TEST_F(Guests, DropsArePickedUpWithTheirLikeNearbyAndOnlyOnce) {
  auto* drops = DropsManager::Instance();
  double before = Coins();
  // Picking this one takes the 2 lying one unit away along with it, 1 + 2 = 3. The 4 is too far
  // off, and the 8 belongs to the cafe although it lies at the same point.
  Drop* tapped = drops->DropPayment(1, 0, 0, room);
  drops->DropPayment(2, 1, 0, room);
  drops->DropPayment(4, 9, 0, room);
  drops->DropPayment(8, 0, 0, inn->Find("Cafe"));
  tapped->Pick();
  tapped->Pick();
  EXPECT_EQ(Coins() - before, 3);
  EXPECT_EQ(Lying("Roompay"), 1);
  auto* statistics = toolkit::StatisticsController::Instance();
  // Two drops were collected, and the second Pick added nothing.
  EXPECT_EQ(statistics->GetStatisticValue("CollectGoldDrops"), 2);
  // A stolen drop disappears without paying, so the balance stays at 3 more.
  static_cast<DroppedCurrency*>(drops->GetRandomDrop("Roompay"))->StealDrop();
  EXPECT_EQ(Lying("Roompay"), 0);
  EXPECT_EQ(Coins() - before, 3);
}

TEST_F(Guests, WaitInTheCafeForTheCounterAndCountForItsLimit) {
  auto* cafe = Find<ZoneController>("Cafe");
  auto* counter = Find<LocationQueue>("Cafe/Counter");
  // With the counter off the guests pile up, and all four fill the zone though none has been
  // served.
  counter->Owner()->SetActive(false);  // nobody is served yet
  std::vector<NormalGuestHolder*> guests;
  for (float x : {-3.0f, 2.0f, -2.0f, 3.0f}) {
    guests.push_back(Arrive("Plain", {x, 0}, "CafeFloor"));
    cafe->AddGuestToZoneService(guests.back());
  }
  EXPECT_EQ(counter->GetFirstSpot(), guests[0]->Navigation());
  EXPECT_EQ(cafe->TotalGuests(), 4);
  EXPECT_FALSE(cafe->HasAvailableCapacity());
  counter->Owner()->SetActive(true);
  ASSERT_TRUE(HostUntilDeparted(4, 200));
  EXPECT_EQ(cafe->TotalGuests(), 0);
  EXPECT_GE(Lying("Cafepay"), 1);
  EXPECT_LE(Lying("Cafepay"), 2);  // the zone's limit
}

TEST_F(Guests, AreServedInAZoneThatWasSwitchedOff) {
  auto* cafe = Find<ZoneController>("Cafe");
  // Keeps the guest waiting while the zone is switched off and on, so that the zone has to take up
  // a visit already begun.
  Find<LocationQueue>("Cafe/Counter")->SetIsAvailable(false);
  cafe->AddGuestToZoneService(Arrive("Plain", {0, 0}, "CafeFloor"));
  cafe->SetEnabled(false);
  cafe->SetEnabled(true);
  Find<LocationQueue>("Cafe/Counter")->SetIsAvailable(true);
  EXPECT_TRUE(HostUntilDeparted(1, 60));
}

TEST_F(Guests, FindTheNearestAreaOfAZone) {
  auto* cafe = Find<ZoneController>("Cafe");
  // The cafe's floor now lies one unit above the point. That makes it the nearest of all, but not
  // a candidate for the nearest below.
  inn->Find("CafeFloor")->SetPosition({0, 3});
  EXPECT_EQ(cafe->GetPreciseNearestArea({0, 2}), Find<Area>("CafeFloor"));
  EXPECT_EQ(cafe->GetNearestAreaBelow({0, 2}), Find<Area>("Lobby"));
  EXPECT_EQ(cafe->GetNearestAreaBelow({0, -1}), cafe->MainArea());
}

}  // namespace
}  // namespace sim
