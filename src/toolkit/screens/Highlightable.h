#pragma once

#include <vector>

#include "toolkit/screens/SortingSettings.h"

namespace toolkit {

// On an object of several parts: what is lifted with it when it is highlighted. The parts return to
// how they stood when the object was made.
class Highlightable : public engine::Component {
 public:
  void Highlight(const std::string& sortingLayer, int sortingOrder, int physicsLayer);
  void RemoveHighlight() const;
  const std::vector<SortingSettings>& Parts() const { return _defaultSortingSettings; }

  void OnCreate() override { RegisterDefaultState(); }

 private:
  ENGINE_DESCRIBED(Highlightable);
  void RegisterDefaultState();

  std::vector<engine::Ref<engine::Canvas>> _highlightableCanvases;
  std::vector<engine::Ref<engine::SortingGroup>> _highlightableGroups;
  std::vector<SortingSettings> _defaultSortingSettings;
  bool _defaultStateSaved = false;
};

}  // namespace toolkit
