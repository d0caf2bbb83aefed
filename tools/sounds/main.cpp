// Makes every sound and all the music of the game: make_sounds FOLDER

#include <algorithm>
#include <cmath>
#include <cstdio>
#include <exception>
#include <filesystem>

#include "Effects.h"
#include "Music.h"

namespace {

constexpr float kEffectLoudness = -17;
constexpr float kMusicLoudness = -19;
constexpr float kHighestPeak = 0.7f;  // leaves room for the encoder's overshoot

/// The gain that brings a tape to the loudness, or as near as its peaks allow.
float Level(const sounds::Tape& tape, float loudness) {
  float gain = std::pow(10.0f, (loudness - tape.Loudness()) / 20);
  return std::min(gain, kHighestPeak / tape.Peak());
}

void Save(const sounds::Tape& tape, const std::string& name, const std::string& folder, bool mono) {
  std::printf("%-28s %5.1f s  peak %5.1f dB  loudness %5.1f dB\n", name.c_str(),
              static_cast<double>(tape.Frames()) / sounds::kRate, 20 * std::log10(tape.Peak()),
              tape.Loudness());
  tape.Save(folder + "/" + name + ".ogg", mono);
}

}  // namespace

int main(int argc, char** argv) try {
  if (argc != 2) {
    std::fprintf(stderr, "usage: make_sounds FOLDER\n");
    return 2;
  }
  std::string folder = argv[1];
  std::filesystem::create_directories(folder);
  for (sounds::Effect& effect : sounds::MakeEffects()) {
    effect.tape.Scale(Level(effect.tape, kEffectLoudness + effect.loudness));
    Save(effect.tape, effect.name, folder, true);
  }
  for (sounds::Layers& layers : sounds::ComposeMusic()) {
    sounds::Tape whole = layers[0].second;
    for (size_t i = 1; i < layers.size(); ++i) whole.Add(layers[i].second);
    float gain = Level(whole, kMusicLoudness);
    for (auto& [name, tape] : layers) {
      tape.Scale(gain);
      Save(tape, name, folder, false);
    }
  }
} catch (const std::exception& error) {
  std::fprintf(stderr, "make_sounds: %s\n", error.what());
  return 1;
}
