/*
 * Finds a skin's colours and particles by name, and decides whether a skin is owned and for sale.
 * Ownership is read through UnlockData(), which hands out either the skin's own state or that of
 * another unlockable, so the sale check treats both kinds alike. The shop product linked by the
 * base class can take a skin off sale while it isn't on offer itself.
 */
#include "inn/catalog/FurnitureSkinData.h"

#include "inn/catalog/IapProduct.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/SpecialGuestData.h"

namespace inn {

ENGINE_TYPE(SkinColor) {
  type.Field("name", &SkinColor::Name);
  type.Field("colorA", &SkinColor::ColorA);
  type.Field("useSecondaryColor", &SkinColor::UseSecondaryColor);
  type.Field("colorB", &SkinColor::ColorB);
}

ENGINE_TYPE(SkinParticle) {
  type.Field("name", &SkinParticle::Name);
  type.Field("particles", &SkinParticle::Particles);
}

ENGINE_TYPE(SkinColorSettings) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_colors, _particles);
}

ENGINE_TYPE(FurnitureSkinData) {
  type.Base<GameProduct>();
  ENGINE_FIELDS(_canBePurchased, _useUnlockableReference, _unlockableReference, _unlockData,
                _subSkins, _colorSettings, _useData, _normalGuestUnlocked, _specialGuestUnlocked,
                _unwantedGuestUnlocked);
  type.Loaded<&FurnitureSkinData::Complete>();
}

// The first match wins if a name is repeated. An unknown name gives a default SkinColor, so the
// caller can't tell it from an authored one by the result alone.
SkinColor SkinColorSettings::GetColor(std::string_view name) const {
  for (const SkinColor& color : _colors) {
    if (color.Name == name) return color;
  }
  return {};
}

SkinParticle SkinColorSettings::GetParticle(std::string_view name) const {
  for (const SkinParticle& particle : _particles) {
    if (particle.Name == name) return particle;
  }
  return {};
}

void FurnitureSkinData::Initialize() {
  _unlockData.SetOwner(this);
  // Looks at the skin's own state, not at UnlockData(), so an unlockable that it follows doesn't
  // bring guests here.
  if (!_unlockData.IsUnlocked()) return;
  for (CharacterData* guest : std::initializer_list<CharacterData*>{
           _normalGuestUnlocked, _specialGuestUnlocked, _unwantedGuestUnlocked}) {
    // Only once: to be unlocked is to be new.
    if (guest && !guest->UnlockData().IsUnlocked()) guest->SetUnlocked();
  }
}

inn::UnlockData& FurnitureSkinData::UnlockData() {
  // With the flag set but no reference, the skin's own state serves.
  return _useUnlockableReference && _unlockableReference ? _unlockableReference->UnlockData()
                                                         : _unlockData;
}

void FurnitureSkinData::SetUnlocked() {
  if (!_useUnlockableReference) _unlockData.SetUnlocked();
}

void FurnitureSkinData::SetUsing(bool isUsing, bool shouldNotify) {
  _useData.SetUsing(isUsing, shouldNotify);
}

bool FurnitureSkinData::IsAvailable() const {
  // Ordinary content has no shop product and so is available at any time.
  return !Bundle() || Bundle()->IsAvailable();
}

bool FurnitureSkinData::IsForSale() {
  const inn::UnlockData& unlock = UnlockData();
  // The price isn't looked at, so the caller still has to compare it with the player's money.
  return _canBePurchased && !unlock.IsUnlocked() && IsAvailable() &&
         unlock.Status() != inn::UnlockData::AvailableStatus::Locked;
}

}  // namespace inn
