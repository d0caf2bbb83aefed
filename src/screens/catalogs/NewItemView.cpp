#include "screens/catalogs/NewItemView.h"

#include "engine/core/SceneObject.h"
#include "screens/badges/BadgeRules.h"

namespace screens {

ENGINE_TYPE(NewItemView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(New, NotNew, _consumeNewAfterLoad);
}

void NewItemView::StopListening() {
  if (!_currentUnlockable) return;
  _currentUnlockable->UnlockData().UnlockStateChanged.Remove(this, &NewItemView::OnUnlocked);
}

void NewItemView::DisplayProperty(inn::ICatalogable* product) {
  StopListening();
  _currentUnlockable = dynamic_cast<inn::IUnlockable*>(product);
  if (!_currentUnlockable) return;
  inn::UnlockData& unlock = _currentUnlockable->UnlockData();
  if (BadgeRules::IsNewSkin(unlock)) {
    New.Invoke();
  } else {
    if (!unlock.IsUnlocked()) unlock.UnlockStateChanged.Add(this, &NewItemView::OnUnlocked);
    NotNew.Invoke();
  }
  if (_consumeNewAfterLoad) unlock.SetIsNew(false);
}

void NewItemView::OnUnlocked(inn::UnlockData& unlock) {
  if (!unlock.IsUnlocked() || !Owner()->IsActive() || !BadgeRules::IsNewSkin(unlock)) return;
  New.Invoke();
  unlock.SetIsNew(false);
}

}  // namespace screens
