#pragma once

#include <string>

#include "engine/core/SceneObject.h"

namespace sim {

// Makes what `DrawableData::InGameVisuals` names. None, with a warning, when there is none.
engine::SceneObject* InstantiateVisuals(const std::string& visuals, engine::SceneObject* parent);
// It vanishes at once. None is fine.
void ReleaseVisuals(engine::SceneObject* visuals);

}  // namespace sim
