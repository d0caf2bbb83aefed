#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/AssetStore.h"
#include "engine/core/Routine.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Log.h"
#include "engine/world/AudioSource.h"

namespace framework {

// Names a sprite or sound that is to be loaded only when somebody wants it. Authored as its path.
template <class T>
struct AssetReference {
  std::string path;
};

// Of a sound that was loaded.
class FetchableHandle {
 public:
  explicit FetchableHandle(engine::Sound* sound = nullptr) : _sound(sound) {}

  bool IsValid() const { return _sound; }
  // Gives the sound's memory back. Whoever plays it later has it loaded again.
  void Release() {
    if (_sound) _sound->Forget();
    _sound = nullptr;
  }

 private:
  engine::Ref<engine::Sound> _sound;
};

// Loads assets by their path without holding up the caller: run these as routines. The callback
// runs once, with none for a path that names nothing of the type.
class TovraFetchables {
 public:
  using SpriteLoaded = std::function<void(engine::Sprite*)>;
  using SoundLoaded = std::function<void(engine::Sound*, FetchableHandle)>;

  // Also templates (`SceneObject`), sprites and sounds.
  template <class T>
  static engine::Routine LoadFetchableType(std::string location, std::function<void(T*)> loaded) {
    engine::Log::Info("LoadFetchableType, location: {}", location);
    co_await engine::NextFrame();
    T* asset = engine::Assets::Load<T>(location);
    if (!asset) engine::Log::Error("LoadFetchableType, invalid key: {}", location);
    loaded(asset);
  }

  // "coin" of the atlas "ui". A missing atlas is an error, a missing sprite is none.
  static engine::Routine LoadFetchableSpriteObject(std::string atlasLocation,
                                                   std::string spriteName, SpriteLoaded loaded);
  static engine::Routine LoadAssetReferenceSprite(AssetReference<engine::Sprite> reference,
                                                  SpriteLoaded loaded);

  // The sound is decoded ahead of time, and stays so until the handle is released.
  static engine::Routine LoadFetchableAudioClip(std::string location, SoundLoaded loaded);
  static engine::Routine LoadFetchableAudioClip(AssetReference<engine::Sound> clipRef,
                                                SoundLoaded loaded);

  // All of the type under a folder; none at all is an error.
  template <class T>
  static engine::Routine LoadFetchablesByLabelAsync(
      std::string label, std::function<void(std::vector<T*>)> onComplete = {}) {
    co_await engine::NextFrame();
    std::vector<T*> found = LoadFetchablesByLabel<T>(label);
    if (onComplete) onComplete(std::move(found));
  }
  template <class T>
  static std::vector<T*> LoadFetchablesByLabel(const std::string& label) {
    std::vector<T*> found = engine::Assets::LoadAll<T>(label);
    if (found.empty()) engine::Log::Error("Error loading Fetchable with label: {}", label);
    return found;
  }
};

}  // namespace framework
