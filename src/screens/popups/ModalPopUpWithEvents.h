#pragma once

#include "engine/core/BoundEvent.h"
#include "framework/popups/ModalWithClosePopup.h"

namespace screens {

// Tells what is in it that it is about to close, before its animation begins.
class ModalPopUpWithEvents final : public framework::ModalWithClosePopup {
 public:
  engine::BoundEvent<> CloseStarted;

  void Close() override;
};

}  // namespace screens
