#pragma once

#include <cstdint>
#include <deque>
#include <functional>
#include <map>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/world/AudioSource.h"

namespace toolkit {

// What to play, and how.
struct AudioItemConfig {
  // One with a callback equals only itself.
  bool operator==(const AudioItemConfig& other) const;
  // "AudioItemConfig { Track = SFX, Clip = MENU_OPEN, ... }".
  std::string ToText() const;

  std::string track;
  engine::Sound* clip = nullptr;
  engine::Vec3 position;
  float volume = 1;
  float spatialBlend = 0;
  float minDistance = 1;
  float maxDistance = 500;
  int priority = 128;
  bool loop = false;
  // Once over, the source may be used for another sound.
  bool clearClip = true;
  std::function<void()> finishedCallback;
};

// One of the manager's sources and what it is doing.
struct AMusicItem {
  engine::Ref<engine::AudioSource> audioSource;
  // Taken: not to be used for another sound.
  bool playing = false;
  // Of the sound; 0 once a one-shot is over.
  uint64_t id = 0;
  bool isOneShot = false;
  bool fadesWhenReplaced = false;
  engine::RoutineHandle runningRoutine;

  bool IsFree() const { return audioSource && !playing; }
  bool Holds(const std::string& name) const;
};

// Owns the sources that play the game's sounds: one-shots, looping music and adaptive sounds, which
// replace each other. The game asks `ToolAudioManager`. A started sound has an id above 0; 0 means
// that nothing plays.
class AudioManager : public engine::Component {
 public:
  // Builds the sources once.
  void InitializeAudioManagement();

  // Tracks are the mixer's groups, volumes in decibels. Fades run in real time.
  float GetTrackVolume(const std::string& track) const;
  void SetTrackVolume(const std::string& track, float volume, float fadeTime);

  uint64_t PlayOneShotSound(const AudioItemConfig& config);
  // The same; all sources up to the one it takes come back to their places.
  uint64_t NewPlayOneShotSound(const AudioItemConfig& config);
  engine::Routine PlayOneShotSoundDelayed(AudioItemConfig config, float delay);
  // One-shots only.
  void StopSound(uint64_t id, float delay);

  // Takes the place of the music that plays, unless additive. That fades by `decrement` every
  // `delay` seconds, and `itemCallback` is called for each of its sources.
  uint64_t PlayMusicWithLoop(const AudioItemConfig& config, bool forceAdditive, float decrement,
                             float delay, float startTime,
                             const std::function<void(AMusicItem&)>& itemCallback = {});
  void StopMusic();

  uint64_t PlayAdaptiveSound(const AudioItemConfig& config, uint64_t idToReplace, float startTime,
                             bool fadeExit);
  void StopAdaptiveSound(uint64_t id, float delay);

  // In seconds; 0 when there is no such sound.
  float GetCurrentTimeOfItem(uint64_t adaptiveId);
  float GetCurrentTimeOfMusic(uint64_t id);
  float GetCurrentTimeOfMusic(const std::string& name);

  // The first source that holds the sound, playing or not: music, adaptive sounds, one-shots. An
  // unknown name is logged.
  AMusicItem* GetAMusicItemOfCurrentAudioPlayingByName(const std::string& name);
  // With `clearClip` a source of music is free again.
  void StopItem(AMusicItem& item, bool clearClip);
  // Gives the source that holds the sound all that its entry says.
  void ResetAudioSourceWithAudioProperties(const std::string& name);

  // Moves the source that holds the sound under another object, and builds a new one in its place.
  void ChangeAudioSceneNodeParentByName(const std::string& name, engine::SceneObject* newParent);
  void PlayParentedSound(const std::string& name);

  // To be started by the caller. Downwards ends in silence, whatever the target.
  static engine::Routine ChangeVolumeByTime(bool upward, engine::Ref<engine::AudioSource> source,
                                            float volume, float fadeTime);
  engine::Routine ChangeAudioWithInterpolation(std::string current, std::string next,
                                               float fadeTime);

 private:
  ENGINE_DESCRIBED(AudioManager);
  // Items stay where they are for the manager's life, so its routines may point to them.
  using Items = std::deque<AMusicItem>;

  void AddSource(Items& items, const std::string& objectName);
  AMusicItem* FindFree(Items& items);
  AMusicItem* FindHolding(const std::string& name);
  static AMusicItem* FindById(Items& items, uint64_t id);
  bool CanPlay(const AudioItemConfig& config) const;
  // Resets the source, sets it up and counts the sound.
  engine::AudioSource& Configure(AMusicItem& item, const AudioItemConfig& config);

  engine::Routine FadeTrack(std::string track, float volume, float fadeTime);
  engine::Routine EndSound(uint64_t id, float length, bool clearClip,
                           std::function<void()> callback);
  engine::Routine StopSoundDelayed(uint64_t id, float delay);
  void End(uint64_t id, bool clearClip, const std::function<void()>& callback);
  engine::Routine FadeOutAudioItem(AMusicItem* item, float decrement, float step);
  engine::Routine FadeAdditiveSound(AMusicItem* item);
  engine::Routine StopAdaptiveSoundDelayed(uint64_t id, float delay);

  int _maxSounds = 10;
  int _maxAdaptiveSounds = 4;

  std::map<std::string, engine::RoutineHandle> _trackFaders;
  Items _pool, _musicSources, _adaptiveMusicSources;
  uint64_t _idGiver = 0;
};

}  // namespace toolkit
