/*
 * Plays all layers of a track at once as additive loops and makes a variant heard by changing the
 * volumes of their sources. SelectTrack stops the old layers, starts the new ones and then picks a
 * variant; SelectVariant mutes for a track that has just started and fades for one that is under
 * way. While random play is on, OnFrame counts the time and asks for the next variant. If no layer
 * could start, _isWaiting keeps the request until the audio manager reports that it is ready.
 */
#include "toolkit/audio/LayeredMusicPlayer.h"

#include <algorithm>

#include "engine/motion/Tween.h"
#include "engine/platform/Utf8.h"
#include "framework/tools/Tovra.h"
#include "toolkit/audio/ToolAudioManager.h"

namespace toolkit {

using engine::AudioSource;

namespace {

template <class T>
const T* ByName(const std::vector<T>& list, std::string_view name) {
  auto found =
      std::find_if(list.begin(), list.end(), [name](const T& entry) { return entry.Name == name; });
  return found == list.end() ? nullptr : &*found;
}

template <class T>
const T* ByChance(const std::vector<T>& list) {
  // An empty list has to be caught here, as there is no valid index to draw.
  if (list.empty()) return nullptr;
  return &list[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(list.size())))];
}

// None while the layer isn't playing.
AudioSource* SourceOf(const std::string& layer) {
  ToolAudioManager* audio = framework::Tovra::AudioManager();
  return audio ? audio->GetAudioSourceOfAudioPlayingByName(layer) : nullptr;
}

}  // namespace

bool LayeredMusicPlayer::MusicVariant::Has(const std::string& layer) const {
  return std::find(Layers.begin(), Layers.end(), layer) != Layers.end();
}

std::string LayeredMusicPlayer::MusicVariant::GetRandomVariant() const {
  const std::string* name = ByChance(AllowedRandomVariations);
  return name ? *name : "";
}

std::vector<std::string> LayeredMusicPlayer::MusicTrack::GetVariantLayers() const {
  std::vector<std::string> layers;
  for (const MusicVariant& variant : Variants) {
    for (const std::string& layer : variant.Layers) {
      // Variants may share layers, and a layer listed twice would be started twice. Variants {A,
      // B} and {B, C} give A, B, C.
      if (std::find(layers.begin(), layers.end(), layer) == layers.end()) layers.push_back(layer);
    }
  }
  return layers;
}

const LayeredMusicPlayer::MusicVariant* LayeredMusicPlayer::MusicTrack::GetVariant(
    std::string_view name) const {
  return ByName(Variants, name);
}

const LayeredMusicPlayer::MusicVariant* LayeredMusicPlayer::MusicTrack::GetRandomVariant() const {
  return ByChance(Variants);
}

void LayeredMusicPlayer::InitializeSingleton() {
  SetAsPersistentSingleton();
  // The player may be asked for a track before the audio manager is initialized, so it listens for
  // that moment.
  ToolAudioManager::OnAudioManagerInitialized().Add(this, &LayeredMusicPlayer::OnAudioReady);
}

std::string LayeredMusicPlayer::CurrentTrack() const {
  return _currentTrack ? _currentTrack->Name : "";
}

void LayeredMusicPlayer::SetRandomEnabled(bool enabled) {
  _isRandomEnabled = enabled;
  // The current variant gets its whole MaxDuration again before chance replaces it.
  _currentPlayingTime = 0;
}

void LayeredMusicPlayer::SelectTrack(const std::string& trackName, const std::string& variant) {
  const MusicTrack* track = ByName(_tracks, trackName);
  if (!track) return;
  // Choosing the current track again leaves its layers running and changes just the variant.
  if (track != _currentTrack) {
    // Has to come before the assignment, since it finds the layers to stop through _currentTrack.
    StopCurrentTrack();
    // This and _currentVariant point into _tracks, so that list must not be changed while they are
    // in use.
    _currentTrack = track;
    // With no current variant, SelectVariant mutes the unwanted layers at once instead of fading
    // them.
    _currentVariant = nullptr;
    StartLayers();
  }
  if (engine::Trim(variant).empty()) {
    PlayRandomVariant();
  } else {
    PlayVariant(variant);
  }
}

void LayeredMusicPlayer::StartLayers() {
  ToolAudioManager* audio = framework::Tovra::AudioManager();
  _isWaiting = true;
  if (!audio) return;
  for (const std::string& layer : _currentTrack->GetVariantLayers()) {
    // Additive, or each layer would take the place of the one before. One layer that starts is
    // enough to end the waiting.
    if (audio->PlaySoundWithLoopByName(layer, true) != 0) _isWaiting = false;
  }
}

void LayeredMusicPlayer::OnAudioReady() {
  if (!_isWaiting) return;
  StartLayers();
  // SelectVariant may have run before there were sources to mute, so the muting is done again now
  // that the layers play.
  if (_currentVariant) Mute(*_currentVariant);
}

void LayeredMusicPlayer::StopCurrentTrack() {
  // Cleared before the early return, so a track stopped while still waiting doesn't start once
  // audio is ready.
  _isWaiting = false;
  ToolAudioManager* audio = framework::Tovra::AudioManager();
  if (!_currentTrack || !audio) return;
  for (const std::string& layer : _currentTrack->GetVariantLayers()) {
    AudioSource* source = SourceOf(layer);
    if (!source) continue;
    // A running fade would go on writing to the volume of a source that may by then play another
    // sound.
    engine::Tween::KillAll(source);
    audio->StopCurrentAudioPlaying(layer, true);
  }
}

void LayeredMusicPlayer::PlayVariant(const std::string& variant) {
  // Random play ends even if the name is unknown, in which case the current variant goes on.
  _isRandomEnabled = false;
  if (_currentTrack) SelectVariant(_currentTrack->GetVariant(variant));
}

void LayeredMusicPlayer::PlayRandomVariant() {
  _isRandomEnabled = true;
  if (!_currentTrack) return;
  // A variant names its own followers; just the first one of a track is drawn from all. If a
  // follower isn't found, the current variant stays.
  SelectVariant(_currentVariant ? _currentTrack->GetVariant(_currentVariant->GetRandomVariant())
                                : _currentTrack->GetRandomVariant());
}

void LayeredMusicPlayer::SelectVariant(const MusicVariant* variant) {
  // Leaving here doesn't reset _currentPlayingTime, so when chance draws the same variant again,
  // OnFrame draws anew on the next frame.
  if (!variant || variant == _currentVariant) return;
  if (_currentVariant) {
    for (const std::string& layer : _currentTrack->GetVariantLayers()) {
      AudioSource* source = SourceOf(layer);
      if (!source) continue;
      bool isHeard = variant->Has(layer);
      // Layers already at their goal are left alone. Going from {A, B} to {B, C}, A fades to 0, C
      // fades to 1 and B, at 1, plays on untouched.
      if (isHeard ? source->volume < 1 : source->volume > 0) Fade(source, isHeard ? 1 : 0);
    }
  } else {
    Mute(*variant);
  }
  _currentVariant = variant;
  _currentPlayingTime = 0;
}

// For a track that starts: the variant's own layers begin at their full volume.
void LayeredMusicPlayer::Mute(const MusicVariant& variant) {
  // Silent layers keep playing, which holds them in step with the others for a later fade in.
  for (const std::string& layer : _currentTrack->GetVariantLayers()) {
    AudioSource* source = variant.Has(layer) ? nullptr : SourceOf(layer);
    if (!source) continue;
    engine::Tween::KillAll(source);
    source->volume = 0;
  }
}

void LayeredMusicPlayer::Fade(AudioSource* source, float volume) {
  // Two tweens on one source would both write its volume. Starting from the present volume lets a
  // fade that is cut short turn round without a jump.
  engine::Tween::KillAll(source);
  engine::Tween::Value(source, source->volume, volume, _fadeDuration, [source](float value) {
    source->volume = value;
  }).SetEase(_fadeCurve);
}

void LayeredMusicPlayer::OnFrame() {
  if (!_isRandomEnabled || !_currentVariant) return;
  _currentPlayingTime += engine::Time::Delta();
  // A MaxDuration of 0 is reached on the first frame.
  if (_currentPlayingTime >= _currentVariant->MaxDuration) PlayRandomVariant();
}

ENGINE_TYPE_AS(LayeredMusicPlayer::MusicVariant, MusicVariantFields) {
  type.Field("Name", &LayeredMusicPlayer::MusicVariant::Name);
  type.Field("MaxDuration", &LayeredMusicPlayer::MusicVariant::MaxDuration);
  type.Field("Layers", &LayeredMusicPlayer::MusicVariant::Layers);
  type.Field("AllowedRandomVariations", &LayeredMusicPlayer::MusicVariant::AllowedRandomVariations);
}

ENGINE_TYPE_AS(LayeredMusicPlayer::MusicTrack, MusicTrackFields) {
  type.Field("Name", &LayeredMusicPlayer::MusicTrack::Name);
  type.Field("Variants", &LayeredMusicPlayer::MusicTrack::Variants);
}

ENGINE_TYPE(LayeredMusicPlayer) {
  LayeredMusicPlayer::Describe(type);
  ENGINE_FIELDS(_fadeDuration, _fadeCurve, _tracks);
  ENGINE_METHODS(PlayVariant, PlayRandomVariant);
}

}  // namespace toolkit
