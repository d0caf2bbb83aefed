/*
 * Decides for each gesture on a catalog card whether it takes the item out or scrolls the list.
 * OnBeginDrag makes the choice once, and OnDrag and OnEndDrag follow it through _isItemDragged
 * until the end resets both flags. A taken item goes on the bus as GridSkinItemDragged, then
 * GridDragged, then GridDragEnded, while a scroll reaches the ScrollRect through the matching
 * begin, drag and end calls.
 */
#include "screens/house/GridSkinItemDrag.h"

#include <cmath>

#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

using engine::PointerEvent;
using toolkit::EventBus;
using namespace house_activities::GridEvents;

ENGINE_TYPE(GridSkinItemDrag) {
  type.Base<ItemPropertyDisplayer>();
}

static bool IsFirstFinger(const PointerEvent& event) {
  return event.finger == 0 || event.finger == -1;
}

void GridSkinItemDrag::DisplayProperty(inn::ICatalogable* product) {
  if (!_scrollRect) {
    _scrollRect = Get<ProductCatalogViewItem>()->GetDependency<engine::ScrollRect>();
  }
  // Null when the product is not a GridSkinData.
  _skin = dynamic_cast<house_activities::GridSkinData*>(product);
}

void GridSkinItemDrag::TakeOut(const PointerEvent& event) {
  EventBus::Instance().PublishEvent(
      this, GridSkinItemDragged{.SkinData = _skin, .PointerPosition = event.position});
}

void GridSkinItemDrag::OnPointerClick(PointerEvent& event) {
  if (!IsFirstFinger(event) || _isItemDragged || !_canClick) return;
  TakeOut(event);
  // A tap has no drag to finish it, so the end is published at once.
  EventBus::Instance().PublishEvent(this, GridDragEnded{});
}

void GridSkinItemDrag::OnBeginDrag(PointerEvent& event) {
  if (!IsFirstFinger(event)) return;
  engine::Vec2 way = event.position - event.pressPosition;
  // A way of (30, 10) takes the item out, while (10, 30) or an even (20, 20) scrolls. During a
  // tutorial the direction does not matter and the item comes out.
  if (std::abs(way.x) > std::abs(way.y) || BWTutorialControllerBase::IsAnyTutorialRunning()) {
    _isItemDragged = true;
    TakeOut(event);
    return;
  }
  _canClick = false;
  if (_scrollRect) _scrollRect->OnBeginDrag(event);
}

void GridSkinItemDrag::OnDrag(PointerEvent& event) {
  if (!IsFirstFinger(event)) return;
  if (_isItemDragged) {
    EventBus::Instance().PublishEvent(this, GridDragged{.EventData = &event});
  } else if (_scrollRect) {
    _scrollRect->OnDrag(event);
  }
}

void GridSkinItemDrag::OnEndDrag(PointerEvent& event) {
  if (!IsFirstFinger(event)) return;
  if (_isItemDragged) {
    EventBus::Instance().PublishEvent(this, GridDragEnded{});
  } else if (_scrollRect) {
    _scrollRect->OnEndDrag(event);
  }
  _isItemDragged = false;
  _canClick = true;
}

}  // namespace screens
