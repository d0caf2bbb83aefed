/*
 * Looks up sounds and collections of sounds by index, by chance, by name or by key. The lookups by
 * key go through one template, `Find`, which is told by member pointers what to compare and what
 * to return. A miss is null throughout, so callers have one case to check. The rest registers the
 * types and their fields.
 */
#include "toolkit/AudioCollections.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "engine/world/AudioSource.h"

namespace toolkit {

using engine::Sound;

// What `value` says of the first entry whose `key` is the wanted one; none without such an entry.
template <class List, class Key, class Wanted, class Value>
static auto Find(const List& list, Key key, const Wanted& wanted, Value value)
    -> decltype((list.front().*value).Get()) {
  // With two entries of the same key the earlier one wins. The `front()` in the return type is
  // never run, so an empty list does no harm.
  auto found = std::ranges::find_if(list, [&](const auto& e) { return e.*key == wanted; });
  return found == list.end() ? nullptr : ((*found).*value).Get();
}

Sound* BaseAudioCollection::operator[](int index) const {
  // A negative index turns into a huge one, so a single comparison guards both ends: of 3 clips,
  // -1 and 3 both give null.
  auto at = static_cast<size_t>(index);
  return at < audioClips.size() ? audioClips[at].Get() : nullptr;
}

Sound* BaseAudioCollection::AudioClip() const {
  // Goes through the checked operator: without clips no index is in range, and the result is null.
  return (*this)[engine::Random::Range(0, static_cast<int>(audioClips.size()))];
}

Sound* BaseAudioCollection::ClipByName(std::string_view name) const {
  for (Sound* clip : audioClips) {
    // An empty name finds nothing, not even a clip whose own name is empty. Empty slots in the
    // list are passed over.
    if (clip && !name.empty() && clip->Name() == name) return clip;
  }
  return nullptr;
}

Sound* MusicCollection::GetMusicByName(std::string_view name) const {
  // Searches the named entries, not the `audioClips` of the base, which `ClipByName` covers.
  return Find(musicCollection, &NamedMusic::name, name, &NamedMusic::clip);
}

Sound* MusicCollectionManager::GetMusicByName(std::string_view name) const {
  return Find(_musicCollection, &NamedMusic::name, name, &NamedMusic::clip);
}

AudioCollection* AudioCollectionManager::GetCollectionByName(ACollectionType type) const {
  return Find(_audioCollection, &ByType::key, type, &ByType::collection);
}

AudioCollection* AudioCollectionManager::GetAudioFromCollection(std::string_view key) const {
  return Find(_audioCollectionsDictionary, &ByKey::key, key, &ByKey::collection);
}

ENGINE_ENUM(ACollectionType, Voices, SFX);

ENGINE_TYPE(BaseAudioCollection) {
  type.Field("audioGroup", &BaseAudioCollection::audioGroup);
  type.Field("volume", &BaseAudioCollection::volume);
  type.Field("spatialBlend", &BaseAudioCollection::spatialBlend);
  type.Field("priority", &BaseAudioCollection::priority);
  type.Field("audioClips", &BaseAudioCollection::audioClips);
}
ENGINE_TYPE(AudioCollection) {
  type.Base<BaseAudioCollection>();
}
ENGINE_TYPE(NamedMusic) {
  type.Field("name", &NamedMusic::name);
  type.Field("clip", &NamedMusic::clip);
}
ENGINE_TYPE(MusicCollection) {
  type.Base<BaseAudioCollection>();
  type.Field("musicCollection", &MusicCollection::musicCollection);
}
ENGINE_TYPE(MusicCollectionManager) {
  type.Base<engine::Component>();
  type.Field("_musicCollection", &MusicCollectionManager::_musicCollection);
}
ENGINE_TYPE_AS(AudioCollectionManager::ByType, AudioCollectionByType) {
  type.Field("key", &AudioCollectionManager::ByType::key);
  type.Field("collection", &AudioCollectionManager::ByType::collection);
}
ENGINE_TYPE_AS(AudioCollectionManager::ByKey, AudioCollectionByKey) {
  type.Field("key", &AudioCollectionManager::ByKey::key);
  type.Field("collection", &AudioCollectionManager::ByKey::collection);
}
ENGINE_TYPE(AudioCollectionManager) {
  type.Base<engine::Component>();
  type.Field("_audioCollection", &AudioCollectionManager::_audioCollection);
  type.Field("_audioCollectionsDictionary", &AudioCollectionManager::_audioCollectionsDictionary);
}

}  // namespace toolkit
