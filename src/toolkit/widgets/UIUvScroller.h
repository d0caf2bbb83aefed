#pragma once

#include "engine/core/Component.h"
#include "engine/ui/TexturePicture.h"

namespace toolkit {

// Lets a repeating texture pass by. Speeds are textures a second.
class UIUvScroller : public engine::Component {
 public:
  void SetScroll(bool on) { scroll = on; }

  void OnStart() override;
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(UIUvScroller);
  engine::Ref<engine::TexturePicture> target;
  float ySpeed = 1, xSpeed = 1;
  bool scroll = false;
  bool useRandomStartScroll = false;
};

}  // namespace toolkit
