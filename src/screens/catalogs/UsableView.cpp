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
  if (_currentUsable) {
    _currentUsable->UseData().UseStateChanged.Remove(this, &UsableView::OnUseStateChanged);
  }
  _currentUsable = usable;
  if (usable) usable->UseData().UseStateChanged.Add(this, &UsableView::OnUseStateChanged);
}

void UsableView::OnUseStateChanged(inn::UseData& use) {
  if (_inUseContainer) _inUseContainer->SetActive(use.IsInUse());
  if (_notInUseContainer) _notInUseContainer->SetActive(!use.IsInUse());
  InUseChanged.Invoke(use.IsInUse());
}

void UsableView::OnUseClicked() {
  if (!_currentUsable) return;
  if (_useAction) {
    _useAction->OnUsableSelected(_currentUsable);
  } else {
    _currentUsable->SetUsing(!_currentUsable->UseData().IsInUse(), true);
  }
  UseSelected.Invoke();
}

}  // namespace screens
