/*
 * Loads sprites by name and counts the requests for each name in state shared by all callers. A
 * request delivers its sprite through the callback before it returns. Releasing only lowers the
 * count and unloads nothing.
 */
#include "toolkit/core/FetchablesPool.h"

#include <unordered_map>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/graphics/Sprite.h"
#include "engine/platform/Log.h"

namespace toolkit {

namespace {
// Sprites lie together in a few pages that stay loaded, so only the requests are counted here.
struct Requests {
  std::unordered_map<std::string, int> counts;
};
}  // namespace

void FetchablesPool::RequestSpriteAsset(
    const std::string& spriteAsset, const std::function<void(engine::Sprite*)>& resultCallback) {
  // A new name starts at 0. Counting comes before loading, so a request whose sprite isn't found
  // counts as well, though its callback isn't called.
  ++engine::State<Requests>().counts[spriteAsset];
  auto* sprite = engine::Assets::Load<engine::Sprite>(spriteAsset);
  if (!sprite) {
    engine::Log::Error("Sprite not found");
  } else if (resultCallback) {
    resultCallback(sprite);
  }
}

void FetchablesPool::ReleaseSpriteAsset(const std::string& spriteAsset) {
  auto& counts = engine::State<Requests>().counts;
  auto found = counts.find(spriteAsset);
  if (found == counts.end()) {
    engine::Log::Error("No references loaded");
  } else if (--found->second == 0) {
    // Without an entry a further release is reported instead of going below zero: after two
    // requests, the third release logs the error.
    counts.erase(found);
  }
}

int FetchablesPool::Count(const std::string& spriteAsset) {
  const auto& counts = engine::State<Requests>().counts;
  auto found = counts.find(spriteAsset);
  return found == counts.end() ? 0 : found->second;
}

}  // namespace toolkit
