/*
 * Holds the measures of flat colliders and describes them as shapes to a ShapeSink. Enabling and
 * disabling adds the collider to the current Physics2DWorld and removes it. The setters change no
 * fixtures themselves: they store the value and mark the shape stale.
 */
#include "engine/world/Collider2D.h"

#include "engine/world/Physics2DWorld.h"

namespace engine {

ENGINE_TYPE(Collider2D) {
  type.Base<Component>();
  ENGINE_FIELDS(_isTrigger, _offset, _friction, _bounciness);
}
ENGINE_TYPE(BoxCollider2D) {
  type.Base<Collider2D>();
  ENGINE_FIELDS(_size);
}
ENGINE_TYPE(CircleCollider2D) {
  type.Base<Collider2D>();
  ENGINE_FIELDS(_radius);
}
ENGINE_TYPE(PolygonCollider2D) {
  type.Base<Collider2D>();
  ENGINE_FIELDS(_points);
}
ENGINE_TYPE(EdgeCollider2D) {
  type.Base<Collider2D>();
  ENGINE_FIELDS(_points);
}

void Collider2D::OnEnable() {
  // Fixtures from an earlier time enabled must not pass as current.
  _isStale = true;
  Physics2DWorld::Current().Add(this);
}
void Collider2D::OnDisable() {
  Physics2DWorld::Current().Remove(this);
}

void Collider2D::SetTrigger(bool trigger) {
  _isTrigger = trigger;
  Rebuild();
}

void Collider2D::SetOffset(Vec2 offset) {
  _offset = offset;
  Rebuild();
}

Rigidbody2D* Collider2D::Body() const {
  return _rigidbody;
}

bool Collider2D::Contains(Vec2 world) const {
  // Asks the fixtures as they were last built, so a size set just now does not count yet. Without
  // fixtures the answer is false.
  return std::any_of(_fixtures.begin(), _fixtures.end(),
                     [&](b2Fixture* fixture) { return fixture->TestPoint({world.x, world.y}); });
}

void BoxCollider2D::SetSize(Vec2 size) {
  _size = size;
  Rebuild();
}

void BoxCollider2D::AddShapes(ShapeSink& sink) const {
  Vec2 h = _size / 2;
  // Corners run counterclockwise from the lower left; a size of 2 by 1 gives x of ±1 and y of
  // ±0.5.
  sink.AddPolygon({{-h.x, -h.y}, {h.x, -h.y}, {h.x, h.y}, {-h.x, h.y}});
}

void CircleCollider2D::AddShapes(ShapeSink& sink) const {
  sink.AddCircle(_radius);
}

void PolygonCollider2D::SetPoints(std::vector<Vec2> points) {
  _points = std::move(points);
  Rebuild();
}

void PolygonCollider2D::AddShapes(ShapeSink& sink) const {
  sink.AddPolygon(_points);
}

void EdgeCollider2D::SetPoints(std::vector<Vec2> points) {
  _points = std::move(points);
  Rebuild();
}

void EdgeCollider2D::AddShapes(ShapeSink& sink) const {
  sink.AddLine(_points);
}

}  // namespace engine
