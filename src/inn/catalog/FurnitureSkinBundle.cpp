/*
 * Treats skins and skin groups of several zones as one item whose unlock state and reputation come
 * from its parts. LoadSubcatalog builds a flat list and a list by zone on first use, and the other
 * methods walk these. After Initialize, each part's unlocking arrives in OnPartUnlocked, which
 * reports progress and opens finished zones. SetUnlocked works the other way: it hands out the
 * parts, then claims their outstanding reputation in a single reward.
 */
#include "inn/catalog/FurnitureSkinBundle.h"

#include <algorithm>
#include <set>

#include "engine/world/Camera.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/FurnitureSkinGroup.h"
#include "inn/catalog/IapProduct.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/RewardsManager.h"

namespace inn {

ENGINE_TYPE(ZoneBundle) {
  type.Field("zone", &ZoneBundle::Zone);
  type.Field("skins", &ZoneBundle::Skins);
}

ENGINE_TYPE(FurnitureSkinBundle) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_nameData, _drawableData, _bundle, _allSkins);
}

namespace {

// Every part is one.
IUnlockable& Unlockable(ICatalogable* part) { return dynamic_cast<IUnlockable&>(*part); }
bool IsOwned(ICatalogable* part) { return Unlockable(part).UnlockData().IsUnlocked(); }

// The cast is to a reference, so a part that gives no reputation would throw std::bad_cast rather
// than count as zero.
inn::ReputationData ReputationOf(ICatalogable* part) {
  return dynamic_cast<IReputationIncreaser&>(*part).ReputationData();
}

}  // namespace

// Once both lists have entries they are left alone, so references and pointers taken from them
// stay valid. The pointers don't own the parts.
void FurnitureSkinBundle::LoadSubcatalog() {
  if (!_subCatalog.empty() && !_skinsIndexedByZone.empty()) return;
  _subCatalog.clear();
  _skinsIndexedByZone.clear();
  for (const ZoneBundle& zone : _allSkins) {
    _skinsIndexedByZone.emplace_back(
        zone.Zone, std::vector<ICatalogable*>(zone.Skins.begin(), zone.Skins.end()));
    _subCatalog.insert(_subCatalog.end(), zone.Skins.begin(), zone.Skins.end());
  }
}

std::vector<ICatalogable*> FurnitureSkinBundle::SubCatalog() {
  LoadSubcatalog();
  return _subCatalog;
}

const std::vector<std::pair<ZoneData*, std::vector<ICatalogable*>>>&
FurnitureSkinBundle::SkinsIndexedByZone() {
  LoadSubcatalog();
  return _skinsIndexedByZone;
}

// A group is initialised before its unlock data is read and listened to. Single skins aren't
// initialised here; their furniture does that.
void FurnitureSkinBundle::Initialize() {
  for (ICatalogable* part : SubCatalog()) {
    if (auto* bundleable = dynamic_cast<IBundleable*>(part)) bundleable->SetBundle(_bundle);
    if (auto* group = dynamic_cast<FurnitureSkinGroup*>(part)) group->Initialize();
    inn::UnlockData& unlock = Unlockable(part).UnlockData();
    unlock.UnlockStateChanged.Add(this, &FurnitureSkinBundle::OnPartUnlocked);
    unlock.AvailableStatusChanged.Add(this, &FurnitureSkinBundle::OnPartStatusChanged);
  }
}

// A group counts as one part, however many skins it has.
int FurnitureSkinBundle::GetUnlockedCount() {
  return static_cast<int>(std::ranges::count_if(SubCatalog(), &IsOwned));
}

// The cast away from const is needed because the part lists are filled on demand.
inn::ReputationData FurnitureSkinBundle::ReputationData() const {
  ReputationSum sum;
  for (ICatalogable* part : const_cast<FurnitureSkinBundle*>(this)->SubCatalog()) {
    sum.Add(ReputationOf(part));
  }
  return sum.Total();
}

// Reading has an effect: status and needed reputation are refreshed from the parts at each call,
// so they needn't be kept in step elsewhere. The check on IsUnlocked makes the unlocking happen
// once, and nothing here takes it back.
inn::UnlockData& FurnitureSkinBundle::UnlockData() {
  PartsState parts;
  for (ICatalogable* part : SubCatalog()) parts.Add(Unlockable(part).UnlockData());
  if (parts.areAllUnlocked && !_unlockData.IsUnlocked()) _unlockData.SetUnlockedByParts();
  _unlockData.SetStatus(parts.status);
  _unlockData.SetReputationNeeded(parts.reputationNeeded);
  return _unlockData;
}

void FurnitureSkinBundle::OnPartUnlocked(inn::UnlockData&) {
  int owned = GetUnlockedCount();
  UnlockedCountChanged.Invoke(owned);
  // Called for its effect, so the bundle's own state is current before zones open and completion
  // is announced.
  UnlockData();
  // Zones finish independently: if 2 of 5 parts belong to one zone, owning those 2 opens it while
  // the bundle is still incomplete. An entry without a zone is passed over.
  for (const auto& [zone, parts] : SkinsIndexedByZone()) {
    if (zone && std::ranges::all_of(parts, &IsOwned) && !zone->UnlockData().IsUnlocked()) {
      zone->SetUnlocked();
    }
  }
  // The test for zero keeps an empty bundle from reporting completion.
  if (owned != 0 && owned >= GetBundleCount()) BundleCompleted.Invoke();
}

// Each part's reputation is read before that part is unlocked, as afterwards it would no longer
// count as outstanding. With an owned skin worth 10, a locked one worth 20 and a group with 15
// remaining, the reward is 35.
void FurnitureSkinBundle::SetUnlocked() {
  double reputation = 0;
  for (ICatalogable* part : SubCatalog()) {
    if (auto* group = dynamic_cast<FurnitureSkinGroup*>(part)) {
      reputation += group->GetRemainingReputation();
      group->SetUnlocked();
    } else if (auto* skin = dynamic_cast<FurnitureSkinData*>(part)) {
      auto* furniture = dynamic_cast<FurnitureData*>(skin->Owner());
      // The owner is set when the furniture initialises its skins. A skin without one is logged
      // and left out, and adds no reputation.
      if (!furniture) {
        engine::Log::Error("Owner not found: " + skin->Name());
        continue;
      }
      if (!IsOwned(part)) reputation += skin->ReputationData().ReputationIncrease();
      // Goes through the furniture so that the skin is also equipped and saved, even if it was
      // owned before. Of several skins for the same furniture, the last stays equipped.
      furniture->SetCurrentSkin(skin);
    }
  }
  const engine::Camera* camera = engine::Camera::Main();
  // Without a main camera the reward is placed at the default position.
  engine::Vec2 middle = camera ? camera->Owner()->Position().XY() : engine::Vec2();
  RewardsManager::Instance()->ClaimReward(reputation, CurrencyType::Reputation, middle);
  HotelController::Instance()->UnlockAllZones();
}

IapProduct* FurnitureSkinBundle::Bundle() const { return _bundle; }

void FurnitureSkinBundle::SetBundle(IapProduct* product) { _bundle = product; }

// Only reports: compares the reputation of all parts with that of the parts still locked, and
// changes no unlock state.
void FurnitureSkinBundle::TestReward() {
  double remaining = 0;
  for (ICatalogable* part : SubCatalog()) {
    if (!IsOwned(part)) remaining += ReputationOf(part).ReputationIncrease();
  }
  engine::Log::Error("Total reputation: {} | Remaining: {}",
                     engine::ToText(ReputationData().ReputationIncrease()),
                     engine::ToText(remaining));
}

void FurnitureSkinBundle::TestRepeated() {
  std::set<ICatalogable*> seen;
  for (ICatalogable* part : SubCatalog()) {
    // The insertion fails for a part already seen, so one listed three times is logged twice.
    if (seen.insert(part).second) continue;
    const char* kind = dynamic_cast<FurnitureSkinGroup*>(part) ? "group" : "skin";
    engine::Log::Error("Repeated {}: {}", kind, dynamic_cast<engine::Object&>(*part).Name());
  }
}

}  // namespace inn
