#pragma once

#include "engine/core/Math.h"
#include "toolkit/camera/Bounds.h"

namespace engine {
class SceneObject;
}

// Wireframes in the world, over everything, for development. A duration of 0 lasts one frame;
// others count scaled seconds. Without a direction, it is up.
namespace toolkit::AdvancedDebug {

using engine::Color;
using engine::Vec3;

void Line(Vec3 start, Vec3 end, Color color = {}, float duration = 0);
void Point(Vec3 position, Color color = {}, float scale = 1, float duration = 0);
void Bounds(const toolkit::Bounds& bounds, Color color = {}, float duration = 0);
void LocalCube(const engine::Mat4& space, Vec3 size, Color color = {}, Vec3 center = {},
               float duration = 0);
void LocalCube(const engine::SceneObject& object, Vec3 size, Color color = {}, Vec3 center = {},
               float duration = 0);
void Circle(Vec3 position, Vec3 up, Color color = {}, float radius = 1, float duration = 0);
void Circle(Vec3 position, Color color = {}, float radius = 1, float duration = 0);
void WireSphere(Vec3 position, Color color = {}, float radius = 1, float duration = 0);
void Cylinder(Vec3 start, Vec3 end, Color color = {}, float radius = 1, float duration = 0);
// From its tip; `angle` in degrees.
void Cone(Vec3 position, Vec3 direction, Color color = {}, float angle = 45, float duration = 0);
void Cone(Vec3 position, Color color = {}, float angle = 45, float duration = 0);
void Arrow(Vec3 position, Vec3 direction, Color color = {}, float duration = 0);
void Capsule(Vec3 start, Vec3 end, Color color = {}, float radius = 1, float duration = 0);
// Its outline in one plane.
void DebugCapsule2D(Vec3 start, Vec3 end, Color color = {}, float radius = 1, float duration = 0);

}  // namespace toolkit::AdvancedDebug
