#pragma once

#include <string>

#include "engine/core/BoundEvent.h"
#include "engine/core/SceneObject.h"

namespace engine {
class Button;
class InputField;
class Label;
}  // namespace engine

namespace screens {

// What both forms of the account area share: the fields for the address and the password, a
// message, and buttons that hide while there is no network.
class AccountFormView : public engine::Component {
 public:
  void OnEnable() override;
  // What it says is out of date once the player types on.
  void ClearMessage() { ShowMessage(""); }

 protected:
  // By its key; "" clears it.
  void ShowMessage(const std::string& key);
  std::string Message() const;
  // Says what is wrong with the address.
  bool HasValidEmail();
  bool HasPassword();
  // Waits until the game is in focus, and then for a network.
  engine::Routine Wait_focus();

  engine::Ref<engine::Label> _errorMessage;
  engine::Ref<engine::InputField> _emailField, _passwordField;
  engine::Ref<engine::SceneObject> _rrssButtons;
  bool _isInFocus = false;
};

}  // namespace screens
