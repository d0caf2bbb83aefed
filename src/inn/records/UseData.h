#pragma once

#include "engine/core/Type.h"
#include "inn/ValueEvent.h"

namespace inn {

// Whether an item is in use: placed, equipped or at work.
class UseData {
 public:
  UseData();

  ValueEvent<UseData&> UseStateChanged;

  bool IsInUse() const { return _isInUse || _useByDefault; }
  void SetIsInUse(bool isInUse) { SetUsing(isInUse, true); }
  // Notifies only of a change.
  void SetUsing(bool isUsing, bool shouldNotify);

 private:
  ENGINE_DESCRIBED(UseData);
  bool _useByDefault = false;
  bool _isInUse = false;
};

}  // namespace inn
