/*
 * Checks how many particles live at a time, from a steady rate, from bursts and from direct calls.
 * Counts from a rate allow for one particle more or less, since they depend on where a frame
 * falls.
 */
#include "engine/world/ParticleSystem.h"

#include "TestGame.h"
#include "engine/core/Json.h"

namespace engine {
namespace {

class ParticleSystemTest : public TestGame {
 protected:
  ParticleSystem* Make(const char* settings) {
    auto* object = new SceneObject("particles");
    // Inactive while the settings are read, so that the system starts with them and not with its
    // defaults.
    object->SetActive(false);
    auto* system = object->Add<ParticleSystem>();
    json::Read(json::Form::Fields, *ValueTypeOf<ParticleSystem>(), system, settings);
    object->SetActive(true);
    return system;
  }
};

TEST_F(ParticleSystemTest, KeepsItsRateAndItsLimit) {
  ParticleSystem* system = Make(R"({"_rate": 10, "_life": {"min": 2, "max": 2}})");
  Play(1);
  EXPECT_NEAR(system->Count(), 10, 1);
  Play(5);
  // Ten a second living for 2 seconds settle at 20.
  EXPECT_NEAR(system->Count(), 20, 1);
  system->Stop();
  Play(2.1);
  EXPECT_FALSE(system->IsAlive());
  // A stopped system still emits on demand, but only up to its limit of 200.
  system->Emit(1000);
  EXPECT_EQ(system->Count(), 200);
  system->Clear();
  EXPECT_EQ(system->Count(), 0);
}

TEST_F(ParticleSystemTest, BurstsOnceARound) {
  ParticleSystem* system = Make(R"({"_rate": 0, "_duration": 1, "_loop": false,
      "_life": {"min": 9, "max": 9}, "_bursts": [{"time": 0, "count": 3}, {"time": 0.5, "count": 2}]})");
  Play(0.3);
  EXPECT_EQ(system->Count(), 3);
  Play(2);
  EXPECT_EQ(system->Count(), 5);
  EXPECT_FALSE(system->IsPlaying());
  system->Play();
  Play(2);
  // Particles live for 9 seconds, so the first round's 5 are still there when the second adds its
  // own.
  EXPECT_EQ(system->Count(), 10);
}

}  // namespace
}  // namespace engine
