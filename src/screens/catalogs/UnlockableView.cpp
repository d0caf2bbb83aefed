/*
 * Switches between an unlocked and a locked container as the product's unlock state changes, and
 * passes the state on through an event.
 */
#include "screens/catalogs/UnlockableView.h"

#include "engine/core/SceneObject.h"

namespace screens {

ENGINE_TYPE(UnlockableView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_unlockedContainer, _lockedContainer, UnlockChanged);
}

void UnlockableView::SetUnlockable(inn::IUnlockable* unlockable) {
  // Setting the same product again does nothing, so listeners of UnlockChanged are not told twice.
  if (unlockable == _currentUnlockable.Get()) return;
  _ofUnlockable.End();
  _currentUnlockable = unlockable;
  if (!unlockable) return;
  unlockable->UnlockData().UnlockStateChanged.Add(While(_ofUnlockable, this),
                                                  &UnlockableView::Refresh);
  // Shows the present state at once, without waiting for a change.
  Refresh(unlockable->UnlockData());
}

void UnlockableView::Refresh(inn::UnlockData& unlock) {
  bool isUnlocked = unlock.IsUnlocked();
  if (_unlockedContainer) _unlockedContainer->SetActive(isUnlocked);
  if (_lockedContainer) _lockedContainer->SetActive(!isUnlocked);
  UnlockChanged.Invoke(isUnlocked);
}

}  // namespace screens
