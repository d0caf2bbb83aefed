#pragma once

#include "framework/popups/ModalWithClosePopup.h"

namespace framework {

// The question for a rating; the rate-me manager wires its buttons.
class RateMeUI final : public ModalWithClosePopup {
 public:
  engine::Button* RemindMeLaterButton() const { return _remindMeLaterButton; }
  engine::Button* RateItButton() const { return _rateItButton; }
  engine::Button* DontShowAgainButton() const { return _dontShowAgainButton; }
  engine::Button* LeaveFeedback() const { return _leaveFeedback; }

 private:
  ENGINE_DESCRIBED(RateMeUI);
  engine::Ref<engine::Button> _remindMeLaterButton, _rateItButton;
  engine::Ref<engine::Button> _dontShowAgainButton, _leaveFeedback;
};

}  // namespace framework
