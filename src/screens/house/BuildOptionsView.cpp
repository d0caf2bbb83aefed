/*
 * Moves one small menu from item to item as furniture is selected on the grid. Selection stores
 * the item, arranges the menu for its surface, hangs it on the item and shows it; deselection
 * takes it off and hides it. The buttons don't touch the grid themselves but publish events, and
 * GridBuildOptionsChanged decides which of them can be pressed.
 */
#include "screens/house/BuildOptionsView.h"

#include <cmath>

namespace screens {

using toolkit::EventBus;
using namespace house_activities::GridEvents;
using house_activities::GridSystem;

ENGINE_TYPE_AS(BuildOptionsView::MovableButtonData, MovableButtonDataType) {
  ENGINE_FIELDS(UpPosition, DownPosition, UpRotation, DownRotation);
}

ENGINE_TYPE(BuildOptionsView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_container, _mirrorButton, _removeButton, _confirmButton, _mirrorButtonData, _arrow,
                _arrowData);
  ENGINE_METHODS(OnConfirmClicked, OnRemoveClicked, OnMirrorClicked);
}

void BuildOptionsView::OnCreate() {
  EventBus& bus = EventBus::Instance();
  bus.SubscribeListener(this, &BuildOptionsView::OnFurnitureSelected);
  bus.SubscribeListener(this, &BuildOptionsView::OnFurnitureDeselected);
  bus.SubscribeListener(this, &BuildOptionsView::OnOptionsChanged);
  // Taken before the menu has hung on an item, so it is the scale that KeepReadable comes back to.
  _size = _container->LocalScale().x;
  ShowMenu(false);
}

void BuildOptionsView::OnFurnitureSelected(Publisher*, const FurnitureSelected& message) {
  _item = message.Holder;
  Configure(*_item->CurrentSkin());
  PlaceAt(*_item);
  ShowMenu(true);
}

void BuildOptionsView::OnFurnitureDeselected(Publisher*, const FurnitureDeselected&) {
  Detach();
  ShowMenu(false);
}

void BuildOptionsView::OnOptionsChanged(Publisher*, const GridBuildOptionsChanged& message) {
  _removeButton->SetInteractable(message.AllowRemove);
  _mirrorButton->SetInteractable(message.AllowMirror);
  _confirmButton->SetInteractable(message.AllowConfirm);
}

// The menu hangs below what hangs from a ceiling and stands above everything else.
void BuildOptionsView::Configure(const house_activities::GridSkinData& skin) {
  engine::Vec2 arrow, mirror;
  float rotation = 0;
  if (skin.SurfaceType() == GridSystem::SurfaceType::Ceiling) {
    // Arrow and mirror button take opposite sides of the menu, so one uses Up where the other uses
    // Down.
    arrow = _arrowData.UpPosition;
    rotation = _arrowData.UpRotation;
    mirror = _mirrorButtonData.DownPosition;
  } else if (skin.SurfaceType() == GridSystem::SurfaceType::Wall ||
             skin.SurfaceType() == GridSystem::SurfaceType::Floor) {
    arrow = _arrowData.DownPosition;
    rotation = _arrowData.DownRotation;
    mirror = _mirrorButtonData.UpPosition;
  }
  _arrow->SetAnchoredPosition(arrow);
  _arrow->Owner()->SetLocalEulerAngles({0, 0, rotation});
  _mirrorButton->Owner()->Rect()->SetAnchoredPosition(mirror);
}

void BuildOptionsView::PlaceAt(const house_activities::GridFurnitureHolder& item) {
  _container->SetParent(item.Owner(), engine::KeepPlace::Local);
  // Set in world space after the change of parent, so the item's own scale doesn't stretch the
  // offset.
  _container->SetPosition(item.Owner()->Position() + item.CurrentSkin()->OptionsCanvasOffset());
  KeepReadable();
}

void BuildOptionsView::KeepReadable() {
  engine::Vec3 item = _item->Owner()->LocalScale();
  // Cancels the scale a child inherits. With _size 0.01, an item scale of 2 gives 0.005, and an
  // item flipped to x = -1 gives -0.01, so the menu keeps its size and doesn't appear reversed.
  _container->SetLocalScale({_size / item.x, _size / item.y, _size});
}

void BuildOptionsView::OnConfirmClicked() {
  EventBus::Instance().PublishEvent(this, ConfirmBuildFurnitureClicked{});
}

void BuildOptionsView::OnRemoveClicked() {
  // The menu is a child of the item and could be destroyed along with it, so it comes off before
  // the removal is announced.
  Detach();
  EventBus::Instance().PublishEvent(this, RemoveFurnitureClicked{});
}

void BuildOptionsView::OnMirrorClicked() {
  EventBus::Instance().PublishEvent(this, MirrorFurnitureClicked{});
  if (_item) KeepReadable();
}

}  // namespace screens
