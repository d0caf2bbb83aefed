#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"

namespace toolkit {

// A window with several looks, each a set of objects to show and to hide.
class UIConfigurable : public engine::Component {
 public:
  struct WindowConfiguration {
    // What stands in both lists ends hidden.
    void Select() const;

    std::string configID;
    std::vector<engine::Ref<engine::SceneObject>> objectsToEnable, objectsToDisable;
  };

  // Does nothing for the current one.
  void SelectConfiguration(const std::string& id);
  // Empty before the first selection.
  const std::string& CurrentConfigId() const { return _currentConfigId; }

 private:
  ENGINE_DESCRIBED(UIConfigurable);
  std::vector<WindowConfiguration> windowConfigurations;
  std::string _currentConfigId;
  bool _isSelected = false;
};

}  // namespace toolkit
