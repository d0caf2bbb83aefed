/*
 * Plays sounds through the real audio classes and judges them by the samples the platform mixes,
 * not by their state alone. The fixture sets up a listener, the audio manager from its template
 * and a Tovra that points to that manager. Tests start sounds by name, then call Hear or Loudness,
 * which advance the game and draw the mix in the same loop, so listening is also how time passes.
 * Levels are in decibels: above -40 counts as audible, below kSilent as gone. The names refer to
 * the game's own assets, so renaming a sound, track or layer there can break a test.
 */
#include <gmock/gmock.h>

#include <cmath>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "framework/tools/Tovra.h"
#include "toolkit/audio/LayeredMusicPlayer.h"
#include "toolkit/audio/SfxPlayer.h"
#include "toolkit/audio/ToolAudioManager.h"

namespace toolkit {
namespace {

using framework::Tovra;

// Plays the game's own sounds and listens to the mix.
class AudioTest : public engine::TestGame {
 protected:
  AudioTest() {
    (new engine::SceneObject("Ears"))->Add<engine::AudioListener>();
    auto* source = engine::Assets::Load<engine::SceneObject>("ToolAudioManager");
    audio = engine::Instantiate(source)->Get<ToolAudioManager>();
    (new engine::SceneObject("Root"))->Add<Tovra>()->audioManager = audio;
    // Init comes last, when the manager can already be reached through Tovra.
    audio->Init();
  }

  // What is heard in the next seconds, as the mean square of each 20 ms, in decibels.
  std::vector<float> Hear(double seconds) {
    std::vector<float> levels;
    // The tolerance absorbs rounding: 0.1 seconds must give five steps of 0.02, even if the
    // repeated subtraction leaves a tiny remainder.
    for (double left = seconds; left > 1e-9; left -= 0.02) {
      Frame();
      double sum = 0;
      auto mix = platform->audio.Update(0.02);
      for (float sample : mix) {
        sum += double(sample) * double(sample);
        // The peak is kept across calls, so a test can check at its end that nothing it heard
        // reached full scale.
        peak = std::max(peak, std::abs(sample));
      }
      // The small addend keeps the logarithm finite: complete silence comes out as -120 dB, below
      // kSilent.
      levels.push_back(float(10 * std::log10(sum / double(mix.size()) + 1e-12)));
    }
    return levels;
  }
  // Averages powers, since decibels cannot be averaged directly: levels of -20 and -120 give about
  // -23, not -70. It advances the game by the given time, which must be above zero or there are no
  // levels to divide by.
  float Loudness(double seconds) {
    double sum = 0;
    std::vector<float> levels = Hear(seconds);
    for (float level : levels) sum += std::pow(10.0, double(level) / 10);
    return float(10 * std::log10(sum / double(levels.size())));
  }

  ToolAudioManager* audio;
  float peak = 0;
};

constexpr float kSilent = -100;

TEST_F(AudioTest, CollectionsFindTheirSounds) {
  MusicCollection music;
  auto* clip = engine::Assets::Load<engine::Sound>("MENU_OPEN");
  // The first entry of a name wins, so the later "menu" without a sound does not hide the clip. An
  // entry without a sound and a missing name both give null.
  music.musicCollection.entries = {{"rain", nullptr}, {"menu", clip}, {"menu", nullptr}};
  EXPECT_EQ(music.GetMusicByName("menu"), clip);
  EXPECT_EQ(music.GetMusicByName("rain"), nullptr);
  EXPECT_EQ(music.GetMusicByName("snow"), nullptr);
}

TEST_F(AudioTest, EveryEntryHasItsSound) {
  // The lower bound keeps the loop below from passing on an empty database.
  EXPECT_GE(AudioDatabase::GetAllAudios().size(), 35);
  for (const AudioPropertiesSO* entry : AudioDatabase::GetAllAudios()) {
    EXPECT_NE(entry->AudioClip(), nullptr) << entry->dataName;
  }
  EXPECT_NE(AudioDatabase::GetAudioByFolderNameAndAudioName("sfx", "BUTTON_sfx"), nullptr);
  EXPECT_EQ(AudioDatabase::GetAudioByFolderNameAndAudioName("Music", "button_SFX"), nullptr);
  EXPECT_FALSE(AudioDatabase::AudioExistsByName("button_sfx"));
  EXPECT_EQ(AudioDatabase::GetAudioByAudioName(""), nullptr);
}

TEST_F(AudioTest, AOneShotEndsAndTells) {
  int ends = 0;
  // A sound that cannot start gives id 0 and must not call back. Both callbacks raise the same
  // counter, so the single end expected below also proves that this one stayed quiet.
  EXPECT_EQ(audio->PlaySoundWithCallback("no such sound", [&ends] { ++ends; }), 0);
  EXPECT_EQ(audio->PlaySoundWithCallback("level_up_jgl", [&ends] { ++ends; }), 2);
  auto* source = audio->GetAudioSourceOfAudioPlayingByName("Level_Up_JGL");
  double length = source->CurrentSound()->Length();
  // Listening stops 0.1 seconds before the sound's end and the next 0.2 seconds cross it, so the
  // callback has to fall into that short span.
  EXPECT_GT(Loudness(length - 0.1), -40);
  EXPECT_EQ(ends, 0);
  Hear(0.2);
  EXPECT_EQ(ends, 1);
  EXPECT_LT(Loudness(0.2), kSilent);
  // The source object outlives its sound; only the sound is taken from it.
  EXPECT_EQ(source->CurrentSound(), nullptr);
}

TEST_F(AudioTest, StoredVolumesCount) {
  audio->PlaySoundWithLoopByName("Pond_Loop");
  float full = Loudness(2);
  platform->preferences.SetFloat("MUSIC", 0.75f);
  platform->preferences.SetFloat("SFX", -1);
  audio->Init();
  // The stored 0.75 becomes (0.75 - 1) * 80 = -20 dB, and the negative value stops at -80.
  EXPECT_FLOAT_EQ(audio->GetVolumeForTrack(ACollectionGroup::MUSIC), -20);
  EXPECT_FLOAT_EQ(audio->GetVolumeForTrack(ACollectionGroup::SFX), -80);
  // Rewinding makes both measurements cover the same two seconds of the loop, so they differ by
  // the track's volume alone.
  audio->GetAudioSourceOfAudioPlayingByName("Pond_Loop")->SetTime(0);
  EXPECT_NEAR(Loudness(2), full - 20, 0.5);
  audio->SetNormalizedVolumeLevelForTrack(ACollectionGroup::SFX, 0.5f, 1);
  // The fade must go on while game time stands still. Halfway through its one second it is midway
  // between -80 and -6.02, about -43; the end is 20 * log10(0.5) = -6.02.
  engine::Time::SetScale(0);
  Hear(0.5);
  EXPECT_NEAR(audio->GetVolumeForTrack(ACollectionGroup::SFX), -43, 1.5);
  Hear(0.6);
  EXPECT_NEAR(audio->GetVolumeForTrack(ACollectionGroup::SFX), -6.02, 0.01);
}

TEST_F(AudioTest, MusicGivesWayToOtherMusic) {
  audio->PlaySoundWithLoopByName("Pond_Loop");
  Hear(0.1);
  engine::LogCapture log;
  // Asking for the loop that already runs is refused with id 0 and an error, while a different
  // loop takes its place.
  EXPECT_EQ(audio->PlaySoundWithLoopByName("Pond_Loop"), 0);
  EXPECT_TRUE(log.Has(engine::LogLevel::Error, "same as the one running"));
  EXPECT_NE(audio->PlaySoundWithLoopByName("House_Loop"), 0);
  EXPECT_EQ(audio->GetAudioSourceOfAudioPlayingByName("Pond_Loop"), nullptr);

  audio->StopMusic();
  Hear(0.5);
  // New music on a source that is still fading is not drawn into that fade.
  audio->PlaySoundWithLoopByName("Cooking_Loop", true);
  // By now the old fade is over, so music caught in it would be silent.
  Hear(2);
  EXPECT_GT(Loudness(1), -40);
  audio->StopMusic();
  Hear(1.5);
  EXPECT_LT(Loudness(0.2), kSilent);
}

TEST_F(AudioTest, LayersFadeWithoutLosingStep) {
  auto* music = LayeredMusicPlayer::Instance();
  music->SelectTrack("Main", "Calm");
  auto* bass = audio->GetAudioSourceOfAudioPlayingByName("Main_Bass");
  auto* melody = audio->GetAudioSourceOfAudioPlayingByName("Main_Melody");
  // Silent layers are held by a source too, at volume 0. A change of variant then only has to move
  // volumes, and the layers stay at the same position.
  EXPECT_EQ(bass->volume, 1);
  EXPECT_EQ(melody->volume, 0);
  // Past the loop's end, with variants changing on the way.
  double length = bass->CurrentSound()->Length();
  // Four stretches of a third add up to 4/3 of the loop, so the positions are also compared after
  // the wrap.
  for (const char* variant : {"Stroll", "Full", "Calm", "Stroll"}) {
    Hear(length / 3);
    music->PlayVariant(variant);
    EXPECT_EQ(bass->Time(), melody->Time());
  }
  // The melody needs about two seconds to fade in: after one it is partway, after 2.1 it is at
  // full volume.
  Hear(1);
  EXPECT_GT(melody->volume, 0.1f);
  EXPECT_LT(melody->volume, 0.9f);
  Hear(1.1);
  EXPECT_EQ(melody->volume, 1);
  EXPECT_EQ(bass->Time(), melody->Time());
  EXPECT_LT(peak, 1);

  // The mix is that of the audible layers alone, sample by sample.
  auto render = [this] {
    for (const char* layer : {"Main_Pads", "Main_Bass", "Main_Melody", "Main_Percussion"}) {
      audio->GetAudioSourceOfAudioPlayingByName(layer)->SetTime(5);
    }
    Frame();
    return platform->audio.Render(44100);
  };
  std::vector<float> together = render();
  music->StopCurrentTrack();
  Hear(0.1);
  for (const char* layer : {"Main_Pads", "Main_Bass", "Main_Melody", "Main_Percussion"}) {
    // With the flag set, a loop does not replace the one before it, so all four layers sound
    // together.
    audio->PlaySoundWithLoopByName(layer, true);
  }
  std::vector<float> anew = render();
  double difference = 0;
  for (size_t i = 0; i < anew.size(); ++i) {
    difference = std::max(difference, double(std::abs(anew[i] - together[i])));
  }
  EXPECT_LT(difference, 0.01);
}

TEST_F(AudioTest, MusicChosenTooEarlySoundsOnceItCan) {
  // The track is chosen while there is no manager to play it. The choice has to be kept, variant
  // included, until one appears: the melody is still at volume 0, as "Calm" wants.
  Tovra::Instance()->audioManager = nullptr;
  auto* music = LayeredMusicPlayer::Instance();
  music->SelectTrack("Main", "Calm");
  Hear(0.1);
  Tovra::Instance()->audioManager = audio;
  audio->Init();
  EXPECT_GT(Loudness(1), -40);
  EXPECT_EQ(audio->GetAudioSourceOfAudioPlayingByName("Main_Melody")->volume, 0);
}

TEST_F(AudioTest, MusicGoesOnAfterManyTracks) {
  auto* music = LayeredMusicPlayer::Instance();
  for (int round = 0; round < 4; ++round) {
    // Twelve changes of track without a frame between them show that the sources of earlier tracks
    // can be used again.
    for (const char* track : {"Cooking", "Main", "Pond"}) music->SelectTrack(track);
  }
  music->SelectTrack("Main", "Full");
  // An unknown track leaves the current one playing.
  music->SelectTrack("No such track");
  EXPECT_NE(audio->GetAudioSourceOfAudioPlayingByName("Main_Sparkle"), nullptr);
  EXPECT_GT(Loudness(1), -40);

  music->PlayRandomVariant();
  auto* sparkle = audio->GetAudioSourceOfAudioPlayingByName("Main_Sparkle");
  auto* melody = audio->GetAudioSourceOfAudioPlayingByName("Main_Melody");
  Play(3, 0.1);
  EXPECT_NE(sparkle->volume, melody->volume);
  float before = sparkle->volume;
  int changes = 0;
  // Ten minutes of game time in coarse steps give the random choice room to change the sparkle's
  // volume more than once.
  for (int i = 0; i < 60; ++i) {
    Play(10, 0.25);
    changes += sparkle->volume != before;
    before = sparkle->volume;
  }
  EXPECT_GT(changes, 1);
}

TEST_F(AudioTest, AdaptiveSoundsReplaceEachOther) {
  uint64_t id = 0;
  for (int i = 0; i < 10; ++i) {
    // Each call hands in the id of the sound to replace, with 0 at first when there is none, and
    // must return a higher one.
    uint64_t next = audio->PlayAdaptiveSound(i % 2 ? "Adaptive01" : "Adaptive02", id);
    EXPECT_GT(next, id);
    id = next;
    Hear(2.5);
  }
  EXPECT_GT(audio->GetCurrentTimeForAdaptiveAudio(id), 2);
  audio->StopAdaptiveSound(id, 0);
  Hear(0.1);
  EXPECT_LT(Loudness(0.2), kSilent);
}

TEST_F(AudioTest, ASourceMovesToASceneObject) {
  auto* radio = new engine::SceneObject("Radio");
  auto* source = audio->SetSFXAudioSceneNodeInNewParent("Whistle_SFX", radio);
  ASSERT_NE(source, nullptr);
  EXPECT_EQ(source->Owner()->Parent(), radio);
  Hear(1.5);
  audio->PlayNewParentedSound("Whistle_SFX");
  EXPECT_GT(Loudness(0.3), -40);
  // The source was moved under the radio and goes with it. The manager must forget it and play the
  // next sound from another source.
  engine::Destroy(radio);
  Frame();
  EXPECT_EQ(audio->GetAudioSourceOfAudioPlayingByName("Whistle_SFX"), nullptr);
  audio->PlaySFXByName("Whistle_SFX");
  EXPECT_GT(Loudness(0.3), -40);
}

}  // namespace
}  // namespace toolkit
