/*
 * Writes the amount with a plus sign into the label, if there is one.
 */
#include "screens/hud/PaymentDisplayText.h"

#include "engine/platform/TextForm.h"

namespace screens {

ENGINE_TYPE(PaymentDisplayText) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtAmount);
}

void PaymentDisplayText::SetAmount(double amount) {
  if (_txtAmount) _txtAmount->SetText("+" + engine::PlainNumber(amount));
}

}  // namespace screens
