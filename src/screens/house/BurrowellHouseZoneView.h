#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/motion/Ease.h"
#include "engine/ui/Button.h"
#include "house_activities/grid/GridEvents.h"
#include "inn/catalog/ZoneData.h"

namespace engine {
class Picture;
}

namespace screens {

// The buttons of the house, beside those of the home screen: the player looks at the house, builds
// in it or takes a photo of it.
class BurrowellHouseZoneView : public engine::Component, public toolkit::IEventPublisher {
 public:
  using HouseState = house_activities::HouseState;

  // The player came to the house, or left it.
  engine::BoundEvent<> BurrowellHouseSelected, BurrowellHouseDeselected;
  // It is open too.
  engine::BoundEvent<> BurrowellHouseSelectedAndUnlocked;

  static HouseState State() { return house_activities::CurrentHouseState(); }
  void OnChangeToStateClicked(HouseState state);
  void OnGoToIdleClicked();
  void OnClearRoomClicked();
  void OnToggleLayerClicked();
  // By the catalog. Stays off as long as an item is in hand.
  void ToggleLayerButton(bool isInteractable);

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(BurrowellHouseZoneView);
  using Publisher = toolkit::IEventPublisher;

  void ChangeBackButtonSettings(bool allow);
  void ShowHome(bool shown);
  void UpdateUIState();
  void UpdateLayout();
  void SetButtonsInteractable(bool interactable);
  void OnClearRoomAccepted();
  void OnPopUpOpened();
  void OnPopUpsClosed();
  void OnZoneChanged();
  void OnHouseUnlocked(inn::UnlockData& unlock);
  void OnFurnitureSelected(Publisher*, const house_activities::GridEvents::FurnitureSelected&);
  void OnFurnitureDeselected(Publisher*, const house_activities::GridEvents::FurnitureDeselected&);
  void OnButtonsAvailabilityChanged(
      Publisher*, const house_activities::GridEvents::HouseEditionButtonsAvailabilityChanged&);
  void OnLayerChanged(Publisher*, const house_activities::GridEvents::GridLayerChanged& message);

  using Objects = std::vector<engine::Ref<engine::SceneObject>>;
  static void SetActive(const Objects& objects, bool active);

  engine::Ref<inn::ZoneData> _houseZone;
  engine::Ref<inn::ZoneData> _currentZone;
  engine::Ref<engine::SceneObject> _homeCanvas;
  engine::Ease _homeCanvasEase = engine::Ease::InOutSine;
  engine::Ref<engine::Button> _furnitureButton, _doneButton, _clearRoomButton, _toggleLayerButton;
  engine::Ref<engine::Picture> _toggleLayerIcon;
  engine::Ref<engine::Sprite> _frontToBackSprite, _backToFrontSprite;
  Objects _editingObjects, _idleObjects, _photoObjects;
  bool _isFurnitureSelected = false;
};

}  // namespace screens
