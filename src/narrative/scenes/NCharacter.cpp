/*
 * Registers an identity component's id, name and portrait with the engine.
 */
#include "narrative/scenes/NCharacter.h"

namespace narrative {

ENGINE_TYPE(NCharacter) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(characterId, characterName, characterPortrait);
}

}  // namespace narrative
