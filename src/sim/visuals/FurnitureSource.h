#pragma once

#include "inn/catalog/FurnitureData.h"

namespace sim {

// Names a furniture item once for several components.
class FurnitureSource : public engine::Component {
 public:
  inn::FurnitureData* FurnitureData() const { return _furnitureData; }

 private:
  ENGINE_DESCRIBED(FurnitureSource);
  engine::Ref<inn::FurnitureData> _furnitureData;
};

}  // namespace sim
