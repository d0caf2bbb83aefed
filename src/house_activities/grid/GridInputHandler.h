#pragma once

#include "house_activities/grid/GridFurnitureHolder.h"

namespace house_activities {

// How an item follows the finger, and which cell it would take.
class IGridInputHandler {
 public:
  virtual ~IGridInputHandler() = default;
  // How far an item in hand floats above the finger, in cells.
  virtual void Initialize(engine::Vec2 floatingOffset) = 0;
  // At the start of a drag. `useOffset`: the item keeps its place under the finger.
  virtual void CalculateOffset(engine::Vec3 point, GridFurnitureHolder* holder, bool useOffset) = 0;
  virtual void UpdatePosition(engine::Vec3 point, GridFurnitureHolder* holder) = 0;
};

class GridInputHandler : public IGridInputHandler {
 public:
  void Initialize(engine::Vec2 floatingOffset) override {
    _selectionFloatingOffset = engine::Vec3(floatingOffset);
  }

 protected:
  engine::Vec3 _selectionFloatingOffset;
  bool _useOffset = false;
  engine::Vec2 _offset;
  engine::Vec3 _lastPointerPosition;
};

// The picture follows the finger; the cell follows the picture.
class GridSpriteFirstHandler : public GridInputHandler {
 public:
  void CalculateOffset(engine::Vec3 point, GridFurnitureHolder* holder, bool useOffset) override;
  void UpdatePosition(engine::Vec3 point, GridFurnitureHolder* holder) override;

 private:
  engine::Ref<GridFurnitureHolder> _lastHolder;
};

}  // namespace house_activities
