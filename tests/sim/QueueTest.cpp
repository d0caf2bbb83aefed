/*
 * Plays guests through the queues of the small inn and checks the spots, counts and announcements
 * that result. The fixture opens the inn and listens to the queue called Line, so its handler
 * gathers every size announced while a test adds guests and lets time pass. Later tests turn to
 * the queues of the room and to the selectors that choose among them. Time moves only through Play
 * and PlayUntil, so a result is waited for and not expected at once.
 */
#include <gmock/gmock.h>

#include "SmallInn.h"

namespace sim {
namespace {

using testing::ElementsAre;

class Queue : public SmallInn, public engine::Tracked {
 public:
  Queue() {
    // Open comes first because Find searches the scene that it creates.
    Open();
    line = Find<LocationQueue>("Line");
    line->QueueChanged.Add(this, &Queue::OnChanged);
  }
  void OnChanged(int size) { sizes.push_back(size); }
  NormalGuestHolder* Join(float x) {
    NormalGuestHolder* guest = Arrive("Plain", {x, 0}, "Lobby");
    line->AddToQueue(guest->Navigation());
    return guest;
  }

  LocationQueue* line;
  std::vector<int> sizes;
};

TEST_F(Queue, EverybodyMovesUpWhenTheHeadHasLeft) {
  NormalGuestHolder* first = Join(0);
  NormalGuestHolder* second = Join(-2);
  Join(-4);
  // The three points of Line are taken, so a fourth guest is refused and no size is announced for
  // him.
  EXPECT_FALSE(line->AddToQueue(Arrive("Plain", {0, 0}, "Lobby")->Navigation()));
  ASSERT_TRUE(PlayUntil([&] { return line->GetFirstSpot() != first->Navigation(); }, 5));
  EXPECT_EQ(line->GetFirstSpot(), second->Navigation());
  // Spots count from 0: with two guests moved up to 0 and 1, the last of the three is free.
  EXPECT_EQ(line->GetEmptySpot(), 2);
  EXPECT_THAT(sizes, ElementsAre(1, 2, 3, 2));
  ASSERT_TRUE(PlayUntil([&] { return line->GetCurrentUsedCount() == 0; }, 20));
  Join(1);
  EXPECT_TRUE(PlayUntil([&] { return line->GetCurrentUsedCount() == 0; }, 5));
}

TEST_F(Queue, AClosedQueueServesThoseInItAndTakesNoOthers) {
  Join(0);
  line->SetIsAvailable(false);
  EXPECT_EQ(line->GetMaxCapacity() + line->GetAvailableCapacity(), 0);
  EXPECT_FALSE(line->HasCapacity());
  EXPECT_EQ(line->GetCurrentUsedCount(), 1);
  EXPECT_TRUE(PlayUntil([&] { return line->GetCurrentUsedCount() == 0; }, 5));
}

TEST_F(Queue, WhoStandsAtTheSpotAlreadyOrders) {
  NormalGuestHolder* guest = Arrive("Plain", {10, 0}, "Floor");
  ASSERT_TRUE(Find<LocationQueue>("Room/Single")->AddToQueue(guest->Navigation()));
  EXPECT_TRUE(PlayUntil(
      [&] { return guest->ServiceStatus() == NormalGuestHolder::Status::WaitingService; }, 10));
}

TEST_F(Queue, HiddenOnesAreRefusedOrLetGo) {
  NormalGuestHolder* guest = Join(0);
  guest->Owner()->SetActive(false);
  EXPECT_TRUE(PlayUntil([&] { return line->GetCurrentUsedCount() == 0; }, 3));
  engine::LogCapture log;
  EXPECT_FALSE(line->AddToQueue(guest->Navigation()));
  EXPECT_TRUE(log.Has(engine::LogLevel::Error, "Trying to add a disabled object to queue"));
}

TEST_F(Queue, GoesOnAfterBeingSwitchedOff) {
  Join(0);
  Join(-2);
  // Half a second is too short for the head to finish, so both are still in line when it is
  // switched off.
  Play(0.5);
  line->Owner()->SetActive(false);
  Play(3);
  EXPECT_EQ(line->GetCurrentUsedCount(), 2);
  line->Owner()->SetActive(true);
  EXPECT_TRUE(PlayUntil([&] { return line->GetCurrentUsedCount() == 0; }, 10));
}

TEST_F(Queue, ASelectorChoosesAmongMembersWithRoom) {
  auto* room = Find<QueueSelector>("Room");
  auto* left = Find<LocationQueue>("Room/Left");
  auto* right = Find<LocationQueue>("Room/Right");
  Find<LocationQueue>("Room/Single")->SetIsAvailable(false);
  left->SetIsAvailable(false);
  right->SetIsAvailable(true);
  // Ten draws, because a single one could hit the open member by luck.
  for (int i = 0; i < 10; ++i) EXPECT_EQ(room->GetRandomLocationQueue(), right);
  room->SetIsAvailable(false);
  EXPECT_FALSE(room->HasCapacity());
  EXPECT_EQ(room->GetMaxCapacity(), 0);
  // Closing the selector leaves its members as they were, so the open one is still found.
  EXPECT_EQ(room->GetLocationQueue(), right);
  right->SetIsAvailable(false);
  EXPECT_EQ(room->GetRandomLocationQueue(), nullptr);
}

TEST_F(Queue, ARoomOffersTwoPlacesFromLevelOne) {
  auto* rooms = Find<QueueSelector>("Rooms");
  auto* bed = Content<inn::FurnitureData>("Room");
  EXPECT_EQ(rooms->GetAvailableCapacity(), 1);
  EXPECT_FALSE(inn->Find("Room/Planks")->IsActiveSelf());
  // Wearing the second skin reaches the 2 in requiredSkinsToLevelUp; Left and Right then replace
  // Single, and 1 place becomes 2.
  bed->SetCurrentSkin(bed->Skins().back());
  EXPECT_EQ(bed->CurrentLevel(), 1);
  EXPECT_EQ(rooms->GetAvailableCapacity(), 2);
  Find<RoomController>("Room")->Lock();
  EXPECT_EQ(rooms->GetAvailableCapacity(), 0);
  EXPECT_TRUE(inn->Find("Room/Planks")->IsActiveSelf());
}

}  // namespace
}  // namespace sim
