/*
 * Lets the player pick a language and keeps the views in step with the pick. A click only hands
 * the button's code to `Localization`; the mark and the flag are redrawn when `OnLanguageChanged`
 * fires. Both views also refresh once by themselves, to show the language that is already
 * selected.
 */
#include "screens/settings/LanguageViews.h"

#include <algorithm>

#include "engine/ui/Picture.h"
#include "framework/texts/Localization.h"

namespace screens {

using framework::Localization;

ENGINE_TYPE(LanguageButton) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_selectedContainer, _deselectedContainer, _languageCode);
  ENGINE_METHODS(OnLanguageClicked);
}

ENGINE_TYPE(LanguageSelectionView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_buttons);
}

ENGINE_TYPE(LanguageSprite) {
  ENGINE_FIELDS(Code, Sprite);
}

ENGINE_TYPE(SettingsLanguageButton) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_languageSprite, _sprites);
}

void LanguageButton::SetSelected(bool selected) {
  if (_selectedContainer) _selectedContainer->SetActive(selected);
  if (_deselectedContainer) _deselectedContainer->SetActive(!selected);
}

void LanguageButton::OnLanguageClicked() {
  Localization::Instance()->SelectLanguage(_languageCode);
}

void LanguageSelectionView::OnStart() {
  // When two buttons share a code, the later one takes the place in the map and only it can be
  // marked.
  for (const auto& button : _buttons) _buttonsByCode[button->LanguageCode()] = button;
  Localization::OnLanguageChanged().Add(this, &LanguageSelectionView::Refresh);
  Refresh();
}

void LanguageSelectionView::Refresh() {
  // Clearing every button first leaves none marked when the selected code has no button.
  for (const auto& button : _buttons) button->SetSelected(false);
  auto selected = _buttonsByCode.find(Localization::Instance()->SelectedLanguageCode());
  if (selected != _buttonsByCode.end()) selected->second->SetSelected(true);
}

void SettingsLanguageButton::OnEnable() {
  // The subscription lasts only while enabled, so this catches a change made in the meantime.
  Refresh();
  Localization::OnLanguageChanged().Add(WhileEnabled(this), &SettingsLanguageButton::Refresh);
}

void SettingsLanguageButton::Refresh() {
  std::string code = Localization::Instance()->SelectedLanguageCode();
  auto found = std::ranges::find(_sprites, code, &LanguageSprite::Code);
  // A language without an entry clears the picture instead of keeping the previous flag.
  _languageSprite->sprite = found == _sprites.end() ? nullptr : found->Sprite.Get();
}

}  // namespace screens
