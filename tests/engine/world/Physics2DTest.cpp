/*
 * Checks bodies, contacts, collider queries and taps on colliders. The fixture makes coins and a
 * floor, the tests let time pass with Frame or Play, and then they read positions, velocities or a
 * listener's log. Queries need no frame: they have to answer for the colliders' present state
 * right after a change. The second fixture adds a camera with a raycaster, so that a tap goes from
 * a place in the world to the screen and back to a collider.
 */
#include "engine/world/Physics2D.h"

#include <gmock/gmock.h>

#include "TestGame.h"
#include "engine/ui/Pointer.h"
#include "engine/world/Camera.h"
#include "engine/world/Collider2D.h"
#include "engine/world/ColliderRaycaster.h"
#include "engine/world/Rigidbody2D.h"
#include "engine/world/SortingGroup.h"
#include "engine/world/SpriteRenderer.h"

namespace engine {
namespace {

using testing::ElementsAre;
using testing::IsEmpty;

// Keeps a log of contacts, "+" for a beginning and "-" for an end, each with the other collider's
// name. With destroys set, it removes the other object from inside the callback, after its name
// has been noted.
class Listener : public Component, public IContact2D {
 public:
  void OnContactBegin(const Contact2D& contact) override {
    log += "+" + contact.other->Name();
    if (destroys) Destroy(contact.other->Owner());
  }
  void OnContactEnd(const Contact2D& contact) override { log += "-" + contact.other->Name(); }
  std::string log;
  bool destroys = false;
};
ENGINE_TYPE(Listener) {
  type.Base<Component>();
}

class Physics2DTest : public TestGame {
 protected:
  template <class T>
  T* Add(const char* name, Vec3 position, SceneObject* parent = nullptr) {
    auto* object = new SceneObject(name, parent);
    object->SetPosition(position);
    return object->Add<T>();
  }
  Rigidbody2D* AddCoin(Vec3 position) {
    auto* body = Add<Rigidbody2D>("coin", position);
    body->Owner()->Add<CircleCollider2D>();
    return body;
  }
  // Its center is at -1 and its height is 1, so the top is at -0.5. A coin with a radius of 0.5
  // comes to rest at 0.
  BoxCollider2D* AddFloor() {
    auto* floor = Add<BoxCollider2D>("floor", {0, -1});
    floor->SetSize({20, 1});
    return floor;
  }
};

TEST_F(Physics2DTest, CoinsFallOntoTheFloorInScaledTimeAndRest) {
  AddFloor();
  Rigidbody2D* coin = AddCoin({0, 3, 7});
  // With time at a standstill even a whole second of frames must not move the coin.
  Time::SetScale(0);
  Play(1);
  EXPECT_EQ(coin->Owner()->Position(), (Vec3{0, 3, 7}));
  Time::SetScale(1);
  Play(3);
  EXPECT_NEAR(coin->Owner()->Position().y, 0, 0.02f);
  EXPECT_EQ(coin->Owner()->Position().z, 7);
  EXPECT_FALSE(coin->IsAwake());
  // The coin is asleep by now, so setting its position has to wake it. Its depth of 7 is left
  // alone by physics throughout.
  coin->Owner()->SetPosition({0, 2, 7});
  Play(0.1);
  EXPECT_LT(coin->Owner()->Position().y, 2) << "moved by hand it falls again";
}

TEST_F(Physics2DTest, ABodyMovesEvenlyBetweenSteps) {
  Rigidbody2D* coin = AddCoin({});
  auto* collider = coin->Owner()->Get<CircleCollider2D>();
  coin->SetGravityScale(0);
  coin->SetVelocity({1, 0});
  Play(0.1, 0.008);
  for (int i = 0; i < 10; ++i) {
    float before = coin->Owner()->Position().x;
    Frame(0.008);
    // At a speed of 1, each frame of 0.008 has to show a move of 0.008, whether or not a physics
    // step falls into it.
    EXPECT_NEAR(coin->Owner()->Position().x - before, 0.008f, 1e-4f);
    // Queries find the collider at the place that is shown.
    EXPECT_THAT(Physics2D::OverlapPoint(coin->Owner()->Position().XY()), ElementsAre(collider));
  }
}

TEST_F(Physics2DTest, AForceLastsOneStepAndStopDropsIt) {
  Rigidbody2D* coin = AddCoin({});
  coin->SetGravityScale(0);
  coin->AddForce({0, 150});
  // Drops the force that has not been applied yet, so the next frame finds nothing to speed the
  // coin up.
  coin->Stop();
  Frame();
  EXPECT_EQ(coin->Velocity(), Vec2{});
  coin->AddForce({0, 150});
  Play(0.1);
  // Several steps run in this time, but the force counts for one only: 150 times the length of a
  // step, divided by the mass of 1.
  EXPECT_NEAR(coin->Velocity().y, 150 * Time::FixedDelta(), 1e-3f) << "its mass is 1";
  // An impulse changes the velocity at once, without waiting for a step.
  coin->AddImpulse({2, 0});
  EXPECT_NEAR(coin->Velocity().x, 2, 1e-3f);
}

TEST_F(Physics2DTest, AReusedBodyStartsAtRestWithWhatItWasTold) {
  Rigidbody2D* coin = AddCoin({});
  coin->SetVelocity({5, 5});
  coin->Owner()->SetActive(false);
  coin->Owner()->SetActive(true);
  EXPECT_EQ(coin->Velocity(), Vec2{});
  coin->Owner()->SetActive(false);
  // Set while the object is inactive, this velocity is kept for the next start, unlike the one
  // left over from its earlier life.
  coin->SetVelocity({1, 0});
  coin->Owner()->SetActive(true);
  EXPECT_EQ(coin->Velocity(), (Vec2{1, 0}));
}

TEST_F(Physics2DTest, ContactsAreToldOnceToBothSides) {
  BoxCollider2D* floor = AddFloor();
  // As a trigger the floor tells of contacts but does not hold the coin, which falls through. So
  // both sides see one beginning and one end.
  floor->SetTrigger(true);
  auto* below = floor->Owner()->Add<Listener>();
  Rigidbody2D* coin = AddCoin({0, 1});
  auto* above = coin->Owner()->Add<Listener>();
  Play(2);
  EXPECT_EQ(below->log, "+coin-coin");
  EXPECT_EQ(above->log, "+floor-floor");
  below->destroys = true;
  // Takes away the speed of the long fall before the coin is put into the floor.
  coin->Stop();
  coin->Owner()->SetPosition({0, -1});
  Play(0.1);
  // The coin was destroyed within the contact's beginning, and no end is told for it. Only the
  // floor's log is read, since the coin's listener went with it.
  EXPECT_EQ(below->log, "+coin-coin+coin");
}

TEST_F(Physics2DTest, CollidersFollowTheirObjectsSizeAndPlace) {
  auto* box = Add<BoxCollider2D>("box", {10, 0});
  box->SetOffset({1, 0});
  // The mirrored scale also turns the offset around: the center is at 10 - 2 = 8 and the box
  // covers 7 to 9. The object's own place at 10 lies outside.
  box->Owner()->SetLocalScale({-2, 2, 1});
  EXPECT_THAT(Physics2D::OverlapPoint({7.1f, 0.9f}), ElementsAre(box));
  EXPECT_THAT(Physics2D::OverlapPoint({10, 0}), IsEmpty());
  box->Owner()->SetPosition({0, 0});
  box->Owner()->SetLocalScale({1, 1, 1});
  EXPECT_THAT(Physics2D::OverlapPoint({1, 0}), ElementsAre(box));
  box->Owner()->SetLayer(2);
  // Now the box covers 0.5 to 1.5. A circle around 2 touches it with a radius of 0.6, reaching to
  // 1.4, but not with 0.4.
  EXPECT_THAT(Physics2D::OverlapCircle({2, 0}, 0.6f, {1u << 2}), ElementsAre(box));
  EXPECT_THAT(Physics2D::OverlapCircle({2, 0}, 0.4f), IsEmpty());
  // The area overlaps the box, but the mask asks for layer 1 and the box is on layer 2.
  EXPECT_THAT(Physics2D::OverlapBox({0, 0, 1, 1}, {1u << 1}), IsEmpty());
  box->SetEnabled(false);
  EXPECT_THAT(Physics2D::OverlapPoint({1, 0}), IsEmpty());
}

TEST_F(Physics2DTest, PolygonsMayBeHollowAndDegenerate) {
  auto* bowl = Add<PolygonCollider2D>("bowl", {});
  // A U shape: two walls one unit wide, joined by a floor one unit high. The point between the
  // walls is not inside, although a hull around all points would contain it.
  bowl->SetPoints({{0, 0}, {0, 3}, {1, 3}, {1, 1}, {2, 1}, {2, 3}, {3, 3}, {3, 0}});
  EXPECT_THAT(Physics2D::OverlapPoint({0.5f, 2}), ElementsAre(bowl));
  EXPECT_THAT(Physics2D::OverlapPoint({2.5f, 2}), ElementsAre(bowl));
  EXPECT_THAT(Physics2D::OverlapPoint({1.5f, 2}), IsEmpty());
  // All points lie on one line, so there is no area to hit. A scale of zero below has to be borne
  // as well.
  bowl->SetPoints({{0, 0}, {1, 1}, {2, 2}, {0, 0}});
  EXPECT_THAT(Physics2D::OverlapPoint({1, 1}), IsEmpty());
  bowl->Owner()->SetLocalScale({0, 0, 0});
  EXPECT_THAT(Physics2D::OverlapPoint({0, 0}), IsEmpty());
}

class Tapped : public Component, public IPointerClick {
 public:
  void OnPointerClick(PointerEvent&) override { ++taps; }
  int taps = 0;
};
ENGINE_TYPE(Tapped) {
  type.Base<Component>();
}

class TouchTest : public Physics2DTest {
 protected:
  TouchTest() {
    Screen::SetSize(100, 100);
    camera->Owner()->Add<ColliderRaycaster>();
  }
  BoxCollider2D* AddBox(const char* name, int order, Vec3 position, SceneObject* parent = nullptr) {
    auto* box = Add<BoxCollider2D>(name, position, parent);
    box->Owner()->Add<SpriteRenderer>()->SetSortingOrder(order);
    return box;
  }
  // Lists what is hit from front to back, with a space after each name, including the last.
  std::string NamesAt(Vec3 world) {
    std::string names;
    for (const PointerHit& hit : Pointer::CastAll(camera->WorldToScreen(world).XY())) {
      names += hit.object->Name() + " ";
    }
    return names;
  }

  Camera* camera = Add<Camera>("camera", {0, 0, -10});
};

TEST_F(TouchTest, WhatIsDrawnInFrontIsHitFirst) {
  AddBox("back", 1, {});
  AddBox("front", 5, {});
  auto* group = Add<SortingGroup>("group", {});
  group->SetSortingOrder(3);
  AddBox("upper", 9, {}, group->Owner());
  AddBox("lower", 8, {0, 0, -1}, group->Owner());
  // The group as a whole stands at 3, between 5 and 1. The orders 9 and 8 count only within it,
  // and there they come before distance, though "lower" is nearer.
  EXPECT_EQ(NamesAt({}), "front upper lower back ");
  group->Owner()->SetLayer(1);
  camera->SetCullingMask({1u << 1});
  // The group's layer does not pass to its boxes, so a camera that shows layer 1 alone hits none
  // of them.
  EXPECT_EQ(NamesAt({}), "");
}

TEST_F(TouchTest, EachColliderIsHitWhereItIsSeen) {
  AddBox("far", 0, {4, 0, 30});
  EXPECT_EQ(NamesAt({4, 0, 30}), "far ");
  // Seen from -10, the box is 4 aside at a distance of 40, while this point is 4 aside at 10. The
  // two lie at different places on the screen, so the tap misses.
  EXPECT_EQ(NamesAt({4, 0, 0}), "");
}

TEST_F(TouchTest, AFallingCoinTakesTheTap) {
  Rigidbody2D* coin = AddCoin({0, 2});
  auto* tapped = coin->Owner()->Add<Tapped>();
  Play(0.5);
  Pointer::Tap(camera->WorldToScreen(coin->Owner()->Position()).XY());
  EXPECT_EQ(tapped->taps, 1);
  // The coin has left the place where it started, so the count stays at 1.
  Pointer::Tap(camera->WorldToScreen({0, 2}).XY());
  EXPECT_EQ(tapped->taps, 1);
}

}  // namespace
}  // namespace engine
