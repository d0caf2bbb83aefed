/*
 * Builds data assets and templates from JSON under one root folder and keeps them, so that loading
 * a path again gives the same object. `File` parses and caches whole files, `Entry` finds one
 * asset in them, and `Load` or `LoadTemplate` makes the object. Both register the object before it
 * is finished, and take it out again if the rest fails. The `Assets` functions at the end go to
 * the store of the current run, and the loading ones log an `AssetError` instead of passing it on.
 */
#include "engine/core/AssetStore.h"

#include <algorithm>
#include <filesystem>
#include <fstream>
#include <set>
#include <sstream>

#include "engine/core/Copying.h"
#include "engine/core/GameRun.h"
#include "engine/core/SceneBuild.h"
#include "engine/core/TemplateBuilder.h"
#include "engine/platform/AssetPaths.h"
#include "engine/platform/Log.h"

namespace engine {

namespace fs = std::filesystem;

namespace {

std::string& RootFolder() {
  static std::string root = AuthoredAssetsDir().string();
  return root;
}

Json ParseFile(const fs::path& file) {
  std::ifstream in(file, std::ios::binary);
  std::stringstream text;
  text << in.rdbuf();
  try {
    return Json::parse(text.str(), nullptr, true, /*ignore_comments=*/true);
  } catch (const Json::exception& e) {
    // Gives a parser error the file's path relative to the root and the type that callers catch.
    throw AssetError(file.lexically_relative(RootFolder()).string() + ": " + e.what());
  }
}

std::string FileName(const std::string& path) {
  size_t slash = path.rfind('/');
  return slash == std::string::npos ? path : path.substr(slash + 1);
}

// Reads data assets: references name other assets by path.
class DataReader : public ValueReader {
 public:
  DataReader() : ValueReader(Mode::Authored) {}

 protected:
  void ReadReference(const Json& json, const ValueType& type, void* ref) override {
    if (json.is_null()) {
      type.setReference(ref, nullptr);
      return;
    }
    if (!json.is_string()) Fail("expected an asset's path, found " + json.dump());
    Tracked* target = TemplateBuilder::FindAsset(type, json.get<std::string>());
    if (!target) Fail("there is no asset " + json.dump() + " of that type");
    type.setReference(ref, target);
  }
  void ReadBoundEvent(const Json&, void*) override { Fail("assets can't bind events"); }
};

}  // namespace

struct AssetStore::Impl {
  // Keyed by path, by "type:path" for types with a loader of their own, or by "#" and a number for
  // copies. A null value remembers that such a loader found nothing.
  std::unordered_map<std::string, Asset*> assets;
  std::unordered_map<std::string, SceneObject*> templates;
  // A null value remembers a missing file, so the disk is asked once.
  std::unordered_map<std::string, std::unique_ptr<Json>> files;
  std::unordered_map<std::string, Json> expanded;
  // The templates being expanded right now, outermost first.
  std::vector<std::string> expanding;
  std::vector<std::string> scenes;
  bool scenesRead = false;

  const Json* File(const std::string& relative) {
    auto it = files.find(relative);
    if (it != files.end()) return it->second.get();
    fs::path file = fs::path(RootFolder()) / relative;
    std::unique_ptr<Json> json;
    if (fs::is_regular_file(file)) json = std::make_unique<Json>(ParseFile(file));
    // Nothing is stored when parsing throws, so a broken file is parsed and reported again at the
    // next request.
    return (files[relative] = std::move(json)).get();
  }

  // The JSON of a data asset or template: a file of its own, or an entry of a file that holds
  // several: `merged` holds that one.
  const Json* Entry(const std::string& folder, const std::string& path, std::string& file,
                    Json& merged) {
    // For "enemies/bat" in "data/" this tries data/enemies/bat.json, then the entry "bat" of
    // data/enemies.json. `file` is left at the last one tried, for error messages.
    file = folder + path + ".json";
    if (const Json* own = File(file)) {
      // A file that holds several assets is not an asset itself.
      return own->contains("$assets") ? nullptr : own;
    }
    size_t slash = path.rfind('/');
    if (slash == std::string::npos) return nullptr;
    file = folder + path.substr(0, slash) + ".json";
    const Json* several = File(file);
    if (!several || !several->contains("$assets")) return nullptr;
    auto entry = several->at("$assets").find(path.substr(slash + 1));
    if (entry == several->at("$assets").end()) return nullptr;
    auto each = several->find("$each");
    if (each == several->end()) return &*entry;
    // `$each` holds defaults for all entries: {"hp": 3, "speed": 1} patched with {"hp": 5} gives
    // hp 5 and speed 1. A null in the entry removes a default, and arrays are replaced whole. The
    // result points to the caller's `merged`, which must outlive its use.
    merged = *each;
    merged.merge_patch(*entry);
    return &merged;
  }

  const std::vector<std::string>& Scenes() {
    if (!scenesRead) {
      scenesRead = true;
      if (const Json* list = File("scenes/scenes.json")) {
        scenes = list->get<std::vector<std::string>>();
      }
    }
    return scenes;
  }
};

AssetStore::AssetStore() : _impl(std::make_unique<Impl>()) {}
AssetStore::~AssetStore() {
  Clear();
}

void AssetStore::Clear() {
  // The map is emptied before the first release, so code that runs during a release can't find a
  // released asset here. Parsed files and expanded templates stay cached.
  auto assets = std::move(_impl->assets);
  _impl->assets.clear();
  for (auto& [path, asset] : assets) {
    if (asset) asset->Release();
  }
  for (auto& [path, root] : _impl->templates) {
    if (root) GameRun::Current().world.FreeTree(root);
  }
  _impl->templates.clear();
}

Asset* AssetStore::Load(const TypeInfo& type, const std::string& path) {
  types::Describe();
  // Types with their own loader may share a path, so the type is part of their key. Data assets go
  // by path alone, whatever type is asked for.
  std::string key = type.load ? type.fullName + ":" + path : path;
  if (auto it = _impl->assets.find(key); it != _impl->assets.end()) return it->second;

  if (type.load) {
    Asset* asset = type.load(path);
    if (asset) {
      asset->_path = path;
      if (asset->_name.empty()) asset->_name = FileName(path);
    }
    return _impl->assets[key] = asset;
  }

  std::string file;
  Json merged;
  const Json* json = _impl->Entry("data/", path, file, merged);
  if (!json) return nullptr;
  // Names the entry only when the file isn't called after it: "data/enemies.json (bat): ..." but
  // "data/enemies/bat.json: ...".
  auto place = [&](const std::string& what) {
    return AssetError(file +
                      (file.find(FileName(path) + ".json") == std::string::npos
                           ? " (" + FileName(path) + ")"
                           : "") +
                      ": " + what);
  };
  std::string typeName = json->value("$type", std::string());
  // The file decides which type is made; `type` plays no part from here on.
  const TypeInfo* made = types::Find(typeName);
  if (!made || !made->isAsset || !made->create) {
    throw place("unknown asset type \"" + typeName + "\"");
  }
  auto* asset = static_cast<Asset*>(made->toTracked(made->create()));
  asset->_path = path;
  asset->_name = FileName(path);
  // Known before it is read, since assets may name each other in a ring.
  _impl->assets[key] = asset;
  auto forget = [&] {
    _impl->assets.erase(key);
    asset->Release();
  };
  try {
    DataReader reader;
    // `dynamic_cast<void*>` gives the start of the complete object, which need not be where its
    // `Asset` base lies.
    reader.ReadRecord(*json, *made, dynamic_cast<void*>(asset));
  } catch (const json::Error& e) {
    forget();
    throw place(e.what());
  } catch (const AssetError&) {  // of an asset that this one names
    // The text already names the file at fault, so it goes on without this asset's place.
    forget();
    throw;
  }
  // Runs once this asset's own fields are read. In a ring, an asset it names may still be half
  // read at this point, so the hook can't count on its contents.
  if (made->loaded) made->loaded(dynamic_cast<void*>(asset));
  return asset;
}

std::vector<Asset*> AssetStore::LoadAll(const std::string& folder) {
  // A set, so each path comes once and the result is ordered by path, not by the order of the
  // disk.
  std::set<std::string> paths;
  fs::path data = fs::path(RootFolder()) / "data";
  fs::path start = data / folder;
  auto add = [&](const fs::path& file) {
    if (file.extension() != ".json") return;
    std::string path = file.lexically_relative(data).replace_extension().generic_string();
    const Json* json = _impl->File("data/" + path + ".json");
    if (json->contains("$assets")) {
      for (const auto& [name, asset] : json->at("$assets").items()) paths.insert(path + "/" + name);
    } else {
      paths.insert(path);
    }
  };
  if (fs::is_directory(start)) {
    for (const auto& entry : fs::recursive_directory_iterator(start)) {
      if (entry.is_regular_file()) add(entry.path());
    }
  }
  // "enemies" covers the folder data/enemies and also the file data/enemies.json beside it. `+=`
  // appends to the name without adding a separator.
  fs::path several = start;
  several += ".json";
  if (fs::is_regular_file(several)) add(several);
  std::vector<Asset*> all;
  for (const std::string& path : paths) {
    if (Asset* asset = Load(RawTypeOf<Asset>(), path)) all.push_back(asset);
  }
  return all;
}

Asset* AssetStore::Copy(const Asset* asset) {
  const TypeInfo* type = types::Find(typeid(*asset));
  auto* copy = static_cast<Asset*>(type->toTracked(type->create()));
  // `_path` stays empty, which marks a copy.
  copy->_name = asset->_name;
  CopyFields(*type, dynamic_cast<const void*>(asset), dynamic_cast<void*>(copy), {});
  if (type->loaded) type->loaded(dynamic_cast<void*>(copy));
  static uint64_t s_copies = 0;
  // Registered like a loaded asset so that `Clear` releases it and `Unload` can find it. "#" with
  // a running number gives each copy a key of its own.
  _impl->assets["#" + std::to_string(++s_copies)] = copy;
  return copy;
}

void AssetStore::Unload(Asset* asset) {
  // Searched by value, since a copy has no path to look it up by. An asset that the store doesn't
  // hold is ignored.
  for (auto it = _impl->assets.begin(); it != _impl->assets.end(); ++it) {
    if (it->second != asset) continue;
    _impl->assets.erase(it);
    asset->Release();
    return;
  }
}

SceneObject* AssetStore::LoadTemplate(const std::string& path) {
  if (auto it = _impl->templates.find(path); it != _impl->templates.end()) return it->second;
  std::string file;
  Json merged;
  if (!_impl->Entry("templates/", path, file, merged)) return nullptr;
  TemplateBuilder builder(file);
  const Json& json = ExpandedTemplate(path);
  try {
    return builder.Build(json, FileName(path), nullptr,
                         [&](SceneObject* root) { _impl->templates[path] = root; });
  } catch (...) {
    _impl->templates.erase(path);
    // Frees every root the builder lists, after the map has let go of this one, so no later load
    // returns a freed object.
    for (SceneObject* root : builder.Roots()) GameRun::Current().world.FreeTree(root);
    throw;
  }
}

const Json& AssetStore::ExpandedTemplate(const std::string& path) {
  if (auto it = _impl->expanded.find(path); it != _impl->expanded.end()) return it->second;
  std::string file;
  Json merged;
  const Json* json = _impl->Entry("templates/", path, file, merged);
  if (!json) throw AssetError("there is no template \"" + path + "\"");
  auto& expanding = _impl->expanding;
  // If a builds on b and b on a, the second request for a finds it still in the list and throws
  // instead of recursing without end.
  if (std::find(expanding.begin(), expanding.end(), path) != expanding.end()) {
    throw AssetError(file + ": the template builds on itself");
  }
  expanding.push_back(path);
  Json full;
  try {
    full = TemplateBuilder::Expand(*json, file);
  } catch (...) {
    // Left in the list, the path would make the next attempt report a ring that isn't there.
    expanding.pop_back();
    throw;
  }
  expanding.pop_back();
  return _impl->expanded[path] = std::move(full);
}

int AssetStore::SceneIndex(const std::string& name) const {
  const auto& scenes = _impl->Scenes();
  auto it = std::find(scenes.begin(), scenes.end(), name);
  return it == scenes.end() ? -1 : static_cast<int>(it - scenes.begin());
}

int AssetStore::SceneCount() const {
  return static_cast<int>(_impl->Scenes().size());
}

const Json* AssetStore::SceneFile(int index, std::string& file) {
  const auto& scenes = _impl->Scenes();
  // Out of range, such as the -1 that `SceneIndex` gives for an unknown name, leaves `file`
  // untouched.
  if (index < 0 || index >= SceneCount()) return nullptr;
  file = "scenes/" + scenes[static_cast<size_t>(index)] + ".json";
  return _impl->File(file);
}

const Json* AssetStore::TemplateFile(const std::string& path, Json& merged) {
  std::string file;
  return _impl->Entry("templates/", path, file, merged);
}

// Lists paths without building anything, though each file is parsed to see whether it holds
// several. Sorted, because directories are walked in no fixed order.
std::vector<std::string> AssetStore::TemplatePaths(const std::string& folder) {
  std::vector<std::string> found;
  fs::path all = fs::path(RootFolder()) / "templates", start = all / folder;
  if (!fs::is_directory(start)) return found;
  for (const auto& entry : fs::recursive_directory_iterator(start)) {
    if (!entry.is_regular_file() || entry.path().extension() != ".json") continue;
    std::string path = entry.path().lexically_relative(all).replace_extension().generic_string();
    const Json* json = _impl->File("templates/" + path + ".json");
    if (!json->contains("$assets")) {
      found.push_back(path);
      continue;
    }
    for (const auto& [name, several] : json->at("$assets").items()) {
      found.push_back(path + "/" + name);
    }
  }
  std::ranges::sort(found);
  return found;
}

// Builds everything for real and lets the first exception out; scenes are stepped through to their
// end. What was loaded stays in the store.
void AssetStore::CheckAll() {
  LoadAll("");
  for (const std::string& path : TemplatePaths()) LoadTemplate(path);
  for (int i = 0; i < SceneCount(); ++i) {
    SceneBuild build(*this, i);
    while (build.Step()) {
    }
  }
}

namespace Assets {

// Affects only files not yet parsed: a store goes on using those it has cached.
void SetRoot(const std::string& folder) {
  RootFolder() = folder;
}
const std::string& Root() {
  return RootFolder();
}

namespace {
// After an `AssetError` the caller gets a null pointer or an empty list; other exceptions pass
// through. One broken asset therefore leaves `LoadFolder` with nothing, not with the rest.
template <class F>
auto Logged(F&& load) -> decltype(load()) {
  try {
    return load();
  } catch (const AssetError& e) {
    Log::Error(e.what());
    return {};
  }
}
}  // namespace

Asset* Load(const TypeInfo& type, const std::string& path) {
  return Logged([&] { return GameRun::Current().assets->Load(type, path); });
}
SceneObject* LoadTemplate(const std::string& path) {
  return Logged([&] { return GameRun::Current().assets->LoadTemplate(path); });
}
std::vector<Asset*> LoadFolder(const std::string& folder) {
  return Logged([&] { return GameRun::Current().assets->LoadAll(folder); });
}
Asset* CopyAsset(const Asset* asset) {
  return GameRun::Current().assets->Copy(asset);
}

// Read from disk at each call and not cached. An empty file gives an empty string, not none.
std::optional<std::string> LoadText(const std::string& path) {
  std::ifstream in(fs::path(RootFolder()) / "data" / (path + ".txt"), std::ios::binary);
  if (!in) return std::nullopt;
  std::stringstream text;
  text << in.rdbuf();
  return text.str();
}

}  // namespace Assets
}  // namespace engine
