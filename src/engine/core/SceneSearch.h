#pragma once

#include <string_view>
#include <vector>

#include "engine/core/SceneObject.h"

namespace engine {

// The active objects that are meant by a name, with names above it if need be ("Shop/Close"), or by
// the name of a component's type. Copies of a template count as the template. Looks through the
// whole world: not for every frame.
std::vector<SceneObject*> FindObjects(std::string_view target);

}  // namespace engine
