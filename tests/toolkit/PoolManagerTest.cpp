/*
 * Checks how a pool lends copies of one source object under the name "Coin", takes them back
 * through their RecycledObject and lends them again, oldest first. The tests draw on one pool and
 * one source, so what Take returns depends on what was given back earlier in the same test.
 */
#include "toolkit/core/PoolManager.h"

#include "TestGame.h"

namespace toolkit {
namespace {

// Gives itself back when it is hidden, as guests do.
class Ghost : public engine::Component {
 public:
  void OnDisable() override { Get<RecycledObject>()->Recycle(); }
};
ENGINE_TYPE(Ghost) {
  type.Base<engine::Component>();
}

class PoolTest : public engine::TestGame {
 protected:
  PoolManager& pool = *PoolManager::Instance();
  engine::SceneObject* source = new engine::SceneObject("Source");
  engine::SceneObject* Take(engine::SceneObject* parent = nullptr) {
    return pool.GetRecycledObject("Coin", source, parent);
  }
};

TEST_F(PoolTest, TheOldestComesBackUnderItsNewParent) {
  engine::SceneObject* first = Take();
  engine::SceneObject* second = Take();
  EXPECT_EQ(first->Name(), "Coin");
  first->Get<RecycledObject>()->Recycle();
  second->Get<RecycledObject>()->Recycle();
  EXPECT_FALSE(first->IsActive());

  auto* tray = new engine::SceneObject("Tray");
  EXPECT_EQ(Take(tray), first);
  EXPECT_TRUE(first->IsActive());
  EXPECT_EQ(first->Parent(), tray);
  // Destroyed while it waits in the pool, so the next Take has to pass over it.
  engine::Destroy(second);
  EXPECT_NE(Take(), second);
}

TEST_F(PoolTest, AnObjectIsNeverKeptTwice) {
  source->Add<RecycledObject>();
  source->Add<Ghost>();
  engine::SceneObject* ghost = Take();
  // Recycling hides the ghost, and its OnDisable then recycles it again; kept twice, it would come
  // out of both Takes below.
  ghost->Get<RecycledObject>()->Recycle();
  EXPECT_EQ(Take(), ghost);
  EXPECT_NE(Take(), ghost);
}

TEST_F(PoolTest, ATemporaryObjectGoesBackUnlessItIsAlreadyInUseAgain) {
  engine::SceneObject* puff = nullptr;
  auto remember = [&puff](engine::SceneObject* object) { puff = object; };
  pool.SpawnTemporalObject({3, 4}, "Coin", source, 2, remember);
  EXPECT_EQ(puff->Position().x, 3);
  Play(1.9);
  EXPECT_TRUE(puff->IsActive());
  Play(0.2);
  EXPECT_FALSE(puff->IsActive());

  pool.SpawnTemporalObject({0, 0}, "Coin", source, 2, remember);
  // Given back and taken again before its 2 seconds are over, so the old countdown, which ends
  // within Play(3), must not hide it.
  puff->Get<RecycledObject>()->Recycle();
  EXPECT_EQ(Take(), puff);
  Play(3);
  EXPECT_TRUE(puff->IsActive());
}

}  // namespace
}  // namespace toolkit
