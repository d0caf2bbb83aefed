#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/RectTransform.h"
#include "house_activities/grid/GridEvents.h"

namespace screens {

// The small menu at the item in hand: confirm, remove, mirror. It stands in the world, as a child
// of the item.
class BuildOptionsView : public engine::Component, public toolkit::IEventPublisher {
 public:
  // Where a part lies when the menu is above its item, and when it is below.
  struct MovableButtonData {
    engine::Vec2 UpPosition, DownPosition;
    float UpRotation = 0, DownRotation = 0;
  };

  void OnConfirmClicked();
  void OnRemoveClicked();
  void OnMirrorClicked();
  void ShowMenu(bool show) { _container->SetActive(show); }

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(BuildOptionsView);
  using Publisher = toolkit::IEventPublisher;

  void OnFurnitureSelected(Publisher*,
                           const house_activities::GridEvents::FurnitureSelected& message);
  void OnFurnitureDeselected(Publisher*, const house_activities::GridEvents::FurnitureDeselected&);
  void OnOptionsChanged(Publisher*,
                        const house_activities::GridEvents::GridBuildOptionsChanged& message);
  void Configure(const house_activities::GridSkinData& skin);
  void PlaceAt(const house_activities::GridFurnitureHolder& item);
  void Detach() { _container->SetParent(nullptr); }
  void KeepReadable();

  engine::Ref<engine::SceneObject> _container;
  engine::Ref<engine::Button> _mirrorButton, _removeButton, _confirmButton;
  MovableButtonData _mirrorButtonData;
  engine::Ref<engine::RectTransform> _arrow;
  MovableButtonData _arrowData;
  engine::Ref<house_activities::GridFurnitureHolder> _item;
  float _size = 1;  // of the container when nothing scales it
};

}  // namespace screens
