#pragma once

#include <cstdint>
#include <functional>
#include <string>

#include "engine/core/Event.h"
#include "framework/tools/ISfxPlayer.h"
#include "framework/tools/TovraToolManager.h"
#include "toolkit/audio/AudioCollections.h"
#include "toolkit/audio/AudioDatabase.h"
#include "toolkit/audio/AudioManager.h"

namespace toolkit {

// How the game plays sounds: by the names of the audio database, without regard to case.
//
//   if (auto* audio = framework::Tovra::AudioManager()) audio->PlaySFXByName("MENU_OPEN");
//
// A name without an entry plays nothing. Ids are above 0; 0 means that nothing plays.
class ToolAudioManager : public framework::TovraToolManager, public framework::ISfxPlayer {
 public:
  // Applies the player's volumes, which the preferences keep as 0..1 under "SFX" and "MUSIC".
  void Init() override;
  static engine::Event<>& OnAudioManagerInitialized();

  // Volumes. These change the track only; the player's level is for the settings to store.
  void SetVolumeLevelForTrack(ACollectionGroup group, float decibels, float fadeTime);
  void SetNormalizedVolumeLevelForTrack(ACollectionGroup group, float level, float fadeTime);
  // The stored level, 1 when there is none.
  static float GetVolumeLevelForTrack(ACollectionGroup group);
  // In decibels.
  float GetVolumeForTrack(ACollectionGroup group) const;

  // One-shots. Without `clearClip` the source stays reserved for the sound.
  uint64_t PlayAudioClip(engine::Sound* clip);
  void PlaySoundOneShotByName(const std::string& name, bool clearClip = true,
                              std::function<void()> finishedCallback = {});
  void PlaySFXByName(const std::string& name) override { PlaySoundOneShotByName(name); }
  void PlaySoundOneShotByNameAndFolder(const std::string& folder, const std::string& name);
  // Called once the sound is over.
  uint64_t PlaySoundWithCallback(const std::string& name, std::function<void()> finishedCallback);

  // Music. It replaces what plays, unless additive.
  uint64_t PlaySoundWithLoopByName(const std::string& name, bool forceAdditive = false);
  uint64_t PlaySoundWithLoopByNameAndFolder(const std::string& folder, const std::string& name,
                                            bool forceAdditive = false);
  void StopMusic();
  // Gives the source of the current music another piece, by way of silence.
  void ChangeMusicWithInterpolation(const std::string& current, const std::string& next,
                                    float fadeTime);

  uint64_t PlayAdaptiveSound(const std::string& name, uint64_t idToReplace);
  void StopAdaptiveSound(uint64_t id, float delay);

  // Sounds that play. Nothing happens when no source holds the sound.
  void StopCurrentAudioPlaying(const std::string& name, bool clearClip);
  void StopCurrentSFXPlaying(const std::string& name) { StopCurrentAudioPlaying(name, true); }
  void ChangeVolumeOfCurrentAudioPlaying(const std::string& name, bool upward, float volume,
                                         float fadeTime);
  engine::AudioSource* GetAudioSourceOfAudioPlayingByName(const std::string& name);
  void ResetAudioSourceWithAudioProperties(const std::string& name);
  float GetCurrentTimeForMusic(const std::string& name);
  float GetCurrentTimeForAdaptiveAudio(uint64_t id);

  // A source of its own for a scene object: it holds the sound, and `PlayNewParentedSound` plays
  // it.
  engine::AudioSource* SetSFXAudioSceneNodeInNewParent(const std::string& name,
                                                       engine::SceneObject* parent);
  engine::AudioSource* SetMusicAudioSceneNodeInNewParent(const std::string& name,
                                                         engine::SceneObject* parent,
                                                         bool forceAdditive);
  void ChangeAudioSceneNodeParentByName(const std::string& name, engine::SceneObject* parent);
  void PlayNewParentedSound(const std::string& name);

  // Former names, which log an error. The collection that some of them take doesn't matter.
  void PlayMusic(const std::string& name);
  void PlayLoopedSoundFromCollection(const std::string& key, const std::string& name);
  void PlayLoopedSoundFromCollection(ACollectionType type, const std::string& name);
  void StopLoopedSound(uint64_t id, float delay);
  void PlaySFXByName(ACollectionType type, const std::string& name);
  void PlaySoundFromCollection(const std::string& key, const std::string& name);
  void PlaySoundFromCollection(ACollectionType type, const std::string& name);

 private:
  ENGINE_DESCRIBED(ToolAudioManager);
  AudioItemConfig Request(const AudioPropertiesSO& entry) const;
  uint64_t PlayOnce(const AudioPropertiesSO* entry, bool clearClip = true,
                    std::function<void()> finishedCallback = {});
  uint64_t PlayLoop(const AudioPropertiesSO* entry, bool forceAdditive);
  engine::AudioSource* MoveStopped(const std::string& name, engine::SceneObject* parent);

  engine::Ref<AudioManager> _aManager;
};

}  // namespace toolkit
