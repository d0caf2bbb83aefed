/*
 * Draws one place of the market and sells what lies there. A price depends on the item and the
 * time, so Setup keeps the one it displayed in _shown, and OnBuy works it out anew and goes on
 * only if both agree. The purchase itself follows the check of the balance, and the sound and the
 * base class's part come only after it has succeeded.
 */
#include "screens/market/MarketItemView.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/texts/Localization.h"
#include "framework/time/NTimeManager.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/GameSound.h"
#include "inn/messages/EconomyMessages.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using framework::NTimeManager;
using inn::CurrencyType;
using inn::EconomyManager;

ENGINE_TYPE(MarketItemView) {
  type.Base<monetisation::NItemStoreController>();
  ENGINE_FIELDS(_name, _currencyIcon, _sale, _sold);
}

MarketPrice MarketPrice::Of(const monetisation::GenericObject& object,
                            const monetisation::NStoreObject& store) {
  // The catalog's currencies, in its order.
  constexpr CurrencyType kCurrencies[] = {CurrencyType::SoftCurrency, CurrencyType::HardCurrency};
  std::vector<double> prices = store.GetPrice(object, NTimeManager::CurrentTime());
  // The first price above zero decides: {0, 5} costs 5 in hard currency, {100, 5} costs 100 in
  // soft. Entries beyond the known currencies are ignored, and with no price above zero the result
  // is 0 in soft currency.
  for (size_t i = 0; i < std::min(prices.size(), std::size(kCurrencies)); ++i) {
    if (prices[i] > 0) return {prices[i], kCurrencies[i]};
  }
  return {};
}

bool MarketPrice::IsAffordable(toolkit::IEventPublisher* asking) const {
  if (EconomyManager::Instance()->HasEnoughCurrency(amount, currency)) return true;
  toolkit::EventBus::Instance().PublishEvent(
      asking, inn::PurchaseFailed{.CurrencyType = currency, .Amount = amount});
  return false;
}

void MarketPrice::Show(engine::Label& label, engine::Picture& icon) const {
  label.SetText(toolkit::Extensions::DisplayNumber(amount));
  icon.sprite = EconomyManager::Instance()->GetCurrencyIcon(currency);
}

void MarketPrice::PlaySound() const {
  inn::PlaySfx(currency == CurrencyType::SoftCurrency ? "softCurrencySpent_SFX"
                                                      : "Hard_Currency_Spent_SFX");
}

void MarketItemView::Setup(Place data, monetisation::NStoreControllerBase* store) {
  // OnBuy can run Setup again on the same view, so marks from the earlier pass go first.
  _sold->SetActive(false);
  _sale->SetActive(false);
  NItemStoreController::Setup(std::move(data), store);
  const monetisation::GenericObject& item = model->Item();
  _name->SetText(framework::Localization::Get(item.nameKey));
  itemImage->SetEnabled(true);
  itemImage->sprite = item.Picture();
  // A sold place gets no new price. What _shown still holds does no harm, because OnBuy checks for
  // sold places before it compares.
  if (model->IsSold()) return;
  _shown = MarketPrice::Of(item, *store->Store());
  _shown.Show(*price, *_currencyIcon);
  // What holds for some days only is a sale.
  const auto* rule = store->Store()->GetModifier(item, NTimeManager::CurrentTime());
  _sale->SetActive(rule && rule->available && !rule->timeLapse.lapses.empty());
}

void MarketItemView::OnBuy() {
  if (model->IsSold()) return;
  // A rule may begin or end while the item is on screen. If 80 was shown and it now costs 100, the
  // view is drawn again and the player has to click once more.
  if (MarketPrice::Of(model->Item(), *controller->Store()) != _shown) {
    return Setup(model, controller);
  }
  // The balance comes first: when it is short, the failure is published and the purchase isn't
  // tried.
  if (!_shown.IsAffordable(this) || !model->OnBuy(*controller, 1)) return;
  _shown.PlaySound();
  NItemStoreController::OnBuy();
}

void MarketItemView::ShowSold() {
  _sale->SetActive(false);
  _sold->SetActive(true);
  buyButton->Owner()->SetActive(false);
}

}  // namespace screens
