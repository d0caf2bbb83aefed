/*
 * Plays one-shots, music and adaptive sounds, each kind on its own set of audio sources. A play
 * call checks the clip and its mixer group, takes a free item and lets Configure set it up under a
 * new id; 0 means that nothing was started. Callers use the id to stop a sound or ask for its
 * time, and delayed stops look it up again after waiting, so they can't hit a sound that has since
 * taken the source. InitializeAudioManagement has to run before the first sound, as it makes the
 * sources.
 */
#include "toolkit/audio/AudioManager.h"

#include <algorithm>
#include <limits>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "toolkit/audio/AudioDatabase.h"
#include "toolkit/core/ExtensionMethods.h"

namespace toolkit {

using engine::AudioSource;
using engine::Routine;
using engine::Seconds;

namespace {

constexpr int kMusicSources = 5;
constexpr float kMusicFadeStep = 0.1f;
constexpr float kAdaptiveFadeStep = 0.01f;
constexpr double kAdaptiveFadeWait = 0.002;

engine::AudioMixer& Mixer() {
  return engine::Platform::Current().mixer;
}

void LogUnknown(const std::string& name) {
  engine::Log::Error("NO AUDIO WITH NAME " + name + " WAS FOUND");
}

}  // namespace

bool AudioItemConfig::operator==(const AudioItemConfig& other) const {
  // Comes first, since a config with a callback would otherwise differ even from itself.
  if (this == &other) return true;
  auto values = [](const AudioItemConfig& c) {
    return std::tie(c.track, c.clip, c.position, c.volume, c.spatialBlend, c.minDistance,
                    c.maxDistance, c.priority, c.loop, c.clearClip);
  };
  // Callbacks can't be compared, so two separate configs are unequal as soon as either has one.
  return !finishedCallback && !other.finishedCallback && values(*this) == values(other);
}

std::string AudioItemConfig::ToText() const {
  return engine::Format(
      "AudioItemConfig {{ Track = {}, Clip = {}, Position = ({}, {}, {}), Volume = {}, "
      "SpatialBlend = {}, MinDistance = {}, MaxDistance = {}, Priority = {}, Loop = {}, "
      "ClearClip = {}, FinishedCallback = {} }",
      track, clip ? clip->Name() : "", position.x, position.y, position.z, volume, spatialBlend,
      minDistance, maxDistance, priority, loop, clearClip, static_cast<bool>(finishedCallback));
}

bool AMusicItem::Holds(const std::string& name) const {
  // Asks only which sound is set, so a source that has stopped but kept its sound still counts.
  const engine::Sound* sound = audioSource ? audioSource->CurrentSound() : nullptr;
  return sound && sound->Name() == name;
}

// --- Sources -------------------------------------------------------------------------------------

void AudioManager::InitializeAudioManagement() {
  // The id counter also tells whether the sources exist. It starts at 1, so the first sound gets
  // id 2 and 0 stays free to mean none.
  if (_idGiver != 0) return;
  _idGiver = 1;
  for (int i = 0; i < _maxSounds; ++i) AddSource(_pool, "TovraAudioPoolItem");
  for (int i = 0; i < kMusicSources; ++i) {
    AddSource(_musicSources, "TovraMusicItem " + std::to_string(i));
  }
  for (int i = 0; i < _maxAdaptiveSounds; ++i) {
    AddSource(_adaptiveMusicSources, "AdaptiveMusicItem");
  }
}

void AudioManager::AddSource(Items& items, const std::string& objectName) {
  auto* object = new engine::SceneObject(objectName, Owner());
  // Running fades hold pointers to items, so `Items` must not move its elements when it grows.
  AMusicItem& item = items.emplace_back();
  item.isOneShot = &items == &_pool;
  item.audioSource = object->Add<AudioSource>();
  // One-shot objects are switched on just before Play, which must be the only thing that starts
  // them.
  item.audioSource->playOnEnable = false;
  if (item.isOneShot) object->SetActive(false);
}

// Null when all are taken. The new sound is then dropped; none that plays is cut off for it.
AMusicItem* AudioManager::FindFree(Items& items) {
  auto found = std::find_if(items.begin(), items.end(), [](auto& item) { return item.IsFree(); });
  return found == items.end() ? nullptr : &*found;
}

AMusicItem* AudioManager::FindHolding(const std::string& name) {
  // The order decides when a sound is held more than once: music first, then adaptive sounds, then
  // one-shots.
  for (Items* items : {&_musicSources, &_adaptiveMusicSources, &_pool}) {
    for (AMusicItem& item : *items) {
      if (item.Holds(name)) return &item;
    }
  }
  return nullptr;
}

AMusicItem* AudioManager::FindById(Items& items, uint64_t id) {
  for (AMusicItem& item : items) {
    // Id 0 marks a one-shot that has ended, so it must never match.
    if (id != 0 && item.id == id && item.audioSource) return &item;
  }
  return nullptr;
}

bool AudioManager::CanPlay(const AudioItemConfig& config) const {
  return config.clip && Mixer().FindGroup(config.track);
}

AudioSource& AudioManager::Configure(AMusicItem& item, const AudioItemConfig& config) {
  AudioSource& source = *item.audioSource;
  // A fade left over from the item's last use would go on lowering the volume of the new sound.
  StopRoutine(item.runningRoutine);
  // The object may have been moved under another parent. The reset has to come before SetPosition,
  // or it would wipe out the configured place.
  source.Owner()->SetParent(Owner());
  LocalReset(*source.Owner());
  source.Owner()->SetPosition(config.position);
  source.SetSound(config.clip);
  source.volume = config.volume;
  // ResetAudioSourceWithAudioProperties may have changed the pitch for the sound before.
  source.pitch = 1;
  source.priority = 128;
  source.loop = config.loop;
  source.spatialBlend = config.spatialBlend;
  source.minDistance = config.minDistance;
  source.maxDistance = config.maxDistance;
  source.group = config.track;
  item.playing = true;
  // Makes older ids stale: a delayed stop for id 7 finds nothing once the item carries id 8.
  item.id = ++_idGiver;
  return source;
}

// --- Tracks --------------------------------------------------------------------------------------

float AudioManager::GetTrackVolume(const std::string& track) const {
  // A track without a value gives the lowest float, which can't be mistaken for a level in use.
  return Mixer().GetFloat(track).value_or(std::numeric_limits<float>::lowest());
}

void AudioManager::SetTrackVolume(const std::string& track, float volume, float fadeTime) {
  if (!Mixer().FindGroup(track)) return;
  // Two fades on one track would overwrite each other's level every frame.
  StopRoutine(_trackFaders[track]);
  if (fadeTime <= 0) {
    Mixer().SetFloat(track, volume);
  } else {
    _trackFaders[track] = StartRoutine(FadeTrack(track, volume, fadeTime));
  }
}

// The name is taken by value, because the routine outlives the call that started it.
Routine AudioManager::FadeTrack(std::string track, float volume, float fadeTime) {
  float start = GetTrackVolume(track);
  for (float timer = 0; timer < fadeTime;) {
    // Unscaled, so the fade keeps its length when the game is slowed down or paused.
    timer += engine::Time::UnscaledDelta();
    // From -20 to 0 in 2 seconds, the level after 0.5 seconds is -20 + 0.25 * 20 = -15. The cap
    // keeps a long last frame from overshooting.
    Mixer().SetFloat(track, start + std::min(timer / fadeTime, 1.0f) * (volume - start));
    co_await engine::NextFrame();
  }
  Mixer().SetFloat(track, volume);
}

// --- One-shots -----------------------------------------------------------------------------------

uint64_t AudioManager::PlayOneShotSound(const AudioItemConfig& config) {
  // A sound that nobody could hear takes no source. Its callback isn't called either.
  if (!CanPlay(config) || config.volume == 0 || !engine::FindFirst<engine::AudioListener>()) {
    return 0;
  }
  AMusicItem* item = FindFree(_pool);
  if (!item) return 0;
  AudioSource& source = Configure(*item, config);
  source.Owner()->SetActive(true);
  source.Play();
  uint64_t id = item->id;
  // A looping sound gets no routine to end it and plays until it is stopped by id.
  if (!config.loop) {
    item->runningRoutine = StartRoutine(EndSound(id, static_cast<float>(config.clip->Length()),
                                                 config.clearClip, config.finishedCallback));
  }
  return id;
}

// Brings sources back to the manager before playing, up to and including the first free one. Those
// ahead of it are moved even while they play.
uint64_t AudioManager::NewPlayOneShotSound(const AudioItemConfig& config) {
  for (AMusicItem& item : _pool) {
    if (!item.audioSource) continue;
    item.audioSource->Owner()->SetParent(Owner());
    LocalReset(*item.audioSource->Owner());
    if (item.IsFree()) break;
  }
  return PlayOneShotSound(config);
}

// The config is copied, as it must last through the wait. The id is not passed on, so the caller
// can't stop this sound by it.
Routine AudioManager::PlayOneShotSoundDelayed(AudioItemConfig config, float delay) {
  co_await Seconds(delay);
  PlayOneShotSound(config);
}

void AudioManager::StopSound(uint64_t id, float delay) {
  StartRoutine(StopSoundDelayed(id, delay));
}

// Sounds don't hurry with the game: while it runs faster, their end would be cut off.
Routine AudioManager::EndSound(uint64_t id, float length, bool clearClip,
                               std::function<void()> callback) {
  double end = engine::Time::UnscaledNow() + static_cast<double>(length);
  co_await Seconds(length);
  // At double speed, a wait of 4 seconds is over after 2 real ones, and the remaining 2 are waited
  // for here. The millisecond allows for rounding.
  if (engine::Time::UnscaledNow() < end - 1e-3) {
    co_await engine::Until([end] { return engine::Time::UnscaledNow() >= end - 1e-3; });
  }
  End(id, clearClip, callback);
}

Routine AudioManager::StopSoundDelayed(uint64_t id, float delay) {
  co_await Seconds(delay);
  End(id, true, {});
}

void AudioManager::End(uint64_t id, bool clearClip, const std::function<void()>& callback) {
  // Nothing is found if the sound was ended before, so its callback can't run a second time.
  AMusicItem* item = FindById(_pool, id);
  if (!item) return;
  item->id = 0;
  item->audioSource->Stop();
  item->audioSource->Owner()->SetActive(false);
  if (clearClip) {
    item->audioSource->SetSound(nullptr);
    item->playing = false;
  }
  // Runs last, when the source has been put away. StopSoundDelayed passes none, so a sound ended
  // that way doesn't report it.
  if (callback) callback();
}

// --- Music ---------------------------------------------------------------------------------------

uint64_t AudioManager::PlayMusicWithLoop(const AudioItemConfig& config, bool forceAdditive,
                                         float decrement, float delay, float startTime,
                                         const std::function<void(AMusicItem&)>& itemCallback) {
  // Also refuses a start time beyond the end of the clip.
  if (!CanPlay(config) || config.clip->Length() < startTime) return 0;
  if (!forceAdditive) {
    for (AMusicItem& item : _musicSources) {
      if (!item.playing || !item.audioSource) continue;
      if (item.audioSource->CurrentSound() == config.clip) {
        engine::Log::Error("Not playing a new track since it's the same as the one running");
        return 0;
      }
      StopRoutine(item.runningRoutine);
      item.runningRoutine = StartRoutine(FadeOutAudioItem(&item, decrement, delay));
      // Told of each piece that is being replaced, not of the new one.
      if (itemCallback) itemCallback(item);
    }
  }
  AMusicItem* item = FindFree(_musicSources);
  if (!item) return 0;
  AudioSource& source = Configure(*item, config);
  // Music loops whatever the config says.
  source.loop = true;
  source.SetTime(startTime);
  source.Play();
  return item->id;
}

void AudioManager::StopMusic() {
  for (AMusicItem& item : _musicSources) {
    if (!item.playing || !item.audioSource) continue;
    StopRoutine(item.runningRoutine);
    // The same constant is both step and wait: 0.1 less every 0.1 seconds, so full volume takes
    // about a second to fade.
    item.runningRoutine = StartRoutine(FadeOutAudioItem(&item, kMusicFadeStep, kMusicFadeStep));
  }
}

// The source may be taken for other music at once, which ends the fade.
Routine AudioManager::FadeOutAudioItem(AMusicItem* item, float decrement, float step) {
  item->audioSource->loop = false;
  // From here on the piece no longer counts as playing, so StopMusic and the next
  // PlayMusicWithLoop pass it by and don't restart its fade.
  item->playing = false;
  // The source is checked after every wait, as it may have been destroyed meanwhile. `decrement`
  // has to be above 0 for the loop to end by itself.
  while (item->audioSource && item->audioSource->volume > 0) {
    item->audioSource->volume -= decrement;
    co_await Seconds(step);
  }
  if (item->audioSource) item->audioSource->Stop();
}

// --- Adaptive sounds -----------------------------------------------------------------------------

uint64_t AudioManager::PlayAdaptiveSound(const AudioItemConfig& config, uint64_t idToReplace,
                                         float startTime, bool fadeExit) {
  if (!CanPlay(config) || config.volume == 0) return 0;
  if (AMusicItem* old = FindById(_adaptiveMusicSources, idToReplace)) {
    // The old sound's own flag decides, set when it was started; `fadeExit` of this call applies
    // to the new sound when that is replaced in turn.
    if (old->playing && old->fadesWhenReplaced) {
      StopRoutine(old->runningRoutine);
      old->runningRoutine = StartRoutine(FadeAdditiveSound(old));
    } else {
      StopItem(*old, true);
    }
  }
  // One that is over gives way too.
  for (AMusicItem& item : _adaptiveMusicSources) {
    // Adaptive sounds have no routine that waits for their end, so finished ones are only noticed
    // here, before a free item is sought.
    if (item.playing && item.audioSource && !item.audioSource->IsPlaying()) item.playing = false;
  }
  AMusicItem* item = FindFree(_adaptiveMusicSources);
  if (!item) return 0;
  AudioSource& source = Configure(*item, config);
  item->fadesWhenReplaced = fadeExit;
  source.SetTime(startTime);
  source.Play();
  return item->id;
}

Routine AudioManager::FadeAdditiveSound(AMusicItem* item) {
  while (item->audioSource && item->audioSource->volume > 0) {
    // From full volume this takes about 100 steps of 0.002 seconds, at least 0.2 seconds in all.
    // Unlike music, the item stays marked as playing until the fade is over.
    item->audioSource->volume -= kAdaptiveFadeStep;
    co_await Seconds(kAdaptiveFadeWait);
  }
  // Must stay the last step, because StopItem also stops the item's `runningRoutine`, which is
  // this one.
  if (item->audioSource) StopItem(*item, true);
}

void AudioManager::StopAdaptiveSound(uint64_t id, float delay) {
  StartRoutine(StopAdaptiveSoundDelayed(id, delay));
}

Routine AudioManager::StopAdaptiveSoundDelayed(uint64_t id, float delay) {
  co_await Seconds(delay);
  AMusicItem* item = FindById(_adaptiveMusicSources, id);
  if (item) StopItem(*item, true);
}

// --- Sounds that play, by name -------------------------------------------------------------------

float AudioManager::GetCurrentTimeOfItem(uint64_t adaptiveId) {
  AMusicItem* item = FindById(_adaptiveMusicSources, adaptiveId);
  // 0 stands both for an unknown id and for a sound at its very beginning.
  return item ? static_cast<float>(item->audioSource->Time()) : 0;
}

float AudioManager::GetCurrentTimeOfMusic(uint64_t id) {
  AMusicItem* item = FindById(_musicSources, id);
  return item ? static_cast<float>(item->audioSource->Time()) : 0;
}

float AudioManager::GetCurrentTimeOfMusic(const std::string& name) {
  // Goes through the database to get the name as authored: Holds compares case, the database
  // lookup doesn't.
  const AudioPropertiesSO* entry = AudioDatabase::GetAudioByAudioName(name);
  AMusicItem* item = entry ? FindHolding(entry->dataName) : nullptr;
  return item ? static_cast<float>(item->audioSource->Time()) : 0;
}

AMusicItem* AudioManager::GetAMusicItemOfCurrentAudioPlayingByName(const std::string& name) {
  const AudioPropertiesSO* entry = AudioDatabase::GetAudioByAudioName(name);
  // Only a name that the database lacks is logged. A known sound that no source holds gives null
  // without a message.
  if (!entry) {
    LogUnknown(name);
    return nullptr;
  }
  return FindHolding(entry->dataName);
}

void AudioManager::StopItem(AMusicItem& item, bool clearClip) {
  item.audioSource->Stop();
  // Without `clearClip` the item keeps its sound and its state, so it can still be found by name
  // and played again.
  if (!clearClip) return;
  item.audioSource->SetSound(nullptr);
  // A one-shot's own routine frees its source and tells who waits for its end.
  if (item.isOneShot) return;
  StopRoutine(item.runningRoutine);
  item.playing = false;
}

void AudioManager::ResetAudioSourceWithAudioProperties(const std::string& name) {
  const AudioPropertiesSO* entry = AudioDatabase::GetAudioByAudioName(name);
  AMusicItem* item = entry ? FindHolding(entry->dataName) : nullptr;
  if (!item) return;
  // Puts back the authored values while the sound goes on. Distances, place and mixer group stay
  // as they were.
  item->audioSource->volume = entry->volume;
  item->audioSource->spatialBlend = entry->spatialBlend;
  item->audioSource->pitch = entry->pitch;
  item->audioSource->loop = entry->isLoop;
  item->audioSource->priority = entry->priority;
}

void AudioManager::ChangeAudioSceneNodeParentByName(const std::string& name,
                                                    engine::SceneObject* newParent) {
  AMusicItem* item = GetAMusicItemOfCurrentAudioPlayingByName(name);
  if (!item) return;
  engine::SceneObject* object = item->audioSource->Owner();
  object->SetParent(newParent);
  // Puts the source right on its new parent, whatever its place was before.
  object->SetLocalPosition({});
  if (item->isOneShot) {
    // A new source makes up for the one given away, so that the set doesn't run short. Adaptive
    // sounds get no such replacement.
    AddSource(_pool, "TovraAudioPoolItem");
  } else if (std::any_of(_musicSources.begin(), _musicSources.end(),
                         [item](const AMusicItem& music) { return &music == item; })) {
    AddSource(_musicSources, "TovraMusicItem 0");
  }
}

void AudioManager::PlayParentedSound(const std::string& name) {
  const AudioPropertiesSO* entry = AudioDatabase::GetAudioByAudioName(name);
  AMusicItem* item = entry ? FindHolding(entry->dataName) : nullptr;
  if (!item) {
    engine::Log::Error("AudioSource with audio " + name + " was not found");
    return;
  }
  // Play needs an active object, and that of a one-shot is switched off when it ends. The sound
  // starts under the settings and id that the item already has.
  item->audioSource->Owner()->SetActive(true);
  item->audioSource->Play();
}

Routine AudioManager::ChangeVolumeByTime(bool upward, engine::Ref<AudioSource> source, float volume,
                                         float fadeTime) {
  // Upwards takes more than three times as long.
  constexpr float kUpwardPace = 0.3f;
  if (!source) co_return;
  float start = source->volume;
  // Downwards from 0.8 with a `fadeTime` of 2, the pace is 0.4 a second and silence comes after 2
  // seconds. Upwards to 1 with a `fadeTime` of 3, it is 0.1 a second and takes 10. Without a fade
  // time, the pace is so high that one frame is enough.
  float pace =
      fadeTime > 0 ? (upward ? kUpwardPace : start) / fadeTime : std::numeric_limits<float>::max();
  if (upward) {
    source->volume = 0;
    source->Play();
    while (source && source->volume < volume) {
      // Uses the game's own time, unlike FadeTrack, so this fade follows the game's speed.
      source->volume = std::min(source->volume + pace * engine::Time::Delta(), volume);
      co_await engine::NextFrame();
    }
    co_return;
  }
  while (source && source->volume > volume) {
    source->volume -= pace * engine::Time::Delta();
    co_await engine::NextFrame();
  }
  if (!source) co_return;
  // Going down always ends in silence, even when the `volume` aimed at is above 0.
  source->Stop();
  source->volume = 0;
}

Routine AudioManager::ChangeAudioWithInterpolation(std::string current, std::string next,
                                                   float fadeTime) {
  AMusicItem* item = GetAMusicItemOfCurrentAudioPlayingByName(current);
  if (!item) co_return;
  // A reference of its own, because the source may be destroyed during the fade.
  engine::Ref<AudioSource> source = item->audioSource;
  co_await ChangeVolumeByTime(false, source, 0, fadeTime);
  const AudioPropertiesSO* entry = AudioDatabase::GetAudioByAudioName(next);
  if (!source || !entry) co_return;
  // The source keeps its place, track and looping; only the sound changes. With a `fadeTime` of 1,
  // the old one takes 1 second to go and the new one about 3.3 to reach full volume.
  source->SetSound(entry->AudioClip());
  co_await ChangeVolumeByTime(true, source, 1, fadeTime);
}

ENGINE_TYPE(AudioManager) {
  type.Base<engine::Component>();
  // Read when the sources are made, so a later change adds none.
  ENGINE_FIELDS(_maxSounds, _maxAdaptiveSounds);
}

}  // namespace toolkit
