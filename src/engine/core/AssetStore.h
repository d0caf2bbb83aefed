#pragma once

#include <functional>
#include <memory>
#include <nlohmann/json_fwd.hpp>
#include <optional>
#include <stdexcept>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Component.h"

namespace engine {

class Scene;
template <class Key, class T, class Less, class Allocator>
class JsonObject;
using Json = nlohmann::basic_json<JsonObject>;

// Authored data is wrong; the text names the file and the place.
struct AssetError : std::runtime_error {
  using std::runtime_error::runtime_error;
};

// The assets of one run. Use the functions of `Assets` below.
class AssetStore {
 public:
  AssetStore();
  ~AssetStore();

  Asset* Load(const TypeInfo& type, const std::string& path);
  SceneObject* LoadTemplate(const std::string& path);
  std::vector<Asset*> LoadAll(const std::string& folder);
  Asset* Copy(const Asset* asset);
  void Unload(Asset* asset);
  void Clear();

  int SceneIndex(const std::string& name) const;
  int SceneCount() const;

  std::vector<std::string> TemplatePaths(const std::string& folder = "");
  // Throws at the first fault of anything under assets/data, templates and scenes.
  void CheckAll();

 private:
  friend class TemplateBuilder;
  friend class SceneBuild;
  const Json& ExpandedTemplate(const std::string& path);
  // As authored; none when missing. `merged` holds one that is put together.
  const Json* TemplateFile(const std::string& path, Json& merged);
  const Json* SceneFile(int index, std::string& file);

  struct Impl;
  std::unique_ptr<Impl> _impl;
};

namespace Assets {

// Where authored assets lie; the program's own folder unless a test sets another.
void SetRoot(const std::string& folder);
const std::string& Root();

Asset* Load(const TypeInfo& type, const std::string& path);
SceneObject* LoadTemplate(const std::string& path);

// The shared asset of that path, or none (with no word in the log) when there is none of the type.
// A broken file is logged. For a component type: the one of a template.
template <class T>
T* Load(const std::string& path) {
  if constexpr (std::is_same_v<T, SceneObject>) {
    return LoadTemplate(path);
  } else if constexpr (std::derived_from<T, Component>) {
    SceneObject* root = LoadTemplate(path);
    return root ? root->GetInChildren<T>(true) : nullptr;
  } else {
    return dynamic_cast<T*>(Load(RawTypeOf<T>(), path));
  }
}

std::vector<Asset*> LoadFolder(const std::string& folder);
// All data assets of the type in and under a folder, by path.
template <class T>
std::vector<T*> LoadAll(const std::string& folder) {
  std::vector<T*> found;
  for (Asset* asset : LoadFolder(folder)) {
    if (T* match = dynamic_cast<T*>(asset)) found.push_back(match);
  }
  return found;
}

// A text file of assets/data, without its extension; none when missing.
std::optional<std::string> LoadText(const std::string& path);

Asset* CopyAsset(const Asset* asset);
// The same name and records of its own; other assets that it names stay shared.
template <class T>
T* Copy(const T* asset) {
  return static_cast<T*>(CopyAsset(asset));
}

}  // namespace Assets
}  // namespace engine
