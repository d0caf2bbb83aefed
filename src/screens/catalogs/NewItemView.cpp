/*
 * Fires `New` or `NotNew` for the product on a card, as the badge rule decides, then listens for
 * what can change the answer: the loss of the new mark, or an unlock. Each call first ends the
 * listening to the previous product.
 */
#include "screens/catalogs/NewItemView.h"

#include "engine/core/SceneObject.h"
#include "screens/badges/BadgeRules.h"

namespace screens {

ENGINE_TYPE(NewItemView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(New, NotNew, _consumeNewAfterLoad);
}

void NewItemView::DisplayProperty(inn::ICatalogable* product) {
  EndListening();
  auto* unlockable = dynamic_cast<inn::IUnlockable*>(product);
  if (!unlockable) return;
  inn::UnlockData& unlock = unlockable->UnlockData();
  if (BadgeRules::IsNewSkin(unlock)) {
    New.Invoke();
    // Not followed when the mark is consumed below, as that change would itself fire `NotNew` and
    // take back the `New` just shown.
    if (!_consumeNewAfterLoad) {
      unlock.NewStateChanged.Add(WhileEnabled(this), &NewItemView::OnNewStateChanged);
    }
  } else {
    if (!unlock.IsUnlocked())
      unlock.UnlockStateChanged.Add(WhileEnabled(this), &NewItemView::OnUnlocked);
    NotNew.Invoke();
  }
  if (_consumeNewAfterLoad) unlock.SetIsNew(false);
}

// The player chose it.
void NewItemView::OnNewStateChanged(inn::UnlockData& unlock) {
  if (!unlock.IsNew()) NotNew.Invoke();
}

void NewItemView::OnUnlocked(inn::UnlockData& unlock) {
  if (!unlock.IsUnlocked() || !Owner()->IsActive() || !BadgeRules::IsNewSkin(unlock)) return;
  New.Invoke();
  unlock.SetIsNew(false);
}

}  // namespace screens
