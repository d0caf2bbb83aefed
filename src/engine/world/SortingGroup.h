#pragma once

#include "engine/core/Component.h"
#include "engine/world/SortingLayers.h"

namespace engine {

// Draws all that lies below its object as one: nothing else comes between. Inside, the layers and
// orders count among the group's own things only. Groups nest.
class SortingGroup : public Component {
 public:
  void OnEnable() override { Owner()->_sorting = this; }
  void OnDisable() override { Owner()->_sorting = nullptr; }

  int SortingLayer() const { return _sortingLayer.id; }
  void SetSortingLayer(int id) { _sortingLayer.id = id; }
  void SetSortingLayer(std::string_view name) { _sortingLayer.id = SortingLayers::Id(name); }
  int SortingOrder() const { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }

 private:
  ENGINE_DESCRIBED(SortingGroup);
  friend class DrawOrder;
  SortingLayerId _sortingLayer;
  int _sortingOrder = 0;
  uint32_t _scope = 0;  // in the picture being drawn
};

}  // namespace engine
