#pragma once

#include <functional>
#include <string>

namespace engine {
class Sprite;
}

namespace toolkit {

// Sprites shared by those who show them, named by their path. Every request is to be released once.
struct FetchablesPool {
  // The callback gets the sprite. One that can't be loaded is logged, and tried again next time.
  static void RequestSpriteAsset(const std::string& spriteAsset,
                                 const std::function<void(engine::Sprite*)>& resultCallback);
  static void ReleaseSpriteAsset(const std::string& spriteAsset);
  // How many requests are not yet released.
  static int Count(const std::string& spriteAsset);
};

}  // namespace toolkit
