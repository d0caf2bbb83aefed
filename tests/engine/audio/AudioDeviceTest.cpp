/*
 * Checks the audio device, its voices and the mixer by rendering offscreen and measuring the
 * samples, so no sound card is needed for most of it. A voice plays a clip on the device it was
 * made with; Render gives a number of frames, while Update turns seconds into frames and moves the
 * playback times on. Generated tones have a known level, which lets the tests compare loudness
 * with plain numbers. The mixer tests at the end need no device and look at the gains of its
 * groups only.
 */
#include "engine/audio/AudioDevice.h"

#include <gmock/gmock.h>

#include <cmath>
#include <filesystem>
#include <numeric>
#include <thread>

#include "engine/audio/AudioVoice.h"
#include "engine/platform/AssetPaths.h"

namespace engine {
namespace {

// At 44100 frames a second, 441 hertz makes a cycle of 100 frames. The peak of 16384 is half of
// the 16-bit range and so is heard as 0.5. With two channels each sample is stored twice in a row.
std::shared_ptr<AudioClip> Tone(int frames, float hertz = 441, int channels = 1) {
  std::vector<int16_t> samples;
  for (int i = 0; i < frames; ++i) {
    float wave = std::sin(2 * kPi * hertz * static_cast<float>(i) / AudioDevice::kSampleRate);
    samples.insert(samples.end(), static_cast<size_t>(channels),
                   static_cast<int16_t>(16384 * wave));
  }
  return std::make_shared<AudioClip>("tone", AudioDevice::kSampleRate, channels, samples);
}

// Left and right samples alternate in the mix, so channel 0 or 1 is the start and the step is 2.
float Peak(const std::vector<float>& mix, size_t channel) {
  float peak = 0;
  for (size_t i = channel; i < mix.size(); i += 2) peak = std::max(peak, std::abs(mix[i]));
  return peak;
}

struct AudioDeviceTest : testing::Test {
  AudioDevice device{AudioDevice::Output::Offscreen};

  /// The loudness once the gains have settled.
  float Level(size_t channel = 0) {
    // Gains glide to a new value, so the first 4096 frames are rendered and thrown away. The 4410
    // after them hold many full cycles, enough to meet the peak.
    device.Render(4096);
    return Peak(device.Render(4410), channel);
  }
};

TEST_F(AudioDeviceTest, MonoAndStereoClipsKeepTheirLevel) {
  for (int channels : {1, 2}) {
    AudioVoice voice(device);
    voice.SetClip(Tone(44100, 441, channels));
    voice.Play();
    EXPECT_NEAR(Level(0), 0.5f, 0.01f) << channels;
    EXPECT_NEAR(Level(1), 0.5f, 0.01f) << channels;
  }
}

TEST_F(AudioDeviceTest, VoicesStartedInOneFrameStayInStep) {
  // One voice's samples are the other's negatives: any slip would be heard.
  auto tone = Tone(10007);
  std::vector<int16_t> opposite = tone->Samples();
  for (int16_t& sample : opposite) sample = static_cast<int16_t>(-sample);
  AudioVoice first(device), second(device);
  first.SetClip(tone);
  second.SetClip(std::make_shared<AudioClip>("opposite", AudioDevice::kSampleRate, 1, opposite));
  first.loop = second.loop = true;
  first.Play();
  second.Play();
  EXPECT_LT(Peak(device.Render(30000), 0), 1e-4f);
  // Each seek and each pause is done to both voices between two renders, so they have to come out
  // of it on the same frame.
  first.SetTime(0.1);
  second.SetTime(0.1);
  EXPECT_LT(Peak(device.Render(30000), 0), 1e-3f);
  first.Pause();
  second.Pause();
  device.Render(1000);
  first.Play();
  second.Play();
  EXPECT_LT(Peak(device.Render(30000), 0), 1e-3f);
  EXPECT_DOUBLE_EQ(first.Time(), second.Time());
}

TEST_F(AudioDeviceTest, PlaybackTimeFollowsTheMix) {
  AudioVoice voice(device);
  voice.SetClip(Tone(44100));
  // Setting the time doesn't start the voice, and Play then begins from there.
  voice.SetTime(0.25);
  EXPECT_FALSE(voice.IsPlaying());
  voice.Play();
  EXPECT_TRUE(voice.IsPlaying());
  EXPECT_DOUBLE_EQ(voice.Time(), 0.25);
  device.Update(0.5);
  EXPECT_NEAR(voice.Time(), 0.75, 1e-3);
  voice.Pause();
  device.Update(0.5);
  EXPECT_NEAR(voice.Time(), 0.75, 1e-3);
  EXPECT_FALSE(voice.IsPlaying());
  voice.Play();
  // 0.75 and 0.3 pass the end of the one-second clip, so the voice stops and its time goes back to
  // 0.
  device.Update(0.3);
  EXPECT_FALSE(voice.IsPlaying());
  EXPECT_EQ(voice.Time(), 0);
  voice.Play();
  device.Update(0.1);
  EXPECT_NEAR(voice.Time(), 0.1, 1e-3);
  // Play on a voice that is already playing starts it over; after Pause it went on instead.
  voice.Play();
  EXPECT_EQ(voice.Time(), 0);
}

TEST_F(AudioDeviceTest, PausedDeviceHoldsEverything) {
  AudioVoice voice(device);
  voice.SetClip(Tone(44100));
  voice.Play();
  device.Update(0.25);
  device.Pause();
  // The five seconds are neither mixed nor made up for later.
  EXPECT_TRUE(device.Update(5).empty());
  device.Resume();
  EXPECT_NEAR(voice.Time(), 0.25, 1e-3);
  EXPECT_TRUE(voice.IsPlaying());
}

TEST_F(AudioDeviceTest, UpdatesOfAnyLengthLoseNoTime) {
  size_t frames = 0;
  // A sixtieth of a second is 735 frames, but the product may come out a hair below. What is left
  // over has to be carried on, or 600 updates would fall short of 441000.
  for (int i = 0; i < 600; ++i) frames += device.Update(1 / 60.0).size() / 2;
  EXPECT_NEAR(static_cast<double>(frames), 441000, 1);
}

TEST_F(AudioDeviceTest, SpatialVoicesFadeAndLean) {
  AudioVoice voice(device);
  voice.SetClip(Tone(44100));
  voice.loop = true;
  voice.position = {10, 0, 0};
  voice.minDistance = 2;
  voice.Play();
  // With a spatial blend of 0 the position has no say, and both sides could be measured alike.
  EXPECT_NEAR(Level(0), 0.5f, 0.01f);
  voice.spatialBlend = 1;
  // The source lies to the right of the listener, so the left side falls nearly silent.
  EXPECT_LT(Level(0), 0.02f);
  float far = Level(1);
  voice.position = {4, 0, 0};
  // Loudness goes by minDistance over distance: 2 / 10 is 0.2 and 2 / 4 is 0.5, which is 2.5 times
  // as much.
  EXPECT_NEAR(Level(1), far * 2.5f, 0.01f);
  // The listener now stands on the source, so there is no side to lean to.
  device.listener.position = {4, 0, 0};
  EXPECT_NEAR(Level(0), Level(1), 0.01f);
  device.listener.volume = 0;
  EXPECT_EQ(Level(0), 0);
}

TEST_F(AudioDeviceTest, UnpacksMusicOnlyWhileItIsWanted) {
  AudioVoice voice(device);
  voice.SetClip(AudioClip::Load(AuthoredAssetsDir() / "sounds/Adaptive01.ogg"));
  auto pass = [&](int seconds) {
    for (int i = 0; i < seconds; ++i) device.Update(1);
  };
  voice.loop = true;
  voice.Play();
  pass(90);
  EXPECT_GT(device.MusicBytes(), 0u);
  voice.Pause();
  // A pause longer than the 61 seconds used below after Stop keeps the unpacked music. Only a
  // stopped voice lets it go, and the next Play has to unpack it again.
  pass(90);
  EXPECT_GT(device.MusicBytes(), 0u) << "it goes on from where it is";
  voice.Stop();
  pass(61);
  EXPECT_EQ(device.MusicBytes(), 0u);
  voice.Play();
  device.Update(1);
  EXPECT_GT(Level(), 0.01f);
  EXPECT_GT(device.MusicBytes(), 0u);
}

TEST_F(AudioDeviceTest, LeastImportantVoiceGivesWay) {
  auto tone = Tone(44100);
  std::vector<std::unique_ptr<AudioVoice>> voices;
  // Tells whether the new voice got a place. Voices that were refused stay in the list too, so the
  // indexes below count all starts.
  auto start = [&](int priority) {
    voices.push_back(std::make_unique<AudioVoice>(device));
    voices.back()->SetClip(tone);
    voices.back()->priority = priority;
    voices.back()->Play();
    device.Render(10);
    return voices.back()->IsPlaying();
  };
  // Fills every place, with voice 5 as the least important: a higher number means less important.
  for (int i = 0; i < AudioDevice::kMaxVoices; ++i) EXPECT_TRUE(start(i == 5 ? 200 : 100));
  // 201 is less important than anything playing, so nothing gives way to it.
  EXPECT_FALSE(start(201));
  EXPECT_TRUE(start(100));
  EXPECT_FALSE(voices[5]->IsPlaying());
  // Now all are equal at 100, and the one started first has to go.
  EXPECT_TRUE(start(100));
  EXPECT_FALSE(voices[0]->IsPlaying());
  EXPECT_TRUE(voices[1]->IsPlaying());
}

TEST(AudioDevice, ClipsAndVoicesOutliveIt) {
  auto tone = Tone(44100);
  auto device = std::make_unique<AudioDevice>(AudioDevice::Output::Offscreen);
  AudioVoice orphan(*device);
  orphan.SetClip(tone);
  orphan.Play();
  device->Render(100);
  // The voice lives longer than its device. It must count as stopped, and Play on it must do
  // nothing, while the clip can still be played on another device.
  device.reset();
  EXPECT_FALSE(orphan.IsPlaying());
  orphan.Play();
  EXPECT_FALSE(orphan.IsPlaying());
  AudioDevice next(AudioDevice::Output::Offscreen);
  AudioVoice voice(next);
  voice.SetClip(tone);
  voice.Play();
  EXPECT_GT(Peak(next.Render(1000), 0), 0.4f);
}

TEST(AudioDevice, PlaysOnWithoutASoundCard) {
  AudioDevice device(AudioDevice::Output::Speakers);
  if (device.HasSpeakers()) GTEST_SKIP() << "there is a sound card";
  AudioVoice voice(device);
  voice.SetClip(Tone(4410));
  voice.Play();
  // The clip lasts 0.1 s. Time has to move on without speakers, or the voice would never end.
  device.Update(0.2);
  EXPECT_FALSE(voice.IsPlaying());
}

TEST(AudioDevice, LoopsStartTogetherOnceAllAreDecoded) {
  AudioDevice device(AudioDevice::Output::Speakers);
  if (device.HasSpeakers()) GTEST_SKIP() << "there is a sound card";
  std::filesystem::path sounds = AuthoredAssetsDir() / "sounds";
  std::vector<std::unique_ptr<AudioVoice>> layers;
  for (const char* name : {"Main_Pads", "Main_Bass", "Main_Melody"}) {
    // The reference is to the voice itself, not to its slot in the vector, so it holds while the
    // vector grows.
    auto& voice = *layers.emplace_back(std::make_unique<AudioVoice>(device));
    voice.SetClip(AudioClip::Load(sounds / (std::string(name) + ".ogg")));
    voice.loop = true;
    voice.Play();
  }
  // Time stays 0 until the music is decoded. In each step the layers must agree, so none may start
  // while another is still waiting; the yield lets the decoding get on.
  while (layers[0]->Time() == 0) {
    device.Update(0.01);
    for (auto& layer : layers) ASSERT_EQ(layer->Time(), layers[0]->Time());
    std::this_thread::yield();
  }
}

// SFX and MUSIC hang below Master. The snapshot Quiet lowers MUSIC by 20 decibels, and Normal
// changes nothing.
struct AudioMixerTest : testing::Test {
  AudioMixer mixer{{{"Master", ""}, {"SFX", "Master"}, {"MUSIC", "Master"}},
                   {{"Quiet", {{"MUSIC", -20}}}, {"Normal", {}}}};
};

TEST_F(AudioMixerTest, GroupsMultiply) {
  EXPECT_TRUE(mixer.SetFloat("Master", -6));
  EXPECT_TRUE(mixer.SetFloat("SFX", -14));
  EXPECT_FALSE(mixer.SetFloat("Voices", 0));
  EXPECT_EQ(mixer.GetFloat("Voices"), std::nullopt);
  EXPECT_EQ(mixer.GetFloat("SFX"), -14);
  // Decibels add up along the parents: -6 and -14 make -20, a gain of 0.1. MUSIC has only the -6
  // of Master, about 0.501.
  EXPECT_NEAR(mixer.FindGroup("SFX")->Gain(), 0.1f, 1e-5f);
  EXPECT_NEAR(mixer.FindGroup("MUSIC")->Gain(), 0.501f, 1e-3f);
  mixer.SetFloat("SFX", -80);
  // -80 is the bottom and means true silence, not the 0.0001 that the formula gives.
  EXPECT_EQ(mixer.FindGroup("SFX")->Gain(), 0);
}

TEST_F(AudioMixerTest, SnapshotsMoveInTimeAndKeepTheVolumes) {
  mixer.SetFloat("MUSIC", -20);
  EXPECT_FALSE(mixer.TransitionTo("Loud", 1));
  EXPECT_TRUE(mixer.TransitionTo("Quiet", 2));
  // The change needs Update to move, so right after the call only the volume of -20 counts.
  EXPECT_NEAR(mixer.FindGroup("MUSIC")->Gain(), 0.1f, 1e-5f);
  mixer.Update(1);
  // Halfway through the 2 seconds the snapshot adds half of its -20, and -30 in all shows that the
  // blend runs in decibels, not in gain.
  EXPECT_NEAR(mixer.FindGroup("MUSIC")->Gain(), DecibelsToGain(-30), 1e-5f);
  // A transition of 0 seconds takes hold at once, without an Update.
  mixer.TransitionTo("Normal", 0);
  EXPECT_NEAR(mixer.FindGroup("MUSIC")->Gain(), 0.1f, 1e-5f);
  EXPECT_EQ(mixer.GetFloat("MUSIC"), -20);
  // A group whose parent isn't in the list is refused when the mixer is built.
  EXPECT_THROW(AudioMixer({{"SFX", "Master"}}), std::invalid_argument);
}

}  // namespace
}  // namespace engine
