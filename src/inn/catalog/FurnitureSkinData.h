#pragma once

#include "inn/catalog/GameProduct.h"
#include "inn/catalog/SkinColorSettings.h"

namespace inn {

class NormalGuestData;
class SpecialGuestData;

// One look of a furniture item: what the player buys.
class FurnitureSkinData : public GameProduct, public IUnlockable, public IUsable {
 public:
  // By its furniture item. A skin that is owned brings its guests here, at the start of the game.
  void Initialize();

  inn::UnlockData& UnlockData() override;
  // Nothing happens to a skin that follows another unlockable.
  void SetUnlocked() override;
  inn::UseData& UseData() override { return _useData; }
  void SetUsing(bool isUsing, bool shouldNotify) override;

  // False while the shop product that sells it is not on offer.
  bool IsAvailable() const;
  // Whoever has the money can buy it now.
  bool IsForSale();

  bool CanBePurchased() const { return _canBePurchased; }
  bool UseUnlockableReference() const { return _useUnlockableReference; }
  const std::vector<inn::DrawableData>& SubSkins() const { return _subSkins; }
  SkinColorSettings* ColorSettings() const { return _colorSettings; }
  NormalGuestData* NormalGuestUnlocked() const { return _normalGuestUnlocked; }
  SpecialGuestData* SpecialGuestUnlocked() const { return _specialGuestUnlocked; }
  SpecialGuestData* UnwantedGuestUnlocked() const { return _unwantedGuestUnlocked; }

 private:
  ENGINE_DESCRIBED(FurnitureSkinData);
  void Complete() { _unlockData.Complete(Name()); }

  bool _canBePurchased = true;
  bool _useUnlockableReference = false;
  engine::Ref<IUnlockable> _unlockableReference;
  inn::UnlockData _unlockData;
  std::vector<inn::DrawableData> _subSkins;
  engine::Ref<SkinColorSettings> _colorSettings;
  inn::UseData _useData;
  engine::Ref<NormalGuestData> _normalGuestUnlocked;
  engine::Ref<SpecialGuestData> _specialGuestUnlocked;
  engine::Ref<SpecialGuestData> _unwantedGuestUnlocked;
};

}  // namespace inn
