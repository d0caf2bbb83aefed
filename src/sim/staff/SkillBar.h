#pragma once

#include "engine/ui/Slider.h"
#include "inn/catalog/CharacterData.h"

namespace sim {

// Fills the bar, as long as the manager's skill cools down.
engine::Routine FillWhileCooling(engine::Ref<inn::CharacterData> manager,
                                 engine::Ref<engine::Slider> bar);

}  // namespace sim
