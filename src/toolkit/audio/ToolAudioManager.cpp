/*
 * Stands between the game and the AudioManager in _aManager. Names are looked up in the audio
 * database, Request turns the entry found into an AudioItemConfig, and PlayOnce or PlayLoop hands
 * it on. Sounds under way are reached by name, through the item that holds them. Init has to run
 * before sounds are played, as it has the sources built. Without an _aManager, the calls that need
 * it do nothing and give 0, null or silence.
 */
#include "toolkit/audio/ToolAudioManager.h"

#include <algorithm>
#include <cmath>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace toolkit {

using engine::AudioSource;
using engine::EnumName;

constexpr float kSilence = -80;  // decibels

void ToolAudioManager::Init() {
  if (!_aManager) return;
  // First, because the listeners called at the end may start sounds and need the sources.
  _aManager->InitializeAudioManagement();
  for (ACollectionGroup group : {ACollectionGroup::MUSIC, ACollectionGroup::SFX}) {
    float level = std::clamp(GetVolumeLevelForTrack(group), 0.0f, 1.0f);
    // Linear in decibels: a stored level of 1 gives 0, 0.5 gives -40 and 0 gives -80. The clamp
    // above keeps a stray stored value within that range.
    SetVolumeLevelForTrack(group, kSilence * (1 - level), 0);
  }
  for (const AudioPropertiesSO* entry : AudioDatabase::GetAllAudios()) {
    // The clip is asked for only when the entry wants preloading; an entry without a clip is
    // passed over.
    engine::Sound* clip = entry->preload ? entry->AudioClip() : nullptr;
    if (clip) clip->Preload();
  }
  // Last, since listeners act at once: LayeredMusicPlayer starts its waiting layers from here,
  // with the volumes already set.
  OnAudioManagerInitialized().Invoke();
}

// Static, so listeners can be added without a manager at hand. The local struct gives this event a
// type of its own to be kept under.
engine::Event<>& ToolAudioManager::OnAudioManagerInitialized() {
  struct Listeners {
    engine::Event<> initialized;
  };
  return engine::State<Listeners>().initialized;
}

// --- Volumes -------------------------------------------------------------------------------------

void ToolAudioManager::SetVolumeLevelForTrack(ACollectionGroup group, float decibels,
                                              float fadeTime) {
  if (_aManager) _aManager->SetTrackVolume(EnumName(group), decibels, fadeTime);
}

void ToolAudioManager::SetNormalizedVolumeLevelForTrack(ACollectionGroup group, float level,
                                                        float fadeTime) {
  constexpr float kLeast = 0.0001f;
  // Converts an amplitude share to decibels: 1 gives 0, 0.5 gives about -6. The logarithm has no
  // finite value at 0, so zero and below count as 0.0001, which gives -80.
  SetVolumeLevelForTrack(group, 20 * std::log10(level > 0 ? level : kLeast), fadeTime);
}

float ToolAudioManager::GetVolumeLevelForTrack(ACollectionGroup group) {
  // This is the stored slider value, from 0 to 1, and not the decibels that SetVolumeLevelForTrack
  // takes. With nothing stored it is full volume.
  return engine::Platform::Current().preferences.GetFloat(EnumName(group), 1);
}

float ToolAudioManager::GetVolumeForTrack(ACollectionGroup group) const {
  // In decibels, as the mixer has it now, so it can differ from the stored level, for example
  // during a fade.
  return _aManager ? _aManager->GetTrackVolume(EnumName(group)) : kSilence;
}

// --- Playing -------------------------------------------------------------------------------------

AudioItemConfig ToolAudioManager::Request(const AudioPropertiesSO& entry) const {
  // Sounds start at the place of this manager's object. Fields not named here keep their defaults,
  // so loop stays false even for music; PlayLoop relies on PlayMusicWithLoop for that.
  return {.track = EnumName(entry.collectionGroup),
          .clip = entry.AudioClip(),
          .position = Owner()->Position(),
          .volume = entry.volume,
          .spatialBlend = entry.spatialBlend,
          .minDistance = entry.minDistance,
          .maxDistance = entry.maxDistance};
}

uint64_t ToolAudioManager::PlayOnce(const AudioPropertiesSO* entry, bool clearClip,
                                    std::function<void()> finishedCallback) {
  // A name the database doesn't know arrives here as a null entry and ends as 0, the id of no
  // sound.
  if (!entry || !_aManager) return 0;
  AudioItemConfig request = Request(*entry);
  request.clearClip = clearClip;
  request.finishedCallback = std::move(finishedCallback);
  return _aManager->PlayOneShotSound(request);
}

uint64_t ToolAudioManager::PlayLoop(const AudioPropertiesSO* entry, bool forceAdditive) {
  if (!entry || !_aManager) return 0;
  constexpr float kDecrement = 0.1f;
  // The decrement is the step by which replaced music fades, and a step of 0 would never bring it
  // down. The fallback of 0.1 takes a volume of 1 to silence in about ten steps, one every
  // entry->delay seconds.
  return _aManager->PlayMusicWithLoop(Request(*entry), forceAdditive,
                                      entry->decrement > 0 ? entry->decrement : kDecrement,
                                      entry->delay, entry->startTime);
}

uint64_t ToolAudioManager::PlayAudioClip(engine::Sound* clip) {
  if (!_aManager) return 0;
  // A bare clip has no database entry to take settings from, so they are fixed here: fully
  // spatial, at 0.6 of full volume, with the default distances.
  return _aManager->PlayOneShotSound({.track = EnumName(ACollectionGroup::SFX),
                                      .clip = clip,
                                      .position = Owner()->Position(),
                                      .volume = 0.6f,
                                      .spatialBlend = 1});
}

void ToolAudioManager::PlaySoundOneShotByName(const std::string& name, bool clearClip,
                                              std::function<void()> finishedCallback) {
  // The id is dropped, so a caller who wants to stop the sound by id needs PlaySoundWithCallback.
  PlayOnce(AudioDatabase::GetAudioByAudioName(name), clearClip, std::move(finishedCallback));
}

void ToolAudioManager::PlaySoundOneShotByNameAndFolder(const std::string& folder,
                                                       const std::string& name) {
  PlayOnce(AudioDatabase::GetAudioByFolderNameAndAudioName(folder, name));
}

uint64_t ToolAudioManager::PlaySoundWithCallback(const std::string& name,
                                                 std::function<void()> finishedCallback) {
  return PlayOnce(AudioDatabase::GetAudioByAudioName(name), true, std::move(finishedCallback));
}

uint64_t ToolAudioManager::PlaySoundWithLoopByName(const std::string& name, bool forceAdditive) {
  return PlayLoop(AudioDatabase::GetAudioByAudioName(name), forceAdditive);
}

uint64_t ToolAudioManager::PlaySoundWithLoopByNameAndFolder(const std::string& folder,
                                                            const std::string& name,
                                                            bool forceAdditive) {
  return PlayLoop(AudioDatabase::GetAudioByFolderNameAndAudioName(folder, name), forceAdditive);
}

void ToolAudioManager::StopMusic() {
  if (_aManager) _aManager->StopMusic();
}

void ToolAudioManager::ChangeMusicWithInterpolation(const std::string& current,
                                                    const std::string& next, float fadeTime) {
  // The AudioManager only makes the routine; it does nothing until started, and it runs on this
  // component.
  if (_aManager) StartRoutine(_aManager->ChangeAudioWithInterpolation(current, next, fadeTime));
}

uint64_t ToolAudioManager::PlayAdaptiveSound(const std::string& name, uint64_t idToReplace) {
  const AudioPropertiesSO* entry = AudioDatabase::GetAudioByAudioName(name);
  // The entry is read below for its start time and fade, so it is checked here and not left to a
  // helper.
  if (!entry || !_aManager) return 0;
  return _aManager->PlayAdaptiveSound(Request(*entry), idToReplace, entry->startTime,
                                      entry->fadeExit);
}

void ToolAudioManager::StopAdaptiveSound(uint64_t id, float delay) {
  if (_aManager) _aManager->StopAdaptiveSound(id, delay);
}

// --- Sounds that play ----------------------------------------------------------------------------

void ToolAudioManager::StopCurrentAudioPlaying(const std::string& name, bool clearClip) {
  if (!_aManager) return;
  AMusicItem* item = _aManager->GetAMusicItemOfCurrentAudioPlayingByName(name);
  // Goes by the first item that holds the name. If the same sound plays twice, one call stops one
  // of them.
  if (item) _aManager->StopItem(*item, clearClip);
}

void ToolAudioManager::ChangeVolumeOfCurrentAudioPlaying(const std::string& name, bool upward,
                                                         float volume, float fadeTime) {
  AudioSource* source = GetAudioSourceOfAudioPlayingByName(name);
  // The fade is tied to the source and not to the name, so it keeps to that source even if the
  // name is later held by another.
  if (source) StartRoutine(AudioManager::ChangeVolumeByTime(upward, source, volume, fadeTime));
}

AudioSource* ToolAudioManager::GetAudioSourceOfAudioPlayingByName(const std::string& name) {
  if (!_aManager) return nullptr;
  AMusicItem* item = _aManager->GetAMusicItemOfCurrentAudioPlayingByName(name);
  // The source still belongs to its item and may be given to another sound once this one is over,
  // so look it up again rather than keep the pointer.
  return item ? item->audioSource.Get() : nullptr;
}

void ToolAudioManager::ResetAudioSourceWithAudioProperties(const std::string& name) {
  if (_aManager) _aManager->ResetAudioSourceWithAudioProperties(name);
}

float ToolAudioManager::GetCurrentTimeForMusic(const std::string& name) {
  return _aManager ? _aManager->GetCurrentTimeOfMusic(name) : 0;
}

float ToolAudioManager::GetCurrentTimeForAdaptiveAudio(uint64_t id) {
  return _aManager ? _aManager->GetCurrentTimeOfItem(id) : 0;
}

// --- Sources under other objects -----------------------------------------------------------------

AudioSource* ToolAudioManager::MoveStopped(const std::string& name, engine::SceneObject* parent) {
  // Fetched before the move, because afterwards the item has a newly built source in its place.
  // The one returned is the one that now sits under the parent.
  AudioSource* source = GetAudioSourceOfAudioPlayingByName(name);
  if (!source) return nullptr;
  // Stops the source directly and not through StopItem, which would also change the item that the
  // next call has to find by name.
  source->Stop();
  ChangeAudioSceneNodeParentByName(name, parent);
  return source;
}

AudioSource* ToolAudioManager::SetSFXAudioSceneNodeInNewParent(const std::string& name,
                                                               engine::SceneObject* parent) {
  // The sound is started just so that a source gets set up with it; MoveStopped silences it
  // straight away. Passing false keeps the clip on the source, ready to be played under its new
  // parent.
  PlaySoundOneShotByName(name, false);
  return MoveStopped(name, parent);
}

AudioSource* ToolAudioManager::SetMusicAudioSceneNodeInNewParent(const std::string& name,
                                                                 engine::SceneObject* parent,
                                                                 bool forceAdditive) {
  // Unless additive, this also takes the place of the music that plays, although the new sound is
  // stopped right after.
  PlaySoundWithLoopByName(name, forceAdditive);
  return MoveStopped(name, parent);
}

void ToolAudioManager::ChangeAudioSceneNodeParentByName(const std::string& name,
                                                        engine::SceneObject* parent) {
  if (_aManager) _aManager->ChangeAudioSceneNodeParentByName(name, parent);
}

void ToolAudioManager::PlayNewParentedSound(const std::string& name) {
  if (_aManager) _aManager->PlayParentedSound(name);
}

// --- Former names --------------------------------------------------------------------------------

static void LogObsolete(std::string_view signature, std::string_view successor) {
  // Logged as an error to be noticed, but the callers below still carry out the request.
  engine::Log::Error("'ToolAudioManager.{}' is obsolete: 'Use {} instead.'", signature, successor);
}

void ToolAudioManager::PlayMusic(const std::string& name) {
  LogObsolete("PlayMusic(string)", "PlaySoundWithLoopByName");
  PlaySoundWithLoopByName(name);
}

void ToolAudioManager::PlayLoopedSoundFromCollection(const std::string&, const std::string& name) {
  LogObsolete("PlayLoopedSoundFromCollection(string, string)", "PlaySoundWithLoopByName");
  // The collection isn't used: the name alone is looked up, so it should be unique across folders.
  // The same goes for the other calls here that take a collection.
  PlaySoundWithLoopByName(name);
}

void ToolAudioManager::PlayLoopedSoundFromCollection(ACollectionType, const std::string& name) {
  LogObsolete("PlayLoopedSoundFromCollection(ACollectionType, string)", "PlaySoundWithLoopByName");
  PlaySoundWithLoopByName(name);
}

void ToolAudioManager::StopLoopedSound(uint64_t id, float delay) {
  LogObsolete("StopLoopedSound(ulong, float)", "StopAdaptiveSound");
  if (_aManager) _aManager->StopSound(id, delay);
}

void ToolAudioManager::PlaySFXByName(ACollectionType, const std::string& name) {
  LogObsolete("PlaySFXByName(ACollectionType, string)", "PlaySoundOneShotByName");
  PlaySoundOneShotByName(name);
}

void ToolAudioManager::PlaySoundFromCollection(const std::string&, const std::string& name) {
  LogObsolete("PlaySoundFromCollection(string, string)", "PlaySoundOneShotByName");
  PlaySoundOneShotByName(name);
}

void ToolAudioManager::PlaySoundFromCollection(ACollectionType, const std::string& name) {
  LogObsolete("PlaySoundFromCollection(ACollectionType, string)", "PlaySoundOneShotByName");
  PlaySoundOneShotByName(name);
}

ENGINE_TYPE(ToolAudioManager) {
  type.Base<framework::TovraToolManager>();
  ENGINE_FIELDS(_aManager);
  // PlaySFXByName is overloaded, so the typed pointer picks the form that takes just a name; its
  // bare address would be ambiguous.
  void (ToolAudioManager::*play)(const std::string&) = &ToolAudioManager::PlaySFXByName;
  type.Method("PlaySFXByName", play);
  ENGINE_METHODS(StopMusic);
}

}  // namespace toolkit
