#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"

namespace engine {
class Sound;
}

namespace toolkit {

// A member's name is also that of the mixer's track and of the preference that keeps its level.
enum class ACollectionGroup { SFX, MUSIC };

// One sound and how it is played.
struct AudioPropertiesSO {
  // Also that of the file in assets/sounds.
  std::string dataName;
  ACollectionGroup collectionGroup = ACollectionGroup::SFX;
  float volume = 1;
  float pitch = 1;
  bool isLoop = false;
  int priority = 128;
  float spatialBlend = 0;
  float minDistance = 1;
  float maxDistance = 500;
  // Music: how the piece that it replaces fades, by this volume every `delay` seconds.
  float decrement = 0.1f;
  float delay = 0;
  // Music and adaptive sounds: where to begin, in seconds.
  float startTime = 0;
  // Adaptive sounds: fades when replaced.
  bool fadeExit = false;
  // Decoded when the game starts, so that nothing halts when it begins to play.
  bool preload = false;

  // None when there is no such file.
  engine::Sound* AudioClip() const;
};

struct AudioFoldersSO {
  std::string dataName;
  std::vector<AudioPropertiesSO> audios;
};

// Every sound that the game plays by name. The first match in authored order counts.
class AudioDatabase : public engine::DataAsset {
 public:
  // None, with an error, while assets/data/AudioManager/AudioDatabase.json is missing.
  static const AudioDatabase* AssetInstance();
  static const std::vector<AudioFoldersSO>& AudioFolders();
  static std::vector<const AudioPropertiesSO*> GetAllAudios();

  // Without regard to case. None for an unknown or empty name.
  static const AudioPropertiesSO* GetAudioByAudioName(std::string_view name);
  static const AudioPropertiesSO* GetAudioByFolderNameAndAudioName(std::string_view folder,
                                                                   std::string_view name);
  // The sound's name must match in case too.
  static bool AudioExistsByName(std::string_view name);
  static bool AudioExistsByFolderAndAudioName(std::string_view folder, std::string_view name);

 private:
  ENGINE_DESCRIBED(AudioDatabase);
  std::vector<AudioFoldersSO> _audioFolders;
};

}  // namespace toolkit
