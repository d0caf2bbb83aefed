#pragma once

#include <string>

#include "flowkit/Character.h"
#include "narrative/dialogue/ActorDress.h"

namespace narrative {

// A speaker whose shown name may be a text of its own, with tokens: in the player's language, or
// as the player chose it.
class TovraCharacter : public flowkit::Character {
 public:
  bool IsSaveManagerValue() const { return isSaveManagerValue; }
  void SetIsSaveManagerValue(bool value) { isSaveManagerValue = value; }
  const std::string& CharacterNameText() const { return characterNameText; }
  void SetCharacterNameText(std::string text) { characterNameText = std::move(text); }
  ActorDressData* DressData() const { return dressData; }
  ActorDressDataCollection* DressDataCollection() const { return dressDataCollection; }

 private:
  ENGINE_DESCRIBED(TovraCharacter);
  bool isSaveManagerValue = false;
  std::string characterNameText;
  engine::Ref<ActorDressData> dressData;
  engine::Ref<ActorDressDataCollection> dressDataCollection;
};

}  // namespace narrative
