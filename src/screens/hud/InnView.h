#pragma once

#include "engine/core/Component.h"

// What the player sees of the inn's rooms.
namespace screens::InnView {

// Whether it lies between the home screen's buttons.
bool Shows(const engine::SceneObject& object);
// Moves the camera up or down to something in the rooms, from another zone too.
void TurnTo(const engine::SceneObject& object);

}  // namespace screens::InnView
