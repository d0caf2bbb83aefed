#pragma once

#include <functional>

#include "inn/catalog/FurnitureSkinData.h"
#include "toolkit/core/EventBus.h"

namespace inn {

class ZoneData;

// A piece of furniture of a zone. It shows one of its skins; owning them in order raises its level.
class FurnitureData : public engine::DataAsset,
                      public INameable,
                      public IUnlockable,
                      public ICatalogable,
                      public IDrawable,
                      public toolkit::IEventPublisher,
                      public ISaveable {
 public:
  engine::Event<FurnitureData*> LevelChanged;
  // With the new current skin.
  ValueEvent<FurnitureSkinData*> SkinChanged;

  FurnitureData();

  // Once a run, by its zone: makes the skins and equips the saved one.
  void Initialize(ZoneData* zone);

  // Equips the skin of that name, and unlocks it and the item. Nothing happens for a foreign skin.
  void SetCurrentSkin(const FurnitureSkinData* skin);
  FurnitureSkinData* CurrentSkin() const { return _currentSkin; }
  // As the save has it.
  std::string CurrentSkinId() const;

  // The authored skins, and those in play, which exist once the item is initialised.
  const std::vector<engine::Ref<FurnitureSkinData>>& DefinitionSkins() const { return _skins; }
  const std::vector<engine::Ref<FurnitureSkinData>>& Skins() const { return _runtimeSkins; }

  // How many thresholds the unbroken run of owned skins reaches.
  int CurrentLevel() const;
  bool HasLevels() const { return !_requiredSkinsToLevelUp.empty(); }
  int NextLevelTarget() const;
  engine::Sprite* CurrentLevelIcon() const;
  engine::Sprite* NextLevelIcon() const;
  std::string CurrentLevelDescription() const;
  double GetPrice(int index) const;

  // Some skin can be bought right now.
  bool HasAvailableSkins() const;
  double CalculateTotalReputationIncrease(bool countPremium) const;

  const inn::NameData& NameData() const override { return _nameData; }
  void SetNameData(const inn::NameData& names) { _nameData = names; }
  inn::UnlockData& UnlockData() override { return _unlockData; }
  void SetUnlocked() override { _unlockData.SetUnlocked(); }
  std::vector<ICatalogable*> SubCatalog() override;
  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }
  // The current skin's; empty without one.
  const inn::DrawableData& DrawableData() const override;
  // Only tells the listeners: the look remains the skin's.
  void SetDrawableData(const inn::DrawableData& look) { _drawableChanged.Invoke(look); }
  engine::Event<const inn::DrawableData&>& DrawableChanged() override { return _drawableChanged; }
  const std::string& Collection() const override { return _collection; }
  IUnlockable* Unlockable() override { return this; }

  const std::string& GroupType() const { return _groupType; }
  bool UseOverrides() const { return _useOverrides; }
  const std::vector<double>& OverrideCost() const { return _skinsPrices; }
  const std::string& LevelUpMessage() const { return _levelUpMessage; }
  engine::Sprite* LevelUpIcon() const { return _levelUpIcon; }
  const std::string& CustomPropertyDescription() const { return _customPropertyDescription; }
  engine::Sprite* CustomPropertyIcon() const { return _customPropertyIcon; }
  ZoneData* Zone() const { return _zone; }

 private:
  ENGINE_DESCRIBED(FurnitureData);
  void Complete();
  void InitializeSkin(FurnitureSkinData* skin);
  FurnitureSkinData* FindSavedSkin(std::string id) const;
  engine::Sprite* LevelIcon(int level) const;

  engine::Event<const inn::DrawableData&> _drawableChanged;
  engine::Ref<engine::Object> _owner;
  std::string _groupType = "Furniture";
  std::string _collection = "FurnitureCurrentSkin";
  inn::UnlockData _unlockData;
  bool _useOverrides = false;
  std::vector<double> _skinsPrices;
  std::vector<engine::Ref<FurnitureSkinData>> _skins;
  std::vector<engine::Ref<FurnitureSkinData>> _runtimeSkins;
  engine::Ref<FurnitureSkinData> _currentSkin;
  std::vector<int> _requiredSkinsToLevelUp;
  std::vector<engine::Ref<engine::Sprite>> _levelIcons;
  std::vector<std::string> _levelDescriptions;
  std::string _levelUpMessage;
  engine::Ref<engine::Sprite> _levelUpIcon;
  std::string _customPropertyDescription;
  engine::Ref<engine::Sprite> _customPropertyIcon;
  inn::NameData _nameData;
  bool _isInitialized = false;
  engine::Ref<ZoneData> _zone;
};

}  // namespace inn
