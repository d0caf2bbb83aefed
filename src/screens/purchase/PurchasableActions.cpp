/*
 * Answers to a payment check, which PurchasableView picks through its fields and calls with its
 * product. The confirm actions and the shortage action only publish an event and leave the work to
 * its listeners. The last two act on the product itself, so they belong behind a payment that has
 * really been taken. The runtime type of the product decides what happens, by way of dynamic_cast.
 */
#include "screens/purchase/PurchasableActions.h"

#include "engine/core/SceneObject.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/FurnitureSkinGroup.h"
#include "inn/catalog/RecipeData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/RewardsManager.h"
#include "inn/messages/EconomyMessages.h"

namespace screens {

ENGINE_TYPE(PurchasableAction) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(FurnitureEnoughMoneyAction) {
  type.Base<PurchasableAction>();
}
ENGINE_TYPE(GuestsEnoughMoneyAction) {
  type.Base<PurchasableAction>();
}
ENGINE_TYPE(FoodPurchaseEnoughMoney) {
  type.Base<PurchasableAction>();
}
ENGINE_TYPE(WorkerPurchaseEnoughMoney) {
  type.Base<PurchasableAction>();
}
ENGINE_TYPE(NotEnoughMoneyAction) {
  type.Base<PurchasableAction>();
}
ENGINE_TYPE(FurnitureSkinPurchased) {
  type.Base<PurchasableAction>();
  ENGINE_FIELDS(_spawnOrigin);
}
ENGINE_TYPE(ZonePurchasedAction) {
  type.Base<PurchasableAction>();
}

using toolkit::EventBus;

// Passes the product on uncast, because it may be a single skin or a whole group.
void FurnitureEnoughMoneyAction::Action(inn::IPurchaseable* product) {
  EventBus::Instance().PublishEvent(this, inn::ConfirmFurniturePurchase{.Skin = product});
}

// A product of another type becomes a null Guest, and the event still goes out; listeners have to
// check. The food and worker actions do the same.
void GuestsEnoughMoneyAction::Action(inn::IPurchaseable* product) {
  EventBus::Instance().PublishEvent(this, inn::ConfirmGuestPurchaseRequested{
                                              .Guest = dynamic_cast<inn::CharacterData*>(product)});
}

void FoodPurchaseEnoughMoney::Action(inn::IPurchaseable* product) {
  EventBus::Instance().PublishEvent(
      this, inn::ConfirmFoodServicePurchase{.Recipe = dynamic_cast<inn::RecipeData*>(product)});
}

void WorkerPurchaseEnoughMoney::Action(inn::IPurchaseable* product) {
  EventBus::Instance().PublishEvent(
      this, inn::ConfirmWorkerPurchase{.Worker = dynamic_cast<inn::CharacterData*>(product)});
}

void NotEnoughMoneyAction::Action(inn::IPurchaseable* product) {
  // Null arrives when the view sells a next level, since it then holds no product.
  if (!product) return;
  inn::PurchaseData price = product->PurchaseData();
  // Amount is the full price, not the shortage; MissingAmountView subtracts the balance itself.
  EventBus::Instance().PublishEvent(
      this, inn::PurchaseFailed{.CurrencyType = price.CurrencyType(), .Amount = price.Price()});
}

// The order of the casts matters only if a type were both skin and group; anything else, null
// included, is ignored.
void FurnitureSkinPurchased::Action(inn::IPurchaseable* product) {
  if (auto* skin = dynamic_cast<inn::FurnitureSkinData*>(product)) {
    if (auto* furniture = dynamic_cast<inn::FurnitureData*>(skin->Owner())) {
      furniture->SetCurrentSkin(skin);
    }
    double reputation = skin->ReputationData().ReputationIncrease();
    // Paid whether or not the owner was a FurnitureData; a skin worth 0 starts no claim.
    if (reputation > 0) PayReputation(reputation);
  } else if (auto* group = dynamic_cast<inn::FurnitureSkinGroup*>(product)) {
    // Read before the unlock, because what remains may shrink once the group is unlocked.
    double reputation = group->GetRemainingReputation();
    group->SetUnlocked();
    PayReputation(reputation);
  }
}

void FurnitureSkinPurchased::PayReputation(double amount) {
  // Without a spawn origin the reputation starts from a default Vec3; only x and y are passed on.
  engine::Vec3 origin = _spawnOrigin ? _spawnOrigin->Position() : engine::Vec3();
  inn::RewardsManager::Instance()->ClaimReward(amount, inn::CurrencyType::Reputation,
                                               {origin.x, origin.y});
}

void ZonePurchasedAction::Action(inn::IPurchaseable* product) {
  if (auto* zone = dynamic_cast<inn::ZoneData*>(product)) zone->SetUnlocked();
}

}  // namespace screens
