#pragma once

#include <vector>

#include "engine/ui/Canvas.h"
#include "engine/world/SortingGroup.h"

namespace toolkit {

// On an object of several parts: what is lifted with it when it is highlighted.
class Highlightable : public engine::Component {
 public:
  const std::vector<engine::Ref<engine::Canvas>>& Canvases() const {
    return _highlightableCanvases;
  }
  const std::vector<engine::Ref<engine::SortingGroup>>& Groups() const {
    return _highlightableGroups;
  }

 private:
  ENGINE_DESCRIBED(Highlightable);
  std::vector<engine::Ref<engine::Canvas>> _highlightableCanvases;
  std::vector<engine::Ref<engine::SortingGroup>> _highlightableGroups;
};

}  // namespace toolkit
