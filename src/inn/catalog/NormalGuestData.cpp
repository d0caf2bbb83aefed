/*
 * Works out which effects a normal guest has and how they read to the player. The general effect
 * counts from the start, and the regular one joins it once no next level is left. Lookups by kind
 * go through FindEffect, so the value and the yes-or-no answer follow the same rule.
 */
#include "inn/catalog/NormalGuestData.h"

#include "framework/texts/Localization.h"

namespace inn {

ENGINE_ENUM(GuestEffectType, None, IncreasedMovingSpeed, IncreasedEatingSpeed,
            IncreasedSleepingSpeed, TipsMultiplier, ConsecutiveRoomService, FoodToGo, ExtraIncome);

ENGINE_TYPE(GuestEffect) {
  type.Field("effect", &GuestEffect::Effect);
  type.Field("amount", &GuestEffect::Amount);
}

ENGINE_TYPE(NormalGuestData) {
  type.Base<CharacterData>();
  ENGINE_FIELDS(_generalGuestEffect, _regularGuestEffect, _isPremium);
}

std::string GuestEffect::GetDescription() const {
  // The enumerator's name is part of the text key: ExtraIncome looks up InfoTxtEffectExtraIncome.
  // Renaming an enumerator needs a matching text.
  std::string key = "InfoTxtEffect" + engine::EnumName(Effect);
  switch (Effect) {
    case GuestEffectType::IncreasedMovingSpeed:
    case GuestEffectType::IncreasedEatingSpeed:
    case GuestEffectType::IncreasedSleepingSpeed:
    case GuestEffectType::ExtraIncome:
      // These amounts are fractions: 0.25 goes into the text as 25.
      return framework::Localization::GetFormat(key, Amount * 100);
    case GuestEffectType::TipsMultiplier:
    case GuestEffectType::ConsecutiveRoomService:
      return framework::Localization::GetFormat(key, Amount);
    case GuestEffectType::FoodToGo:
      return framework::Localization::Get(key);
    default:
      return framework::Localization::Get("InfoTxtEffectNone");
  }
}

// The general effect hides a regular one of the same kind; amounts of 0.2 and 0.3 give 0.2, not
// 0.5. The result points into this object.
const GuestEffect* NormalGuestData::FindEffect(Effect effect) const {
  if (_generalGuestEffect.Effect == effect) return &_generalGuestEffect;
  if (IsRegular() && _regularGuestEffect.Effect == effect) return &_regularGuestEffect;
  return nullptr;
}

std::vector<GuestEffect> NormalGuestData::GetCurrentEffects() const {
  std::vector<GuestEffect> effects = {_generalGuestEffect};
  if (IsRegular()) effects.push_back(_regularGuestEffect);
  return effects;
}

float NormalGuestData::GetEffectValue(Effect effect) const {
  const GuestEffect* found = FindEffect(effect);
  return found ? found->Amount : 0;
}

bool NormalGuestData::HasEffect(Effect effect) const {
  return FindEffect(effect) != nullptr;
}

}  // namespace inn
