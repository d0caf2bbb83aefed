/*
 * Declares the sign-in form, which adds guest and Google sign-in and password recovery to what it
 * shares with the registration form through `AccountFormView`.
 */
#pragma once

#include "screens/accounts/AccountFormView.h"

namespace framework {
class LocalizedTextComponent;
}

namespace screens {

// Signs in with an account that exists, or as a guest.
class LoginView final : public AccountFormView {
 public:
  void OnEmailAndPasswordLoginButton();
  void OnLoginWithGoogleButton();
  void OnLoginWithAppleButton() {}
  void OnGuestLoginButton();
  void OnSentPasswordMail();
  void OnEndEmailInsert(std::string email);

  void OnCreate() override;
  void OnEnable() override;
  void OnFocus(bool focused) override;

 private:
  ENGINE_DESCRIBED(LoginView);
  void OnSignIn();
  void OnSignInCancel();
  void OnSignInFailure();
  void OnRecoveryPass();
  void OnMailFailed();
  void OnFailed();
  // Used once an attempt has ended, and whenever the form opens.
  void EnableButtons();

  engine::Ref<framework::LocalizedTextComponent> _recoverPassTxt;
  engine::Ref<engine::Button> _loginButton, _loginAsGuestButton, _loginWithGoogleButton;
  engine::Ref<engine::Button> _loginWithAppleButton, _recoverPassButton;
  // Off each time the form opens, on after a recovery mail was sent.
  engine::Ref<engine::SceneObject> _passMsg;
  std::string _recoverKey;  // of the button's first text
};

}  // namespace screens
