#include "screens/settings/PrivacySwitch.h"

#include "monetisation/CCPA.h"
#include "screens/settings/BWToggle.h"

namespace screens {

ENGINE_TYPE(PrivacySwitch) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_toggle);
}

void PrivacySwitch::OnEnable() {
  _toggle->TurnOn(!monetisation::CCPA::isGDPR(), false);
}

}  // namespace screens
