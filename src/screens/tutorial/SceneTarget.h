#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace screens {

// Something that a lesson points at, wherever it lies: by its name as the player's screen has it
// now ("StoreCatalog/Close"), "Tabs/Tab#1" being the second of several. See
// engine/core/SceneSearch.h.
class SceneTarget {
 public:
  SceneTarget() = default;
  explicit SceneTarget(std::string path) : _path(std::move(path)) {}

  const std::string& Path() const { return _path; }
  // None while it isn't there.
  engine::SceneObject* Find() const;
  template <class T>
  T* Find() const {
    engine::SceneObject* object = Find();
    return object ? object->GetInChildren<T>() : nullptr;
  }

 private:
  ENGINE_DESCRIBED(SceneTarget);
  std::string _path;
  mutable engine::Ref<engine::SceneObject> _found;
};

}  // namespace screens
