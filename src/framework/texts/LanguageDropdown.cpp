/*
 * Fills a Dropdown with the languages' English names and passes the player's choice on to
 * Localization, whose Localize event sets the shown entry in turn.
 */
#include "framework/texts/LanguageDropdown.h"

#include "engine/ui/Dropdown.h"

namespace framework {

ENGINE_TYPE(LanguageDropdown) {}

void LanguageDropdown::OnStart() {
  _dropdown = Get<engine::Dropdown>();
  Localization* localization = Localization::Instance();
  if (!_dropdown || !localization) return;
  // The options come first, since AddOnLocalizeEvent calls OnLocalize at once and that selects one
  // of them.
  _dropdown->SetOptions(localization->EnglishLanguageNames());
  localization->AddOnLocalizeEvent(this);
  _dropdown->onChanged.Add(this, &LanguageDropdown::Select);
}

void LanguageDropdown::OnLocalize() {
  if (_dropdown) {
    _dropdown->SetValueWithoutNotice(Localization::Instance()->SelectedLanguageIndex());
  }
}

// The dropdown lists the supported languages only.
void LanguageDropdown::Select(int place) {
  Localization* localization = Localization::Instance();
  const std::vector<int>& supported = localization->SupportedLanguages();
  // With supported languages 0, 3 and 5, place 1 selects language 3.
  localization->SelectLanguage(supported.empty() ? place
                                                 : supported.at(static_cast<size_t>(place)));
}

}  // namespace framework
