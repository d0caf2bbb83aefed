/*
 * Waits until the thing that a step wants tapped is there, then may light it and point the hand at
 * it, and listens for the event that ends the step through `Done`. `ExecuteAction` only starts a
 * routine, since the screen may still be on its way; the routine looks again every 0.05 seconds.
 * The two card steps share one such wait in `CatalogStep`, which passes the card it found to the
 * `Begin` of the kind. Listeners are bound to `_whileActing` of the base.
 */
#include "screens/tutorial/ClickSteps.h"

#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "inn/catalog/Capabilities.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "screens/purchase/PurchasableView.h"

namespace screens {

namespace {
// What a button is lit with: its name and price lie on it.
engine::SceneObject* ButtonOf(PurchasableView& view) {
  // A view without a purchase button is lit as a whole, so callers get an object to light either
  // way.
  return view.PurchaseButton() ? view.PurchaseButton()->Owner() : view.Owner();
}
}  // namespace

// --- A button -----------------------------------------------------------------------------------

bool TSClickButton::CanAct() const {
  // A button that is there but cannot be pressed counts as missing. `Await` goes on waiting for
  // it, and during the player's turn `IsLost` becomes true.
  auto* button = _targetButton.Find<engine::Button>();
  return button && button->IsInteractable();
}

void TSClickButton::ExecuteAction() {
  StartRoutine(Await());
}

// The screen that holds the button may still be opening.
engine::Routine TSClickButton::Await() {
  // The clock starts before the button is found, so the wait eats into the time: with 3 seconds, a
  // button that appears after 2 stays open for 1.
  if (_expireAfterTime) StartRoutine(Expire());
  while (!CanAct()) co_await engine::Seconds(0.05);
  // `CanAct` was true just now and nothing was awaited since, so the button is found again and can
  // be used unchecked.
  _button = _targetButton.Find<engine::Button>();
  _button->onClick.Add(While(_whileActing, this), &TSClickButton::OnClick);
  if (_highlightButton) Lift(_button->Owner());
  if (_tappyHandButton) ShowTappyHand(_button->Owner());
}

engine::Routine TSClickButton::Expire() {
  float elapsed = 0;
  // `WasSet` tells a button not found yet, which keeps the clock running, from one that was found
  // and has gone or been switched off, which ends the loop early.
  while (elapsed < _expirationTime &&
         (!_button.WasSet() || (_button && _button->IsActiveAndEnabled()))) {
    co_await engine::NextFrame();
    elapsed += engine::Time::Delta();
  }
  Done();
}

void TSClickButton::StopActing() {
  // Otherwise a pending `Expire` could still reach `Done` after the step was left.
  StopAllRoutines();
  _button = nullptr;
}

// --- Cards --------------------------------------------------------------------------------------

ProductCatalogViewItem* CatalogStep::FindItem() const {
  auto* catalog = _targetCatalog.Find<ProductsCatalogView>();
  if (!catalog) return nullptr;
  return _useIndex ? catalog->GetItemByIndex(_index) : catalog->GetItemByProduct(_targetItem);
}

void CatalogStep::ExecuteAction() {
  StartRoutine(Await());
}

engine::Routine CatalogStep::Await() {
  constexpr double kPatience = 1;
  double since = engine::Time::Now();
  while (!FindItem()) {
    // `since` is also the flag for having warned: after one second it becomes -1, which fails the
    // first test, so the warning comes once while the search goes on.
    if (since > 0 && engine::Time::Now() - since > kPatience) {
      engine::Log::Warning("{}: Item Not found", Name());
      since = -1;
    }
    co_await engine::Seconds(0.05);
  }
  // Nothing is awaited between the last test of the loop and this second search, so the card is
  // still there.
  Begin(*FindItem());
}

void TSClickCatalogItem::Begin(ProductCatalogViewItem& item) {
  if (_highlightItem) Lift(item.Owner());
  if (_tappyHandItem) ShowTappyHand(item.Owner());
  item.Clicked.Add(While(_whileActing, this), &TSClickCatalogItem::OnClick);
}

void TSClickCatalogPurchasable::Begin(ProductCatalogViewItem& item) {
  PurchasableView* purchaseable = nullptr;
  // The first displayer that is a `PurchasableView` wins. The cast gives null for the others, so
  // the variable is null after the loop if none fits.
  for (ItemPropertyDisplayer* displayer : item.PropertyDisplayers()) {
    purchaseable = dynamic_cast<PurchasableView*>(displayer);
    if (purchaseable) break;
  }
  if (!purchaseable) {
    engine::Log::Error("{}: Purchaseable not found", Name());
    return;
  }
  if (_highlightType == ItemHighlight::HighlightPurchaseable) Lift(ButtonOf(*purchaseable));
  if (_highlightType == ItemHighlight::HighlightItem) Lift(item.Owner());
  // The step ends on `Succeeded`, not on the tap itself.
  purchaseable->Succeeded.Add(While(_whileActing, this), &TSClickCatalogPurchasable::OnSuccess);
  if (_tappyHandPurchaseable) ShowTappyHand(ButtonOf(*purchaseable));
}

// --- A price button -----------------------------------------------------------------------------

bool TSClickPurchaseable::CanAct() const {
  // It is enough that the view exists; unlike `TSClickButton`, nothing here asks whether it can be
  // pressed.
  return _purchasable.Find<PurchasableView>() != nullptr;
}

void TSClickPurchaseable::ExecuteAction() {
  StartRoutine(Await());
}

engine::Routine TSClickPurchaseable::Await() {
  while (!CanAct()) co_await engine::Seconds(0.05);
  auto* view = _purchasable.Find<PurchasableView>();
  view->Succeeded.Add(While(_whileActing, this), &TSClickPurchaseable::OnSuccess);
  Lift(ButtonOf(*view));
  ShowTappyHand(ButtonOf(*view));
}

ENGINE_ENUM(TSClickCatalogPurchasable::ItemHighlight, None, HighlightItem, HighlightPurchaseable);

ENGINE_TYPE(TSClickButton) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_targetButton, _highlightButton, _tappyHandButton, _expireAfterTime,
                _expirationTime);
}
ENGINE_TYPE(CatalogStep) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_targetCatalog, _useIndex, _targetItem, _index);
}
ENGINE_TYPE(TSClickCatalogItem) {
  type.Base<CatalogStep>();
  ENGINE_FIELDS(_highlightItem, _tappyHandItem);
}
ENGINE_TYPE(TSClickCatalogPurchasable) {
  type.Base<CatalogStep>();
  ENGINE_FIELDS(_highlightType, _tappyHandPurchaseable);
}
ENGINE_TYPE(TSClickPurchaseable) {
  type.Base<BWTutorialStep>();
  ENGINE_FIELDS(_purchasable);
}

}  // namespace screens
