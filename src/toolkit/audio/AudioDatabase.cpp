/*
 * Loads the authored list of sounds on first use and searches it by name, within one folder or in
 * all of them. The lookups share one search and differ in how they compare names. What they return
 * points into the loaded asset, so it must not be kept longer than that asset.
 */
#include "toolkit/audio/AudioDatabase.h"

#include <optional>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "engine/world/AudioSource.h"

namespace toolkit {

ENGINE_ENUM(ACollectionGroup, SFX, MUSIC);

ENGINE_TYPE(AudioPropertiesSO) {
  ENGINE_FIELDS(dataName, collectionGroup, volume, pitch, isLoop, priority, spatialBlend,
                minDistance, maxDistance, decrement, delay, startTime, fadeExit, preload);
}

ENGINE_TYPE(AudioFoldersSO) {
  ENGINE_FIELDS(dataName, audios);
}

ENGINE_TYPE(AudioDatabase) {
  ENGINE_FIELDS(_audioFolders);
}

namespace {

// The first sound for which `matches` holds, in any folder unless one is named.
template <class F>
const AudioPropertiesSO* Find(std::optional<std::string_view> folder, std::string_view name,
                              F matches) {
  // No folder at all means every folder, but an empty folder name finds nothing.
  if (name.empty() || (folder && folder->empty())) return nullptr;
  std::string wanted = folder ? engine::ToLower(*folder) : "";
  for (const AudioFoldersSO& candidate : AudioDatabase::AudioFolders()) {
    // Folders whose names differ only in case are all searched, one after the other.
    if (folder && engine::ToLower(candidate.dataName) != wanted) continue;
    for (const AudioPropertiesSO& audio : candidate.audios) {
      if (matches(audio.dataName)) return &audio;
    }
  }
  return nullptr;
}

auto SameLetters(std::string_view name) {
  // Keeps a lowered copy of its own, so the wanted name is lowered once and not for each sound.
  return [name = engine::ToLower(name)](const std::string& other) {
    return engine::ToLower(other) == name;
  };
}

auto Same(std::string_view name) {
  // Keeps only a view, so the result must not outlive the text behind `name`.
  return [name](const std::string& other) { return other == name; };
}

}  // namespace

engine::Sound* AudioPropertiesSO::AudioClip() const {
  return engine::Assets::Load<engine::Sound>(dataName);
}

const AudioDatabase* AudioDatabase::AssetInstance() {
  struct Loaded {
    engine::Ref<AudioDatabase> asset;
  };
  engine::Ref<AudioDatabase>& asset = engine::State<Loaded>().asset;
  // A failed load leaves the reference empty, so each later call tries again and logs the error
  // again.
  if (!asset) {
    asset = engine::Assets::Load<AudioDatabase>("AudioManager/AudioDatabase");
    if (!asset) engine::Log::Error("AudioDatabase doesn't exist in AudioManager/AudioDatabase");
  }
  return asset;
}

const std::vector<AudioFoldersSO>& AudioDatabase::AudioFolders() {
  // Static, because a reference to it is returned.
  static const std::vector<AudioFoldersSO> kNone;
  const AudioDatabase* database = AssetInstance();
  return database ? database->_audioFolders : kNone;
}

std::vector<const AudioPropertiesSO*> AudioDatabase::GetAllAudios() {
  std::vector<const AudioPropertiesSO*> all;
  for (const AudioFoldersSO& folder : AudioFolders()) {
    for (const AudioPropertiesSO& audio : folder.audios) all.push_back(&audio);
  }
  return all;
}

const AudioPropertiesSO* AudioDatabase::GetAudioByAudioName(std::string_view name) {
  return Find(std::nullopt, name, SameLetters(name));
}

const AudioPropertiesSO* AudioDatabase::GetAudioByFolderNameAndAudioName(std::string_view folder,
                                                                         std::string_view name) {
  return Find(folder, name, SameLetters(name));
}

bool AudioDatabase::AudioExistsByName(std::string_view name) {
  // Stricter than GetAudioByAudioName: with an authored "Click", asking for "click" gives the
  // sound there but false here.
  return Find(std::nullopt, name, Same(name)) != nullptr;
}

bool AudioDatabase::AudioExistsByFolderAndAudioName(std::string_view folder,
                                                    std::string_view name) {
  // Only the sound's name is strict. For "Click" in folder "UI", the pair "ui" and "Click" is
  // found, "UI" and "click" is not.
  return Find(folder, name, Same(name)) != nullptr;
}

}  // namespace toolkit
