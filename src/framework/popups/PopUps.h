#pragma once

#include <functional>
#include <string>

#include "framework/popups/ModalWithClosePopup.h"

// Opens pop-ups by their names; the pop-up's own button closes it again. None when there is
// no such pop-up. One that is on top already stays.
namespace framework::PopUps {

// In place of the screen below.
ModalWithClosePopup* Push(const std::string& name);
// Over the screen below.
ModalWithClosePopup* Present(const std::string& name);
// The one that this is a part of.
void Close(const engine::SceneObject* part);
// To be called later.
std::function<void()> Closing(const engine::Component& part);

// Pop-ups lie side by side, the open one before the others; a view that owns one has it as its
// child until the start.
void MoveBeside(engine::SceneObject* screen, const engine::Component& view);

}  // namespace framework::PopUps
