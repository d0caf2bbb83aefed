#include "screens/popups/ModalPopUpWithEvents.h"

namespace screens {

ENGINE_TYPE(ModalPopUpWithEvents) {
  type.Base<framework::ModalWithClosePopup>();
  type.Field("CloseStarted", &ModalPopUpWithEvents::CloseStarted);
}

void ModalPopUpWithEvents::Close() {
  CloseStarted.Invoke();
  ModalWithClosePopup::Close();
}

}  // namespace screens
