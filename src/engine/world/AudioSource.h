#pragma once

#include <memory>
#include <optional>
#include <string>

#include "engine/audio/AudioVoice.h"
#include "engine/core/Asset.h"
#include "engine/core/Component.h"

namespace engine {

// A sound or piece of music by its name: "button_SFX" is assets/sounds/button_SFX.ogg.
class Sound final : public Asset {
 public:
  // In seconds.
  double Length() const { return _clip->Length(); }
  // Decodes ahead of time; worth it for music.
  void Preload() { _clip->Preload(); }
  // Gives its memory back, once nothing plays it any more. The next to play it decodes it anew.
  void Forget();
  const std::shared_ptr<AudioClip>& Clip() const { return _clip; }

  static Asset* Load(const std::string& name);

 private:
  std::shared_ptr<AudioClip> _clip;
};

// Plays one sound at a time, from where its object is. Plain fields may change at any time and are
// heard in the same frame. Falls silent when its object is deactivated.
class AudioSource final : public Component {
 public:
  float volume = 1;
  float pitch = 1;
  bool loop = false;
  // 0 is the last to give way when too many sound at once, 255 the first.
  int priority = 128;
  // 0: the same everywhere. 1: fades with the distance from the listener.
  float spatialBlend = 0;
  float minDistance = 1;
  float maxDistance = 500;
  // Of the mixer; empty is straight to the listener.
  std::string group;
  bool playOnEnable = true;

  Sound* CurrentSound() const { return _sound; }
  // Stops what is playing.
  void SetSound(Sound* sound);
  // From the start, or on from a pause. Nothing while inactive.
  void Play();
  void Stop();
  void Pause();
  bool IsPlaying() const { return _voice && _voice->IsPlaying(); }
  // In seconds of the sound.
  double Time() const { return _voice ? _voice->Time() : 0; }
  void SetTime(double seconds) { Voice().SetTime(seconds); }

  void OnEnable() override;
  void OnLateFrame() override;
  void OnDisable() override { Stop(); }

 private:
  ENGINE_DESCRIBED(AudioSource);
  AudioVoice& Voice();
  void Adjust();

  Ref<Sound> _sound;
  std::optional<AudioVoice> _voice;  // once it plays
};

// The ears, usually on the camera.
class AudioListener final : public Component {
 public:
  // Of everything, 0..1.
  static float Volume();
  static void SetVolume(float volume);

  void OnLateFrame() override;
};

}  // namespace engine
