#pragma once

#include <cstdint>
#include <memory>
#include <optional>

#include "engine/audio/AudioClip.h"
#include "engine/audio/AudioMixer.h"
#include "engine/core/Math.h"

namespace engine {

class AudioDevice;

/// Plays one clip at a time. Everything set here is heard from the device's next update on, so
/// all that starts, pauses or seeks within a frame does so on the same sample. With speakers, a
/// clip that is still being decoded starts once it is ready, and loops that were to start together
/// do.
class AudioVoice {
 public:
  explicit AudioVoice(AudioDevice& device);
  ~AudioVoice();
  AudioVoice(const AudioVoice&) = delete;
  AudioVoice& operator=(const AudioVoice&) = delete;

  float volume = 1;
  float pitch = 1;
  bool loop = false;
  /// 0 is the last to give way when the device runs out of voices, 255 the first.
  int priority = 128;
  /// 0: the same everywhere. 1: fades with the distance from the listener and comes from its side.
  float spatialBlend = 0;
  /// Full volume up to the first distance, inverse to the distance beyond, constant past the last.
  float minDistance = 1;
  float maxDistance = 500;
  Vec3 position;
  /// None: straight to the listener.
  std::shared_ptr<const AudioGroup> group;

  const std::shared_ptr<AudioClip>& Clip() const { return _clip; }
  /// Stops what is playing, and has the clip decoded in the background.
  void SetClip(std::shared_ptr<AudioClip> clip);

  /// Resumes when paused, starts again when playing; else starts at `Time`. Nothing without a clip.
  void Play();
  /// Back to the start.
  void Stop();
  void Pause();
  /// False once a clip that does not loop is over, or when another voice took this one's place.
  bool IsPlaying() const { return _state == State::Playing; }

  /// In seconds of the clip.
  double Time() const;
  /// Past either end: the nearest sample.
  void SetTime(double seconds);

 private:
  friend class AudioDevice;
  enum class State : uint8_t { Stopped, Playing, Paused };

  AudioDevice* _device;
  std::shared_ptr<AudioClip> _clip;
  State _state = State::Stopped;
  std::optional<int64_t> _seek;  // a frame to go on from at the next update
  unsigned _source = 0;
  uint64_t _started = 0;
  uint64_t _playedAt = 0;  // the device's update before `Play`
};

}  // namespace engine
