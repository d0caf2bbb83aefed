/*
 * Tests how areas are joined into ways and how hamsters and boats follow them. The first tests ask
 * the path search and the areas directly. SmallHouse then adds a lobby, a landing and a room
 * behind doors, where hamsters are sent off with MoveToPoint while frames are played and their
 * place, area and arrivals are checked. Many tests stop or redirect a hamster halfway through a
 * walk, a door or a jump, where its real position and its picture differ.
 */
#include <map>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/world/SortingGroup.h"
#include "sim/navigation/AStarPathfinding.h"
#include "sim/navigation/BoatNavigatorController.h"
#include "sim/navigation/DoorController.h"
#include "sim/navigation/HamsterNavigationController.h"
#include "sim/visuals/HamsterController.h"

namespace sim {
namespace {

using engine::Random;
using engine::SceneObject;
using engine::Vec2;
using engine::Vec3;

struct NavigationTest : engine::TestGame {
  // The size is the whole width and height around the center: {10, 2} with {4, 2} reaches from 8
  // to 12 and from 1 to 3.
  Area* MakeArea(const std::string& name, Vec2 center, Vec2 size) {
    auto* area = (new SceneObject(name))->Add<Area>();
    area->Owner()->SetPosition(Vec3(center));
    area->SetSize(size);
    return area;
  }
  // A connection leads one way only, so both directions are needed to come back.
  void Join(Area* a, Area* b) {
    a->Connect(b);
    b->Connect(a);
  }
  // The navigator gets its hamster before the area is set. Whether the place lies in that area is
  // not checked here.
  HamsterNavigationController* MakeHamster(Area* area, Vec2 place) {
    SceneObject* hamster = Instantiate(engine::Assets::Load<SceneObject>("Hamsters/baker"));
    hamster->SetPosition(Vec3(place));
    auto* navigator = hamster->Add<HamsterNavigationController>();
    navigator->Initialize(hamster->Get<HamsterController>());
    navigator->SetCurrentArea(area);
    return navigator;
  }
  // Where the hamster itself stands. Its picture can be elsewhere during a jump.
  static Vec2 Place(const engine::Component* navigator) {
    return navigator->Owner()->Position().XY();
  }
};

TEST_F(NavigationTest, FindsTheShortestWayOverOneWayConnections) {
  Area* a = MakeArea("A", {0, 0}, {1, 1});
  Area* far = MakeArea("Far", {3, 9}, {1, 1});
  Area* up = MakeArea("Up", {3, 1}, {1, 1});
  Area* down = MakeArea("Down", {3, -1}, {1, 1});
  Area* b = MakeArea("B", {6, 0}, {1, 1});
  Area* island = MakeArea("Island", {9, 0}, {1, 1});
  // The ways over Up and Down are equally long, and Up is connected first. The island leads to A
  // but nothing leads to it, so it can't be reached.
  for (Area* way : {far, up, down}) {
    a->Connect(way);
    way->Connect(b);
  }
  island->Connect(a);

  using Path = std::vector<Area*>;
  EXPECT_EQ(AStarPathfinding::FindPath(a, b), (Path{a, up, b}));  // of equals the first
  EXPECT_EQ(AStarPathfinding::FindPath(a, a), Path{a});
  // No way gives an empty path, while a way to the same area holds just that area.
  EXPECT_EQ(AStarPathfinding::FindPath(b, a), Path{});
  EXPECT_EQ(AStarPathfinding::FindPath(a, island), Path{});
  EXPECT_EQ(AStarPathfinding::FindPath(nullptr, a), Path{});
  // The areas are 3 apart across and 1 up: one diagonal step of 1.4 and two straight ones.
  EXPECT_FLOAT_EQ(AStarPathfinding::GetDistance(a, up), 1.4f + 2);
  a->Disconnect(up);
  EXPECT_EQ(AStarPathfinding::FindPath(a, b), (Path{a, down, b}));
}

// 0.3 + 1.1 is less than 1.4 in floats.
TEST_F(NavigationTest, GoesStraightPastWhatLiesOnTheWay) {
  Area* a = MakeArea("A", {0, 0}, {1, 1});
  Area* between = MakeArea("Between", {0, 0.3f}, {1, 1});
  Area* b = MakeArea("B", {0, 1.4f}, {1, 1});
  a->Connect(b);
  a->Connect(between);
  between->Connect(b);
  EXPECT_EQ(AStarPathfinding::FindPath(a, b), (std::vector<Area*>{a, b}));
}

TEST_F(NavigationTest, NearestPositionsStayInTheArea) {
  Area* area = MakeArea("Area", {10, 2}, {4, 2});
  EXPECT_EQ(area->GetNearestPositionTo({0, 2.5f}), (Vec2{8, 2.5f}));
  EXPECT_EQ(area->GetNearestPositionTo({9, 2}), (Vec2{9, 2}));
  for (int i = 0; i < 200; ++i) {
    // The place is random within a spread, so it is tried many times. The spread reaches half a
    // unit to either side and may go further down than up.
    Vec2 p = area->GetNearestPositionTo({10, 2}, {1, 0.5f});
    EXPECT_LE(std::abs(p.x - 10), 0.5f);
    EXPECT_GE(p.y, 1.5f);
    EXPECT_LE(p.y, 2.25f);
    EXPECT_TRUE(area->IsInsideArea(area->GetDispersedPosition()));
  }
}

// A lobby, a landing above it and a room behind a pair of doors.
struct SmallHouse : NavigationTest {
  Area* lobby = MakeArea("Lobby", {0, 0}, {10, 0.4f});
  // The lobby ends at 5, where the hall begins. Their heights differ by just 0.1, which a hamster
  // walks over without a jump.
  Area* hall = MakeArea("Hall", {8, 0.1f}, {6, 0.4f});  // joins the lobby
  Area* landing = MakeArea("Landing", {8, 4}, {6, 0});
  Area* door = MakeArea("Door", {-4, 0.1f}, {0.5f, 0.2f});
  Area* otherDoor = MakeArea("OtherDoor", {-20, 10}, {0.5f, 0.2f});
  Area* room = MakeArea("Room", {-20, 10}, {6, 0.4f});

  SmallHouse() {
    Join(lobby, hall);
    Join(hall, landing);
    Join(lobby, door);
    // The two doors are far apart, but this connection makes them one passage from the lobby to
    // the room.
    Join(door, otherDoor);
    Join(otherDoor, room);
    door->SetIsDoor(true);
    otherDoor->SetIsDoor(true);
  }
};

struct Pace {
  double frame;
  float scale;
  float speed;
};

TEST_F(SmallHouse, WalksStraightToItsGoalAtEveryPace) {
  const Pace kPaces[] = {
      {1.0 / 30, 1, 2.5f}, {1.0 / 120, 1, 2.5f}, {1.0 / 30, 2, 2.5f}, {0.1, 2, 6}, {0.25, 2, 12}};
  // The last pace is the hardest: 12 units a second in frames of a quarter second is 3 units a
  // frame before the scale is applied. The goal must still not be overshot.
  for (const Pace& pace : kPaces) {
    SCOPED_TRACE(pace.frame * 1000);
    engine::Time::SetScale(pace.scale);
    auto* hamster = MakeHamster(lobby, {-3, 0});
    hamster->SetMovementSpeed(pace.speed);
    int arrivals = 0;
    hamster->TargetPointReached.Add(hamster, [&](NavigationControllerBase*) { ++arrivals; });
    hamster->MoveToPoint(hall, true, {9, 0.1f});
    float x = Place(hamster).x;
    for (double time = 0; time < 20 && arrivals == 0; time += pace.frame) {
      Frame(pace.frame);
      // A step back would mean that it ran past a stop and had to turn round.
      EXPECT_GE(Place(hamster).x, x);
      EXPECT_FALSE(hamster->Get<HamsterController>()->IsJumping());
      x = Place(hamster).x;
    }
    EXPECT_EQ(arrivals, 1);
    EXPECT_NEAR(x, 9, 0.101);
    // It keeps the height it started at, although the middle of the hall is at 0.1.
    EXPECT_EQ(Place(hamster).y, 0);
    EXPECT_EQ(hamster->CurrentArea(), hall);
    EXPECT_EQ(hamster->PreviousArea(), lobby);
  }
}

TEST_F(SmallHouse, JumpsToAnotherFloor) {
  auto* hamster = MakeHamster(hall, {9, 0});
  hamster->MoveToPoint(landing);
  Frame();
  EXPECT_EQ(Place(hamster).y, 0);
  // The hamster itself is already on the landing, while its picture is still in the air.
  Play(0.4);
  EXPECT_EQ(Place(hamster).y, 4);
  auto* look = hamster->Get<HamsterController>();
  EXPECT_TRUE(look->IsJumping());
  EXPECT_LT(look->VisualContainer()->Position().y, 4);  // still on its way
  Play(1.5);
  EXPECT_FALSE(look->IsJumping());
  EXPECT_NEAR(look->VisualContainer()->LocalPosition().Length(), 0, 1e-4);
  EXPECT_EQ(hamster->CurrentArea(), landing);
  EXPECT_FALSE(hamster->IsMoving());
}

TEST_F(SmallHouse, GoesThroughDoorsAndBack) {
  auto* hamster = MakeHamster(lobby, {-1, 0});
  hamster->MoveToPoint(room, true, {-18, 10});
  Play(8);
  EXPECT_NEAR(Place(hamster).x, -18, 0.11);
  EXPECT_NEAR(Place(hamster).y, 10, 0.11);
  // The door itself is the goal here, so the next walk starts in the doorway and has to go back
  // through the pair.
  hamster->MoveToPoint(otherDoor);  // stands in the doorway
  Play(3);
  hamster->MoveToPoint(lobby, true, {2, 0});
  Play(8);
  EXPECT_NEAR(Place(hamster).x, 2, 0.11);
  EXPECT_NEAR(Place(hamster).y, 0, 0.11);
}

TEST_F(SmallHouse, OneStoppedBehindADoorStandsBeforeItAgain) {
  auto* hamster = MakeHamster(lobby, {-3, 0});
  hamster->MoveToPoint(room);
  // On its way through the doors a hamster is put far to the right, beyond every area of the
  // house. The loop plays until it is there, for 200 frames at most.
  for (int i = 0; i < 200 && Place(hamster).x < 50; ++i) Frame();
  ASSERT_GT(Place(hamster).x, 50);
  hamster->StopMovement();
  // It comes back to the door it went in by at -4, not to the one at -20.
  EXPECT_NEAR(Place(hamster).x, -4, 0.3);
  hamster->MoveToPoint(lobby, true, {2, 0});
  Play(5);
  EXPECT_NEAR(Place(hamster).x, 2, 0.11);
  EXPECT_NEAR(Place(hamster).y, 0, 0.11);
}

TEST_F(SmallHouse, GoesOnToWhereItIsSentMeanwhile) {
  auto* hamster = MakeHamster(lobby, {0, 0});
  std::vector<float> stops;
  hamster->TargetPointReached.Add(
      hamster, [&](NavigationControllerBase*) { stops.push_back(Place(hamster).x); });
  hamster->MoveToPoint(lobby, true, {2, 0});
  // Sent while still walking, it finishes the first walk before the second, and both arrivals are
  // reported.
  hamster->MoveToPoint(lobby, true, {-2, 0});
  Play(4);
  ASSERT_EQ(stops.size(), 2u);
  EXPECT_NEAR(stops[0], 2, 0.11);
  EXPECT_NEAR(stops[1], -2, 0.11);

  hamster->MoveToPoint(lobby, true, {2, 0});
  hamster->MoveToPoint(hall);
  // Drops the walk under way and the one waiting behind it, and neither is reported as an arrival.
  hamster->StopMovement();
  Play(3);
  EXPECT_EQ(stops.size(), 2u);
  EXPECT_FALSE(hamster->IsMoving());
}

TEST_F(SmallHouse, JumpsBackSmoothly) {
  auto* hamster = MakeHamster(hall, {9, 0});
  auto* look = hamster->Get<HamsterController>();
  hamster->MoveToPoint(landing);
  Play(0.8);
  ASSERT_TRUE(look->IsJumping());
  hamster->StopMovement();
  // The next way must start from the landing, so that it leads back down by a jump while the
  // picture is still on its way up.
  hamster->SetCurrentArea(landing);
  hamster->MoveToPoint(hall);
  float y = look->VisualContainer()->Position().y;
  for (int i = 0; i < 100; ++i) {
    Frame();
    // The floors are almost 4 apart, so a picture that snapped to its new place would move more
    // than 1 in a frame.
    EXPECT_NEAR(look->VisualContainer()->Position().y, y, 1);
    y = look->VisualContainer()->Position().y;
  }
  EXPECT_NEAR(y, 0.1f, 0.2f);
}

// Whoever is turned round on entering an area keeps every stop of the new way.
TEST_F(SmallHouse, CanBeTurnedRoundByAnArea) {
  auto* hamster = MakeHamster(lobby, {4, 0});
  hall->AreaVisited.Add(hamster, [&](NavigationControllerBase* navigator) {
    // Only an arrival from the lobby turns it round. The new way is set from inside the old walk,
    // so what remains of the old one must not disturb it.
    if (navigator->PreviousArea() != lobby) return;
    navigator->StopMovement();
    navigator->MoveToPoint(room);
  });
  hamster->MoveToPoint(landing);
  Play(12);
  EXPECT_EQ(hamster->CurrentArea(), room);
  EXPECT_EQ(hamster->PreviousArea(), otherDoor);
  EXPECT_NEAR(Place(hamster).y, 10, 0.2);
}

TEST_F(SmallHouse, NobodyGetsStuckInALongDay) {
  const Pace kPaces[] = {{1.0 / 30, 1, 2.5f}, {1.0 / 120, 1, 2.5f}, {1.0 / 30, 2, 4}};
  const std::vector<Area*> kGoals = {lobby, hall, landing, room};
  for (const Pace& pace : kPaces) {
    SCOPED_TRACE(pace.frame * 1000);
    engine::Time::SetScale(pace.scale);
    std::map<HamsterNavigationController*, double> walkingSince;
    for (int i = 0; i < 12; ++i) walkingSince[MakeHamster(lobby, {0, 0})] = 0;
    int walks = 0;
    for (double now = 0; now < 120; now += pace.frame) {
      for (auto& [hamster, since] : walkingSince) {
        if (hamster->IsMoving()) {
          // Each walk gets 30 seconds from its own start. Whoever takes longer counts as stuck,
          // and the message tells where.
          ASSERT_LT(now - since, 30) << hamster->CurrentArea()->Name() << " " << Place(hamster).x;
          // Now and then somebody changes its mind.
          if (Random::Value() > 0.001) continue;
          // There is no continue after this, so it gets a new goal at once from wherever it was
          // stopped, even in a jump or between doors.
          hamster->StopMovement();
        } else if (hamster->CurrentArea() != lobby) {
          // One that came to rest outside the lobby must stand in its area or within 0.2 of it.
          EXPECT_LT(Distance(Place(hamster),
                             hamster->CurrentArea()->GetNearestPositionTo(Place(hamster))),
                    0.2f);
        }
        Area* goal = kGoals[static_cast<size_t>(Random::Range(0, 4))];
        hamster->MoveToPoint(goal, Random::Value() > 0.5f, goal->GetDispersedPosition());
        since = now;
        ++walks;
      }
      Frame(pace.frame);
    }
    // Ten walks for each of the twelve, so that a crowd that hardly moved can't pass.
    EXPECT_GT(walks, 12 * 10);
    // The next pace starts with a crowd of its own.
    for (auto& [hamster, since] : walkingSince) Destroy(hamster->Owner());
  }
}

TEST_F(NavigationTest, BoatsGlideToTheirPlace) {
  Area* sea = MakeArea("Sea", {0, 0}, {40, 2});
  auto* boat = (new SceneObject("Boat"))->Add<BoatNavigatorController>();
  boat->SetCurrentArea(sea);
  boat->MoveToPoint(sea, true, {10, 0});
  // After 2 seconds it is under way but not there yet. In the end it lies on its place to within
  // 0.001, closer than the hamsters, which may stop about 0.1 short.
  Play(2);
  EXPECT_GT(Place(boat).x, 0.5f);
  EXPECT_LT(Place(boat).x, 9.5f);
  Play(6);
  EXPECT_NEAR(Place(boat).x, 10, 1e-3);
  EXPECT_FALSE(boat->IsMoving());
}

}  // namespace
}  // namespace sim
