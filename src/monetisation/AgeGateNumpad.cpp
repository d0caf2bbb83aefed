/*
 * Turns taps on a keypad into an age of at most two digits. OnCreate reads each key's digit from
 * its label and binds the key to SetAgeButton. Typing and deleting change _age and redraw through
 * Show, which also locks the accept button while the age is 0.
 */
#include "monetisation/AgeGateNumpad.h"

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"

namespace monetisation {

ENGINE_TYPE(AgeGateNumpad) {
  type.Field("ageText", &AgeGateNumpad::_ageText);
  type.Field("numPadButtons", &AgeGateNumpad::_numPadButtons);
  type.Field("backButton", &AgeGateNumpad::_backButton);
  type.Field("okButton", &AgeGateNumpad::_okButton);
  type.Field("agegateUI", &AgeGateNumpad::_agegateUI);
}

void AgeGateNumpad::OnCreate() {
  for (engine::Button* key : _numPadButtons) {
    auto* label = key ? key->GetInChildren<engine::Label>(true) : nullptr;
    auto digit = label ? engine::ParseInt(label->Text()) : std::nullopt;
    if (!digit || *digit < 0 || *digit > 9) {
      engine::Log::Error("A key of {} has no digit", Name());
      continue;
    }
    key->onClick.RemoveAll();
    key->onClick.Add(this, [this, digit] { SetAgeButton(*digit); });
  }
  _backButton->onClick.RemoveAll();
  _backButton->onClick.Add(this, &AgeGateNumpad::OnBackTap);
  _okButton->onClick.Add(this, &AgeGateNumpad::OnAcceptTap);
  Show();
}

void AgeGateNumpad::SetAgeButton(int digit) {
  // The older of two digits drops out: 12 followed by 5 gives 2 * 10 + 5 = 25.
  _age = _age % 10 * 10 + digit;
  Show();
}

void AgeGateNumpad::OnBackTap() {
  // Integer division removes the last digit: 25 becomes 2, then 0, which Show draws as dashes.
  _age /= 10;
  Show();
}

void AgeGateNumpad::Show() {
  _ageText->SetText(_age > 0 ? engine::ToText(_age) : "- -");
  _okButton->SetInteractable(_age > 0);
}

void AgeGateNumpad::OnAcceptTap() {
  if (_age <= 0) return;
  engine::Log::Info("AGE INT {}", _age);
  engine::Platform::Current().preferences.SetInt("PlayerAge", _age);
  (_agegateUI ? _agegateUI.Get() : Owner())->SetActive(false);
}

}  // namespace monetisation
