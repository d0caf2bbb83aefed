/*
 * Supplies the dress data that applies at a given time, and registers the dress and character
 * types with the fields they expose.
 */
#include "narrative/dialogue/TovraCharacter.h"

namespace narrative {

ActorDressData* ActorDressDataCollection::GetCurrentEvent(engine::DateTime currentTime) const {
  for (const ActorDressDataEvent& event : dressDataEvents) {
    // Events are tried in stored order, so of two that overlap the earlier wins; the default
    // serves only when none is available.
    if (event.IsAvailable(currentTime)) return event.dressData;
  }
  return defaultDressData;
}

ENGINE_TYPE(ActorDressData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(visualConfigNames);
}
ENGINE_TYPE(ActorDressDataEvent) {
  ENGINE_FIELDS(eventName, dressData, dateModifier);
}
ENGINE_TYPE(ActorDressDataCollection) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(defaultDressData, dressDataEvents);
}
ENGINE_TYPE(TovraCharacter) {
  type.Base<flowkit::Character>();
  ENGINE_FIELDS(isSaveManagerValue, characterNameText, dressData, dressDataCollection);
}

}  // namespace narrative
