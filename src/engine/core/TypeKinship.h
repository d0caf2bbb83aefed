#pragma once

#include "engine/core/Type.h"

namespace engine::types {

// Whether it is `base` or derives from it, by what the types' descriptions name.
bool IsKindOf(const TypeInfo& type, const TypeInfo& base);

}  // namespace engine::types
