/*
 * Turns pointer callbacks on one surface into grid events on the bus: a click or the start of a
 * drag becomes GridClicked, a move GridDragged, the end GridDragEnded. _isDragging is set from
 * begin to end, so a click reported while a drag still runs publishes nothing.
 */
#include "screens/house/GridGeneralInteraction.h"

namespace screens {

using engine::PointerEvent;
using toolkit::EventBus;
using namespace house_activities::GridEvents;

ENGINE_TYPE(GridGeneralInteraction) {
  type.Base<engine::Component>();
}

static bool IsFirstFinger(const PointerEvent& event) {
  return event.finger == 0 || event.finger == -1;
}

void GridGeneralInteraction::OnPointerClick(PointerEvent& event) {
  if (!IsFirstFinger(event) || _isDragging) return;
  EventBus::Instance().PublishEvent(this, GridClicked{.EventData = &event, .UseOffset = false});
}

void GridGeneralInteraction::OnBeginDrag(PointerEvent& event) {
  if (!IsFirstFinger(event)) return;
  // A drag opens with GridClicked as well; UseOffset tells it from a tap.
  EventBus::Instance().PublishEvent(this, GridClicked{.EventData = &event, .UseOffset = true});
  _isDragging = true;
}

void GridGeneralInteraction::OnDrag(PointerEvent& event) {
  if (!IsFirstFinger(event)) return;
  EventBus::Instance().PublishEvent(this, GridDragged{.EventData = &event});
}

void GridGeneralInteraction::OnEndDrag(PointerEvent& event) {
  if (!IsFirstFinger(event)) return;
  EventBus::Instance().PublishEvent(this, GridDragEnded{});
  _isDragging = false;
}

}  // namespace screens
