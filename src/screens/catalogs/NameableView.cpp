#include "screens/catalogs/NameableView.h"

#include "framework/LocalizedText.h"

namespace screens {

ENGINE_TYPE(NameableView) {
  type.Base<ItemPropertyDisplayer>();
  type.Field("_localizedTitle", &NameableView::_localizedTitle);
  type.Field("_txtDescription", &NameableView::_txtDescription);
}

void NameableView::SetNameable(const inn::INameable* nameable) {
  if (!nameable) return;
  if (_localizedTitle) _localizedTitle->SetKey(nameable->NameData().Name());
  if (_txtDescription) _txtDescription->SetKey(nameable->NameData().Description());
}

}  // namespace screens
