/*
 * Forwards a finger's press, release and click to an object behind the surface, rewriting the
 * event's hit to match. Press records who took the touch, and the later calls find that record by
 * finger. A record stays until the same finger presses again, even when it has no taker any more.
 */
#include "toolkit/camera/TapPassage.h"

#include <algorithm>

#include "engine/ui/Pointer.h"
#include "engine/ui/Selectable.h"

namespace toolkit {

using engine::Pointer;

TapPassage::Touched* TapPassage::Find(int finger) {
  auto touched = std::ranges::find(_touched, finger, &Touched::finger);
  return touched == _touched.end() || !touched->taker ? nullptr : &*touched;
}

void TapPassage::Press(engine::PointerEvent& event, const engine::PointerHit& behind) {
  event.hit = event.pressHit = behind;
  engine::SceneObject* taker = Pointer::SendUp<engine::IPointerDown>(behind.object, event);
  // An object may handle clicks without handling presses. If neither is found, the taker is null
  // and Find treats the finger as untouched.
  if (!taker) taker = Pointer::FindHandler<engine::IPointerClick>(behind.object);
  event.pressed = taker;
  event.rawPressed = behind.object;
  // A leftover record must go first, since Find stops at the first match and would return the old
  // taker.
  std::erase_if(_touched, [&](const Touched& t) { return t.finger == event.finger; });
  _touched.push_back({event.finger, behind, taker});
}

void TapPassage::Release(engine::PointerEvent& event) {
  Touched* touched = Find(event.finger);
  if (!touched) return;
  event.hit = touched->hit;
  Pointer::Send<engine::IPointerUp>(touched->taker, event);
}

void TapPassage::Click(engine::PointerEvent& event) {
  Touched* touched = Find(event.finger);
  // A swipe is not a tap, even where nothing was dragged by it.
  if (!touched || event.dragging) return;
  event.hit = event.pressHit = touched->hit;
  event.pressed = touched->taker;
  Pointer::Send<engine::IPointerClick>(touched->taker, event);
}

void TapPassage::Drop(engine::PointerEvent& event) {
  Touched* touched = Find(event.finger);
  if (!touched) return;
  // Widgets must not stay pressed in; nothing else learns of the release.
  if (touched->taker->Get<engine::Selectable>()) {
    Pointer::Send<engine::IPointerUp>(touched->taker, event);
  }
  // From here on Find returns null for this finger, which silences Release and Click.
  touched->taker = nullptr;
}

}  // namespace toolkit
