#pragma once

#include "inn/catalog/CharacterData.h"

namespace inn {

enum class GuestEffectType {
  None,
  IncreasedMovingSpeed,
  IncreasedEatingSpeed,
  IncreasedSleepingSpeed,
  TipsMultiplier,
  ConsecutiveRoomService,
  FoodToGo,
  ExtraIncome,
};

// What a guest does differently.
struct GuestEffect {
  GuestEffectType Effect = GuestEffectType::None;
  float Amount = 0;

  // In the player's language.
  std::string GetDescription() const;
};

// A guest who stays in the rooms.
class NormalGuestData : public CharacterData {
 public:
  using Effect = GuestEffectType;

  // The general effect, and the regular's once the guest has reached its last level.
  std::vector<GuestEffect> GetCurrentEffects() const;
  // The first effect of that kind counts; 0 without one.
  float GetEffectValue(Effect effect) const;
  bool HasEffect(Effect effect) const;

  const GuestEffect& GeneralGuestEffect() const { return _generalGuestEffect; }
  const GuestEffect& RegularGuestEffect() const { return _regularGuestEffect; }
  // Never unlocked by chance.
  bool IsPremium() const { return _isPremium; }

 private:
  ENGINE_DESCRIBED(NormalGuestData);
  // At its last level.
  bool IsRegular() const { return !UpgradeData().HasNextLevel(); }
  const GuestEffect* FindEffect(Effect effect) const;

  GuestEffect _generalGuestEffect;
  GuestEffect _regularGuestEffect;
  bool _isPremium = false;
};

}  // namespace inn
