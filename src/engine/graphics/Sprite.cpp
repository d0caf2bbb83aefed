/*
 * Finds the sprite for a picture path, or wraps a frame made at run time. Loading takes the frame
 * from an atlas that is read on first request and then kept by the store. The sprite gets its own
 * copy of the frame, and its texture is told to prepare. Run-time sprites stay listed in the
 * store, which releases the remaining ones when it goes.
 */
#include "engine/graphics/Sprite.h"

#include <map>
#include <optional>

#include "engine/core/GameRun.h"
#include "engine/graphics/Atlas.h"
#include "engine/platform/AssetPaths.h"
#include "engine/platform/Log.h"

namespace engine {

// The atlases loaded so far, and the sprites that no file stands behind.
class SpriteStore {
 public:
  ~SpriteStore() {
    for (const Ref<Sprite>& sprite : _made) {
      if (sprite) sprite->Release();
    }
  }

  static Asset* Load(const std::string& path) {
    const Atlas* atlas = State<SpriteStore>().AtlasOf(path);
    const SpriteFrame* frame = atlas ? atlas->Find(path) : nullptr;
    if (!frame) return nullptr;
    auto* sprite = new Sprite;
    sprite->_frame = *frame;
    frame->texture->Prepare();
    return sprite;
  }

  Sprite* Make(SpriteFrame frame) {
    auto* sprite = new Sprite;
    sprite->SetName(frame.name);
    sprite->_frame = std::move(frame);
    // References to destroyed sprites have become empty; sweeping them here keeps the list from
    // growing with each picture made.
    std::erase_if(_made, [](const Ref<Sprite>& old) { return !old; });
    _made.push_back(sprite);
    return sprite;
  }

 private:
  // The first folder of a picture's name is its atlas.
  const Atlas* AtlasOf(const std::string& path) {
    std::string name = path.substr(0, path.find('/'));
    auto [it, isNew] = _atlases.try_emplace(name);
    std::filesystem::path index = BuiltAssetsDir() / "atlases" / (name + ".json");
    // A missing or unreadable index leaves the entry empty, so later requests for that atlas give
    // null without another read or log line.
    if (isNew && std::filesystem::exists(index)) {
      try {
        it->second = Atlas::Load(index);
      } catch (const std::exception& e) {
        Log::Error(e.what());
      }
    }
    return it->second ? &*it->second : nullptr;
  }

  std::map<std::string, std::optional<Atlas>> _atlases;
  std::vector<Ref<Sprite>> _made;
};

ENGINE_TYPE(Sprite) {
  type.Load(&SpriteStore::Load);
}

Sprite* Sprite::Make(SpriteFrame frame) {
  return State<SpriteStore>().Make(std::move(frame));
}

}  // namespace engine
