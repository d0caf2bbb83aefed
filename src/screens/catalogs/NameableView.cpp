/*
 * Hands the keys of a product's name and description to the localised texts, either of which may
 * be absent from the card.
 */
#include "screens/catalogs/NameableView.h"

#include "framework/texts/LocalizedText.h"

namespace screens {

ENGINE_TYPE(NameableView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_localizedTitle, _txtDescription);
}

void NameableView::SetNameable(const inn::INameable* nameable) {
  if (!nameable) return;
  if (_localizedTitle) _localizedTitle->SetKey(nameable->NameData().Name());
  if (_txtDescription) _txtDescription->SetKey(nameable->NameData().Description());
}

}  // namespace screens
