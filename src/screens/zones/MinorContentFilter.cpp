/*
 * Each time the component is enabled, it reads the minor flag once and sets two lists of scene
 * objects to opposite states, skipping empty entries.
 */
#include "screens/zones/MinorContentFilter.h"

#include "services/CCPA.h"

namespace screens {

ENGINE_TYPE(MinorContentFilter) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_objectsToHideIfMinor, _objectsToShowIfMinor);
}

void MinorContentFilter::OnEnable() {
  bool isMinor = services::CCPA::isMinor();
  for (engine::SceneObject* object : _objectsToHideIfMinor) {
    if (object) object->SetActive(!isMinor);
  }
  for (engine::SceneObject* object : _objectsToShowIfMinor) {
    if (object) object->SetActive(isMinor);
  }
}

}  // namespace screens
