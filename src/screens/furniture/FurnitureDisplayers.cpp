/*
 * Fits general catalog cards to furniture by casting the product they are given to the furniture
 * type that is needed. A displayed skin ends in one of three bound events, and the product is kept
 * so that a later click can publish it on the event bus. Using a skin goes through the item that
 * owns it, while a skin group is switched on directly. The classes share no state.
 */
#include "screens/furniture/FurnitureDisplayers.h"

#include "engine/ui/Picture.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/FurnitureSkinGroup.h"
#include "inn/messages/GameplayMessages.h"

namespace screens {

ENGINE_TYPE(FurnitureSkinView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(LockedPurchaseableSelected, LockedNonPurchaseableSelected, Unlocked);
  ENGINE_METHODS(OnOpenMoreInfoClicked);
}

ENGINE_TYPE(FurnitureCustomPropertyIconView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_icon);
}

ENGINE_TYPE(FurnitureReputationStatRevealCondition) {}

ENGINE_TYPE(FurnitureSkinUsed) {
  type.Base<UsableSelectedAction>();
}

void FurnitureSkinView::DisplayProperty(inn::ICatalogable* product) {
  // Kept before the cast, so the information click publishes whatever was displayed last.
  _skin = product;
  auto* skin = dynamic_cast<inn::FurnitureSkinData*>(product);
  if (!skin) return;
  // Ownership is tested first: a skin that is unlocked and could also be bought counts as
  // unlocked.
  if (skin->UnlockData().IsUnlocked()) {
    Unlocked.Invoke();
  } else if (skin->CanBePurchased()) {
    LockedPurchaseableSelected.Invoke();
  } else {
    LockedNonPurchaseableSelected.Invoke();
  }
}

void FurnitureSkinView::OnOpenMoreInfoClicked() {
  toolkit::EventBus::Instance().PublishEvent(this, inn::FurnitureMoreInfoTriggered{.Skin = _skin});
}

void FurnitureCustomPropertyIconView::DisplayProperty(inn::ICatalogable* product) {
  auto* furniture = dynamic_cast<inn::FurnitureData*>(product);
  if (furniture && furniture->CustomPropertyIcon() && _icon) {
    _icon->sprite = furniture->CustomPropertyIcon();
  }
}

bool FurnitureReputationStatRevealCondition::ShouldRevealStat(inn::IReputationIncreaser* product) {
  auto* purchaseable = dynamic_cast<inn::IPurchaseable*>(product);
  auto* unlockable = dynamic_cast<inn::IUnlockable*>(product);
  // A product without purchase data counts as for sale. One whose currency is None is revealed
  // only once it is unlocked.
  bool isForSale =
      !purchaseable || purchaseable->PurchaseData().CurrencyType() != inn::CurrencyType::None;
  return isForSale || (unlockable && unlockable->UnlockData().IsUnlocked());
}

void FurnitureSkinUsed::OnUsableSelected(inn::IUsable* usable) {
  if (auto* skin = dynamic_cast<inn::FurnitureSkinData*>(usable)) {
    if (auto* owner = dynamic_cast<inn::FurnitureData*>(skin->Owner())) owner->SetCurrentSkin(skin);
  } else if (auto* group = dynamic_cast<inn::FurnitureSkinGroup*>(usable)) {
    group->SetUsing(true, true);
  }
}

}  // namespace screens
