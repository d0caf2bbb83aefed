#pragma once

#include <vector>

#include "engine/core/Component.h"

class b2Body;
class b2Fixture;

namespace engine {

class Rigidbody2D;
class ShapeSink;

// A flat shape in the xy plane. It moves with the nearest Rigidbody2D at or above its object;
// without one it stands still for physics, yet follows its object.
class Collider2D : public Component {
 public:
  // A trigger lets everything pass and only tells of it.
  bool IsTrigger() const { return _isTrigger; }
  void SetTrigger(bool trigger);
  Vec2 Offset() const { return _offset; }
  void SetOffset(Vec2 offset);
  Rigidbody2D* Body() const;
  // `world` counts in the plane; the object's depth is ignored.
  bool Contains(Vec2 world) const;

  void OnEnable() override;
  void OnDisable() override;

 protected:
  // Adds the shape in the object's own units, without the offset.
  virtual void AddShapes(ShapeSink& sink) const = 0;
  // The shape has changed.
  void Rebuild() { _isStale = true; }

 private:
  ENGINE_DESCRIBED(Collider2D);
  friend class Physics2DWorld;
  friend class Rigidbody2D;

  bool _isTrigger = false;
  Vec2 _offset;
  float _friction = 0.4f;
  float _bounciness = 0;

  std::vector<b2Fixture*> _fixtures;
  b2Body* _ownBody = nullptr;  // without a Rigidbody2D
  Ref<Rigidbody2D> _rigidbody;
  float _built[6] = {};  // object to body, as the fixtures were made
  uint32_t _moveCount = 0;
  int _layer = 0;
  bool _isStale = true;
};

class BoxCollider2D : public Collider2D {
 public:
  Vec2 Size() const { return _size; }
  void SetSize(Vec2 size);

 protected:
  void AddShapes(ShapeSink& sink) const override;

 private:
  ENGINE_DESCRIBED(BoxCollider2D);
  Vec2 _size{1, 1};
};

// Stays round: the object's larger scale counts.
class CircleCollider2D : public Collider2D {
 public:
 protected:
  void AddShapes(ShapeSink& sink) const override;

 private:
  ENGINE_DESCRIBED(CircleCollider2D);
  float _radius = 0.5f;
};

// Any outline that does not cross itself.
class PolygonCollider2D : public Collider2D {
 public:
  const std::vector<Vec2>& Points() const { return _points; }
  void SetPoints(std::vector<Vec2> points);

 protected:
  void AddShapes(ShapeSink& sink) const override;

 private:
  ENGINE_DESCRIBED(PolygonCollider2D);
  std::vector<Vec2> _points{{-0.5f, -0.5f}, {0.5f, -0.5f}, {0.5f, 0.5f}, {-0.5f, 0.5f}};
};

// A line of edges, such as a floor. It has no inside.
class EdgeCollider2D : public Collider2D {
 public:
  const std::vector<Vec2>& Points() const { return _points; }
  void SetPoints(std::vector<Vec2> points);

 protected:
  void AddShapes(ShapeSink& sink) const override;

 private:
  ENGINE_DESCRIBED(EdgeCollider2D);
  std::vector<Vec2> _points{{-0.5f, 0}, {0.5f, 0}};
};

}  // namespace engine
