/*
 * Finds a scene object by its path and an optional index, and keeps the result for as long as it
 * stays active.
 */
#include "screens/tutorial/SceneTarget.h"

#include "engine/core/GameRun.h"
#include "engine/core/SceneSearch.h"
#include "engine/platform/TextForm.h"

namespace screens {

engine::SceneObject* SceneTarget::Find() const {
  if (_path.empty()) return nullptr;
  if (_found && _found->IsActive()) return _found;
  // "Tabs/Tab#1" searches for "Tabs/Tab" and takes index 1, the second hit; no mark, or a number
  // that doesn't parse, means the first.
  size_t mark = _path.find('#');
  auto found = engine::FindObjects(_path.substr(0, mark));
  size_t index = mark == std::string::npos
                     ? 0
                     : static_cast<size_t>(engine::ParseInt(_path.substr(mark + 1)).value_or(0));
  _found = index < found.size() ? found[index] : nullptr;
  return _found;
}

ENGINE_TYPE(SceneTarget) {
  ENGINE_FIELDS(_path);
  type.FromText([](void* record, std::string_view text) {
    *static_cast<SceneTarget*>(record) = SceneTarget(std::string(text));
    return !text.empty();
  });
}

}  // namespace screens
