/*
 * Loads sprites and sounds by path or authored reference, in routines that wait a frame and then
 * hand the result to a callback. Parameters are taken by value so that they outlive the wait.
 * Sounds are also preloaded and come with a handle that can give their memory back.
 */
#include "framework/helpers/TovraFetchables.h"

#include <filesystem>

#include "engine/platform/AssetPaths.h"

namespace framework {

using engine::Sound;
using engine::Sprite;
using engine::Log::Info;

namespace {

template <class T>
void DescribeReference(engine::TypeBuilder<AssetReference<T>>& type) {
  ENGINE_FIELDS(path);
  type.FromText([](void* record, std::string_view text) {
    // The text is taken as the path without a check, so a wrong one shows up only at loading.
    static_cast<AssetReference<T>*>(record)->path = text;
    return true;
  });
}

bool HasAtlas(const std::string& name) {
  // For "ui" this looks for atlases/ui.json in the built assets.
  return std::filesystem::exists(engine::BuiltAssetsDir() / "atlases" / (name + ".json"));
}

void Load(const std::string& path, const TovraFetchables::SoundLoaded& loaded) {
  auto* sound = engine::Assets::Load<Sound>(path);
  // A missing sound still reaches the callback, as null with a handle that isn't valid.
  if (sound) sound->Preload();
  loaded(sound, FetchableHandle(sound));
}

}  // namespace

ENGINE_TYPE_AS(AssetReference<Sprite>, SpriteReference) {
  type.Name("SpriteReference");
  DescribeReference(type);
}
ENGINE_TYPE_AS(AssetReference<Sound>, SoundReference) {
  type.Name("SoundReference");
  DescribeReference(type);
}

engine::Routine TovraFetchables::LoadFetchableSpriteObject(std::string atlasLocation,
                                                           std::string spriteName,
                                                           SpriteLoaded loaded) {
  Info("LoadFetchableSpriteObject, atlas: {}, sprite: {}", atlasLocation, spriteName);
  co_await engine::NextFrame();
  // Checked apart from the sprite, since a null from the load alone wouldn't tell a missing atlas
  // from a missing sprite.
  if (!HasAtlas(atlasLocation)) {
    engine::Log::Error("LoadFetchableSpriteObject, invalid key: {}", atlasLocation);
    loaded(nullptr);
    co_return;
  }
  loaded(engine::Assets::Load<Sprite>(atlasLocation + "/" + spriteName));
}

engine::Routine TovraFetchables::LoadAssetReferenceSprite(AssetReference<Sprite> reference,
                                                          SpriteLoaded loaded) {
  co_await engine::NextFrame();
  loaded(engine::Assets::Load<Sprite>(reference.path));
}

engine::Routine TovraFetchables::LoadFetchableAudioClip(std::string location, SoundLoaded loaded) {
  Info("LoadFetchableAudioClip, location: {}", location);
  co_await engine::NextFrame();
  Load(location, loaded);
}

engine::Routine TovraFetchables::LoadFetchableAudioClip(AssetReference<Sound> clipRef,
                                                        SoundLoaded loaded) {
  co_await engine::NextFrame();
  Load(clipRef.path, loaded);
  Info("LoadFetchableAudioClipReference, location: {}", clipRef.path);
}

}  // namespace framework
