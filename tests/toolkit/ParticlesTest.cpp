/*
 * Follows particles from spawn to landing or loss by the callbacks they cause. The fixture writes
 * two templates, builds the scene from them and takes the controller out of it, so that the scene
 * and the controller can be hidden or destroyed separately. Each callback adds one letter to a
 * shared log: s for a spawn, i for an arrival within a bunch, E for the end and x for a loss.
 * Tests advance time and then compare or count the letters. The rule behind many of them is that a
 * particle is reported exactly once, as arrived or as lost.
 */
#include "engine/core/AssetStore.h"
#include "engine/ui/InterfaceTest.h"
#include "toolkit/core/RecycledObject.h"
#include "toolkit/tweens/CurvedAnimation.h"
#include "toolkit/tweens/ParticleController.h"

namespace toolkit {
namespace {

using engine::Destroy;
using engine::SceneObject;

class ParticlesTest : public engine::InterfaceTest {
 protected:
  ParticlesTest() {
    engine::WriteFile(folder.path + "/templates/Sky.json", R"({"Rect": {"anchor": "stretch"},
      "children": [
        {"name": "Flights", "Rect": {"anchor": "stretch"}},
        {"name": "Counter", "Rect": {"position": [100, 300]}},
        {"name": "Controller", "ParticleController": {"CanvasRect": "Flights",
          "particleTemplate": "@Spark", "ParticleTargets": ["Counter", "Counter"]}}]})");
    engine::WriteFile(folder.path + "/templates/Spark.json",
                      R"({"Rect": {}, "Picture": {}, "CurvedAnimation": {}})");
    // The root must point to the folder before loading, as both templates exist only there.
    engine::Assets::SetRoot(folder.path);
    sky = engine::Instantiate(engine::Assets::Load<SceneObject>("Sky"), canvas);
    controller = sky->GetInChildren<ParticleController>();
    // Outlives the canvas in these tests.
    controller->Owner()->SetParent(nullptr);
  }
  ~ParticlesTest() override { engine::Assets::SetRoot(_rootBefore); }

  ParticleController::Callback Log(char what) {
    return [this, what] { log += what; };
  }
  ParticleController::Bunch Seven() {
    return {.steps = 7,
            .delay = 0.1f,
            .endCallback = Log('E'),
            .intervalCallback = Log('i'),
            .spawnCallback = Log('s'),
            .lostCallback = Log('x')};
  }
  size_t Count(char what) const { return static_cast<size_t>(std::ranges::count(log, what)); }

  SceneObject* sky;
  ParticleController* controller;
  std::string log;
  std::string _rootBefore = engine::Assets::Root();
};

TEST_F(ParticlesTest, AParticleFliesToItsTargetAndIsUsedAgain) {
  auto flight =
      controller->SpawnParticle({50, 50}, ParticleController::coins, nullptr, Log('E'), Log('x'));
  EXPECT_EQ(controller->ParticlesLeft(flight), 1);
  SceneObject* particle = sky->Find("Flights")->Child(0);
  Play(0.4);
  EXPECT_EQ(log, "");
  // The flight is still on at 0.4 seconds and has ended by 0.54.
  Play(0.14);
  EXPECT_EQ(log, "E");
  EXPECT_LT(Distance(particle->Position(), sky->Find("Counter")->Position()), 1);
  EXPECT_EQ(controller->ParticlesLeft(flight), 0);
  Play(0.1);
  EXPECT_FALSE(particle->IsActive());
  controller->SpawnParticle({50, 50}, ParticleController::gems, nullptr);
  EXPECT_TRUE(particle->IsActive());
  Play(1);
  EXPECT_EQ(log, "E");
  // The second flight took the particle that had been switched off, so there is still only one
  // child.
  EXPECT_EQ(sky->Find("Flights")->ChildCount(), 1);
}

TEST_F(ParticlesTest, AParticleMovesInEveryFrameAndArrivesInTime) {
  controller->SpawnParticle({50, 50}, ParticleController::coins, nullptr, Log('E'));
  SceneObject* particle = sky->Find("Flights")->Child(0);
  float height = particle->Position().y;
  // Half a second in steps of 0.01: the particle must rise in every single frame and not have
  // landed by the end. The 0.04 seconds that follow must bring it in.
  for (int i = 0; i < 50; ++i) {
    Frame(0.01);
    EXPECT_GT(particle->Position().y, height) << i;
    height = particle->Position().y;
  }
  EXPECT_EQ(log, "");
  Play(0.04, 0.01);
  EXPECT_EQ(log, "E");
}

TEST_F(ParticlesTest, ABunchTellsOfEachOfItsParticles) {
  auto flight = controller->SpawnBunch(Seven(), ParticleController::coins);
  EXPECT_EQ(log, "s");
  Play(0.25);
  // With a delay of 0.1, spawns fall at 0, 0.1 and 0.2 seconds. The four still to come already
  // count as left.
  EXPECT_EQ(log, "sss");
  EXPECT_EQ(controller->ParticlesLeft(flight), 7);
  Play(2);
  EXPECT_EQ(Count('s'), 7u);
  // The last arrival calls endCallback in place of intervalCallback, so seven particles give six i
  // and one E.
  EXPECT_EQ(Count('i'), 6u);
  EXPECT_EQ(Count('E'), 1u);
  EXPECT_EQ(log.back(), 'E');
  EXPECT_EQ(controller->ParticlesLeft(), 0);
}

TEST_F(ParticlesTest, ABunchMayRunOnAnotherComponent) {
  auto* runner = (new SceneObject("Runner"))->Add<RecycledObject>();
  runner->StartRoutine(controller->SpawnBunchRoutine(Seven(), ParticleController::coins));
  // The routine belongs to the runner, so disabling the controller does not stop the spawning.
  controller->SetEnabled(false);
  Play(0.25);
  EXPECT_EQ(log, "sss");
  EXPECT_EQ(controller->ParticlesLeft(), 7);
  Destroy(controller->Owner());
  Play(2);
  EXPECT_EQ(Count('E') + Count('i') + Count('x'), 7u) << log;
}

TEST_F(ParticlesTest, WhatCannotFlyIsToldAtOnce) {
  // In a hidden scene nothing can fly: both forms return 0 and report the loss within the call.
  sky->SetActive(false);
  EXPECT_EQ(controller->SpawnParticle({}, ParticleController::coins, nullptr, Log('E'), Log('x')),
            0u);
  EXPECT_EQ(controller->SpawnParticle({}, sky, nullptr, Log('E'), nullptr, Log('x')), 0u);
  EXPECT_EQ(log, "xx");
  // Still flies from another window.
  auto* window = Box("Window", {0, 0, 100, 100})->Rect();
  EXPECT_NE(controller->SpawnParticle({}, sky, nullptr, Log('E'), window, Log('x')), 0u);
  controller->SetEnabled(false);
  EXPECT_EQ(controller->SpawnBunch(Seven(), ParticleController::coins), 0u);
  // Two single losses from before and the seven of the refused bunch. The particle started from
  // the window is already on its way and still lands below.
  EXPECT_EQ(Count('x'), 9u);
  Play(1);
  EXPECT_EQ(Count('E'), 1u);
}

// Whoever pays by particles gets one word for each, whatever happens to the screen.
class EndedParticlesTest : public ParticlesTest, public testing::WithParamInterface<int> {};

// After 0.25 seconds three particles are in the air and four have yet to start. Whichever way the
// scene ends, those four must be reported lost, while the three may land or be lost, and the
// reports must add up to seven.
TEST_P(EndedParticlesTest, AreToldOnce) {
  controller->SpawnBunch(Seven(), ParticleController::coins);
  Play(0.25);
  switch (GetParam()) {
    case 0:
      sky->SetActive(false);
      break;
    case 1:
      controller->Owner()->SetActive(false);
      break;
    case 2:
      Destroy(controller->Owner());
      break;
    case 3:
      Destroy(sky);
      break;
  }
  Play(2);
  EXPECT_EQ(Count('E') + Count('i') + Count('x'), 7u) << log;
  EXPECT_GT(Count('x'), 3u);
}
// The upper bound is excluded, so this runs cases 0 to 3; a new case in the switch needs a higher
// bound.
INSTANTIATE_TEST_SUITE_P(Ways, EndedParticlesTest, testing::Range(0, 4));

}  // namespace
}  // namespace toolkit
