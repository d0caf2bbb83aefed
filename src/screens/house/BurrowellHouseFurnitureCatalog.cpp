/*
 * Slides the furniture drawer in and out with its button riding on it. ShowCatalog and HideCatalog
 * set _isShowing, switch the drawer's input and the main view's layer button in opposite ways, and
 * start the slide and the arrow's turn. The drawer also closes when furniture is selected, on the
 * back key and when the component is disabled.
 */
#include "screens/house/BurrowellHouseFurnitureCatalog.h"

#include "engine/app/Input.h"
#include "engine/motion/Tween.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "screens/tutorial/BWTutorialControllerBase.h"

namespace screens {

using engine::Tween;
using engine::Vec2;

ENGINE_TYPE(BurrowellHouseFurnitureCatalog) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_inEase, _outEase, _catalogInPosition, _catalogOutPosition,
                _minButtonAnchoredPositionY, _catalogContainer, _arrow, _catalogButton,
                _catalogHeader, _mainView, _canvasGroup);
  ENGINE_METHODS(ToggleCatalog, ShowCatalog, HideCatalog);
}

namespace {

constexpr float kSlideSeconds = 0.15f;
constexpr float kArrowSeconds = 0.2f;
constexpr float kArrowUp = 90, kArrowDown = -90;

}  // namespace

void BurrowellHouseFurnitureCatalog::OnCreate() {
  TurnArrow(kArrowUp);
  _catalogContainer->SetAnchoredPosition(
      {_catalogContainer->AnchoredPosition().x, _catalogOutPosition});
  _canvasGroup->interactable = false;
  UpdateHeader();
  toolkit::EventBus::Instance().SubscribeListener(
      this, &BurrowellHouseFurnitureCatalog::OnFurnitureSelected);
}

void BurrowellHouseFurnitureCatalog::ToggleCatalog() {
  _isShowing ? HideCatalog() : ShowCatalog();
}

void BurrowellHouseFurnitureCatalog::ShowCatalog() {
  _isShowing = true;
  _canvasGroup->interactable = true;
  _mainView->ToggleLayerButton(false);
  Slide(_catalogInPosition, _inEase);
  TurnArrow(kArrowDown);
}

void BurrowellHouseFurnitureCatalog::HideCatalog() {
  _isShowing = false;
  _canvasGroup->interactable = false;
  // ToggleLayerButton keeps the button off while furniture is selected, so a close caused by a
  // selection doesn't free it.
  _mainView->ToggleLayerButton(true);
  Slide(_catalogOutPosition, _outEase);
  TurnArrow(kArrowUp);
}

void BurrowellHouseFurnitureCatalog::Slide(float position, engine::Ease ease) {
  // Stops the slide before it, so that a quick second press doesn't leave two of them at odds.
  Tween::KillAll(_catalogContainer);
  Tween::MoveAnchored(_catalogContainer, {_catalogContainer->AnchoredPosition().x, position},
                      kSlideSeconds)
      .SetEase(ease)
      .OnUpdate(this, [this] { UpdateHeader(); });
}

void BurrowellHouseFurnitureCatalog::TurnArrow(float degrees) {
  Tween::Rotate(_arrow->Owner(), {0, 0, degrees}, kArrowSeconds).SetEase(engine::Ease::InOutSine);
}

void BurrowellHouseFurnitureCatalog::UpdateHeader() {
  // Copies the header's world position, then holds the anchored y at the minimum, so the button
  // doesn't sink with the drawer. With a minimum of 0, a y of -1400 becomes 0 while 300 stays.
  _catalogButton->Owner()->SetPosition(_catalogHeader->Owner()->Position());
  Vec2 position = _catalogButton->AnchoredPosition();
  position.y = std::max(position.y, _minButtonAnchoredPositionY);
  _catalogButton->SetAnchoredPosition(position);
}

void BurrowellHouseFurnitureCatalog::OnFurnitureSelected(
    toolkit::IEventPublisher*, const house_activities::GridEvents::FurnitureSelected&) {
  if (_isShowing) HideCatalog();
}

void BurrowellHouseFurnitureCatalog::OnFrame() {
  // The press that closes a pop-up over it isn't meant for the drawer.
  auto* popUps = framework::Tovra::PopUp();
  bool isCovered = popUps && popUps->IsAnyPopupOpen();
  // Must run before the early return, or _isCovered would go stale. On the first frame after a
  // pop-up closes wasCovered is still true and the key is ignored; the next frame takes it.
  bool wasCovered = std::exchange(_isCovered, isCovered);
  if (!_isShowing || isCovered || wasCovered || !engine::Input::BackDown()) return;
  if (BWTutorialControllerBase::IsTutorialFinished("HouseTutorial")) HideCatalog();
}

void BurrowellHouseFurnitureCatalog::OnDisable() {
  // Goes through the full close, so that the layer button isn't left switched off.
  if (_isShowing) HideCatalog();
}

}  // namespace screens
