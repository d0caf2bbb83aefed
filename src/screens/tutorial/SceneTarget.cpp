#include "screens/tutorial/SceneTarget.h"

#include "engine/core/SceneSearch.h"

namespace screens {

engine::SceneObject* SceneTarget::Find() const {
  if (_path.empty()) return nullptr;
  if (_found && _found->IsActive()) return _found;
  auto found = engine::FindObjects(_path);
  _found = found.empty() ? nullptr : found.front();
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
