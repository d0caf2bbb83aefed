/*
 * Turns a slider's position into an age, shows it, and stores it as PlayerAge when SetAge is
 * called. SetAgeText has to run first, since SetAge takes the number it left in _ageInt. An age
 * above 15 also switches analytics collection on.
 */
#include "monetisation/start/AgeGate.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"
#include "framework/texts/Localization.h"
#include "online/TNAnalyticsAdapter.h"
#include "services/AnalyticsService.h"

namespace monetisation {

using framework::Localization;
using online::TNAnalyticsAdapter;
ENGINE_TYPE(AgeGate) {
  type.Field("ageTxt", &AgeGate::_ageTxt);
  type.Field("ageSlider", &AgeGate::_ageSlider);
  type.Field("okButton", &AgeGate::_okButton);
  type.Field("tos", &AgeGate::_tos);
  ENGINE_METHODS(SetAgeText, SetAge);
}

namespace {
constexpr int kLanguageWithTerms = 5;
constexpr int kOldest = 65;
constexpr int kOldestChild = 15;
}  // namespace

void AgeGate::OnStart() {
  Localization* texts = Localization::Instance();
  if (_tos && texts && texts->SelectedLanguage() == kLanguageWithTerms) _tos->SetActive(true);
}

void AgeGate::SetAgeText() {
  _ageInt = static_cast<int>(_ageSlider->Value());
  // 0 shows as dashes, 30 as "30" and 65 as "65+".
  _ageTxt->SetText(_ageInt <= 0 ? "- -" : _ageInt == kOldest ? "65+" : engine::ToText(_ageInt));
  // 0 stands for no choice yet, so the button stays off.
  _okButton->SetActive(_ageInt != 0);
}

void AgeGate::SetAge() {
  // The stored age lies between 1 and 65; a 0 would become 1.
  int age = std::clamp(_ageInt, 1, kOldest);
  engine::Platform::Current().preferences.SetInt("PlayerAge", age);
  if (_ageInt > kOldestChild) engine::State<services::AnalyticsService>().SetCollection(true);
  TNAnalyticsAdapter::SendEvent("AgeGate_Set", {{"age", age}});
}

}  // namespace monetisation
