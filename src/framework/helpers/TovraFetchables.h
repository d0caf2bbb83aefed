#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/AssetStore.h"
#include "engine/core/Routine.h"
#include "engine/platform/Log.h"

namespace framework {

// Loads assets by their path without holding up the caller: run these as routines. The callback
// runs once, with none for a path that names nothing of the type.
class TovraFetchables {
 public:
  // Also templates (`SceneObject`), sprites and sounds.
  template <class T>
  static engine::Routine LoadFetchableType(std::string location, std::function<void(T*)> loaded) {
    engine::Log::Info("LoadFetchableType, location: {}", location);
    co_await engine::NextFrame();
    T* asset = engine::Assets::Load<T>(location);
    if (!asset) engine::Log::Error("LoadFetchableType, invalid key: {}", location);
    loaded(asset);
  }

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
