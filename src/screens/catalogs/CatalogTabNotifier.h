#pragma once

#include "engine/core/Component.h"
#include "toolkit/badges/INotifier.h"

namespace screens {

class CatalogTabHeader;

// Base of the badges on tabs. Its header initialises it and tells it when the tab is chosen, which
// takes the badge away unless `_showWhenSelected` is set.
class CatalogTabNotifier : public engine::Component, public toolkit::INotifier {
 public:
  bool ShouldNotify() const override { return _shouldNotify; }
  // May be called again, for another tab. Whoever subscribes here first takes back the last time's.
  virtual void Initialize(CatalogTabHeader* tab, int index);
  virtual void OnTabSelected();
  virtual void OnTabDeselected() { _isSelected = false; }
  void Notify() { NotificationStateChanged.Invoke(_shouldNotify); }

 protected:
  ENGINE_DESCRIBED(CatalogTabNotifier);

  bool _showWhenSelected = false;
  bool _isSelected = false;
  bool _shouldNotify = false;
  int _index = -1;
  engine::Ref<CatalogTabHeader> _tab;
};

}  // namespace screens
