#pragma once

#include <functional>
#include <string>

#include "framework/popups/ModalWithClosePopup.h"

namespace inn {
class ICatalogable;
}

// Screens open their pop-ups by these; the pop-up's own button closes it again. None when there is
// no such pop-up. One that is on top already stays.
namespace screens::PopUps {

// In place of the screen below.
framework::ModalWithClosePopup* Push(const std::string& name);
// Over the screen below.
framework::ModalWithClosePopup* Present(const std::string& name);
// The same, about a product that its card shows.
framework::ModalWithClosePopup* PresentProduct(const std::string& name, inn::ICatalogable* product);
// The one that this is a part of.
void Close(const engine::SceneObject* part);
// To be called later.
std::function<void()> Closing(const engine::Component& part);

// Pop-ups lie side by side, the open one before the others; a view that owns one has it as its
// child until the start.
void MoveBeside(engine::SceneObject* screen, const engine::Component& view);

}  // namespace screens::PopUps
