/*
 * Walks every scene of the current run from its roots down and gathers the active objects that
 * match a path of names or carry a component whose type has the target's name. An inactive object
 * ends the walk there, so nothing below it is looked at.
 */
#include "engine/core/SceneSearch.h"

#include <algorithm>
#include <span>
#include <string>

#include "engine/core/GameRun.h"
#include "engine/platform/Utf8.h"

namespace engine {

static bool HasName(const SceneObject* object, std::string_view name) {
  std::string_view own = object->Name();
  if (own.ends_with("(Clone)")) own.remove_suffix(7);
  return own == name;
}

static bool IsAt(const SceneObject* object, std::span<const std::string> names) {
  if (!HasName(object, names.back())) return false;
  names = names.first(names.size() - 1);
  // Names are matched from the last to the first, and ancestors that match none are passed over:
  // "Shop/Close" also finds Shop/Panel/Close.
  for (object = object->Parent(); object && !names.empty(); object = object->Parent()) {
    if (HasName(object, names.back())) names = names.first(names.size() - 1);
  }
  return names.empty();
}

static void Collect(SceneObject* object, std::string_view target,
                    const std::vector<std::string>& names, std::vector<SceneObject*>& found) {
  if (!object->IsActive()) return;
  // One test for both ways, so an object is added once even when its name and a component match.
  if (IsAt(object, names) || std::ranges::any_of(object->Components(), [&](const Component* c) {
        return c->Type().name == target;
      })) {
    found.push_back(object);
  }
  for (SceneObject* child : object->Children()) Collect(child, target, names, found);
}

std::vector<SceneObject*> FindObjects(std::string_view target) {
  std::vector<std::string> names = Split(target, '/');
  std::vector<SceneObject*> found;
  for (const auto& scene : GameRun::Current().scenes.All()) {
    for (SceneObject* root : scene->Roots()) Collect(root, target, names, found);
  }
  return found;
}

}  // namespace engine
