/*
 * SetButton stores a price with its two answers and draws the button. A click goes through OnClick
 * to Verify or Confirm, and both end in Pay, which differs only in the check it is handed:
 * HasEnough just asks, Spend takes the money. While the component is enabled, balance changes
 * refresh the affordable look from the stored type and amount, so those fields must be set before
 * anything is drawn.
 */
#include "screens/purchase/ButtonPurchase.h"

#include "engine/core/SceneObject.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/texts/Localization.h"
#include "inn/economy/EconomyManager.h"
#include "inn/messages/ViewMessages.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using inn::CurrencyType;
using inn::EconomyManager;

ENGINE_ENUM(ButtonPurchase::PurchaseMode, Verify, Confirm);

ENGINE_TYPE(ButtonPurchase) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_amountTexts, _originalCostTexts, _visualContainers, _softCurrencyBackground,
                _hardCurrencyBackground, _enoughSoftSprite, _insufficientSoftSprite,
                _enoughHardSprite, _insufficientHardSprite, _enoughCurrencyTriggered,
                _insufficientCurrencyTriggered, _button);
  ENGINE_METHODS(OnClick);
}

namespace {

// Gives an index into _visualContainers, so the list's order must match these numbers. None yields
// SIZE_MAX, which fails the size check in SetVisuals and leaves every container hidden. A currency
// without a case shares container 0.
size_t VisualOf(CurrencyType type) {
  switch (type) {
    case CurrencyType::HardCurrency:
      return 1;
    case CurrencyType::DailyReward:
      return 2;
    case CurrencyType::AdTicket:
      return 3;
    case CurrencyType::Free:
      return 4;
    case CurrencyType::None:
      return SIZE_MAX;
    default:
      return 0;
  }
}

}  // namespace

// Looks the Button up on first use if the fields brought none, then keeps it.
engine::Button* ButtonPurchase::Button() {
  if (!_button) _button = Get<engine::Button>();
  return _button;
}

void ButtonPurchase::SetButton(CurrencyType type, double amount, PurchaseMode mode, Action success,
                               Action fail, double originalAmount) {
  _type = type;
  _amount = amount;
  _mode = mode;
  _successAction = std::move(success);
  _failAction = std::move(fail);
  _originalAmount = originalAmount;
  SetVisuals();
  SetAmount();
  // No balance has changed yet, so the look for the new price is worked out by hand; the argument
  // is ignored.
  OnCurrencyChanged(0);
}

void ButtonPurchase::SetVisuals() {
  // The button can be set again with another currency, so the former container has to go first.
  for (engine::SceneObject* container : _visualContainers) {
    if (container) container->SetActive(false);
  }
  size_t index = VisualOf(_type);
  if (index < _visualContainers.size() && _visualContainers[index]) {
    _visualContainers[index]->SetActive(true);
  }
}

void ButtonPurchase::SetAmount() {
  auto show = [this](const std::string& text) {
    for (engine::Label* label : _amountTexts) {
      if (label) label->SetText(text);
    }
  };
  // Free and None fall to the default and leave the labels' text as it was.
  switch (_type) {
    case CurrencyType::SoftCurrency:
    case CurrencyType::HardCurrency:
      show(toolkit::Extensions::DisplayNumber(_amount));
      for (engine::Label* label : _originalCostTexts) {
        if (!label) continue;
        // The default of -1 hides the old price, and so does 0; with 200 against a price of 150
        // both are shown.
        label->Owner()->SetActive(_originalAmount > 0);
        label->SetText(toolkit::Extensions::DisplayNumber(_originalAmount));
      }
      break;
    case CurrencyType::DailyReward:
      show(engine::PlainNumber(_amount));
      break;
    case CurrencyType::AdTicket:
      show(framework::Localization::Get("SpendBtn") + " " + engine::PlainNumber(_amount));
      break;
    default:
      break;
  }
}

// Ignores the new balance and asks the economy afresh for its own type, so one handler serves all
// three events. One of the two triggers fires at every call, not just when the answer flips.
void ButtonPurchase::OnCurrencyChanged(double) {
  bool isEnough = HasEnough();
  (isEnough ? _enoughCurrencyTriggered : _insufficientCurrencyTriggered).Invoke();
  if (_type == CurrencyType::SoftCurrency && _softCurrencyBackground) {
    _softCurrencyBackground->sprite = isEnough ? _enoughSoftSprite : _insufficientSoftSprite;
  }
  if (_type == CurrencyType::HardCurrency && _hardCurrencyBackground) {
    _hardCurrencyBackground->sprite = isEnough ? _enoughHardSprite : _insufficientHardSprite;
  }
}

bool ButtonPurchase::HasEnough() {
  return EconomyManager::Instance()->HasEnoughCurrency(_amount, _type);
}

bool ButtonPurchase::Spend() {
  return EconomyManager::Instance()->SpendCurrency(_amount, _type);
}

void ButtonPurchase::OnClick() {
  // The condition is asked here and not in Pay, so direct calls of Verify and Confirm go past it.
  if (_canBuy && !_canBuy()) return;
  if (_mode == PurchaseMode::Confirm) {
    Confirm();
  } else {
    Verify();
  }
}

void ButtonPurchase::Verify() {
  Pay(&ButtonPurchase::HasEnough);
}

void ButtonPurchase::Confirm() {
  Pay(&ButtonPurchase::Spend);
}

// `pays` is either HasEnough or Spend. With Spend the money is already taken when the success
// answer runs.
void ButtonPurchase::Pay(bool (ButtonPurchase::*pays)()) {
  switch (_type) {
    case CurrencyType::SoftCurrency:
    case CurrencyType::HardCurrency:
    case CurrencyType::AdTicket: {
      // The payment's listeners may set this button anew.
      CurrencyType type = _type;
      // Copies keep the answer that belongs to the price just paid, and keep the function alive if
      // it replaces itself through SetButton while it runs.
      Action success = _successAction, fail = _failAction;
      const Action& answer = (this->*pays)() ? success : fail;
      if (answer) answer(type);
      break;
    }
    // Neither answer is called and no balance is asked: in both modes the click only requests the
    // daily rewards.
    case CurrencyType::DailyReward:
      toolkit::EventBus::Instance().PublishEvent(this, inn::OpenDailyRewardsRequested{});
      break;
    case CurrencyType::Free:
      // Nothing to pay, so success follows at once in both modes. The copy serves the same purpose
      // as above.
      if (Action success = _successAction) success(CurrencyType::Free);
      break;
    default:
      break;
  }
}

// Toggling the owner makes it pass through OnEnable again. It ends up active even if it was off
// before.
void ButtonPurchase::Reset() {
  Owner()->SetActive(false);
  Owner()->SetActive(true);
}

void ButtonPurchase::OnEnable() {
  auto* economy = EconomyManager::Instance();
  economy->HardCurrencyChanged.Add(WhileEnabled(this), &ButtonPurchase::OnCurrencyChanged);
  economy->SoftCurrencyChanged.Add(WhileEnabled(this), &ButtonPurchase::OnCurrencyChanged);
  economy->AdTicketChanged.Add(WhileEnabled(this), &ButtonPurchase::OnCurrencyChanged);
}

}  // namespace screens
