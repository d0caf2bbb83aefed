/*
 * Raises CloseStarted ahead of the base class's Close, so listeners run before the closing itself.
 */
#include "screens/popups/ModalPopUpWithEvents.h"

namespace screens {

ENGINE_TYPE(ModalPopUpWithEvents) {
  type.Base<framework::ModalWithClosePopup>();
  ENGINE_FIELDS(CloseStarted);
}

void ModalPopUpWithEvents::Close() {
  CloseStarted.Invoke();
  ModalWithClosePopup::Close();
}

}  // namespace screens
