#pragma once

#include <box2d/box2d.h>

#include <functional>
#include <map>

#include "engine/world/Collider2D.h"
#include "engine/world/Physics2D.h"
#include "engine/world/Rigidbody2D.h"

// Box2D behind the physics components; only their .cpp files include this.
namespace engine {

// Turns shapes of an object into fixtures of its body.
class ShapeSink {
 public:
  ShapeSink(b2Body* body, const b2FixtureDef& settings, const float (&toBody)[6], Vec2 offset,
            std::vector<b2Fixture*>& out)
      : _body(body), _settings(settings), _toBody(toBody), _offset(offset), _out(out) {}

  // Any simple outline; what is too thin for physics is left out.
  void AddPolygon(std::vector<Vec2> outline);
  void AddCircle(float radius);
  void AddLine(const std::vector<Vec2>& points);

 private:
  b2Vec2 Place(Vec2 point) const;
  void Add(const b2Shape& shape);

  b2Body* _body;
  b2FixtureDef _settings;
  const float (&_toBody)[6];
  Vec2 _offset;
  std::vector<b2Fixture*>& _out;
};

// The physics of one run. Bodies follow their objects before each step and query, and move them
// after each step.
class Physics2DWorld : private b2ContactListener, private b2ContactFilter {
 public:
  Physics2DWorld();

  static Physics2DWorld& Current();

  void Add(Collider2D* collider) { _colliders.push_back(collider); }
  void Remove(Collider2D* collider);
  void Add(Rigidbody2D* rigidbody);
  void Remove(Rigidbody2D* rigidbody);

  void Sync();
  // Calls `visit` for each running collider once whose bounds touch the box.
  void Visit(const b2AABB& box, LayerMask layers, const std::function<void(Collider2D*)>& visit);
  static bool Touches(const Collider2D& collider, const b2Shape& shape);

  b2World world{b2Vec2(0, -9.81f)};

 private:
  struct Touch {
    Ref<Collider2D> a, b;
    bool isTrigger = false;
    int fixtures = 0;
    bool told = false;
  };

  void Step();
  bool IsFast(const Rigidbody2D& rigidbody) const;
  void Sync(Collider2D& collider);
  void Sync(Rigidbody2D& rigidbody);
  void Rebuild(Collider2D& collider);
  void DropFixtures(Collider2D& collider);
  // Shows the bodies so far on their way through the last step.
  void MoveObjects(float fraction);
  void TellContacts();

  void BeginContact(b2Contact* contact) override { Count(contact, 1); }
  void EndContact(b2Contact* contact) override { Count(contact, -1); }
  void Count(b2Contact* contact, int change);
  bool ShouldCollide(b2Fixture* a, b2Fixture* b) override;

  std::vector<Collider2D*> _colliders;
  std::vector<Rigidbody2D*> _rigidbodies;
  std::map<std::pair<uint64_t, uint64_t>, Touch> _touches;
  uint32_t _apart[32] = {};  // by layer, the layers that it passes through
};

}  // namespace engine
