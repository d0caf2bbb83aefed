/*
 * Stores the in-use flag and, if asked to notify, raises `UseStateChanged` when that flag differs;
 * `_useByDefault` plays no part in the comparison.
 */
#include "inn/records/UseData.h"

#include "engine/core/Type.h"

namespace inn {

ENGINE_TYPE(UseData) {
  ENGINE_FIELDS(_useByDefault);
}

UseData::UseData() : UseStateChanged([this] { return std::optional(std::ref(*this)); }) {}

void UseData::SetUsing(bool isUsing, bool shouldNotify) {
  bool changed = isUsing != _isInUse;
  _isInUse = isUsing;
  if (changed && shouldNotify) UseStateChanged.Invoke(*this);
}

}  // namespace inn
