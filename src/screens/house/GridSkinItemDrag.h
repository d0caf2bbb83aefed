#pragma once

#include "engine/ui/PointerEvent.h"
#include "engine/ui/ScrollRect.h"
#include "house_activities/grid/GridEvents.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace screens {

// On a card of the house catalog: a tap or a sideways drag takes the item out onto the grid, any
// other drag scrolls the catalog.
class GridSkinItemDrag : public ItemPropertyDisplayer,
                         public toolkit::IEventPublisher,
                         public engine::IPointerClick,
                         public engine::IBeginDrag,
                         public engine::IDrag,
                         public engine::IEndDrag {
 public:
  void DisplayProperty(inn::ICatalogable* product) override;

  void OnPointerClick(engine::PointerEvent& event) override;
  void OnBeginDrag(engine::PointerEvent& event) override;
  void OnDrag(engine::PointerEvent& event) override;
  void OnEndDrag(engine::PointerEvent& event) override;

 private:
  void TakeOut(const engine::PointerEvent& event);

  engine::Ref<house_activities::GridSkinData> _skin;
  engine::Ref<engine::ScrollRect> _scrollRect;
  bool _isItemDragged = false;
  bool _canClick = true;
};

}  // namespace screens
