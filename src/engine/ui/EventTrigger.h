#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/ui/PointerEvent.h"

namespace engine {

// Hands the pointer events of its object to any listener. It counts as a handler of all of them:
// what lies above the object gets none.
class EventTrigger final : public Component,
                           public IPointerDown,
                           public IPointerUp,
                           public IPointerClick,
                           public IPointerEnter,
                           public IPointerExit,
                           public IBeginDrag,
                           public IDrag,
                           public IEndDrag,
                           public IDrop,
                           public IScroll {
 public:
  using Entry = BoundEvent<PointerEvent&>;
  Entry down, up, click, enter, exit, beginDrag, drag, endDrag, drop, scroll;
  // Its listeners hand taps on to what lies behind, as a surface for dragging does.
  bool passesTaps = false;

  // Authored listeners go too.
  void Clear();

  void OnPointerDown(PointerEvent& e) override { down.Invoke(e); }
  void OnPointerUp(PointerEvent& e) override { up.Invoke(e); }
  void OnPointerClick(PointerEvent& e) override { click.Invoke(e); }
  void OnPointerEnter(PointerEvent& e) override { enter.Invoke(e); }
  void OnPointerExit(PointerEvent& e) override { exit.Invoke(e); }
  void OnBeginDrag(PointerEvent& e) override { beginDrag.Invoke(e); }
  void OnDrag(PointerEvent& e) override { drag.Invoke(e); }
  void OnEndDrag(PointerEvent& e) override { endDrag.Invoke(e); }
  void OnDrop(PointerEvent& e) override { drop.Invoke(e); }
  void OnScroll(PointerEvent& e) override { scroll.Invoke(e); }
};

}  // namespace engine
