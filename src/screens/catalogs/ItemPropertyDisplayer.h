#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/Capabilities.h"

namespace screens {

// Shows one side of a product on a card: its name, price, picture... A product without that side
// counts as none. Cards are reused, so any product may follow any other.
class ItemPropertyDisplayer : public engine::Component {
 public:
  // With none it lets go of what it followed.
  virtual void DisplayProperty(inn::ICatalogable* product) = 0;
};

}  // namespace screens
