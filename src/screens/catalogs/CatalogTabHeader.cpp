/*
 * Dresses the head of a tab and reports clicks on it. `Initialize` stores the index that the
 * notifier, the validators and the click listeners are given. A click has to pass the click
 * validator, and it doesn't light the header by itself: the controller answers by calling `SetOn`,
 * which switches the state objects, tells the notifier and then fires the matching event.
 */
#include "screens/catalogs/CatalogTabHeader.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/Picture.h"
#include "framework/texts/LocalizedText.h"
#include "screens/catalogs/CatalogTabController.h"
#include "screens/catalogs/CatalogTabNotifier.h"
#include "screens/catalogs/CatalogTabValidator.h"

namespace screens {

ENGINE_TYPE(CatalogTabHeader) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(TabClicked, TabSelected, TabDeselected, _autoSelectHeaderType, _offState, _onState,
                _txtTitles, _clickValidator, _tabUnlockedValidator, _tabNotifier, _lockedIcon,
                _onIcon, _offIcon);
  ENGINE_METHODS(OnTabClicked);
}

void CatalogTabHeader::Initialize(CatalogTabController* controller, int index,
                                  const std::string& title, bool shouldLocalizeTitle,
                                  engine::Sprite* onIcon, engine::Sprite* offIcon,
                                  std::function<void(int)> clicked) {
  _tabsController = controller;
  _index = index;
  if (_tabNotifier) _tabNotifier->Initialize(this, index);
  if (onIcon && _onIcon) _onIcon->sprite = onIcon;
  if (offIcon && _offIcon) _offIcon->sprite = offIcon;
  // Both icons are needed: with `_autoSelectHeaderType` set and just one icon given, the titles
  // stay and both pictures are hidden.
  bool usesIcons = onIcon && offIcon;
  for (framework::LocalizedGlyphtextUGUI* text : _txtTitles) {
    if (!text) continue;
    text->textApply = shouldLocalizeTitle;
    if (!shouldLocalizeTitle) text->Text()->SetText(title);
    text->SetKey(title);
    if (_autoSelectHeaderType) text->Owner()->SetActive(!usesIcons);
  }
  if (_autoSelectHeaderType) {
    if (_onIcon) _onIcon->Owner()->SetActive(usesIcons);
    if (_offIcon) _offIcon->Owner()->SetActive(usesIcons);
  }
  ValidateTabUnlocked();
  _clicked = std::move(clicked);
}

void CatalogTabHeader::OnEnable() {
  // Until `Initialize` has run, the index is -1 and there is no tab to ask about. Afterwards each
  // enabling asks again, as the tab may have been unlocked in the meantime.
  if (_index >= 0) ValidateTabUnlocked();
}

void CatalogTabHeader::ValidateTabUnlocked() {
  if (!_lockedIcon) return;
  // Without a validator the tab counts as unlocked and the icon is hidden.
  _lockedIcon->SetActive(_tabUnlockedValidator && !_tabUnlockedValidator->IsValid(_index));
}

void CatalogTabHeader::OnTabClicked() {
  if (_clickValidator && !_clickValidator->IsValid(_index)) return;
  // Bound listeners hear of the click before the controller changes the tab.
  TabClicked.Invoke(_index);
  if (_clicked) _clicked(_index);
}

void CatalogTabHeader::SetOn(bool on) {
  if (_offState) _offState->SetActive(!on);
  if (_onState) _onState->SetActive(on);
  if (_tabNotifier) {
    if (on) {
      _tabNotifier->OnTabSelected();
    } else {
      _tabNotifier->OnTabDeselected();
    }
  }
  (on ? TabSelected : TabDeselected).Invoke();
}

}  // namespace screens
