/*
 * Keeps the state behind a tab's badge, and on selection clears it before notifying, so that
 * listeners are given the new value.
 */
#include "screens/catalogs/CatalogTabNotifier.h"

#include "screens/catalogs/CatalogTabHeader.h"

namespace screens {

ENGINE_TYPE(CatalogTabNotifier) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_showWhenSelected);
}

void CatalogTabNotifier::Initialize(CatalogTabHeader* tab, int index) {
  _tab = tab;
  _index = index;
}

void CatalogTabNotifier::OnTabSelected() {
  _isSelected = true;
  if (!_showWhenSelected) _shouldNotify = false;
  Notify();
}

}  // namespace screens
