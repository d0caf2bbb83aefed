/*
 * Ties one callback to a changing list of products and to the player's two currencies. `Follow`
 * drops the earlier subscriptions, asks each product whether it can be unlocked or upgraded, and
 * subscribes to what it finds. The handlers all end in the same callback, which isn't told what
 * changed.
 */
#include "screens/badges/ProductWatch.h"

#include "inn/economy/EconomyManager.h"

namespace screens {

using inn::EconomyManager;

void ProductWatch::Follow(const Products& products) {
  Stop();
  auto listener = While(_listening, this);
  for (inn::ICatalogable* product : products) {
    if (auto* unlockable = dynamic_cast<inn::IUnlockable*>(product)) {
      inn::UnlockData& unlock = unlockable->UnlockData();
      unlock.UnlockStateChanged.Add(listener, &ProductWatch::OnUnlock);
      unlock.AvailableStatusChanged.Add(listener, &ProductWatch::OnUnlock);
      unlock.NewStateChanged.Add(listener, &ProductWatch::OnUnlock);
    }
    if (auto* upgradeable = dynamic_cast<inn::IUpgradeable*>(product)) {
      inn::UpgradeData& upgrade = upgradeable->UpgradeData();
      upgrade.UpgradeUnlocked.Add(listener, &ProductWatch::OnUpgrade);
      upgrade.LevelUpdated.Add(listener, &ProductWatch::OnUpgrade);
    }
  }
  // Subscribed once, outside the loop, so an empty list still calls back when either currency
  // changes.
  auto* economy = EconomyManager::Instance();
  economy->SoftCurrencyChanged.AddSilently(listener, &ProductWatch::OnMoney);
  economy->HardCurrencyChanged.AddSilently(listener, &ProductWatch::OnMoney);
}

}  // namespace screens
