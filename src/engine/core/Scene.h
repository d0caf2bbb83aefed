#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Ref.h"

namespace engine {

class SceneBuild;
class SceneObject;

// A set of root objects that live and end together.
class Scene : public Tracked {
 public:
  explicit Scene(std::string name, int index = -1) : _name(std::move(name)), _index(index) {}
  const std::string& Name() const { return _name; }
  int Index() const { return _index; }
  const std::vector<SceneObject*>& Roots() const { return _roots; }

 private:
  friend class SceneObject;
  friend class SceneManager;
  friend class TemplateBuilder;
  std::string _name;
  int _index;
  std::vector<SceneObject*> _roots;
};

enum class LoadMode { Single, Additive };

// A scene on its way in.
class SceneLoad {
 public:
  SceneLoad();
  ~SceneLoad();

  // 0..1; a held scene stays at 0.9 until it may be activated.
  float Progress() const { return _progress; }
  bool IsDone() const { return _progress == 1; }
  // While false no hook of the scene runs.
  void AllowActivation(bool allow) { _allowed = allow; }

 private:
  friend class SceneManager;
  int _index = 0;
  LoadMode _mode = LoadMode::Single;
  std::unique_ptr<SceneBuild> _build;
  std::unique_ptr<Scene> _scene;  // once it's built
  bool _allowed = true;
  float _progress = 0;
};

// Scenes are numbered by their order in assets/scenes/scenes.json.
class SceneManager {
 public:
  SceneManager();
  ~SceneManager();

  // Builds the scene during the coming frames and activates it in the one after.
  std::shared_ptr<SceneLoad> Load(int index, LoadMode mode = LoadMode::Single);
  std::shared_ptr<SceneLoad> Load(const std::string& name, LoadMode mode = LoadMode::Single);
  void Unload(Scene* scene);
  // Moves all of `from` into `into`; `from` ends.
  void Merge(Scene* from, Scene* into);
  // Detaches the object from its parent; it survives every load.
  void Persist(SceneObject* object);

  // New objects without a parent go here.
  Scene* Active() const { return _active; }
  void SetActive(Scene* scene) { _active = scene; }
  Scene* Find(int index) const;
  const std::vector<std::unique_ptr<Scene>>& All() const { return _scenes; }

  // Called by the frame loop.
  void Update();
  void Clear();

 private:
  void Build(SceneLoad& load);
  void Activate(SceneLoad& load);
  void DestroyRoots(Scene& scene);

  std::vector<std::unique_ptr<Scene>> _scenes;  // the first holds what persists
  std::vector<std::shared_ptr<SceneLoad>> _loads;
  Scene* _active = nullptr;
};

}  // namespace engine
