#pragma once

#include "framework/popups/NavigationItem.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace framework {

// A title, a message and one button.
class AlertPopup : public NavigationItem {
 public:
  engine::Label* title() const { return _title; }
  engine::Label* message() const { return _message; }
  engine::Label* acceptTitle() const { return _acceptTitle; }

  // Stays set until replaced; closing is the callback's to do.
  void SetOnAccept(OpenCloseEvent onAccept) { _onAcceptButton = std::move(onAccept); }
  void OnAcceptButton() { _onAcceptButton(); }

  void OnStart() override;

 protected:
  ENGINE_DESCRIBED(AlertPopup);
  engine::Ref<engine::Button> _acceptButton;
  engine::Ref<engine::Label> _title, _message, _acceptTitle;

 private:
  OpenCloseEvent _onAcceptButton;
};

}  // namespace framework
