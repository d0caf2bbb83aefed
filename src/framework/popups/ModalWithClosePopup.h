#pragma once

#include "framework/popups/ModalPopup.h"

namespace framework {

// A modal with a close button, which takes one press of a quick series.
class ModalWithClosePopup : public ModalPopup {
 public:
  void SetonClose(OpenCloseEvent onClose) { _onCloseButton = std::move(onClose); }
  virtual void OnCloseButton();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(ModalWithClosePopup);
  engine::Ref<engine::Button> _closeButton;
  double _lastPress = -1;
  OpenCloseEvent _onCloseButton;
};

}  // namespace framework
