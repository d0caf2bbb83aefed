#pragma once

#include "engine/core/Asset.h"

namespace inn {

// A package that the shop sells.
class IapProduct : public engine::DataAsset {
 public:
  // On offer now.
  virtual bool IsAvailable() = 0;
};

}  // namespace inn
