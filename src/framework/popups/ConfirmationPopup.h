/*
 * Extends the alert with a second button, its label and a callback of its own.
 */
#pragma once

#include "framework/popups/AlertPopup.h"

namespace framework {

// An alert that can be declined.
class ConfirmationPopup : public AlertPopup {
 public:
  engine::Label* cancelTitle() const { return _cancelTitle; }

  // The new callback replaces the earlier one and stays set after a press.
  void SetOnCancel(OpenCloseEvent onCancel) { _onCancelButton = std::move(onCancel); }
  void OnCancelButton() { _onCancelButton(); }

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ConfirmationPopup);
  engine::Ref<engine::Button> _cancelButton;
  engine::Ref<engine::Label> _cancelTitle;
  OpenCloseEvent _onCancelButton;
};

}  // namespace framework
