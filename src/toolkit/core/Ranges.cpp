/*
 * Describes the two ranges to the engine by their `start` and `end` fields.
 */
#include "toolkit/core/Ranges.h"

#include "engine/core/Type.h"

namespace toolkit {

ENGINE_TYPE(FloatRange) {
  ENGINE_FIELDS(start, end);
}

ENGINE_TYPE(IntRange) {
  ENGINE_FIELDS(start, end);
  type.FromNumbers();
}

}  // namespace toolkit
