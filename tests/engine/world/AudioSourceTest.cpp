/*
 * Checks a source by what can be heard, measuring the peak of the mixed output after each change
 * of place, volume or activity.
 */
#include "engine/world/AudioSource.h"

#include "TestGame.h"
#include "engine/core/AssetStore.h"

namespace engine {
namespace {

class AudioSourceTest : public TestGame {
 protected:
  float Loudness() {
    Frame();
    // Rendered and thrown away, so that the peak is taken only after a change has had time to come
    // through.
    platform->audio.Render(4096);
    float peak = 0;
    for (float sample : platform->audio.Render(8192)) peak = std::max(peak, std::abs(sample));
    return peak;
  }

  SceneObject* radio = new SceneObject("radio");
  AudioSource* source = radio->Add<AudioSource>();
};

TEST_F(AudioSourceTest, IsHeardWhereItIsWhileItsObjectIsActive) {
  source->loop = true;
  source->group = "MUSIC";
  source->SetSound(Assets::Load<Sound>("Main_Pads"));
  ASSERT_TRUE(source->CurrentSound());
  EXPECT_EQ(source->CurrentSound()->Name(), "Main_Pads");
  EXPECT_EQ(Loudness(), 0);
  source->Play();
  source->SetTime(10);
  float near = Loudness();
  EXPECT_GT(near, 0.01);

  (new SceneObject("ears"))->Add<AudioListener>()->Owner()->SetPosition({100, 0, 0});
  source->spatialBlend = 1;
  // Back to the same place in the sound, so that both peaks are taken from the same passage.
  source->SetTime(10);
  EXPECT_LT(Loudness(), near / 10);
  source->spatialBlend = 0;
  platform->mixer.SetFloat("MUSIC", -80);
  EXPECT_EQ(Loudness(), 0);
  platform->mixer.SetFloat("MUSIC", 0);

  radio->SetActive(false);
  EXPECT_FALSE(source->IsPlaying());
  // No call to Play is needed: the source starts again with its object.
  radio->SetActive(true);
  EXPECT_GT(Loudness(), 0) << "plays when enabled";
}

TEST_F(AudioSourceTest, MissingSoundsAreNone) {
  EXPECT_EQ(Assets::Load<Sound>("Nothing_SFX"), nullptr);
  source->Play();
  EXPECT_FALSE(source->IsPlaying());
}

}  // namespace
}  // namespace engine
