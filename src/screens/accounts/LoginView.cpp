#include "screens/accounts/LoginView.h"

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "engine/ui/InputField.h"
#include "framework/texts/LocalizedText.h"
#include "online/FirebaseManager.h"
#include "online/accounts/TovraAuthenticationManager.h"

namespace screens {

using online::FirebaseManager;
using online::TovraAuthenticationManager;

ENGINE_TYPE(LoginView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_errorMessage, _recoverPassTxt, _emailField, _passwordField, _loginButton,
                _loginAsGuestButton, _loginWithGoogleButton, _loginWithAppleButton,
                _recoverPassButton, _rrssButtons, _passMsg);
  ENGINE_METHODS(ClearMessage);
}

void LoginView::OnCreate() {
  const std::string& system = engine::Platform::Current().device.info->Facts().operatingSystem;
  _loginWithAppleButton->Owner()->SetActive(system.starts_with("iOS"));
  _recoverKey = _recoverPassTxt->Key();
}

void LoginView::OnEnable() {
  _emailField->onEndEdit.Add(this, &LoginView::OnEndEmailInsert);
  _loginAsGuestButton->onClick.Add(this, &LoginView::OnGuestLoginButton);
  _loginButton->onClick.Add(this, &LoginView::OnEmailAndPasswordLoginButton);
  _loginWithGoogleButton->onClick.Add(this, &LoginView::OnLoginWithGoogleButton);
  _loginWithAppleButton->onClick.Add(this, &LoginView::OnLoginWithAppleButton);
  _recoverPassButton->onClick.Add(this, &LoginView::OnSentPasswordMail);
  FirebaseManager::AuthOnSignIn().Add(this, &LoginView::OnSignIn);
  FirebaseManager* firebase = FirebaseManager::Instance();
  firebase->AuthOnSignInCancel.Add(this, &LoginView::OnSignInCancel);
  firebase->AuthOnSignInFailure.Add(this, &LoginView::OnSignInFailure);
  firebase->OnMailSent.Add(this, &LoginView::OnRecoveryPass);
  firebase->OnMailSentError.Add(this, &LoginView::OnMailFailed);
  firebase->OnFailedMSG.Add(this, &LoginView::OnFailed);
  _passMsg->SetActive(false);
  _recoverPassTxt->SetKey(_recoverKey);
  EnableButtons();
  AccountFormView::OnEnable();
}

void LoginView::OnDisable() {
  _emailField->onEndEdit.Remove(this, &LoginView::OnEndEmailInsert);
  _loginAsGuestButton->onClick.Remove(this, &LoginView::OnGuestLoginButton);
  _loginButton->onClick.Remove(this, &LoginView::OnEmailAndPasswordLoginButton);
  _loginWithGoogleButton->onClick.Remove(this, &LoginView::OnLoginWithGoogleButton);
  _loginWithAppleButton->onClick.Remove(this, &LoginView::OnLoginWithAppleButton);
  _recoverPassButton->onClick.Remove(this, &LoginView::OnSentPasswordMail);
  FirebaseManager::AuthOnSignIn().Remove(this, &LoginView::OnSignIn);
  auto* firebase = FirebaseManager::Existing();
  if (!firebase) return;
  firebase->AuthOnSignInCancel.Remove(this, &LoginView::OnSignInCancel);
  firebase->AuthOnSignInFailure.Remove(this, &LoginView::OnSignInFailure);
  firebase->OnMailSent.Remove(this, &LoginView::OnRecoveryPass);
  firebase->OnMailSentError.Remove(this, &LoginView::OnMailFailed);
  firebase->OnFailedMSG.Remove(this, &LoginView::OnFailed);
}

void LoginView::OnFocus(bool focused) {
  _isInFocus = focused;
  if (!focused) StartRoutine(Wait_focus());
}

void LoginView::EnableButtons() {
  for (auto& button : {_loginButton, _loginAsGuestButton, _loginWithGoogleButton}) {
    button->SetInteractable(true);
  }
}

void LoginView::OnEmailAndPasswordLoginButton() {
  ShowMessage("");
  if (!HasValidEmail() || !HasPassword()) return;
  _loginButton->SetInteractable(false);
  TovraAuthenticationManager::Instance()
      ->EmailAuthenticationManager()
      .SignInWithEmailAndPasswordAsync(_emailField->Text(), _passwordField->Text(), Message());
}

void LoginView::OnLoginWithGoogleButton() {
  ShowMessage("");
  TovraAuthenticationManager::Instance()->GoogleAuthenticationManager().SignInWithGoogle(
      Message(), [self = engine::Ref(this)] {
        if (self) self->_loginWithGoogleButton->SetInteractable(true);
      });
}

void LoginView::OnGuestLoginButton() {
  ShowMessage("");
  _loginAsGuestButton->SetInteractable(false);
  FirebaseManager::Instance()->SignInAnonymously();
}

void LoginView::OnSignIn() {
  engine::Log::Error("Sign In");
  EnableButtons();
}

void LoginView::OnSignInCancel() {
  ShowMessage("on_login_canceled");
  EnableButtons();
}

void LoginView::OnSignInFailure() {
  ShowMessage("on_login_failed");
  EnableButtons();
}

void LoginView::OnFailed() {
  _loginButton->SetInteractable(true);
}

// --- A forgotten password ------------------------------------------------------------------------

void LoginView::OnSentPasswordMail() {
  ShowMessage("");
  if (!HasValidEmail()) return;
  FirebaseManager::Instance()->ChangePass(_emailField->Text(), Message());
}

void LoginView::OnRecoveryPass() {
  _passMsg->SetActive(true);
  _recoverPassButton->onClick.Remove(this, &LoginView::OnSentPasswordMail);
  _recoverPassTxt->SetKey("on_recovery_pass");
  ShowMessage("");
}

void LoginView::OnMailFailed() {
  ShowMessage("on_recovery_failed");
}

void LoginView::OnEndEmailInsert(std::string email) {
  if (email.empty()) return;
  _recoverPassButton->onClick.Remove(this, &LoginView::OnSentPasswordMail);
  _recoverPassButton->onClick.Add(this, &LoginView::OnSentPasswordMail);
}

}  // namespace screens
