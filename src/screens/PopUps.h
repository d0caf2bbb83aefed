#pragma once

#include "framework/popups/PopUps.h"

namespace inn {
class ICatalogable;
}

namespace screens::PopUps {

using namespace framework::PopUps;

// `Present`s a pop-up about a product that its card shows.
framework::ModalWithClosePopup* PresentProduct(const std::string& name, inn::ICatalogable* product);

}  // namespace screens::PopUps
