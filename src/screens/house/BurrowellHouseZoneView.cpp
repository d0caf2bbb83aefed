/*
 * Runs the Burrowell house: it tells the scene when the hotel turns to or from the house, and
 * switches the house between idle, editing and photo. Each switch stores the shared state, scales
 * the home canvas in or out, swaps the object groups, publishes HouseStateChanged and sets the
 * back key. Pop-ups get the back key for as long as they are open. Grid events only switch buttons
 * and the layer icon.
 */
#include "screens/house/BurrowellHouseZoneView.h"

#include "engine/app/Walk.h"
#include "engine/core/AssetStore.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Picture.h"
#include "framework/popups/ConfirmationPopup.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/GameSound.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

using framework::PopupNavigationController;
using framework::Tovra;
using inn::HotelController;
using toolkit::EventBus;
using namespace house_activities::GridEvents;

ENGINE_ENUM(BurrowellHouseZoneView::HouseState, Idle, Editing, Photo);

ENGINE_TYPE(BurrowellHouseZoneView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(BurrowellHouseSelected, BurrowellHouseSelectedAndUnlocked, BurrowellHouseDeselected,
                _houseZone, _homeCanvas, _homeCanvasEase, _furnitureButton, _doneButton,
                _clearRoomButton, _toggleLayerButton, _toggleLayerIcon, _frontToBackSprite,
                _backToFrontSprite, _editingObjects, _idleObjects, _photoObjects);
  ENGINE_METHODS(OnChangeToStateClicked, OnGoToIdleClicked, OnClearRoomClicked,
                 OnToggleLayerClicked);
}

namespace {

constexpr float kHiddenHomeScale = 1.4f;
constexpr float kHomeSeconds = 0.15f;

}  // namespace

void BurrowellHouseZoneView::OnStart() {
  EventBus& bus = EventBus::Instance();
  bus.SubscribeListener(this, &BurrowellHouseZoneView::OnFurnitureSelected);
  bus.SubscribeListener(this, &BurrowellHouseZoneView::OnFurnitureDeselected);
  bus.SubscribeListener(this, &BurrowellHouseZoneView::OnButtonsAvailabilityChanged);
  bus.SubscribeListener(this, &BurrowellHouseZoneView::OnLayerChanged);
  // Starts as if the house were current. The OnZoneChanged call below then fires
  // BurrowellHouseDeselected if the hotel is elsewhere, and returns without an event if it is in
  // the house.
  _currentZone = _houseZone;
  HotelController::Instance()->CurrentZoneChanged.Add(this, &BurrowellHouseZoneView::OnZoneChanged);
  _houseZone->UnlockData().UnlockStateChanged.Add(this, &BurrowellHouseZoneView::OnHouseUnlocked);
  PopupNavigationController::OnAnyPopupOpened().Add(this, &BurrowellHouseZoneView::OnPopUpOpened);
  PopupNavigationController::OnAllPopupsClosed().Add(this, &BurrowellHouseZoneView::OnPopUpsClosed);
  UpdateLayout();
  OnZoneChanged();
}

// The back key closes pop-ups here as anywhere else; only the house itself keeps it off.
void BurrowellHouseZoneView::OnPopUpOpened() {
  if (State() != HouseState::Idle) ChangeBackButtonSettings(true);
}

void BurrowellHouseZoneView::OnPopUpsClosed() {
  // Once the last pop-up is gone, editing takes the back key away again, while photo ends and goes
  // to idle, which allows the key.
  if (State() == HouseState::Editing) ChangeBackButtonSettings(false);
  if (State() == HouseState::Photo) OnGoToIdleClicked();
}

void BurrowellHouseZoneView::OnZoneChanged() {
  inn::ZoneData* zone = HotelController::Instance()->CurrentZone();
  if (zone == _currentZone.Get()) return;
  bool wasHouse = _currentZone.Get() == _houseZone.Get();
  _currentZone = zone;
  if (zone == _houseZone.Get()) {
    BurrowellHouseSelected.Invoke();
    // OnHouseUnlocked covers the other order, when the house is unlocked while it is already on
    // screen.
    if (_houseZone->UnlockData().IsUnlocked()) BurrowellHouseSelectedAndUnlocked.Invoke();
  } else if (wasHouse) {
    // Leaving ends editing or photo first, so the shared state is back to Idle before the
    // deselected event runs.
    if (State() != HouseState::Idle) OnGoToIdleClicked();
    BurrowellHouseDeselected.Invoke();
  }
}

void BurrowellHouseZoneView::OnHouseUnlocked(inn::UnlockData& unlock) {
  bool isShown = HotelController::Instance()->CurrentZone() == _houseZone.Get();
  if (isShown && unlock.IsUnlocked()) BurrowellHouseSelectedAndUnlocked.Invoke();
}

void BurrowellHouseZoneView::OnChangeToStateClicked(HouseState state) {
  // Stored before UpdateUIState, which arranges and announces what State() returns.
  house_activities::CurrentHouseState() = state;
  ShowHome(false);
  UpdateUIState();
  ChangeBackButtonSettings(false);
}

void BurrowellHouseZoneView::OnGoToIdleClicked() {
  house_activities::CurrentHouseState() = HouseState::Idle;
  ShowHome(true);
  UpdateUIState();
  ChangeBackButtonSettings(true);
}

void BurrowellHouseZoneView::ShowHome(bool shown) {
  if (!_homeCanvas) return;
  // Stops a hide still under way; its completion would otherwise switch the canvas off after it
  // has been shown again.
  engine::Tween::KillAll(_homeCanvas);
  if (shown) _homeCanvas->SetActive(true);
  engine::Tween tween =
      engine::Tween::Scale(_homeCanvas, shown ? 1 : kHiddenHomeScale, kHomeSeconds)
          .SetEase(_homeCanvasEase);
  // The canvas stays active until it has grown to 1.4 times its size, so that the player sees it
  // leave.
  if (!shown) tween.OnComplete(this, [this] { _homeCanvas->SetActive(false); });
}

void BurrowellHouseZoneView::ChangeBackButtonSettings(bool allow) {
  // Until the tutorial is finished a call has no effect, so changes of state during it leave the
  // back key as it was.
  if (!BWTutorialControllerBase::IsTutorialFinished("HouseTutorial")) return;
  PopupNavigationController::SetAllowBackButton(allow);
}

void BurrowellHouseZoneView::UpdateUIState() {
  UpdateLayout();
  EventBus::Instance().PublishEvent(this, HouseStateChanged{.State = State()});
}

void BurrowellHouseZoneView::SetActive(const Objects& objects, bool active) {
  for (engine::SceneObject* object : objects) {
    // Empty places in a list are skipped.
    if (object) object->SetActive(active);
  }
}

void BurrowellHouseZoneView::UpdateLayout() {
  SetActive(_idleObjects, State() == HouseState::Idle);
  SetActive(_editingObjects, State() == HouseState::Editing);
  SetActive(_photoObjects, State() == HouseState::Photo);
}

void BurrowellHouseZoneView::SetButtonsInteractable(bool interactable) {
  for (engine::Button* button : {_furnitureButton.Get(), _doneButton.Get(), _clearRoomButton.Get(),
                                 _toggleLayerButton.Get()}) {
    button->SetInteractable(interactable);
  }
}

void BurrowellHouseZoneView::ToggleLayerButton(bool isInteractable) {
  // The catalog calls this when it closes, which can happen on the same FurnitureSelected that
  // disables the buttons here. The flag keeps the layer button off if this view hears the event
  // first; if the catalog does, OnFurnitureSelected disables the button afterwards.
  _toggleLayerButton->SetInteractable(isInteractable && !_isFurnitureSelected);
}

void BurrowellHouseZoneView::OnFurnitureSelected(Publisher*, const FurnitureSelected&) {
  _isFurnitureSelected = true;
  SetButtonsInteractable(false);
}

void BurrowellHouseZoneView::OnFurnitureDeselected(Publisher*, const FurnitureDeselected&) {
  _isFurnitureSelected = false;
  SetButtonsInteractable(true);
}

void BurrowellHouseZoneView::OnButtonsAvailabilityChanged(
    Publisher*, const HouseEditionButtonsAvailabilityChanged& message) {
  SetButtonsInteractable(message.Available);
}

void BurrowellHouseZoneView::OnLayerChanged(Publisher*, const GridLayerChanged& message) {
  // The icon shows the switch on offer and not the current layer: with Back selected it is the
  // back-to-front sprite.
  bool isBack = message.LayerSelection == house_activities::GridShapeBuilder::LayerSelection::Back;
  _toggleLayerIcon->sprite = isBack ? _backToFrontSprite : _frontToBackSprite;
}

void BurrowellHouseZoneView::OnToggleLayerClicked() {
  EventBus::Instance().PublishEvent(this, ToggleLayerClicked{});
}

void BurrowellHouseZoneView::OnClearRoomClicked() {
  PopupNavigationController* navigation = Tovra::PopUp();
  auto* warning =
      navigation ? navigation->GetPopup<framework::ConfirmationPopup>("ResetRoomWarning") : nullptr;
  if (!warning) return;
  // Nothing is cleared until the player accepts. The lambda holds the warning in a Ref and tests
  // it, in case the pop-up is gone by then. Both answers are set before the push, so they are in
  // place when it appears.
  warning->SetOnAccept({this, [this, warning = engine::Ref(warning)] {
                          if (warning) warning->Dismiss();
                          OnClearRoomAccepted();
                        }});
  warning->SetOnCancel({warning, &framework::NavigationItem::Dismiss});
  navigation->PushNavigationItem(warning);
}

void BurrowellHouseZoneView::OnClearRoomAccepted() {
  EventBus::Instance().PublishEvent(this, ClearRoomClicked{.ForceSave = false});
  inn::PlaySfx("garbagePoof_SFX");
}

static engine::WalkDeed s_openHouse("open-house", [] {
  auto* house = engine::Assets::Load<inn::ZoneData>("inn/Zones/03 Burrowell House Zone");
  // Unlocked before it is selected, so that OnZoneChanged finds it unlocked and can fire
  // BurrowellHouseSelectedAndUnlocked as well.
  house->SetUnlocked();
  HotelController::Instance()->SelectZone(house);
});

}  // namespace screens
