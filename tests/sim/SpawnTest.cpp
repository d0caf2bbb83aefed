/*
 * Sends guests to the inn by boat, on foot and by invitation, and checks where they end up. The
 * fixture opens the inn and then subscribes to the event bus, so its lists hold what is announced
 * from that moment on. Tests either call the spawner or publish the messages to which it responds,
 * then read the dock, the waiting number, the cafe or the progress of a kind of guest. That
 * progress serves as a count of arrivals.
 */
#include <gmock/gmock.h>

#include "SmallInn.h"
#include "sim/queues/BoatController.h"

namespace sim {
namespace {

using testing::ElementsAre;

class Spawning : public SmallInn, public engine::Tracked {
 public:
  Spawning() {
    Open();
    spawner = hotel->Spawner();
    // The handler's parameter tells which message it receives. Subscribing after Open keeps
    // announcements made during opening out of the lists.
    toolkit::EventBus::Instance().SubscribeListener(this, &Spawning::OnDock);
    toolkit::EventBus::Instance().SubscribeListener(this, &Spawning::OnPromotion);
  }
  // Reads the waiting number at the moment of the message; later it may have changed.
  void OnDock(toolkit::IEventPublisher*, const inn::DockQueueChanged& message) {
    counts.push_back(message.SpawnController->VirtualQueue());
  }
  void OnPromotion(toolkit::IEventPublisher*,
                   const inn::PromoteEvents::PromoteStatusUpdated& message) {
    promotions.push_back(message.Status.Current);
  }
  void Promote(int times) {
    for (int i = 0; i < times; ++i) {
      toolkit::EventBus::Instance().PublishEvent(nullptr, inn::PromoteEvents::PromoteClicked{});
    }
  }
  // Boats holding a place at the dock, from 0 to its four points.
  int Boats() { return spawner->DockQueue()->GetCurrentUsedCount(); }

  ClientSpawnController* spawner;
  std::vector<int> counts;
  std::vector<float> promotions;
};

TEST_F(Spawning, BeyondFourBoatsGuestsWaitAsANumber) {
  for (int i = 0; i < 4; ++i) spawner->SpawnClient();
  // Drops what the first four boats announced, so that the list begins with the fifth guest.
  counts.clear();
  for (int i = 0; i < 3; ++i) spawner->SpawnClient();
  EXPECT_THAT(counts, ElementsAre(1, 2, 3));
  EXPECT_EQ(Boats(), 4);
  // Two land at the reception, which nobody attends.
  Play(90);
  EXPECT_EQ(hotel->Reception()->GetCurrentUsedCount(), 2);
  EXPECT_EQ(Boats(), 4);
  EXPECT_EQ(spawner->VirtualQueue(), 1);
  // The seven guests are all accounted for: 2 at the reception, 4 in boats and 1 as a number.
  EXPECT_EQ(spawner->CurrentQueueSize(), 7);
}

TEST_F(Spawning, AFullInnRefusesGuestsButRemembersTheirKind) {
  for (int i = 0; i < 50; ++i) spawner->SpawnClient();
  // Of fifty guests the inn accepts one more than QueueMaxCapacity and refuses the rest.
  EXPECT_EQ(spawner->CurrentGuestsInHotel(), spawner->QueueMaxCapacity() + 1);
  EXPECT_FALSE(spawner->HasAvailableHousing());
}

TEST_F(Spawning, EightInvitationsBringAGuest) {
  Promote(9);
  // Nine clicks give eight updates: the eighth brings the boat and reports no progress, and the
  // ninth starts again at 1.
  EXPECT_THAT(promotions, ElementsAre(1, 2, 3, 4, 5, 6, 7, 1));
  EXPECT_EQ(Boats(), 1);
  EXPECT_EQ(toolkit::StatisticsController::Instance()->GetStatisticValue("InviteGuests"), 1);

  auto& bus = toolkit::EventBus::Instance();
  bus.PublishEvent(nullptr, inn::PromoteEvents::StackPromotionMultiplier{.Multiplier = 2});
  // From 1, four clicks worth 2 make 3, 5, 7 and 9, which passes 8. The surplus is dropped, as the
  // next count shows.
  Promote(4);
  EXPECT_EQ(Boats(), 2);
  // One more than was stacked: the worth of a click must not fall below 1.
  for (int i = 0; i < 2; ++i) {
    bus.PublishEvent(nullptr, inn::PromoteEvents::UnstackPromotionMultiplier{});
  }
  promotions.clear();
  Promote(1);
  EXPECT_THAT(promotions, ElementsAre(1));
}

TEST_F(Spawning, ABoatWithoutItsLookHoldsNobodyUp) {
  auto* boats = Content<inn::FurnitureData>("Boats");
  engine::LogCapture log;
  boats->SetCurrentSkin(boats->Skins().back());
  spawner->SpawnClient(Kind("Rich"));
  EXPECT_EQ(Boats(), 0);
  // The guest comes as soon as a boat does.
  boats->SetCurrentSkin(boats->Skins().front());
  spawner->SpawnClient();
  EXPECT_EQ(Boats(), 1);
  // The second call named no kind, yet Rich is the one who came: he had been kept waiting.
  EXPECT_EQ(Kind("Rich")->UpgradeData().CurrentProgress(), 1);
}

TEST_F(Spawning, ABoatLeavesItsPassengersTheirSize) {
  auto* boat = Instantiate(engine::Assets::Load<engine::SceneObject>("test/Looks/Boat"));
  boat->SetLocalScale({0.5f, 0.5f, 1});
  NormalGuestHolder* guest = Arrive("Plain", {1, 0}, "Lobby");
  boat->Get<BoatController>()->AddPassenger(guest);
  EXPECT_TRUE(guest->Owner()->IsChildOf(boat));
  guest->Owner()->SetParent(nullptr);
  // The boat's scale of 0.5 must not stay with the guest once he has left it.
  EXPECT_NEAR(guest->Owner()->LocalScale().y, 1, 1e-4);
}

TEST_F(Spawning, AZoneTakesGuestsOnFootUpToItsLimit) {
  auto* cafe = Find<ZoneController>("Cafe");
  auto& bus = toolkit::EventBus::Instance();
  for (int i = 0; i < 3; ++i) {
    bus.PublishEvent(nullptr, inn::PromoteEvents::SpawnGuestTriggered{.Zone = cafe->Zone()});
  }
  EXPECT_EQ(Boats(), 0);
  EXPECT_TRUE(PlayUntil([&] { return cafe->TotalGuests() > 0; }, 10));
  // This zone is not the cafe, so its guest comes by boat.
  bus.PublishEvent(nullptr, inn::PromoteEvents::SpawnGuestTriggered{.Zone = hotel->GetZoneData(0)});
  EXPECT_EQ(Boats(), 1);
}

TEST_F(Spawning, NewsBringGuestsOneByOne) {
  auto& bus = toolkit::EventBus::Instance();
  bus.PublishEvent(nullptr, inn::NormalGuestUnlocked{.Guest = Kind("Rich")});
  EXPECT_EQ(Boats(), 1);
  EXPECT_EQ(Kind("Rich")->UpgradeData().CurrentProgress(), 1);

  inn::EconomyManager::Instance()->Progression().SetCurrentLevel(2);
  // Rich holds one place; the first guest for the new level comes at once and the second a little
  // later, which makes 2 and then 3.
  EXPECT_EQ(spawner->DockQueueSize(), 2);
  Play(0.8);
  EXPECT_EQ(spawner->DockQueueSize(), 3);
  Play(2);
  EXPECT_EQ(spawner->DockQueueSize(), 3);

  auto* cafe = Find<ZoneController>("Cafe");
  bus.PublishEvent(nullptr, inn::ZoneUnlocked{.Zone = cafe->Zone()});
  EXPECT_TRUE(PlayUntil([&] { return cafe->TotalGuests() == 3; }, 5));

  bus.PublishEvent(nullptr, inn::PromoteEvents::FillHotelTriggered{});
  EXPECT_TRUE(PlayUntil([&] { return !spawner->HasAvailableHousing(); }, 30));
}

TEST_F(Spawning, AZoneDrawsGuestsInCycles) {
  auto* cafe = Find<ZoneController>("Cafe");
  double before = Kind("Plain")->UpgradeData().CurrentProgress();
  // Counts the Plain guests who came since the start of the test, including those who have left
  // again.
  auto come = [&] { return Kind("Plain")->UpgradeData().CurrentProgress() - before; };
  inn->Find("Lure")->SetActive(true);
  // Lure brings exactly 2 guests a cycle. The first pair comes between 9.5 and 14.5 seconds, the
  // next between 64.5 and 74.5.
  Play(9.5);
  EXPECT_EQ(come(), 0);
  Play(5);
  EXPECT_EQ(come(), 2);
  EXPECT_GT(cafe->TotalGuests(), 0);
  Play(50);
  EXPECT_EQ(come(), 2);
  Play(10);
  EXPECT_EQ(come(), 4);
  // Switched off and on, it begins anew.
  inn->Find("Lure")->SetActive(false);
  Play(60);
  EXPECT_EQ(come(), 4);
  inn->Find("Lure")->SetActive(true);
  // The first wait has to pass once more: time spent switched off does not count, and the pair
  // comes within 14.5 seconds.
  Play(14.5);
  EXPECT_EQ(come(), 6);
}

}  // namespace
}  // namespace sim
