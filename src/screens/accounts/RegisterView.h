/*
 * Declares the registration form, which adds a display name and a way back to the sign-in screen
 * to the shared account form.
 */
#pragma once

#include "screens/accounts/AccountFormView.h"

namespace screens {

// Needed only to go back to the sign-in screen.
class AuthViewController;

// Makes a new account.
class RegisterView final : public AccountFormView {
 public:
  void OnCreateAccountButton();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(RegisterView);
  void OnCreateFailure();
  void OnCreateCancel();
  void OnFailed();
  void OnBackToLoginButton();

  engine::Ref<engine::InputField> _displayNameField;
  engine::Ref<engine::Button> _createAccountButton, _backToLoginButton;
  engine::Ref<AuthViewController> _authViewController;
};

}  // namespace screens
