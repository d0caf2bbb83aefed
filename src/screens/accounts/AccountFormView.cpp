/*
 * Resets the form whenever it is enabled, checks its two fields and follows the state of the
 * network. The checks return false after showing a message, so a caller can simply stop there.
 */
#include "screens/accounts/AccountFormView.h"

#include "engine/ui/InputField.h"
#include "framework/texts/Localization.h"
#include "online/CloudUtils.h"

namespace screens {

using online::CloudUtils;

void AccountFormView::OnEnable() {
  ShowMessage("");
  _emailField->SetText("");
  _passwordField->SetText("");
  // Set before the routine starts, so that its first loop lets it through.
  _isInFocus = true;
  StartRoutine(Wait_focus());
}

void AccountFormView::ShowMessage(const std::string& key) {
  _errorMessage->SetText(key.empty() ? "" : framework::Localization::Get(key));
}

std::string AccountFormView::Message() const {
  return _errorMessage->Text();
}

bool AccountFormView::HasValidEmail() {
  const std::string& email = _emailField->Text();
  if (!email.empty() && CloudUtils::IsValidEmail(email)) return true;
  // An empty address and a malformed one get different messages.
  ShowMessage(email.empty() ? "on_create_account_mail_empty" : "on_create_account_invalid_mail");
  return false;
}

bool AccountFormView::HasPassword() {
  if (!_passwordField->Text().empty()) return true;
  ShowMessage("on_create_account_empty_pass");
  return false;
}

engine::Routine AccountFormView::Wait_focus() {
  while (!_isInFocus) co_await engine::NextFrame();
  // Looked up once, so that the message and the buttons agree even if the network changes in
  // between.
  bool wasOffline = !CloudUtils::InternetAvailable();
  if (wasOffline) ShowMessage("internet_connection_error");
  _rrssButtons->SetActive(!wasOffline);
  // With a network the routine ends here; otherwise it looks again every second and brings the
  // buttons back when there is one.
  if (!wasOffline) co_return ShowMessage("");
  while (!CloudUtils::InternetAvailable()) co_await engine::RealSeconds(1);
  ShowMessage("");
  _rrssButtons->SetActive(true);
}

}  // namespace screens
