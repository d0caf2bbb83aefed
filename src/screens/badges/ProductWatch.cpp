#include "screens/badges/ProductWatch.h"

#include "inn/economy/EconomyManager.h"

namespace screens {

using inn::EconomyManager;

namespace {

template <class Event, class Method>
void Switch(Event& event, bool on, ProductWatch* watch, Method method) {
  if (on) {
    event.Add(watch, method);
  } else {
    event.Remove(watch, method);
  }
}

}  // namespace

void ProductWatch::Follow(const Products& products) {
  Stop();
  _products.assign(products.begin(), products.end());
  _isFollowing = true;
  Connect(true);
  auto* economy = EconomyManager::Instance();
  economy->SoftCurrencyChanged.AddSilently(this, &ProductWatch::OnMoney);
  economy->HardCurrencyChanged.AddSilently(this, &ProductWatch::OnMoney);
}

void ProductWatch::Stop() {
  if (!_isFollowing || !engine::GameRun::Exists()) return;
  _isFollowing = false;
  Connect(false);
  if (!EconomyManager::IsInstanceAvailable()) return;
  auto* economy = EconomyManager::Instance();
  economy->SoftCurrencyChanged.Remove(this, &ProductWatch::OnMoney);
  economy->HardCurrencyChanged.Remove(this, &ProductWatch::OnMoney);
}

void ProductWatch::Connect(bool on) {
  for (inn::ICatalogable* product : _products) {
    if (auto* unlockable = dynamic_cast<inn::IUnlockable*>(product)) {
      inn::UnlockData& unlock = unlockable->UnlockData();
      Switch(unlock.UnlockStateChanged, on, this, &ProductWatch::OnUnlock);
      Switch(unlock.AvailableStatusChanged, on, this, &ProductWatch::OnUnlock);
      Switch(unlock.NewStateChanged, on, this, &ProductWatch::OnUnlock);
    }
    if (auto* upgradeable = dynamic_cast<inn::IUpgradeable*>(product)) {
      inn::UpgradeData& upgrade = upgradeable->UpgradeData();
      Switch(upgrade.UpgradeUnlocked, on, this, &ProductWatch::OnUpgrade);
      Switch(upgrade.LevelUpdated, on, this, &ProductWatch::OnUpgrade);
    }
  }
}

}  // namespace screens
