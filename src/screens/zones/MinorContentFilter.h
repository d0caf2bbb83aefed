#pragma once

#include <vector>

#include "engine/core/Component.h"

namespace screens {

// Hides what a minor must not see, and shows what is for minors only.
class MinorContentFilter final : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(MinorContentFilter);
  std::vector<engine::Ref<engine::SceneObject>> _objectsToHideIfMinor, _objectsToShowIfMinor;
};

}  // namespace screens
