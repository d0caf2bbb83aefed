#pragma once

#include <functional>
#include <vector>

#include "engine/core/AssetStore.h"
#include "engine/core/BoundEvent.h"
#include "engine/core/ValueReader.h"

namespace engine {

// Turns authored JSON into trees of scene objects. The format is told in assets/README.md.
class TemplateBuilder {
 public:
  explicit TemplateBuilder(std::string file) : _file(std::move(file)) {}

  // Puts the templates that the JSON builds on into it.
  static Json Expand(const Json& object, const std::string& file);

  SceneObject* Build(const Json& expanded, const std::string& name, SceneObject* parent,
                     const std::function<void(SceneObject*)>& made);

  // The same in small steps, for scenes: make every object, then resolve what they refer to. Each
  // does one and says whether there was one. The JSON stays until then.
  void Add(const Json& expanded, Scene& scene) { _unmade.push_back({&expanded, nullptr, &scene}); }
  bool MakeNext();
  bool ResolveNext();

  // What was begun, also when building failed.
  const std::vector<SceneObject*>& Roots() const { return _roots; }

  // An asset or a template by path, as the reference's type asks; none when there is none.
  static Tracked* FindAsset(const ValueType& type, std::string path);

 private:
  class Reader;
  struct Unmade {
    const Json* json;
    SceneObject* parent;
    Scene* scene;
  };
  struct Link {
    const ValueType* type;
    void* ref;
    std::string target;
    SceneObject* from;
    std::string place;
  };
  struct Binding {
    BoundEventBase* event;
    std::string call;
    SceneObject* from;
    std::string place;
  };

  static Json Overlay(Json base, const Json& over, const std::string& file);
  static void OverlayBelow(Json& object, const std::string& path, const Json& over,
                           const std::string& file);
  static void OverlayChild(Json& children, const Json& child, const std::string& file);
  SceneObject* Make(const Json& json, const std::string& name, SceneObject* parent, Scene* scene);
  void ReadComponents(const Json& json, SceneObject* object);
  void ReadPlace(const Json& json, SceneObject* object);
  void Resolve(const Link& link);
  void Resolve(const Binding& binding);
  SceneObject* FindObject(SceneObject* from, const std::string& path) const;
  [[noreturn]] void Fail(const SceneObject* object, const std::string& what) const;

  std::string _file;
  bool _template = false;
  std::vector<SceneObject*> _roots;
  std::vector<Unmade> _unmade;  // the next one last
  std::vector<Link> _links;
  std::vector<Binding> _bindings;
  size_t _resolvedLinks = 0, _resolvedBindings = 0;
};

}  // namespace engine
