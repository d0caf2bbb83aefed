/*
 * Declares the messages about payments and purchases that travel over the event bus. They carry
 * references and amounts but no logic.
 */
#pragma once

#include "engine/core/Ref.h"
#include "inn/economy/CurrencyType.h"
#include "toolkit/core/EventBus.h"

namespace screens {
class CounterAmountView;
}

// Payments, and purchases to be confirmed.
namespace inn {

class CharacterData;
class IPurchaseable;
class RecipeData;

struct TipsClicked : toolkit::IEvent {
  engine::Ref<screens::CounterAmountView> Counter;
};
// The balance is short of the amount.
struct PurchaseFailed : toolkit::IEvent {
  // Qualified because the member hides the type's name.
  inn::CurrencyType CurrencyType = inn::CurrencyType::SoftCurrency;
  double Amount = 0;
};
struct ConfirmFurniturePurchase : toolkit::IEvent {
  engine::Ref<IPurchaseable> Skin;
};
struct ConfirmWorkerPurchase : toolkit::IEvent {
  engine::Ref<CharacterData> Worker;
};
struct ConfirmFoodServicePurchase : toolkit::IEvent {
  engine::Ref<RecipeData> Recipe;
};
struct ConfirmGuestPurchaseRequested : toolkit::IEvent {
  engine::Ref<CharacterData> Guest;
};
// Published by RewardsManager once per claim of ad tickets, before any ticket is credited.
struct AdTicketRewardTriggered : toolkit::IEvent {};

}  // namespace inn
