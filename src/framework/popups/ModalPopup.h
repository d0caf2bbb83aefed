#pragma once

#include <string>

#include "framework/popups/NavigationItem.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace framework {

// A title, a message, an accept button, and sounds as it comes and goes.
class ModalPopup : public NavigationItem {
 public:
  std::string openSFX = "MENU_OPEN";
  std::string closeSFX = "MENU_CLOSE";

  // Warn when there is no such text.
  engine::Label* title() const;
  engine::Label* message() const;

  void SetOnAccept(OpenCloseEvent onAccept) { _onAcceptButton = std::move(onAccept); }
  // Nothing happens while it opens or closes.
  virtual void OnAcceptButton();

  void Close() override;
  void OnEnable() override;
  void OnStart() override;

 protected:
  ENGINE_DESCRIBED(ModalPopup);
  engine::Ref<engine::Button> _acceptButton;
  engine::Ref<engine::Label> _title, _message;

 private:
  OpenCloseEvent _onAcceptButton;
};

}  // namespace framework
