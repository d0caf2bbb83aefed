/*
 * Looks a window configuration up by its id and switches its objects on and off; an id that is
 * unknown or already current changes nothing.
 */
#include "toolkit/screens/UIConfigurable.h"

#include <algorithm>

#include "engine/platform/Log.h"

namespace toolkit {

void UIConfigurable::WindowConfiguration::Select() const {
  for (engine::SceneObject* object : objectsToEnable) {
    if (object) object->SetActive(true);
  }
  for (engine::SceneObject* object : objectsToDisable) {
    if (object) object->SetActive(false);
  }
}

void UIConfigurable::SelectConfiguration(const std::string& id) {
  // If two configurations share an id, the first in the list is taken.
  auto found = std::ranges::find(windowConfigurations, id, &WindowConfiguration::configID);
  if (found == windowConfigurations.end()) {
    engine::Log::Info("The selected configuration doesn't exist");
    return;
  }
  // _isSelected lets a first selection through even for an empty id, which equals the initial
  // _currentConfigId and would otherwise pass for a repeat.
  if (_isSelected && _currentConfigId == id) return;
  _isSelected = true;
  _currentConfigId = id;
  found->Select();
}

ENGINE_TYPE_AS(UIConfigurable::WindowConfiguration, engineType_WindowConfiguration) {
  type.Field("configID", &UIConfigurable::WindowConfiguration::configID);
  type.Field("objectsToEnable", &UIConfigurable::WindowConfiguration::objectsToEnable);
  type.Field("objectsToDisable", &UIConfigurable::WindowConfiguration::objectsToDisable);
}

ENGINE_TYPE(UIConfigurable) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(windowConfigurations);
  ENGINE_METHODS(SelectConfiguration);
}

}  // namespace toolkit
