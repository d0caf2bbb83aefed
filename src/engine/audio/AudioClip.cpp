/*
 * Reads sound files with libsndfile in two stages: Load takes length and format from the file's
 * head, and decoding to 16-bit samples waits until Samples needs them or Preload starts it in the
 * background. Samples collects a background result if there is one and otherwise decodes on the
 * spot. Empty samples along with no buffer and no running decoding mean that a clip from a file
 * has yet to be decoded.
 */
#include "engine/audio/AudioClip.h"

#include <sndfile.h>

#include <algorithm>
#include <chrono>
#include <cstdlib>
#include <stdexcept>

#include "engine/audio/AudioBuffer.h"

namespace engine {

namespace {

struct SoundFile {
  // Must stand before `handle`: members are set up in this order, and sf_open fills `info` while
  // `handle` is initialised.
  SF_INFO info{};
  SNDFILE* handle;

  explicit SoundFile(const std::filesystem::path& file)
      : handle(sf_open(file.c_str(), SFM_READ, &info)) {
    if (!handle) throw std::runtime_error(file.string() + ": " + sf_strerror(nullptr));
  }
  ~SoundFile() { sf_close(handle); }
  SoundFile(const SoundFile&) = delete;
  SoundFile& operator=(const SoundFile&) = delete;
};

/// A lossy loop ends a little beside its start, which ticks at every round: bends its last frames
/// so that they lead into the first. A sound that does not loop starts and ends in silence.
void CloseLoop(std::vector<int16_t>& samples, size_t channels) {
  constexpr size_t kBent = 512;
  constexpr int kLargestError = 400;
  size_t frames = samples.size() / channels;
  if (frames < 2 * kBent) return;
  for (size_t channel = 0; channel < channels; ++channel) {
    auto sample = [&](size_t frame) -> int16_t& { return samples[frame * channels + channel]; };
    int slope = (sample(frames - 1) - sample(frames - 2) + sample(1) - sample(0)) / 2;
    // The jump from the last to the first frame beyond the slope around the seam. With 100 at the
    // end, 160 at the start and a slope of 10 it is 50: the last frame rises by 50, the one 256
    // before it by 25, and the bend fades out towards 512.
    int step = sample(0) - sample(frames - 1) - slope;
    if (std::abs(step) > kLargestError) continue;
    for (size_t i = 0; i < kBent; ++i) {
      int bent =
          sample(frames - 1 - i) + step * static_cast<int>(kBent - i) / static_cast<int>(kBent);
      sample(frames - 1 - i) = static_cast<int16_t>(std::clamp(bent, -32768, 32767));
    }
  }
}

std::vector<int16_t> Decode(const std::filesystem::path& file) {
  SoundFile sound(file);
  // Lossy loops may overshoot; without this they wrap around instead of clipping.
  sf_command(sound.handle, SFC_SET_CLIPPING, nullptr, SF_TRUE);
  std::vector<int16_t> samples(static_cast<size_t>(sound.info.frames * sound.info.channels));
  sf_readf_short(sound.handle, samples.data(), sound.info.frames);
  CloseLoop(samples, static_cast<size_t>(sound.info.channels));
  return samples;
}

}  // namespace

std::shared_ptr<AudioClip> AudioClip::Load(const std::filesystem::path& file) {
  SoundFile sound(file);
  if (sound.info.frames <= 0 || sound.info.channels > 2) {
    throw std::runtime_error(file.string() + ": neither a mono nor a stereo sound");
  }
  std::shared_ptr<AudioClip> clip(new AudioClip);
  clip->_name = file.stem().string();
  clip->_file = file;
  clip->_sampleRate = sound.info.samplerate;
  clip->_channels = sound.info.channels;
  clip->_frames = sound.info.frames;
  return clip;
}

AudioClip::AudioClip(std::string name, int sampleRate, int channels, std::vector<int16_t> samples)
    : _name(std::move(name)),
      _sampleRate(sampleRate),
      _channels(channels),
      _frames(static_cast<int64_t>(samples.size()) / channels),
      _samples(std::move(samples)) {}

// Waits for a decoding that still runs, as a future from std::async does when it is destroyed.
AudioClip::~AudioClip() = default;

void AudioClip::Preload() {
  if (_samples.empty() && !_buffer && !_decoding.valid()) {
    _decoding = std::async(std::launch::async, Decode, _file);
  }
}

bool AudioClip::IsDecoded() const {
  return !_decoding.valid() ||
         _decoding.wait_for(std::chrono::seconds(0)) == std::future_status::ready;
}

const std::vector<int16_t>& AudioClip::Samples() {
  if (_decoding.valid()) {
    // Blocks until the background is done, rethrows its error and leaves the future invalid, so
    // this happens once per Preload.
    _samples = _decoding.get();
  } else if (_samples.empty() && !_file.empty()) {
    _samples = Decode(_file);
  }
  return _samples;
}

}  // namespace engine
