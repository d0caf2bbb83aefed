/*
 * Keeps a recipe's level and sales in step with its saved record and handles its unlocking.
 * Initialize restores the record and then listens to the upgrade data; from then on each change is
 * copied into _saveData, announced and written back.
 */
#include "inn/catalog/RecipeData.h"

#include "inn/HotelController.h"
#include "inn/economy/RewardsManager.h"
#include "inn/records/SavedRecord.h"
#include "toolkit/core/FetchablesPool.h"

namespace inn {

ENGINE_TYPE(RecipeSaveData) {
  ENGINE_FIELDS(CurrentLevel, NumOfSales);
}

ENGINE_TYPE(RecipeData) {
  type.Base<GameProduct>();
  ENGINE_FIELDS(_collection, _unlockData, _upgradeData, _shouldUnlockGuest);
  type.Loaded<&RecipeData::Complete>();
}

void RecipeData::Initialize(ZoneData* zone) {
  _zone = zone;
  _unlockData.SetOwner(this);
  // Restoring comes before the subscriptions below, so listeners of RecipeUpgradeChanged hear
  // nothing of the load.
  if (auto saved = ReadSavedRecord<RecipeSaveData>(_unlockData)) {
    _saveData = *saved;
    _upgradeData.SetCurrentLevel(saved->CurrentLevel);
    _upgradeData.SetCurrentProgress(saved->NumOfSales);
  } else {
    _saveData = {};
  }
  _upgradeData.LevelUpdated.Add(this, &RecipeData::OnUpgradeChanged);
  _upgradeData.ProgressChanged.Add(this, &RecipeData::OnUpgradeChanged);
  _unlockData.UnlockStateChanged.Add(this, &RecipeData::OnUnlocked);
  _isInitialized = true;
}

void RecipeData::SaveState() {
  // Before Initialize has read the record, a write would replace the player's progress with the
  // defaults.
  if (_isInitialized) WriteSavedRecord(_unlockData, _saveData);
}

// Serves both events, so it copies level and sales together. Listeners run before the record is
// written.
void RecipeData::OnUpgradeChanged(inn::UpgradeData& upgrade) {
  _saveData.CurrentLevel = upgrade.CurrentLevel();
  _saveData.NumOfSales = upgrade.CurrentProgress();
  RecipeUpgradeChanged.Invoke(this);
  SaveState();
}

void RecipeData::SetUnlocked() {
  _unlockData.SetUnlocked();
  double reputation = ReputationData().ReputationIncrease();
  if (reputation > 0) {
    RewardsManager::Instance()->ClaimReward(reputation, CurrencyType::Reputation);
  }
  if (!_shouldUnlockGuest) return;
  // Without a guests controller the recipe still unlocks, but no guest comes.
  if (auto* guests = HotelController::Instance()->GuestsController<IGuestsController>()) {
    guests->UnlockRandomNormalGuest();
  }
}

void RecipeData::LoadFoodSprite(const std::function<void(engine::Sprite*)>& callback) {
  if (_foodSprite) {
    callback(_foodSprite);
    return;
  }
  toolkit::FetchablesPool::RequestSpriteAsset(DrawableData().Icon(),
                                              [this, &callback](engine::Sprite* sprite) {
                                                _foodSprite = sprite;
                                                callback(sprite);
                                              });
}

}  // namespace inn
