#pragma once

#include "engine/core/Math.h"

namespace toolkit {

// A box along the axes.
struct Bounds {
  engine::Vec3 center;
  engine::Vec3 extents;  // half of its size

  static Bounds Between(engine::Vec3 min, engine::Vec3 max) {
    return {(min + max) * 0.5f, (max - min) * 0.5f};
  }
  engine::Vec3 Min() const { return center - extents; }
  engine::Vec3 Max() const { return center + extents; }
};

}  // namespace toolkit
