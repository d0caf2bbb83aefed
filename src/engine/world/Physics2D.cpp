/*
 * Finds the colliders at a point, within a shape or under a screen position. Each query calls Sync
 * first, so that objects moved since the last physics step are met where they stand now. Visit
 * then preselects by bounding box and layer, and an exact test decides about each one left.
 */
#include "engine/world/Physics2D.h"

#include <algorithm>

#include "engine/world/Camera.h"
#include "engine/world/DrawOrder.h"
#include "engine/world/Physics2DWorld.h"

namespace engine {

namespace {

std::vector<Collider2D*> Overlap(const b2Shape& shape, LayerMask layers) {
  auto& physics = Physics2DWorld::Current();
  physics.Sync();
  // The shapes are built in world coordinates already, hence the identity transform.
  b2Transform still;
  still.SetIdentity();
  b2AABB box;
  shape.ComputeAABB(&box, still, 0);
  std::vector<Collider2D*> found;
  physics.Visit(box, layers, [&](Collider2D* collider) {
    if (Physics2DWorld::Touches(*collider, shape)) found.push_back(collider);
  });
  return found;
}

}  // namespace

void Physics2D::SetGravity(Vec2 gravity) {
  Physics2DWorld::Current().world.SetGravity({gravity.x, gravity.y});
}

std::vector<Collider2D*> Physics2D::OverlapPoint(Vec2 point, LayerMask layers) {
  auto& physics = Physics2DWorld::Current();
  physics.Sync();
  std::vector<Collider2D*> found;
  physics.Visit({{point.x, point.y}, {point.x, point.y}}, layers, [&](Collider2D* collider) {
    if (collider->Contains(point)) found.push_back(collider);
  });
  return found;
}

std::vector<Collider2D*> Physics2D::OverlapCircle(Vec2 center, float radius, LayerMask layers) {
  b2CircleShape circle;
  circle.m_p.Set(center.x, center.y);
  circle.m_radius = radius;
  return Overlap(circle, layers);
}

std::vector<Collider2D*> Physics2D::OverlapBox(Rect box, LayerMask layers) {
  // Box2D knows no box without an extent.
  constexpr float kLeast = 1e-3f;
  b2PolygonShape shape;
  // SetAsBox takes half extents, so a box of no width is tested as one 0.002 wide.
  shape.SetAsBox(std::max(kLeast, box.width / 2), std::max(kLeast, box.height / 2),
                 {box.Center().x, box.Center().y}, 0);
  return Overlap(shape, layers);
}

std::vector<ScreenHit2D> Physics2D::CastScreen(const Camera& camera, Vec2 screen,
                                               LayerMask layers) {
  auto& physics = Physics2DWorld::Current();
  physics.Sync();
  // The line of sight as seen from the front; each collider is met in its own plane.
  Ray ray = camera.ScreenRay(screen);
  // Colliders at different depths are met at different points of the ray, so the box has to span
  // all of it up to the far plane.
  Vec3 from = ray.origin, to = ray.At(camera.Far());
  b2AABB box{{std::min(from.x, to.x), std::min(from.y, to.y)},
             {std::max(from.x, to.x), std::max(from.y, to.y)}};

  struct Placed {
    ScreenHit2D hit;
    std::vector<DrawOrder::Key> place;
  };
  std::vector<Placed> hits;
  physics.Visit(box, layers, [&](Collider2D* collider) {
    auto point = ray.Meet({0, 0, collider->Owner()->Position().z}, {0, 0, 1});
    if (!point || !collider->Contains(point->XY())) return;
    auto place = DrawOrder::PlaceOf(collider->Owner(), camera);
    // The first key is that of the outermost group, or of the picture itself when no group is
    // around it.
    DrawOrder::Key front = place.front();
    hits.push_back(
        {{collider, *point, front.Layer(), front.Order(), front.Distance()}, std::move(place)});
  });
  // Places compare key by key from the outside in, and the greater one is drawn later, so it comes
  // first here. Equal places keep the order of ids in which Visit delivered them.
  std::stable_sort(hits.begin(), hits.end(),
                   [](const Placed& a, const Placed& b) { return a.place > b.place; });
  std::vector<ScreenHit2D> sorted;
  for (const Placed& placed : hits) sorted.push_back(placed.hit);
  return sorted;
}

}  // namespace engine
