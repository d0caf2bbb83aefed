/*
 * Fills the list of lines in `Add`, thins it out in `OnFrame` and turns what is left into flat
 * strips for the given camera in `Draw`. The instance is created on first use, found again through
 * the engine's state and kept across scene loads.
 */
#include "toolkit/debug/DebugLines.h"

#include "engine/core/GameRun.h"
#include "engine/graphics/Shapes.h"
#include "engine/world/Camera.h"
#include "engine/world/SortingLayers.h"

namespace toolkit {

using engine::Time;

constexpr float kWidthInPixels = 3;

namespace {
struct Drawer {
  engine::Ref<DebugLines> lines;
};
}  // namespace

DebugLines& DebugLines::Instance() {
  engine::Ref<DebugLines>& lines = engine::State<Drawer>().lines;
  if (!lines) {
    lines = (new engine::SceneObject("DebugLines"))->Add<DebugLines>();
    engine::GameRun::Current().scenes.Persist(lines->Owner());
  }
  return *lines;
}

void DebugLines::Add(engine::Vec3 start, engine::Vec3 end, engine::Color color, float duration) {
  _lines.push_back({{start, end},
                    engine::PackColor(color),
                    Time::Now() + static_cast<double>(duration),
                    Time::Frame()});
}

void DebugLines::OnFrame() {
  std::erase_if(_lines, [](const Line& line) {
    // The frame check lets a line with duration 0, already due when added, last through the frame
    // it came in.
    return line.end <= Time::Now() && line.frame != Time::Frame();
  });
}

int DebugLines::SortingLayer() const {
  return engine::SortingLayers::Id("OverUI");
}

void DebugLines::Draw(engine::DrawList& list, const engine::Camera& camera) {
  for (const Line& line : _lines) {
    // Equally thin whatever the distance.
    float distance = camera.DistanceTo(line.points[0]);
    // The pixel width in world units, measured at the depth of the line's start; the whole line
    // gets this one width.
    float width = Distance(camera.ScreenToWorld({0, 0, distance}),
                           camera.ScreenToWorld({kWidthInPixels, 0, distance}));
    DrawLine(
        list, line.points, {},
        {.startWidth = width, .endWidth = width, .startColor = line.color, .endColor = line.color});
  }
}

ENGINE_TYPE(DebugLines) {
  type.Base<engine::Component>();
}

}  // namespace toolkit
