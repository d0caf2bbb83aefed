#pragma once

#include <string>
#include <vector>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace narrative {

// Data assets, authored by their paths. One that can't be read is told in the log and left out; the
// others are there all the same.
//
//   ENGINE_TYPE(SceneList) { SceneList::Describe(type, "SceneList"); }
template <class T>
class AssetList {
 public:
  const std::vector<std::string>& Paths() const { return _paths; }
  const std::vector<engine::Ref<T>>& Assets() const { return _assets; }

  static void Describe(engine::TypeBuilder<AssetList>& type, const char* name) {
    type.Name(name);
    type.Field("paths", &AssetList::_paths);
    type.FromList();
    type.template Loaded<&AssetList::Load>();
  }

 private:
  void Load() {
    _assets.clear();
    for (const std::string& path : _paths) {
      try {
        engine::Asset* asset =
            engine::GameRun::Current().assets->Load(engine::RawTypeOf<T>(), path);
        if (T* found = dynamic_cast<T*>(asset)) {
          _assets.push_back(found);
        } else {
          engine::Log::Error("There is no {} \"{}\"", engine::RawTypeOf<T>().name, path);
        }
      } catch (const engine::AssetError& e) {
        engine::Log::Error(e.what());
      }
    }
  }

  std::vector<std::string> _paths;
  std::vector<engine::Ref<T>> _assets;
};

}  // namespace narrative
