#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace sim {

// A look that can show many things: the part of its root that takes the pictures.
class IDressable {
 public:
  virtual ~IDressable() = default;
  virtual void Dress(const std::string& pictures) = 0;
};

// Makes what `DrawableData::InGameVisuals` names: a template, "Doors/Round", or one that is
// dressed, "Hamster:hamsters/baker". None, with a warning, when there is none.
engine::SceneObject* InstantiateVisuals(const std::string& visuals, engine::SceneObject* parent);

}  // namespace sim
