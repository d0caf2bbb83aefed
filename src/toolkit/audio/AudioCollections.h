#pragma once

#include <string>
#include <string_view>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Component.h"
#include "framework/save/SerializableDictionary.h"
#include "toolkit/audio/AudioDatabase.h"

namespace toolkit {

enum class ACollectionType { Voices, SFX };

// Sounds that belong together, from which one is picked by place, name or chance. The audio
// database is the usual way to sounds.
class BaseAudioCollection : public engine::DataAsset {
 public:
  // None outside of the list.
  engine::Sound* operator[](int index) const;
  // By chance; none when there are none.
  engine::Sound* AudioClip() const;
  engine::Sound* ClipByName(std::string_view name) const;

  ACollectionGroup audioGroup = ACollectionGroup::MUSIC;
  float volume = 1;
  float spatialBlend = 1;
  int priority = 128;
  std::vector<engine::Ref<engine::Sound>> audioClips;
};

class AudioCollection : public BaseAudioCollection {};

using StringAudioClipDictionary =
    framework::SerializableDictionary<std::string, engine::Ref<engine::Sound>>;
using StringAudioCollectionDictionary =
    framework::SerializableDictionary<std::string, engine::Ref<AudioCollection>>;
using StringAudioSerializableDictionary =
    framework::SerializableDictionary<ACollectionType, engine::Ref<AudioCollection>>;

class MusicCollection : public BaseAudioCollection {
 public:
  engine::Sound* GetMusicByName(std::string_view name) const;

  StringAudioClipDictionary musicCollection;
};

class MusicCollectionManager : public engine::Component {
 public:
  engine::Sound* GetMusicByName(std::string_view name) const;

 private:
  ENGINE_DESCRIBED(MusicCollectionManager);
  StringAudioClipDictionary _musicCollection;
};

// Offers collections by key.
class AudioCollectionManager : public engine::Component {
 public:
  AudioCollection* GetCollectionByName(ACollectionType type) const;
  AudioCollection* GetAudioFromCollection(std::string_view key) const;

 private:
  ENGINE_DESCRIBED(AudioCollectionManager);
  StringAudioSerializableDictionary _audioCollection;
  StringAudioCollectionDictionary _audioCollectionsDictionary;
};

}  // namespace toolkit
