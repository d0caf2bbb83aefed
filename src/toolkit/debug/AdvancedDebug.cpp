/*
 * Breaks each shape down into straight lines, which all go through `Line` to `Drawing`. Vectors
 * carry size as well as heading: `Frame` and `Perpendicular` give them the length of the radius or
 * of the input, so they can be added to a centre without scaling. Round shapes come from the
 * static `Circle`, and cone edges and capsule caps from `TurnTowards`. Nothing is kept here; the
 * duration is passed along with the lines.
 */
#include "toolkit/debug/AdvancedDebug.h"

#include <cmath>

#include "engine/core/SceneObject.h"
#include "toolkit/debug/Drawing.h"

namespace toolkit::AdvancedDebug {

constexpr int kCircleStep = 4;  // degrees
constexpr int kSphereStep = 10;
constexpr int kCapSegments = 25;
constexpr float kArrowHead = 0.25f;  // of the shaft
constexpr float kArrowAngle = 15;

// A colour that was never set shows as white.
static Color OrWhite(Color c) {
  return c == Color{0, 0, 0, 0} ? Color{} : c;
}

// At a right angle to `v`, and as long.
static Vec3 Perpendicular(Vec3 v) {
  // The helper axis is x when `v` runs mostly along y, since a cross product with a nearly
  // parallel vector shrinks towards zero and loses its direction. For `v` = (0, 2, 0) the result
  // is (0, 0, -2).
  Vec3 other = std::fabs(v.y) > 0.9f * v.Length() ? Vec3{1, 0, 0} : Vec3{0, 1, 0};
  return v.Cross(other).Normalized() * v.Length();
}

// `a` turned towards `b`.
static Vec3 TurnTowards(Vec3 a, Vec3 b, float t) {
  Vec3 from = a.Normalized(), to = b.Normalized();
  // Rounding can push the dot product of unit vectors slightly past 1, where `acos` gives no
  // number.
  float dot = std::fmin(std::fmax(from.Dot(to), -1), 1);
  Vec3 side = (to - from * dot).Normalized();
  float angle = std::acos(dot) * t;
  return (from * std::cos(angle) + side * std::sin(angle)) *
         engine::Lerp(a.Length(), b.Length(), t);
}

// The axes of a shape of that radius along a line.
struct Frame {
  Frame(Vec3 along, float radius) {
    up = along.Normalized() * radius;
    forward = Perpendicular(up);
    right = up.Cross(forward).Normalized() * radius;
  }
  Vec3 up, forward, right;
};

void Line(Vec3 start, Vec3 end, Color color, float duration) {
  Drawing::DrawWorldLine(start, end, color, duration);
}

void Point(Vec3 position, Color color, float scale, float duration) {
  color = OrWhite(color);
  for (Vec3 axis : {Vec3{0, 1, 0}, Vec3{1, 0, 0}, Vec3{0, 0, 1}}) {
    Vec3 half = axis * (scale / 2);
    Line(position + half, position - half, color, duration);
  }
}

void Bounds(const toolkit::Bounds& bounds, Color color, float duration) {
  LocalCube(engine::Mat4(), bounds.extents * 2, color, bounds.center, duration);
}

void LocalCube(const engine::Mat4& space, Vec3 size, Color color, Vec3 center, float duration) {
  constexpr Vec3 kAround[] = {{-1, 0, -1}, {1, 0, -1}, {1, 0, 1}, {-1, 0, 1}};
  auto corner = [&](int i, float height) {
    // The index wraps, so corner 4 is corner 0 again and the last edge closes the square.
    Vec3 side = kAround[i % 4];
    return space.Point(center + Vec3{side.x, height, side.z} * size * 0.5f);
  };
  for (int i = 0; i < 4; ++i) {
    Line(corner(i, -1), corner(i + 1, -1), color, duration);
    Line(corner(i, 1), corner(i + 1, 1), color, duration);
    Line(corner(i, -1), corner(i, 1), color, duration);
  }
}

void LocalCube(const engine::SceneObject& object, Vec3 size, Color color, Vec3 center,
               float duration) {
  LocalCube(object.WorldMatrix(), size, color, center, duration);
}

static void Circle(Vec3 position, Vec3 a, Vec3 b, int step, Color color, float duration) {
  Vec3 last = position + a;
  // The step must divide 360 for the last line to close the circle: 4 gives 90 lines, 10 gives 36.
  for (int degrees = step; degrees <= 360; degrees += step) {
    float angle = static_cast<float>(degrees) * engine::kDegToRad;
    Vec3 next = position + a * std::cos(angle) + b * std::sin(angle);
    Line(last, next, color, duration);
    last = next;
  }
}

void Circle(Vec3 position, Vec3 up, Color color, float radius, float duration) {
  color = OrWhite(color);
  Frame frame(up, radius);
  Circle(position, frame.right, frame.forward, kCircleStep, color, duration);
}

void Circle(Vec3 position, Color color, float radius, float duration) {
  Circle(position, Vec3{0, 1, 0}, color, radius, duration);
}

void WireSphere(Vec3 position, Color color, float radius, float duration) {
  Vec3 x{radius, 0, 0}, y{0, radius, 0}, z{0, 0, radius};
  Circle(position, z, y, kSphereStep, color, duration);
  Circle(position, x, z, kSphereStep, color, duration);
  Circle(position, x, y, kSphereStep, color, duration);
}

void Cylinder(Vec3 start, Vec3 end, Color color, float radius, float duration) {
  Frame frame(end - start, radius);
  for (Vec3 middle : {start, end, (start + end) * 0.5f}) {
    Circle(middle, frame.up, color, radius, duration);
  }
  for (Vec3 side : {frame.right, -frame.right, frame.forward, -frame.forward}) {
    Line(start + side, end + side, color, duration);
  }
  for (Vec3 side : {frame.right, frame.forward}) {
    Line(start - side, start + side, color, duration);
    Line(end - side, end + side, color, duration);
  }
}

void Cone(Vec3 position, Vec3 direction, Color color, float angle, float duration) {
  Vec3 side = Perpendicular(direction);
  Vec3 other = direction.Cross(side).Normalized() * direction.Length();
  // The side is 90 degrees from the axis, so the angle becomes a share of that turn: 45 gives 0.5.
  // It is measured from the axis to the edge, which is half the opening.
  float turn = angle / 90;
  Vec3 edge = TurnTowards(direction, side, turn).Normalized();
  // The cosine of the angle. With a height of 1 and 45 degrees it is about 0.707, so the edge is
  // about 1.414 long and the base radius 1.
  float slope = edge.Dot(direction.Normalized());
  // To the plane of the base; a cone as wide as a plane never meets it.
  float length = std::fabs(slope) > 1e-6f ? direction.Length() / slope : 0;
  for (Vec3 towards : {side, -side, other, -other}) {
    Vec3 ray = TurnTowards(direction, towards, turn).Normalized() * length;
    Line(position, position + ray, color, duration);
  }
  float radius = (direction - edge * length).Length();
  Circle(position + direction, direction, color, radius, duration);
  Circle(position + direction * 0.5f, direction, color, radius / 2, duration);
}

void Cone(Vec3 position, Color color, float angle, float duration) {
  Cone(position, Vec3{0, 1, 0}, color, angle, duration);
}

void Arrow(Vec3 position, Vec3 direction, Color color, float duration) {
  Line(position, position + direction, color, duration);
  // The tip sits at the arrow's end and the cone opens backwards, over a quarter of the shaft's
  // length.
  Cone(position + direction, direction * -kArrowHead, color, kArrowAngle, duration);
}

static void Capsule(Vec3 start, Vec3 end, Color color, float radius, float duration, bool flat) {
  // Taken before the ends move, because they coincide once the radius reaches half the length and
  // would then give no axis.
  Frame frame(end - start, radius);
  // `start` and `end` are the outermost tips, so the cap centres lie a radius further in: tips 4
  // apart with radius 1 leave 1 on either side of the middle.
  float straight = std::fmax(0, Distance(start, end) / 2 - radius);
  Vec3 middle = (start + end) * 0.5f;
  start = middle + (start - middle).Normalized() * straight;
  end = middle + (end - middle).Normalized() * straight;
  if (!flat) {
    Circle(start, frame.up, color, radius, duration);
    Circle(end, frame.up, color, radius, duration);
  }
  for (Vec3 side : {frame.right, -frame.right, frame.forward, -frame.forward}) {
    if (flat && (side == frame.forward || side == -frame.forward)) continue;
    Line(start + side, end + side, color, duration);
    for (int i = 0; i < kCapSegments; ++i) {
      float a = static_cast<float>(i) / kCapSegments, b = static_cast<float>(i + 1) / kCapSegments;
      // Each side line runs on into a quarter circle that ends at the tip. The cap at the start
      // bends against `up`, which points from start to end.
      Line(start + TurnTowards(side, -frame.up, a), start + TurnTowards(side, -frame.up, b), color,
           duration);
      Line(end + TurnTowards(side, frame.up, a), end + TurnTowards(side, frame.up, b), color,
           duration);
    }
  }
}

void Capsule(Vec3 start, Vec3 end, Color color, float radius, float duration) {
  Capsule(start, end, color, radius, duration, false);
}

void DebugCapsule2D(Vec3 start, Vec3 end, Color color, float radius, float duration) {
  Capsule(start, end, color, radius, duration, true);
}

}  // namespace toolkit::AdvancedDebug
