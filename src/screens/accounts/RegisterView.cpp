/*
 * Runs the form that makes an account from a name, an address and a password. A tap checks the
 * three in that order, stops at the first that is missing or bad, and otherwise starts the request
 * with the button disabled. Failure and cancel events from FirebaseManager give the button back so
 * the player can try again.
 */
#include "screens/accounts/RegisterView.h"

#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "online/FirebaseManager.h"
#include "online/accounts/TovraAuthenticationManager.h"
#include "screens/accounts/AuthViewController.h"

namespace screens {

using online::FirebaseManager;

ENGINE_TYPE(RegisterView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_errorMessage, _displayNameField, _emailField, _passwordField, _rrssButtons,
                _createAccountButton, _backToLoginButton, _authViewController);
  ENGINE_METHODS(ClearMessage);
}

void RegisterView::OnEnable() {
  // An earlier request may have left it disabled, since only the failure and cancel handlers turn
  // it on again.
  _createAccountButton->SetInteractable(true);
  _createAccountButton->onClick.Add(WhileEnabled(this), &RegisterView::OnCreateAccountButton);
  _backToLoginButton->onClick.Add(WhileEnabled(this), &RegisterView::OnBackToLoginButton);
  FirebaseManager* firebase = FirebaseManager::Instance();
  firebase->AuthOnCreateFailure.Add(WhileEnabled(this), &RegisterView::OnCreateFailure);
  firebase->AuthOnCreateCancel.Add(WhileEnabled(this), &RegisterView::OnCreateCancel);
  firebase->OnFailedMSG.Add(WhileEnabled(this), &RegisterView::OnFailed);
  AccountFormView::OnEnable();
}

void RegisterView::OnBackToLoginButton() {
  _authViewController->SwitchToSignInScreen();
}

void RegisterView::OnCreateAccountButton() {
  ShowMessage("");
  const std::string& name = _displayNameField->Text();
  // The name is checked here because the shared form only knows the address and the password.
  if (name.empty()) return ShowMessage("on_create_account_empty_name");
  if (!HasValidEmail() || !HasPassword()) return;
  _createAccountButton->SetInteractable(false);
  online::TovraAuthenticationManager::Instance()
      ->EmailAuthenticationManager()
      .CreateUserWithEmailAndPasswordAsync(_emailField->Text(), _passwordField->Text(), name,
                                           Message());
}

void RegisterView::OnCreateFailure() {
  ShowMessage("on_create_failure");
  _createAccountButton->SetInteractable(true);
}

void RegisterView::OnCreateCancel() {
  ShowMessage("on_create_cancel");
  _createAccountButton->SetInteractable(true);
}

// Only frees the button; unlike the two handlers above, it sets no message.
void RegisterView::OnFailed() {
  _createAccountButton->SetInteractable(true);
}

}  // namespace screens
