/*
 * Registers the four buttons as named fields on top of what ModalWithClosePopup describes; it adds
 * no behaviour of its own.
 */
#include "framework/popups/RateMeUI.h"

#include "engine/ui/Button.h"

namespace framework {

ENGINE_TYPE(RateMeUI) {
  type.Base<ModalWithClosePopup>();
  type.Field("remindMeLaterButton", &RateMeUI::_remindMeLaterButton);
  type.Field("rateItButton", &RateMeUI::_rateItButton);
  type.Field("dontShowAgainButton", &RateMeUI::_dontShowAgainButton);
  type.Field("leaveFeedback", &RateMeUI::_leaveFeedback);
}

}  // namespace framework
