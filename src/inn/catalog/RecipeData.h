#pragma once

#include <functional>

#include "inn/catalog/GameProduct.h"

namespace inn {

class ZoneData;

// What the save keeps of a recipe.
struct RecipeSaveData {
  int CurrentLevel = 0;
  double NumOfSales = 0;
};

// A dish that guests order. Its progress is the number of sales; what a serving pays is the amount
// of its level.
class RecipeData : public GameProduct, public IUnlockable, public IUpgradeable, public ISaveable {
 public:
  engine::Event<RecipeData*> RecipeUpgradeChanged;
  engine::Event<RecipeData*> RecipeUnlocked;

  // Once a run, by its zone: reads the save.
  void Initialize(ZoneData* zone);
  void SaveState();

  inn::UnlockData& UnlockData() override { return _unlockData; }
  // Pays its reputation and may bring a new guest.
  void SetUnlocked() override;
  inn::UpgradeData& UpgradeData() override { return _upgradeData; }
  const std::string& Collection() const override { return _collection; }
  IUnlockable* Unlockable() override { return this; }

  double NumOfSales() const { return _upgradeData.CurrentProgress(); }
  // Gives the picture of the dish. A picture that can't be loaded calls nothing.
  void LoadFoodSprite(const std::function<void(engine::Sprite*)>& callback);
  engine::Sprite* FoodSprite() const { return _foodSprite; }
  void SetFoodSprite(engine::Sprite* sprite) { _foodSprite = sprite; }

  const RecipeSaveData& SaveData() const { return _saveData; }
  bool ShouldUnlockGuest() const { return _shouldUnlockGuest; }
  ZoneData* Zone() const { return _zone; }

 private:
  ENGINE_DESCRIBED(RecipeData);
  void Complete() { _unlockData.Complete(Name(), _collection); }
  void OnUpgradeChanged(inn::UpgradeData& upgrade);
  void OnUnlocked(inn::UnlockData&) { RecipeUnlocked.Invoke(this); }

  std::string _collection = "FoodServiceProgress";
  RecipeSaveData _saveData;
  inn::UnlockData _unlockData;
  inn::UpgradeData _upgradeData;
  bool _isInitialized = false;
  bool _shouldUnlockGuest = true;
  engine::Ref<engine::Sprite> _foodSprite;
  engine::Ref<ZoneData> _zone;
};

}  // namespace inn
