#pragma once

#include <cstdint>
#include <memory>
#include <span>
#include <vector>

#include "engine/core/Math.h"

namespace engine {

class AudioClip;
class AudioVoice;

/// Mixes the voices. One device exists at a time.
class AudioDevice {
 public:
  enum class Output {
    Speakers,   // mixed in real time; without a sound card it plays on in silence
    Offscreen,  // mixed by `Update`, the same in every run
  };
  static constexpr int kSampleRate = 44100;
  static constexpr int kMaxVoices = 32;

  explicit AudioDevice(Output output);
  ~AudioDevice();
  AudioDevice(const AudioDevice&) = delete;
  AudioDevice& operator=(const AudioDevice&) = delete;

  struct Listener {
    Vec3 position;
    float volume = 1;
  };
  Listener listener;

  bool HasSpeakers() const { return !_offscreen; }

  /// To be called once a frame with the unscaled time passed: everything set since the last call
  /// takes effect at once. Returns what was mixed for that time, as interleaved stereo, valid until
  /// the next call; nothing with speakers.
  std::span<const float> Update(double seconds);
  /// As `Update`, for a number of frames. Offscreen only.
  std::vector<float> Render(int frames);

  /// What pieces of music take, unpacked. Those that nobody has played for a minute take nothing.
  size_t MusicBytes() const;

  /// Holds every voice where it is, as when the app goes to the background.
  void Pause();
  void Resume();

 private:
  friend class AudioClip;
  friend class AudioVoice;
  struct Context;

  void Mix(int frames);
  void Commit();
  void ReleaseEnded();
  void ForgetUnheard();
  void Release(AudioVoice& voice);
  bool Acquire(AudioVoice& voice);
  void Apply(const AudioVoice& voice) const;
  unsigned BufferOf(AudioClip& clip);

  std::shared_ptr<Context> _context;
  bool _offscreen;
  bool _paused = false;
  double _owedFrames = 0;
  uint64_t _starts = 0;
  std::vector<float> _mix;
  std::vector<AudioVoice*> _voices;
  std::vector<unsigned> _freeSources;
  struct Heard {
    std::weak_ptr<AudioClip> clip;
    double at;
  };
  std::vector<Heard> _music;
  double _now = 0;  // seconds of all updates
};

}  // namespace engine
