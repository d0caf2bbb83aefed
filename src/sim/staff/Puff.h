#pragma once

#include "engine/core/SceneObject.h"

namespace sim {

// The little cloud in which staff appears and vanishes, around somebody who stands there.
void ShowPuff(const engine::SceneObject* puff, engine::Vec2 feet);

}  // namespace sim
