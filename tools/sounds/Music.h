#pragma once

#include <string>
#include <utility>
#include <vector>

#include "Synth.h"

namespace sounds {

/// A loop's layers by name: equal in length, in balance with each other.
using Layers = std::vector<std::pair<std::string, Tape>>;

std::vector<Layers> ComposeMusic();

}  // namespace sounds
