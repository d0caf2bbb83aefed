/*
 * Collects screen and world lines in one list, on a persistent component that the first line
 * creates. World lines keep their world positions and are projected anew at each drawing, so they
 * follow the camera while they last. `OnFrame` drops the lines that are due.
 */
#include "toolkit/debug/Drawing.h"

#include "engine/core/GameRun.h"
#include "engine/graphics/Shapes.h"
#include "engine/world/Camera.h"

namespace toolkit {

using engine::Color;
using engine::Time;
using engine::Vec2;
using engine::Vec3;

constexpr float kWorldLineWidth = 3;

namespace {
// The unnamed namespace makes this a type of its own, apart from the `Drawer` in DebugLines.cpp,
// so each has its own slot in the engine's state.
struct Drawer {
  engine::Ref<Drawing> lines;
};
}  // namespace

void Drawing::Add(Line line) {
  engine::Ref<Drawing>& drawing = engine::State<Drawer>().lines;
  if (!drawing) {
    drawing = (new engine::SceneObject("Drawing"))->Add<Drawing>();
    engine::GameRun::Current().scenes.Persist(drawing->Owner());
  }
  line.frame = Time::Frame();
  drawing->_lines.push_back(line);
}

void Drawing::DrawLine(Vec2 a, Vec2 b, Color color, float width) {
  // `until` is left at 0 and so is already due, which gives the line just the frame it was added
  // in.
  Add({.start = a, .end = b, .color = color, .width = width});
}

void Drawing::DrawLine(engine::Rect rect, Color color, float width) {
  DrawLine({rect.x, rect.y}, {rect.Right(), rect.Top()}, color, width);
}

void Drawing::DrawWorldLine(Vec3 start, Vec3 end, Color color, float duration) {
  Add({.start = start,
       .end = end,
       .isInWorld = true,
       .color = color,
       .width = kWorldLineWidth,
       .until = Time::Now() + static_cast<double>(duration)});
}

void Drawing::OnFrame() {
  std::erase_if(_lines, [](const Line& line) {
    return line.until <= Time::Now() && line.frame != Time::Frame();
  });
}

void Drawing::DrawOverlay(engine::DrawList& list) {
  const engine::Camera* camera = engine::Camera::Main();
  for (const Line& line : _lines) {
    // The line stays in the list, so it shows once there is a main camera, if its time isn't up.
    if (line.isInWorld && !camera) continue;
    auto onScreen = [&](Vec3 point) {
      return line.isInWorld ? Vec3(camera->WorldToScreen(point).XY()) : point;
    };
    Vec3 points[] = {onScreen(line.start), onScreen(line.end)};
    uint32_t color = engine::PackColor(line.color);
    engine::DrawLine(
        list, points, {},
        {.startWidth = line.width, .endWidth = line.width, .startColor = color, .endColor = color});
  }
}

ENGINE_TYPE(Drawing) {
  type.Base<engine::Component>();
}

}  // namespace toolkit
