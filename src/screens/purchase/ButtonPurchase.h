#pragma once

#include <functional>
#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "inn/records/PurchaseData.h"
#include "toolkit/core/EventBus.h"

namespace engine {
class Button;
class Label;
class Picture;
class Sprite;
}  // namespace engine

namespace screens {

// The button that takes money, everywhere. It shows a price and whether the player can pay it. Bind
// its Button to `OnClick`.
class ButtonPurchase : public engine::Component, public toolkit::IEventPublisher {
 public:
  enum class PurchaseMode {
    Verify,   // asks whether the player can pay
    Confirm,  // takes the money
  };
  using Action = std::function<void(inn::CurrencyType)>;
  static constexpr double kNoOriginalAmount = -1;

  // `originalAmount` is the price before a discount.
  void SetButton(inn::CurrencyType type, double amount, PurchaseMode mode, Action success,
                 Action fail, double originalAmount = kNoOriginalAmount);
  void SetButton(const inn::PurchaseData& price, PurchaseMode mode, Action success, Action fail,
                 double originalAmount = kNoOriginalAmount) {
    SetButton(price.CurrencyType(), price.Price(), mode, std::move(success), std::move(fail),
              originalAmount);
  }
  // Asked at each click; nothing happens, and nothing is paid, when the answer is no.
  void SetCondition(std::function<bool()> canBuy) { _canBuy = std::move(canBuy); }

  void OnClick();
  void Verify();
  void Confirm();
  void Reset();
  engine::Button* Button();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(ButtonPurchase);
  void SetVisuals();
  void SetAmount();
  void OnCurrencyChanged(double);
  void Pay(bool (ButtonPurchase::*pays)());
  bool HasEnough();
  bool Spend();

  std::vector<engine::Ref<engine::Label>> _amountTexts, _originalCostTexts;
  // For coins (and whatever has none of its own), gems, daily rewards, ad tickets, free.
  std::vector<engine::Ref<engine::SceneObject>> _visualContainers;
  engine::Ref<engine::Picture> _softCurrencyBackground, _hardCurrencyBackground;
  engine::Ref<engine::Sprite> _enoughSoftSprite, _insufficientSoftSprite;
  engine::Ref<engine::Sprite> _enoughHardSprite, _insufficientHardSprite;
  engine::BoundEvent<> _enoughCurrencyTriggered, _insufficientCurrencyTriggered;
  engine::Ref<engine::Button> _button;
  Action _successAction, _failAction;
  std::function<bool()> _canBuy;
  inn::CurrencyType _type = inn::CurrencyType::SoftCurrency;
  double _amount = 0;
  double _originalAmount = kNoOriginalAmount;
  PurchaseMode _mode = PurchaseMode::Verify;
};

}  // namespace screens
