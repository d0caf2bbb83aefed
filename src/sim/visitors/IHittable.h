#pragma once

#include "engine/core/Event.h"

namespace sim {

// A guest whom the player drives away by tapping.
class IHittable {
 public:
  virtual ~IHittable() = default;
  virtual engine::Event<>& HitReceived() = 0;
  // From 1 down to 0.
  virtual float CurrentHealth() const = 0;
};

}  // namespace sim
