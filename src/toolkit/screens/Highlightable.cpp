/*
 * Saves the sorting state of the listed canvases and groups once, lifts them all together and puts
 * them back from what was saved.
 */
#include "toolkit/screens/Highlightable.h"

namespace toolkit {

void Highlightable::RegisterDefaultState() {
  // Saved again while lifted, the parts would have their lifted values taken for the default ones.
  if (_defaultStateSaved) return;
  _defaultStateSaved = true;
  for (engine::Canvas* canvas : _highlightableCanvases) {
    if (canvas) _defaultSortingSettings.push_back(SortingSettings::Of(canvas));
  }
  for (engine::SortingGroup* group : _highlightableGroups) {
    if (group) _defaultSortingSettings.push_back(SortingSettings::Of(group));
  }
}

void Highlightable::Highlight(const std::string& sortingLayer, int sortingOrder, int physicsLayer) {
  // An object that was never active hasn't been created yet.
  RegisterDefaultState();
  // By reference, as Highlight stores the raycaster that it finds or adds in the settings.
  for (SortingSettings& part : _defaultSortingSettings) {
    part.Highlight(sortingLayer, sortingOrder, physicsLayer);
  }
}

void Highlightable::RemoveHighlight() const {
  for (const SortingSettings& part : _defaultSortingSettings) part.RemoveHighlight();
}

ENGINE_TYPE(Highlightable) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_highlightableCanvases, _highlightableGroups);
}

}  // namespace toolkit
