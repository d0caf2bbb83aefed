#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/world/Overlay.h"

namespace toolkit {

// Lines over everything, for development. Makes itself.
class Drawing : public engine::Component, public engine::Overlay {
 public:
  // For this frame, in pixels from the screen's lower left corner.
  static void DrawLine(engine::Vec2 a, engine::Vec2 b, engine::Color color = {}, float width = 1);
  // From the lower left corner to the upper right.
  static void DrawLine(engine::Rect rect, engine::Color color = {}, float width = 1);
  // Between places of the world, as the main camera sees them. A duration of 0 lasts one frame;
  // others count scaled seconds.
  static void DrawWorldLine(engine::Vec3 start, engine::Vec3 end, engine::Color color,
                            float duration);

  void OnFrame() override;
  int OverlayOrder() const override { return 1 << 14; }
  void DrawOverlay(engine::DrawList& list) override;

 private:
  struct Line {
    engine::Vec3 start, end;
    bool isInWorld;
    engine::Color color;
    float width;
    double until;
    uint64_t frame;
  };
  static void Add(Line line);
  std::vector<Line> _lines;
};

}  // namespace toolkit
