/*
 * Follows the use state of a product and handles the click that uses it. State changes arrive
 * through the subscription and switch the containers; a click only asks for a change and does not
 * touch them itself.
 */
#include "screens/catalogs/UsableView.h"

#include "engine/core/SceneObject.h"

namespace screens {

ENGINE_TYPE(UsableSelectedAction) {
  type.Base<engine::Component>();
}

ENGINE_TYPE(UsableView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_inUseContainer, _notInUseContainer, _useAction, InUseChanged, UseSelected);
  ENGINE_METHODS(OnUseClicked);
}

void UsableView::SetUsable(inn::IUsable* usable) {
  _ofUsable.End();
  _currentUsable = usable;
  if (!usable) return;
  usable->UseData().UseStateChanged.Add(While(_ofUsable, this), &UsableView::OnUseStateChanged);
}

void UsableView::OnUseStateChanged(inn::UseData& use) {
  if (_inUseContainer) _inUseContainer->SetActive(use.IsInUse());
  if (_notInUseContainer) _notInUseContainer->SetActive(!use.IsInUse());
  InUseChanged.Invoke(use.IsInUse());
}

void UsableView::OnUseClicked() {
  if (!_currentUsable) return;
  // An action that is set takes over entirely; the plain toggle runs only without one.
  if (_useAction) {
    _useAction->OnUsableSelected(_currentUsable);
  } else {
    _currentUsable->SetUsing(!_currentUsable->UseData().IsInUse(), true);
  }
  // Raised on either path, and tells of the click, not of a changed state.
  UseSelected.Invoke();
}

}  // namespace screens
