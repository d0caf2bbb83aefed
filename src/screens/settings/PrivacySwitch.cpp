/*
 * Sets the toggle on each enable to the opposite of `isGDPR`: on when that is false.
 */
#include "screens/settings/PrivacySwitch.h"

#include "screens/settings/BWToggle.h"
#include "services/CCPA.h"

namespace screens {

ENGINE_TYPE(PrivacySwitch) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_toggle);
}

void PrivacySwitch::OnEnable() {
  _toggle->TurnOn(!services::CCPA::isGDPR(), false);
}

}  // namespace screens
