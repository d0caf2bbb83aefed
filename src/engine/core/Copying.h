#pragma once

#include <unordered_map>

#include "engine/core/Type.h"

namespace engine {

class Tracked;

// From the original to its copy.
using Copies = std::unordered_map<const Tracked*, Tracked*>;

// Copies what is authored of a component, an asset or a record. References to something that was
// copied along lead to its copy. Whole objects: see `Instantiate`.
void CopyFields(const TypeInfo& type, const void* from, void* to, const Copies& copies);

}  // namespace engine
