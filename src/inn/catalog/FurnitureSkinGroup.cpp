/*
 * Makes one item of chosen skins from several furniture items. The list of skins is built on first
 * use, and price, reputation, ownership and use are worked out from it when asked for.
 * Initialize() subscribes to the skins, so that a change in one of them refreshes the group's own
 * stored state. UnlockData() and UseData() write that state before they return it, so reading them
 * is not free of side effects.
 */
#include "inn/catalog/FurnitureSkinGroup.h"

#include <algorithm>

#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/IapProduct.h"

namespace inn {

ENGINE_TYPE(FurnitureSkinGroup) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_nameData, _drawableData, _bundle, _furnitures, _skins);
}

void ReputationSum::Add(const inn::ReputationData& part) {
  _total.SetReputationIncrease(_total.ReputationIncrease() + part.ReputationIncrease());
  _total.SetTipsIncrease(_total.TipsIncrease() + part.TipsIncrease());
  _total.SetStorageAmount(_total.StorageAmount() + part.StorageAmount());
  _total.SetExtraIncome(_total.ExtraIncome() + part.ExtraIncome());
  _total.SetVisitsConversion(_total.VisitsConversion() + part.VisitsConversion());
}

void PartsState::Add(const UnlockData& part) {
  // Reputations of 10, 40 and 25 give 40. The status is the smallest enumerator, so the order in
  // which AvailableStatus is declared matters here.
  reputationNeeded = std::max(reputationNeeded, part.ReputationNeeded());
  status = std::min(status, part.Status());
  areAllUnlocked = areAllUnlocked && part.IsUnlocked();
}

const std::vector<engine::Ref<FurnitureSkinData>>& FurnitureSkinGroup::GetSkins() {
  // Built once and then kept. Without authored indices the list stays empty, which also keeps the
  // size() - 1 below from wrapping round.
  if (!_runtimeSkins.empty() || _skins.empty()) return _runtimeSkins;
  for (size_t i = 0; i < _furnitures.size(); ++i) {
    // Indices {2, 0} for three furniture items pick skins 2, 0 and 0.
    int index = _skins[std::min(i, _skins.size() - 1)];
    _runtimeSkins.push_back(_furnitures[i]->Skins().at(static_cast<size_t>(index)));
  }
  return _runtimeSkins;
}

void FurnitureSkinGroup::Initialize() {
  for (FurnitureSkinData* skin : GetSkins()) {
    skin->UseData().UseStateChanged.AddSilently(this, &FurnitureSkinGroup::OnUseChanged);
    // Both unlock events lead to UnlockData(), called there for its refresh and not for its
    // result.
    skin->UnlockData().UnlockStateChanged.Add(this, &FurnitureSkinGroup::OnUnlockChanged);
    skin->UnlockData().AvailableStatusChanged.Add(this, &FurnitureSkinGroup::OnUnlockChanged);
  }
}

double FurnitureSkinGroup::GetRemainingReputation() {
  double sum = 0;
  for (FurnitureSkinData* skin : GetSkins()) {
    if (!skin->UnlockData().IsUnlocked()) sum += skin->ReputationData().ReputationIncrease();
  }
  return sum;
}

inn::PurchaseData FurnitureSkinGroup::PurchaseData() const {
  inn::PurchaseData price;
  for (FurnitureSkinData* skin : Skins()) {
    inn::PurchaseData own = skin->PurchaseData();
    // Compares bare numbers and takes the currency of the last skin: 100, 300 and 200 give 300.
    // The skins are thus expected to share one currency.
    price = {std::max(price.Price(), own.Price()), own.CurrencyType()};
  }
  return price;
}

inn::ReputationData FurnitureSkinGroup::ReputationData() const {
  ReputationSum sum;
  for (FurnitureSkinData* skin : Skins()) sum.Add(skin->ReputationData());
  return sum.Total();
}

inn::UnlockData& FurnitureSkinGroup::UnlockData() {
  PartsState parts;
  for (FurnitureSkinData* skin : GetSkins()) parts.Add(skin->UnlockData());
  _unlockData.SetReputationNeeded(parts.reputationNeeded);
  _unlockData.SetStatus(parts.status);
  // The check lets this happen once, not on each read. Nothing here takes ownership back. A group
  // without skins counts as owned, since PartsState starts with true.
  if (parts.areAllUnlocked && !_unlockData.IsUnlocked()) _unlockData.SetUnlockedByParts();
  return _unlockData;
}

void FurnitureSkinGroup::Equip() {
  for (FurnitureSkinData* skin : GetSkins()) {
    // A skin whose owner isn't a furniture item is passed over.
    if (auto* furniture = dynamic_cast<FurnitureData*>(skin->Owner())) {
      furniture->SetCurrentSkin(skin);
    }
  }
}

void FurnitureSkinGroup::SetUnlocked() {
  Equip();
  _unlockData.SetStatus(inn::UnlockData::AvailableStatus::Available);
  _unlockData.SetUnlockedByParts();
}

bool FurnitureSkinGroup::AreAllInUse() {
  // True for an empty group as well.
  return std::ranges::all_of(GetSkins(),
                             [](const auto& skin) { return skin->UseData().IsInUse(); });
}

inn::UseData& FurnitureSkinGroup::UseData() {
  // Refreshed without notifying, since this is a read; OnUseChanged() does the same with
  // notification.
  _useData.SetUsing(AreAllInUse(), false);
  return _useData;
}

void FurnitureSkinGroup::SetUsing(bool, bool) {
  Equip();
  _useData.SetUsing(true, true);
}

void FurnitureSkinGroup::OnUseChanged(inn::UseData&) { _useData.SetUsing(AreAllInUse(), true); }

IapProduct* FurnitureSkinGroup::Bundle() const { return _bundle; }

void FurnitureSkinGroup::SetBundle(IapProduct* product) {
  for (FurnitureSkinData* skin : GetSkins()) skin->SetBundle(product);
}

}  // namespace inn
