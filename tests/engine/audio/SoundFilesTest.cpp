/*
 * Loads the authored .ogg files and measures their samples: peak, loudness, quiet ends, a seamless
 * loop and matching layers. `LoadAll` sorts clips by length alone, so a file's duration decides
 * whether the effects test or the music test judges it. `Peak` and `Loudness` both end in
 * `Decibels`, where 0 is the full 16-bit scale and half of it reads about -6.
 */
#include <gmock/gmock.h>

#include <array>
#include <cmath>
#include <filesystem>

#include "engine/audio/AudioClip.h"
#include "engine/platform/AssetPaths.h"

namespace engine {
namespace {

const std::filesystem::path kSounds = AuthoredAssetsDir() / "sounds";

std::vector<std::shared_ptr<AudioClip>> LoadAll(bool music) {
  std::vector<std::shared_ptr<AudioClip>> clips;
  for (const auto& file : std::filesystem::directory_iterator(kSounds)) {
    if (file.path().extension() != ".ogg") continue;
    auto clip = AudioClip::Load(file.path());
    if ((clip->Length() > 5) == music) clips.push_back(clip);
  }
  // An empty result would let the loops of the callers pass without checking anything.
  EXPECT_FALSE(clips.empty());
  return clips;
}

float Decibels(double amplitude) {
  return static_cast<float>(20 * std::log10(amplitude / 32768));
}

float Peak(const std::vector<int16_t>& samples) {
  // Starting at 1 keeps the logarithm finite: pure silence reads about -90 dB.
  int peak = 1;
  for (int16_t sample : samples) peak = std::max(peak, std::abs(sample));
  return Decibels(peak);
}

/// Of the loudest 0.2 s, the low bass left out as an ear does.
float Loudness(AudioClip& clip) {
  const auto& samples = clip.Samples();
  auto channels = static_cast<size_t>(clip.Channels());
  // Samples of the channels alternate, so the window counts them all: 44100 Hz in stereo gives
  // 8820 * 2 = 17640.
  size_t window = static_cast<size_t>(clip.SampleRate()) / 5 * channels;
  std::vector<double> squares(samples.size());
  std::array<double, 2> low{};
  double sum = 0, loudest = 1;
  for (size_t i = 0; i < samples.size(); ++i) {
    double& state = low[i % channels];
    // Follows the slow part of the wave, which is then subtracted. There is one state per channel,
    // and `low` has room for two.
    state += 0.02 * (samples[i] - state);
    squares[i] = (samples[i] - state) * (samples[i] - state);
    // A running sum: the square that falls out of the window leaves as the new one enters.
    sum += squares[i] - (i >= window ? squares[i - window] : 0);
    loudest = std::max(loudest, sum);
  }
  return Decibels(std::sqrt(loudest / static_cast<double>(window)));
}

TEST(SoundFiles, EffectsAreEvenlyLoudAndEndInSilence) {
  for (const auto& clip : LoadAll(false)) {
    SCOPED_TRACE(clip->Name());
    const auto& samples = clip->Samples();
    EXPECT_LT(Peak(samples), -1);
    // `Loudness` divides by a full window, so a shorter clip would read too quiet.
    if (clip->Length() > 0.2) {
      EXPECT_NEAR(Loudness(*clip), -19, 3.5);
    }
    EXPECT_LT(std::abs(samples.front()), 400);
    EXPECT_LT(std::abs(samples.back()), 400);
  }
}

TEST(SoundFiles, MusicLoopsWithoutAStep) {
  for (const auto& clip : LoadAll(true)) {
    SCOPED_TRACE(clip->Name());
    const auto& samples = clip->Samples();
    EXPECT_LT(Peak(samples), -1);
    auto channels = static_cast<size_t>(clip->Channels());
    size_t frames = samples.size() / channels;
    // A tick is a bend of the wave that stands out from those around it.
    for (size_t channel = 0; channel < channels; ++channel) {
      auto bend = [&](size_t frame) {
        // Wraps at the end, so that frame `frames` is frame 0 again and the seam is measured like
        // any other place.
        auto at = [&](size_t i) { return samples[i % frames * channels + channel]; };
        return std::abs(at(frame + 1) - 2 * at(frame) + at(frame - 1));
      };
      int around = 0;
      // Leaves out the 9 frames nearest the seam on both sides, lest a tick there raise its own
      // limit.
      for (size_t i = 10; i < 1000; ++i)
        around = std::max({around, bend(frames - i), bend(frames + i)});
      for (size_t i = frames - 1; i <= frames; ++i) EXPECT_LE(bend(i), around + 8);
    }
  }
}

TEST(SoundFiles, LayersOfTheMainThemeMatch) {
  // Sums are wider than samples, as five 16-bit layers can reach 163835.
  std::vector<int> mix;
  for (const char* layer : {"Pads", "Bass", "Melody", "Percussion", "Sparkle"}) {
    auto clip = AudioClip::Load(kSounds / (std::string("Main_") + layer + ".ogg"));
    const auto& samples = clip->Samples();
    if (mix.empty()) mix.resize(samples.size());
    ASSERT_EQ(mix.size(), samples.size()) << layer;
    for (size_t i = 0; i < mix.size(); ++i) mix[i] += samples[i];
  }
  // All at once, they still leave room for the effects.
  EXPECT_LT(*std::ranges::max_element(mix), 32768 * 0.7);
  EXPECT_GT(*std::ranges::min_element(mix), -32768 * 0.7);
}

}  // namespace
}  // namespace engine
