/*
 * Records how a canvas or a sorting group is sorted, raises it to a given layer and order, and
 * writes the record back. Each Of fills either Canvas or Group, and the other methods act on the
 * one that is set. Highlight changes the component but, apart from Raycaster, not the record, so
 * the same record serves for several lifts.
 */
#include "toolkit/screens/SortingSettings.h"

namespace toolkit {

SortingSettings SortingSettings::Of(engine::Canvas* canvas) {
  // There may be no raycaster yet; WasEnabled is then false, so one that the lift adds is switched
  // off afterwards.
  auto* raycaster = canvas->Get<engine::GraphicRaycaster>();
  return {.Canvas = canvas,
          .Raycaster = raycaster,
          .Override = canvas->overrideSorting,
          .WasEnabled = raycaster && raycaster->IsEnabled(),
          .SortingLayer = canvas->sortingLayer.id,
          .SortingOrder = canvas->order};
}

SortingSettings SortingSettings::Of(engine::SortingGroup* group) {
  return {.Group = group,
          .WasEnabled = group->IsEnabled(),
          .SortingLayer = group->SortingLayer(),
          .SortingOrder = group->SortingOrder(),
          .PhysicsLayer = group->Owner()->Layer()};
}

void SortingSettings::Highlight(const std::string& sortingLayer, int sortingOrder,
                                int physicsLayer) {
  if (Canvas) {
    // Lifted out of the canvas around it, it gets no touches from that one's.
    if (!Raycaster) Raycaster = Canvas->Get<engine::GraphicRaycaster>();
    if (!Raycaster) Raycaster = Canvas->Owner()->Add<engine::GraphicRaycaster>();
    Raycaster->SetEnabled(true);
    Canvas->overrideSorting = true;
    Canvas->sortingLayer.id = engine::SortingLayers::Id(sortingLayer);
    Canvas->order = sortingOrder;
  }
  if (Group) {
    Group->SetEnabled(true);
    Group->SetSortingLayer(sortingLayer);
    Group->SetSortingOrder(sortingOrder);
    Group->Owner()->SetLayer(physicsLayer);
  }
}

void SortingSettings::RemoveHighlight() const {
  if (Canvas) {
    Canvas->sortingLayer.id = SortingLayer;
    Canvas->order = SortingOrder;
    Canvas->overrideSorting = Override;
    if (Raycaster) Raycaster->SetEnabled(WasEnabled);
  }
  if (Group) {
    Group->Owner()->SetLayer(PhysicsLayer);
    Group->SetSortingLayer(SortingLayer);
    Group->SetSortingOrder(SortingOrder);
    Group->SetEnabled(WasEnabled);
  }
}

engine::SceneObject* SortingSettings::Object() const {
  // A record with neither, such as the unused single one beside a composite, gives null.
  return Group ? Group->Owner() : Canvas ? Canvas->Owner() : nullptr;
}

}  // namespace toolkit
