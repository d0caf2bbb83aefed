/*
 * Runs the sign-in form: each button clears the old message, checks its input where it needs any,
 * and hands the work to the authentication managers. The results come back as FirebaseManager
 * events, which show a message or make the buttons usable again. The password recovery button
 * changes its text and stops reacting once a mail is sent, until an address is entered again.
 */
#include "screens/accounts/LoginView.h"

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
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
  // Shown only where the system name begins with "iOS": "iOS 17" passes, "Android 14" does not.
  _loginWithAppleButton->Owner()->SetActive(system.starts_with("iOS"));
  // Kept before `OnRecoveryPass` can replace the key, so that `OnEnable` can put the first text
  // back.
  _recoverKey = _recoverPassTxt->Key();
}

void LoginView::OnEnable() {
  auto me = WhileEnabled(this);
  _emailField->onEndEdit.Add(me, &LoginView::OnEndEmailInsert);
  _loginAsGuestButton->onClick.Add(me, &LoginView::OnGuestLoginButton);
  _loginButton->onClick.Add(me, &LoginView::OnEmailAndPasswordLoginButton);
  _loginWithGoogleButton->onClick.Add(me, &LoginView::OnLoginWithGoogleButton);
  _loginWithAppleButton->onClick.Add(me, &LoginView::OnLoginWithAppleButton);
  _recoverPassButton->onClick.Add(me, &LoginView::OnSentPasswordMail);
  FirebaseManager::AuthOnSignIn().Add(me, &LoginView::OnSignIn);
  FirebaseManager* firebase = FirebaseManager::Instance();
  firebase->AuthOnSignInCancel.Add(me, &LoginView::OnSignInCancel);
  firebase->AuthOnSignInFailure.Add(me, &LoginView::OnSignInFailure);
  firebase->OnMailSent.Add(me, &LoginView::OnRecoveryPass);
  firebase->OnMailSentError.Add(me, &LoginView::OnMailFailed);
  firebase->OnFailedMSG.Add(me, &LoginView::OnFailed);
  // A recovery mail sent during an earlier visit leaves this notice on and the button text
  // changed, so both are reset.
  _passMsg->SetActive(false);
  _recoverPassTxt->SetKey(_recoverKey);
  EnableButtons();
  AccountFormView::OnEnable();
}

void LoginView::OnFocus(bool focused) {
  _isInFocus = focused;
  // Only losing the focus starts the wait; gaining it just sets the flag.
  if (!focused) StartRoutine(Wait_focus());
}

void LoginView::EnableButtons() {
  for (auto& button : {_loginButton, _loginAsGuestButton, _loginWithGoogleButton}) {
    button->SetInteractable(true);
  }
}

void LoginView::OnEmailAndPasswordLoginButton() {
  ShowMessage("");
  // The address is checked first, so with a bad address the password is not looked at. The button
  // is still usable after either refusal, as it is disabled only below.
  if (!HasValidEmail() || !HasPassword()) return;
  // Prevents a second request while this one runs. `EnableButtons` or `OnFailed` turns it on
  // again.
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

// Shows no text of its own and frees only the email button.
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
  // With the handler gone, further taps send no second mail. `OnEndEmailInsert` puts it back.
  _recoverPassButton->onClick.Remove(this, &LoginView::OnSentPasswordMail);
  _recoverPassTxt->SetKey("on_recovery_pass");
  ShowMessage("");
}

void LoginView::OnMailFailed() {
  ShowMessage("on_recovery_failed");
}

void LoginView::OnEndEmailInsert(std::string email) {
  if (email.empty()) return;
  // Removing first keeps a single handler, however often the address is edited; otherwise one tap
  // would send several mails.
  _recoverPassButton->onClick.Remove(this, &LoginView::OnSentPasswordMail);
  _recoverPassButton->onClick.Add(WhileEnabled(this), &LoginView::OnSentPasswordMail);
}

}  // namespace screens
