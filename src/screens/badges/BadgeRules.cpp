/*
 * Answers the yes-or-no questions behind the badges from an item's state, its price and the
 * player's balance. Nothing is remembered between calls, so a badge has to ask again after a
 * change.
 */
#include "screens/badges/BadgeRules.h"

#include <algorithm>

#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/IapProduct.h"
#include "inn/economy/EconomyManager.h"

namespace screens::BadgeRules {

bool IsAffordable(const inn::PurchaseData& price) {
  return inn::EconomyManager::Instance()->HasEnoughCurrency(price.Price(), price.CurrencyType());
}

bool CanUnlock(inn::UnlockData& unlock, const inn::PurchaseData& price) {
  return !unlock.IsUnlocked() && unlock.Status() != inn::UnlockData::AvailableStatus::Locked &&
         IsAffordable(price);
}

bool CanUpgrade(inn::UnlockData& unlock, inn::UpgradeData& upgrade) {
  // The order matters: the next level's price is read after it is known that there is an upgrade.
  return unlock.IsUnlocked() && upgrade.HasUpgradeAvailable() &&
         IsAffordable(upgrade.GetNextLevelData().PurchaseData());
}

bool IsNew(const inn::UnlockData& unlock) {
  return unlock.IsNew();
}

bool IsNewSkin(const inn::UnlockData& unlock) {
  // Being new isn't enough for a skin; it must also want to be announced.
  return unlock.IsNew() && unlock.ShouldNotifyNew();
}

bool IsOnOffer(const inn::IBundleable& item) {
  inn::IapProduct* package = item.Bundle();
  // An item without a package depends on no offer and passes.
  return !package || package->IsAvailable();
}

bool HasSkinToShow(const inn::FurnitureData* item) {
  return item->HasAvailableSkins() ||
         std::ranges::any_of(item->Skins(),
                             [](const auto& skin) { return IsNewSkin(skin->UnlockData()); });
}

}  // namespace screens::BadgeRules
