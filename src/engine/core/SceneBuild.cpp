/*
 * Turns a scene file into objects in small steps. Each Step does one kind of work, in this order
 * of preference: read a pending template, make queued objects, expand the next visited root, visit
 * another root for templates, and finally resolve. A root is thus expanded only after the
 * templates found in it were read, and resolving begins once every root is made.
 */
#include "engine/core/SceneBuild.h"

#include "engine/core/GameRun.h"
#include "engine/core/TemplateBuilder.h"
#include "engine/platform/Log.h"

namespace engine {

namespace {
constexpr int kObjectsPerStep = 40;
}

SceneBuild::SceneBuild(AssetStore& assets, int index) : _assets(assets) {
  _roots = assets.SceneFile(index, _file);
  if (!_roots) {
    Log::Error("There is no scene {}", _file.empty() ? std::to_string(index) : _file);
    return;
  }
  // Without a slash, npos + 1 wraps to 0. For "scenes/Town.json" this is 7 and the name becomes
  // "Town".
  size_t slash = _file.rfind('/') + 1;
  _scene = std::make_unique<Scene>(_file.substr(slash, _file.rfind('.') - slash), index);
  _builder = std::make_unique<TemplateBuilder>(_file);
}

SceneBuild::~SceneBuild() {
  // After Take the scene is gone from here, and its objects belong to the taker.
  if (!_scene) return;
  for (SceneObject* root : _builder->Roots()) GameRun::Current().world.FreeTree(root);
}

// Remembers all templates that the JSON builds on.
void SceneBuild::Visit(const Json& json) {
  if (json.is_object()) {
    if (auto it = json.find("template"); it != json.end() && it->is_string()) {
      _templates.push_back(it->get<std::string>());
    }
  }
  if (json.is_structured()) {
    for (const Json& below : json) Visit(below);
  }
}

// Those that it builds on come first, so that each step reads one file.
bool SceneBuild::ReadTemplate() {
  if (_templates.empty()) return false;
  std::string path = _templates.back();
  // A path stays on the stack when first met and is expanded when it comes up again. If A builds
  // on B, the order is read A, read B, expand B, expand A.
  if (_known.insert(path).second) {
    Json merged;
    if (const Json* json = _assets.TemplateFile(path, merged)) Visit(*json);
  } else {
    _templates.pop_back();
    _assets.ExpandedTemplate(path);
  }
  return true;
}

bool SceneBuild::Step() {
  if (!_scene) return false;
  if (ReadTemplate()) return true;
  int made = 0;
  while (made < kObjectsPerStep && _builder->MakeNext()) ++made;
  if (made > 0) return true;
  if (_begun < _visited) {
    const Json& root = (*_roots)[_begun++];
    // Held by pointer, so the JSON given to the builder keeps its address while _expanded grows.
    _expanded.push_back(std::make_unique<Json>(TemplateBuilder::Expand(root, _file)));
    _builder->Add(*_expanded.back(), *_scene);
    return true;
  }
  if (_visited < _roots->size()) {
    Visit((*_roots)[_visited++]);
    return true;
  }
  while (made < kObjectsPerStep && _builder->ResolveNext()) ++made;
  return made > 0;
}

float SceneBuild::Progress() const {
  return _roots && !_roots->empty()
             ? static_cast<float>(_begun) / static_cast<float>(_roots->size())
             : 1;
}

}  // namespace engine
