#pragma once

#include "engine/app/AppOptions.h"

namespace engine {

// Opens the game's window, or plays without one, until it ends. Gives the exit code.
int RunApp(const AppOptions& options);

}  // namespace engine
