#pragma once

#include "inn/economy/CurrencyType.h"
#include "monetisation/store_objects/NItemStoreController.h"
#include "toolkit/core/EventBus.h"

namespace screens {

// What something costs, in the one currency that it is sold for.
struct MarketPrice {
  double amount = 0;
  inn::CurrencyType currency = inn::CurrencyType::SoftCurrency;
  bool operator==(const MarketPrice&) const = default;

  static MarketPrice Of(const monetisation::GenericObject& object,
                        const monetisation::NStoreObject& store);
  // Tells the player when the balance is short.
  bool IsAffordable(toolkit::IEventPublisher* asking) const;
  void Show(engine::Label& label, engine::Picture& icon) const;
  void PlaySound() const;
};

// One thing on the market, with its name, its price and whether that is lower than usual.
class MarketItemView final : public monetisation::NItemStoreController,
                             public toolkit::IEventPublisher {
 public:
  void Setup(Place data, monetisation::NStoreControllerBase* store) override;
  // At the price shown, or not at all.
  void OnBuy() override;

 private:
  ENGINE_DESCRIBED(MarketItemView);
  void ShowSold() override;

  engine::Ref<engine::Label> _name;
  engine::Ref<engine::Picture> _currencyIcon;
  engine::Ref<engine::SceneObject> _sale, _sold;
  MarketPrice _shown;
};

}  // namespace screens
