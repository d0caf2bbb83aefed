#pragma once

#include "engine/ui/PointerEvent.h"
#include "house_activities/grid/GridEvents.h"

namespace screens {

// On the surface over the grid: passes touches on to the editor. Only one finger builds.
class GridGeneralInteraction : public engine::Component,
                               public toolkit::IEventPublisher,
                               public engine::IPointerClick,
                               public engine::IBeginDrag,
                               public engine::IDrag,
                               public engine::IEndDrag {
 public:
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

 private:
  bool _isDragging = false;
};

}  // namespace screens
