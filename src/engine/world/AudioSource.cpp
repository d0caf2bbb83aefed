/*
 * Loads sounds by name and plays them through a voice of the platform's audio. An AudioSource
 * keeps its settings in plain fields, and Adjust copies them to the voice when it starts and in
 * each late frame while it plays. The voice is made on first need, so a source that never plays
 * holds none. AudioListener passes its object's position to the one listener that the platform
 * has.
 */
#include "engine/world/AudioSource.h"

#include <filesystem>

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"

namespace engine {

ENGINE_TYPE(Sound) {
  type.Load(&Sound::Load);
}
ENGINE_TYPE(AudioSource) {
  ENGINE_FIELDS(_sound, volume, pitch, loop, priority, spatialBlend, minDistance, maxDistance,
                group, playOnEnable);
  ENGINE_METHODS(Play, Stop);
}
ENGINE_TYPE(AudioListener) {}

static std::filesystem::path FileOf(const std::string& name) {
  return std::filesystem::path(Assets::Root()) / "sounds" / (name + ".ogg");
}

Asset* Sound::Load(const std::string& name) {
  if (!std::filesystem::exists(FileOf(name))) return nullptr;
  try {
    // Loaded before the Sound is made, so a throw leaves nothing to free.
    auto clip = AudioClip::Load(FileOf(name));
    auto* sound = new Sound;
    sound->_clip = std::move(clip);
    return sound;
  } catch (const std::exception& e) {
    Log::Error(e.what());
    return nullptr;
  }
}

void Sound::Forget() {
  try {
    // Swaps in a fresh clip. Voices that share the old one keep it alive until they let go, and if
    // loading fails the old clip stays.
    _clip = AudioClip::Load(FileOf(Path()));
  } catch (const std::exception& e) {
    Log::Error(e.what());
  }
}

AudioVoice& AudioSource::Voice() {
  if (!_voice) {
    _voice.emplace(Platform::Current().audio);
    // Hands over a sound that was set before there was a voice.
    if (_sound) _voice->SetClip(_sound->Clip());
  }
  return *_voice;
}

void AudioSource::SetSound(Sound* sound) {
  _sound = sound;
  if (_voice) _voice->SetClip(sound ? sound->Clip() : nullptr);
}

void AudioSource::Play() {
  if (!IsActiveAndEnabled()) {
    Log::Warning("\"{}\" is inactive and plays no sound", Owner()->Name());
    return;
  }
  Voice().Play();
  Adjust();
}
void AudioSource::Stop() {
  if (_voice) _voice->Stop();
}
void AudioSource::Pause() {
  if (_voice) _voice->Pause();
}

void AudioSource::OnEnable() {
  if (playOnEnable && _sound) Play();
}

void AudioSource::OnLateFrame() {
  // The check also keeps Adjust from making a voice for a source that never played.
  if (IsPlaying()) Adjust();
}

void AudioSource::Adjust() {
  AudioVoice& voice = Voice();
  voice.volume = volume;
  voice.pitch = pitch;
  voice.loop = loop;
  voice.priority = priority;
  voice.spatialBlend = spatialBlend;
  voice.minDistance = minDistance;
  voice.maxDistance = maxDistance;
  if (spatialBlend > 0) voice.position = Owner()->Position();
  // Compared by name, so the mixer is searched only when the two differ; a voice without a group
  // counts as empty.
  if (group != (voice.group ? voice.group->Name() : "")) {
    voice.group = Platform::Current().mixer.FindGroup(group);
  }
}

float AudioListener::Volume() {
  return Platform::Current().audio.listener.volume;
}
void AudioListener::SetVolume(float volume) {
  Platform::Current().audio.listener.volume = volume;
}

void AudioListener::OnLateFrame() {
  Platform::Current().audio.listener.position = Owner()->Position();
}

}  // namespace engine
