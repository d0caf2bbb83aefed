/*
 * Looks up sounds and collections by place, chance, name or key, and answers with null when there
 * is no match. The dictionaries share one lookup, while plain lists are searched in order.
 */
#include "toolkit/audio/AudioCollections.h"

#include "engine/core/Random.h"
#include "engine/world/AudioSource.h"

namespace toolkit {

using engine::Sound;

// None for an unknown key.
template <class Dictionary, class Key>
static auto Find(const Dictionary& dictionary, const Key& key) {
  // Null here means that the key is missing; a key whose reference is empty gives null as well.
  const auto* asset = dictionary.Find(key);
  return asset ? asset->Get() : nullptr;
}

Sound* BaseAudioCollection::operator[](int index) const {
  // A negative index turns into a huge one, so the single comparison below refuses it too: -1
  // becomes the largest size_t.
  auto at = static_cast<size_t>(index);
  return at < audioClips.size() ? audioClips[at].Get() : nullptr;
}

Sound* BaseAudioCollection::AudioClip() const {
  // With no clips this asks for Range(0, 0), and the index operator's check turns the result into
  // null.
  return (*this)[engine::Random::Range(0, static_cast<int>(audioClips.size()))];
}

Sound* BaseAudioCollection::ClipByName(std::string_view name) const {
  for (Sound* clip : audioClips) {
    // An empty name matches nothing, not even a clip that has no name.
    if (clip && !name.empty() && clip->Name() == name) return clip;
  }
  return nullptr;
}

// Searches the keyed dictionary only; the inherited `audioClips` are reached through ClipByName.
Sound* MusicCollection::GetMusicByName(std::string_view name) const {
  return Find(musicCollection, name);
}

Sound* MusicCollectionManager::GetMusicByName(std::string_view name) const {
  return Find(_musicCollection, name);
}

AudioCollection* AudioCollectionManager::GetCollectionByName(ACollectionType type) const {
  return Find(_audioCollection, type);
}

AudioCollection* AudioCollectionManager::GetAudioFromCollection(std::string_view key) const {
  return Find(_audioCollectionsDictionary, key);
}

ENGINE_ENUM(ACollectionType, Voices, SFX);

ENGINE_TYPE(BaseAudioCollection) {
  ENGINE_FIELDS(audioGroup, volume, spatialBlend, priority, audioClips);
}
ENGINE_TYPE(AudioCollection) {
  type.Base<BaseAudioCollection>();
}
ENGINE_TYPE(StringAudioClipDictionary) {
  StringAudioClipDictionary::Describe(type, "StringAudioClipDictionary");
}
ENGINE_TYPE(StringAudioCollectionDictionary) {
  StringAudioCollectionDictionary::Describe(type, "StringAudioCollectionDictionary");
}
ENGINE_TYPE(StringAudioSerializableDictionary) {
  StringAudioSerializableDictionary::Describe(type, "StringAudioSerializableDictionary");
}
ENGINE_TYPE(MusicCollection) {
  type.Base<BaseAudioCollection>();
  ENGINE_FIELDS(musicCollection);
}
ENGINE_TYPE(MusicCollectionManager) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_musicCollection);
}
ENGINE_TYPE(AudioCollectionManager) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_audioCollection, _audioCollectionsDictionary);
}

}  // namespace toolkit
