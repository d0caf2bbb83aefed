/*
 * Keeps the list of scenes and brings new ones in over several frames. Load only queues a request;
 * Update then builds it step by step and, in a later call, activates it if that is allowed. Until
 * then the built scene belongs to its SceneLoad and is not among _scenes. The first entry of
 * _scenes is the persistent scene, on which Persist and single loads rely.
 */
#include "engine/core/Scene.h"

#include <algorithm>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/core/SceneBuild.h"

namespace engine {

namespace {
constexpr int kStepsPerFrame = 12;
constexpr float kBuilt = 0.9f;  // the progress of a scene that only waits for its activation
}  // namespace

SceneLoad::SceneLoad() = default;
SceneLoad::~SceneLoad() = default;

SceneManager::SceneManager() {
  _scenes.push_back(std::make_unique<Scene>("Persistent"));
  _active = _scenes.front().get();
}

SceneManager::~SceneManager() = default;

std::shared_ptr<SceneLoad> SceneManager::Load(int index, LoadMode mode) {
  auto load = std::make_shared<SceneLoad>();
  load->_index = index;
  load->_mode = mode;
  _loads.push_back(load);
  return load;
}

std::shared_ptr<SceneLoad> SceneManager::Load(const std::string& name, LoadMode mode) {
  return Load(GameRun::Current().assets->SceneIndex(name), mode);
}

Scene* SceneManager::Find(int index) const {
  for (const auto& scene : _scenes) {
    if (scene->Index() == index) return scene.get();
  }
  return nullptr;
}

void SceneManager::DestroyRoots(Scene& scene) {
  // Walks a copy, so the root list may change while objects are destroyed.
  for (SceneObject* root : std::vector(scene._roots)) Destroy(root);
}

void SceneManager::Unload(Scene* scene) {
  DestroyRoots(*scene);
  // The objects point to their scene, so their destruction is finished before the scene is erased.
  GameRun::Current().world.FinishDestroys();
  std::erase_if(_scenes, [scene](const auto& s) { return s.get() == scene; });
  if (_active == scene) _active = _scenes.back().get();
}

void SceneManager::Merge(Scene* from, Scene* into) {
  if (from == into) return;
  for (SceneObject* root : from->_roots) {
    root->EnterScene(into);
    into->_roots.push_back(root);
  }
  from->_roots.clear();
  if (_active == from) _active = into;
  std::erase_if(_scenes, [from](const auto& s) { return s.get() == from; });
}

void SceneManager::Persist(SceneObject* object) {
  Scene* persistent = _scenes.front().get();
  // This makes it a root of its present scene first, so that Unlink then takes it out of that
  // scene's root list.
  object->SetParent(nullptr);
  if (object->_scene == persistent) return;
  object->Unlink();
  object->EnterScene(persistent);
  persistent->_roots.push_back(object);
}

// The copied pointers also keep each load alive while hooks run.
void SceneManager::Update() {
  // Loads asked for by the hooks that run here begin in the next frame.
  auto loads = _loads;
  for (const auto& load : loads) {
    if (!load->_scene) {
      Build(*load);
    } else if (load->_allowed) {
      Activate(*load);
    }
  }
  std::erase_if(_loads, [](const auto& load) { return load->IsDone(); });
}

void SceneManager::Build(SceneLoad& load) {
  if (!load._build) {
    load._build = std::make_unique<SceneBuild>(*GameRun::Current().assets, load._index);
  }
  for (int i = 0; i < kStepsPerFrame; ++i) {
    if (load._build->Step()) continue;
    load._scene = load._build->Take();
    load._build.reset();
    // Without a scene, as for an unknown index, the load counts as done and Update drops it. With
    // 3 of 10 roots begun, the line below gives 0.27.
    load._progress = load._scene ? kBuilt : 1;
    return;
  }
  load._progress = kBuilt * load._build->Progress();
}

void SceneManager::Activate(SceneLoad& load) {
  if (load._mode == LoadMode::Single) {
    while (_scenes.size() > 1) Unload(_scenes.back().get());
  }
  Scene* scene = load._scene.get();
  _scenes.push_back(std::move(load._scene));
  // The first scene beside the persistent one becomes active even when it was loaded additively.
  if (load._mode == LoadMode::Single || _scenes.size() == 2) _active = scene;
  GameRun::Current().time.sceneLoadedAt = GameRun::Current().time.now;
  // Hooks of one root may destroy another, so the roots are held by Ref and checked before use.
  // The scene is already listed and active by then.
  std::vector<Ref<SceneObject>> roots(scene->_roots.begin(), scene->_roots.end());
  for (const Ref<SceneObject>& root : roots) {
    if (root && root->_activeSelf) root->SetTreeActive(true);
  }
  load._progress = 1;
}

// Scenes that were built but not activated join the list so that their roots are destroyed too;
// half-built ones are freed by their SceneBuild.
void SceneManager::Clear() {
  for (const auto& load : _loads) {
    load->_build.reset();
    if (load->_scene) _scenes.push_back(std::move(load->_scene));
  }
  _loads.clear();
  for (const auto& scene : _scenes) DestroyRoots(*scene);
}

}  // namespace engine
