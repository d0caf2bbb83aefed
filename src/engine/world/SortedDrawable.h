/*
 * Answers what `Drawable` asks about order, culling and masks. Sorting layer, order and masking
 * come from the component's own fields, the sort point and culling layer from the owning object,
 * so moving the object or changing its layer takes effect without telling the drawable.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/world/Drawable.h"
#include "engine/world/SortingLayers.h"

namespace engine {

// Base of the components that draw in the world at an authored sorting layer and order.
class SortedDrawable : public Component, public Drawable {
 public:
  int SortingLayer() const override { return _sortingLayer.id; }
  void SetSortingLayer(int id) { _sortingLayer.id = id; }
  // An unknown name logs a warning and puts the drawable on "Default".
  void SetSortingLayer(std::string_view name) { _sortingLayer.id = SortingLayers::Id(name); }
  int SortingOrder() const override { return _sortingOrder; }
  void SetSortingOrder(int order) { _sortingOrder = order; }
  // The object's origin, not the middle of what is drawn.
  Vec3 SortPoint() const override { return Owner()->Position(); }
  // The object's layer, which has nothing to do with the sorting layer above.
  int CullingLayer() const override { return Owner()->Layer(); }
  MaskInteraction Masking() const override { return _maskInteraction; }
  void SetMasking(MaskInteraction interaction) { _maskInteraction = interaction; }

 private:
  ENGINE_DESCRIBED(SortedDrawable);
  SortingLayerId _sortingLayer;
  int _sortingOrder = 0;
  MaskInteraction _maskInteraction = MaskInteraction::None;
};

}  // namespace engine
