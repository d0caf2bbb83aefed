#pragma once

#include "engine/core/Component.h"
#include "sim/visuals/Visuals.h"

namespace sim {

// Puts a picture on the sprite beside it: "Picture:inn/sofa@moss" needs no template of its own.
class PictureVisual : public engine::Component, public IDressable {
 public:
  void Dress(const std::string& picture) override;
};

}  // namespace sim
