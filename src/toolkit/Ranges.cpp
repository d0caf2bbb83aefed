/*
 * Registers the two ends of the float range and the integer range as fields.
 */
#include "toolkit/Ranges.h"

#include "engine/core/Type.h"

namespace toolkit {

ENGINE_TYPE(FloatRange) {
  type.Field("start", &FloatRange::start);
  type.Field("end", &FloatRange::end);
}

ENGINE_TYPE(IntRange) {
  type.Field("start", &IntRange::start);
  type.Field("end", &IntRange::end);
}

}  // namespace toolkit
