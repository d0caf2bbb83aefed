/*
 * Lets callers add world lines through one shared instance, which draws them until they run out. A
 * line is stored with its end time and its frame, and both decide when `OnFrame` drops it.
 */
#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/world/Drawable.h"

namespace toolkit {

// Draws the lines of AdvancedDebug. Makes itself.
class DebugLines : public engine::Component, public engine::Drawable {
 public:
  static DebugLines& Instance();

  void Add(engine::Vec3 start, engine::Vec3 end, engine::Color color, float duration);
  size_t Count() const { return _lines.size(); }

  void OnFrame() override;

  int SortingLayer() const override;
  int SortingOrder() const override { return 1 << 14; }
  engine::Vec3 SortPoint() const override { return {}; }
  int CullingLayer() const override { return Owner()->Layer(); }
  void Draw(engine::DrawList& list, const engine::Camera& camera) override;

 private:
  struct Line {
    engine::Vec3 points[2];
    uint32_t color;
    // A moment on the clock of `Time::Now`, not a remaining duration.
    double end;
    uint64_t frame;
  };
  std::vector<Line> _lines;
};

}  // namespace toolkit
