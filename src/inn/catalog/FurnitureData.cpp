/*
 * Takes a piece of furniture from its authored skins to the one it shows. Initialize must run
 * first: it fills _runtimeSkins, with copies if prices are overridden, and equips the skin that
 * the saved text points to. Later changes of skin go through SetCurrentSkin, which saves the
 * choice, unlocks what is needed and tells the listeners. The level isn't stored; it is worked out
 * on each call from the unlocked runtime skins in their order.
 */
#include "inn/catalog/FurnitureData.h"

#include <algorithm>

#include "engine/core/AssetStore.h"
#include "inn/catalog/IapProduct.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/SpecialGuestData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/messages/GameplayMessages.h"
#include "inn/records/SavedRecord.h"

namespace inn {

ENGINE_TYPE(FurnitureData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_groupType, _collection, _unlockData, _useOverrides, _skinsPrices, _skins,
                _requiredSkinsToLevelUp, _levelIcons, _levelDescriptions, _levelUpMessage,
                _levelUpIcon, _customPropertyDescription, _customPropertyIcon, _nameData);
  type.Loaded<&FurnitureData::Complete>();
}

namespace {
bool Contains(const std::string& text, const std::string& part) {
  return text.find(part) != std::string::npos;
}
}  // namespace

// Without a current skin the answer is empty, so a new listener of SkinChanged isn't called with
// null.
FurnitureData::FurnitureData()
    : SkinChanged(
          [this] { return _currentSkin ? std::optional(_currentSkin.Get()) : std::nullopt; }) {}

void FurnitureData::Complete() {
  // An item with no inventory name of its own goes by its asset name.
  if (_unlockData.InventoryName().empty()) _unlockData.SetInventoryName(Name());
  _unlockData.Complete(Name(), _collection);
}

void FurnitureData::Initialize(ZoneData* zone) {
  _zone = zone;
  std::string savedId = CurrentSkinId();
  _unlockData.SetOwner(this);
  for (size_t i = 0; i < _skins.size(); ++i) {
    FurnitureSkinData* skin = _skins[i];
    if (_useOverrides) {
      // The overriding price goes onto a copy, so the authored skin keeps its own. Without
      // overrides the runtime list holds the authored objects themselves.
      skin = engine::Assets::Copy(skin);
      skin->SetPurchaseData({GetPrice(static_cast<int>(i)), skin->PurchaseData().CurrencyType()});
    }
    InitializeSkin(skin);
  }
  if (FurnitureSkinData* skin = FindSavedSkin(savedId)) SetCurrentSkin(skin);
  // Set only after the saved skin is equipped, so that restoring it never announces a new level.
  _isInitialized = true;
}

// The inventory name has to be in place before the skin initialises. A skin that refers to another
// unlockable keeps the name it has.
void FurnitureData::InitializeSkin(FurnitureSkinData* skin) {
  skin->SetOwner(this);
  if (!skin->UseUnlockableReference()) {
    skin->UnlockData().SetInventoryName(_unlockData.InventoryName());
  }
  skin->Initialize();
  _runtimeSkins.push_back(skin);
}

// Goes from the strictest match to the loosest. An exact match may return a locked skin, which
// SetCurrentSkin then unlocks; the partial ones accept owned skins only. For instance, a saved
// "RoomBedRed" finds an owned skin whose item name is "BedRed". The id is taken by value because
// its spaces are removed on the way.
FurnitureSkinData* FurnitureData::FindSavedSkin(std::string id) const {
  auto first = [this](auto&& matches) -> FurnitureSkinData* {
    auto found =
        std::ranges::find_if(_runtimeSkins, [&](const auto& skin) { return matches(skin.Get()); });
    return found == _runtimeSkins.end() ? nullptr : found->Get();
  };
  auto isUnlocked = [](FurnitureSkinData* skin) { return skin->UnlockData().IsUnlocked(); };
  auto itemName = [](FurnitureSkinData* skin) -> const std::string& {
    return skin->UnlockData().InventoryItemName();
  };

  // A blank id must end here, since an empty text is contained in every name and would match
  // below.
  if (id.find_first_not_of(" \t\r\n") == std::string::npos) {
    return _unlockData.IsUnlocked() ? first(isUnlocked) : nullptr;
  }
  if (auto* skin = first([&](auto* s) { return s->Name() == id; })) return skin;
  std::erase(id, ' ');
  if (auto* skin = first([&](auto* s) { return itemName(s) == id; })) return skin;
  // Old saves wrote other forms of the name. A guess must not give away what isn't owned.
  if (auto* skin = first([&](auto* s) { return isUnlocked(s) && Contains(id, itemName(s)); })) {
    return skin;
  }
  return first([&](auto* s) { return isUnlocked(s) && Contains(itemName(s), id); });
}

// Compares names, not pointers, so an authored skin passed in finds its runtime copy. Null matches
// nothing.
void FurnitureData::SetCurrentSkin(const FurnitureSkinData* wanted) {
  // Taken before anything is unlocked. A skin that was already unlocked elsewhere is counted here,
  // so equipping it announces no level.
  int levelBefore = CurrentLevel();
  auto found = std::ranges::find_if(
      _runtimeSkins, [&](const auto& skin) { return wanted && skin->Name() == wanted->Name(); });
  if (found != _runtimeSkins.end()) {
    FurnitureSkinData* skin = *found;
    // Every skin is switched off before the chosen one goes on, so two are never in use together.
    for (const auto& other : _runtimeSkins) other->SetUsing(false, true);
    _currentSkin = skin;
    // Saves the item name, which also replaces an older form of the id once it has been matched.
    WriteSavedText(_unlockData, skin->UnlockData().InventoryItemName(), "Variable not found {}{}");
    skin->SetUsing(true, true);
    if (!skin->UnlockData().IsUnlocked()) skin->SetUnlocked();
    SkinChanged.Invoke(skin);
    _drawableChanged.Invoke(skin->DrawableData());
    _unlockData.SetUnlocked();
  }
  if (_isInitialized && CurrentLevel() > levelBefore) {
    LevelChanged.Invoke(this);
    toolkit::EventBus::Instance().PublishEvent(this, FurnitureLeveledUp{.Furniture = this});
  }
}

std::string FurnitureData::CurrentSkinId() const {
  return ReadSavedText(_unlockData);
}

// Only skins before the first locked one count. With thresholds 2, 4, 6 and skins owned, owned,
// owned, locked, owned, the run is 3; the first threshold above it is 4 at index 1, so the level
// is 1. The thresholds must ascend.
int FurnitureData::CurrentLevel() const {
  if (!HasLevels()) return 0;
  auto firstLocked = std::ranges::find_if(
      _runtimeSkins, [](const auto& skin) { return !skin->UnlockData().IsUnlocked(); });
  auto owned = firstLocked - _runtimeSkins.begin();
  auto missed = std::ranges::find_if(_requiredSkinsToLevelUp,
                                     [owned](int required) { return owned < required; });
  return static_cast<int>(missed - _requiredSkinsToLevelUp.begin());
}

// The level is also the index of the next threshold: with 2, 4, 6, level 1 aims at 4. At the top
// level, 3, the index is held at the last entry and the target stays 6.
int FurnitureData::NextLevelTarget() const {
  if (!HasLevels()) return 0;
  size_t last = _requiredSkinsToLevelUp.size() - 1;
  return _requiredSkinsToLevelUp[std::min(static_cast<size_t>(CurrentLevel()), last)];
}

// The last icon serves all levels beyond the list, so the next level's icon exists even at the
// top.
engine::Sprite* FurnitureData::LevelIcon(int level) const {
  if (!HasLevels() || _levelIcons.empty()) return nullptr;
  return _levelIcons[std::min(static_cast<size_t>(level), _levelIcons.size() - 1)];
}

engine::Sprite* FurnitureData::CurrentLevelIcon() const {
  return LevelIcon(CurrentLevel());
}

engine::Sprite* FurnitureData::NextLevelIcon() const {
  return LevelIcon(CurrentLevel() + 1);
}

std::string FurnitureData::CurrentLevelDescription() const {
  if (!HasLevels() || _levelDescriptions.empty()) return "";
  size_t last = _levelDescriptions.size() - 1;
  return _levelDescriptions[std::min(static_cast<size_t>(CurrentLevel()), last)];
}

// The index is that of an authored skin. Prices may be fewer than skins, and the last one repeats:
// with 100 and 250, index 4 costs 250.
double FurnitureData::GetPrice(int index) const {
  if (_skinsPrices.empty()) return _skins[static_cast<size_t>(index)]->PurchaseData().Price();
  return _skinsPrices[std::min(static_cast<size_t>(index), _skinsPrices.size() - 1)];
}

bool FurnitureData::HasAvailableSkins() const {
  return std::ranges::any_of(_runtimeSkins, [](const auto& skin) {
    inn::PurchaseData price = skin->PurchaseData();
    return skin->IsForSale() &&
           EconomyManager::Instance()->HasEnoughCurrency(price.Price(), price.CurrencyType());
  });
}

// Sums the authored skins, owned or not, so it also works before Initialize. A skin that belongs
// to a shop product counts as premium.
double FurnitureData::CalculateTotalReputationIncrease(bool countPremium) const {
  double sum = 0;
  for (const auto& skin : _skins) {
    if (countPremium || !skin->Bundle()) sum += skin->ReputationData().ReputationIncrease();
  }
  return sum;
}

std::vector<ICatalogable*> FurnitureData::SubCatalog() {
  return {_runtimeSkins.begin(), _runtimeSkins.end()};
}

// The empty look is static because callers receive a reference that must outlive the call.
const inn::DrawableData& FurnitureData::DrawableData() const {
  static const inn::DrawableData kNone;
  return _currentSkin ? _currentSkin->DrawableData() : kNone;
}

}  // namespace inn
