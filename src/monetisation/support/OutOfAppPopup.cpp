/*
 * Keeps a callback between question and answer: Show stores it and opens the panel, Accept runs it
 * and then hides the panel, Cancel only hides it.
 */
#include "monetisation/support/OutOfAppPopup.h"

namespace monetisation {

ENGINE_TYPE(OutOfAppPopup) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(panel);
  ENGINE_METHODS(Accept, Cancel);
}

void OutOfAppPopup::Show(Callback accepted) {
  callback = std::move(accepted);
  Owner()->MoveLast();
  panel->SetActive(true);
}

void OutOfAppPopup::Accept() {
  callback();
  panel->SetActive(false);
}

void OutOfAppPopup::Cancel() {
  panel->SetActive(false);
}

}  // namespace monetisation
