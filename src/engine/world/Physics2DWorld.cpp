/*
 * Keeps a Box2D world and the scene objects in agreement. Step carries outside changes in through
 * Sync, advances the world, writes the poses back through MoveObjects and reports through
 * TellContacts; before each frame MoveObjects runs again for a pose between the last two.
 * Remembered move counts tell outside moves from the world's own, so MoveObjects has to note the
 * count after it writes. Each fixture points back to its collider, which is how contacts and
 * queries find their way to components.
 */
#include "engine/world/Physics2DWorld.h"

#include <algorithm>
#include <sstream>

#include "engine/core/GameRun.h"
#include "engine/core/StepFraction.h"
#include "engine/platform/Log.h"

namespace engine {

namespace {

constexpr int kVelocityIterations = 4, kPositionIterations = 3;  // nothing is ever piled up
constexpr float kThinnest = 0.01f;  // Box2D merges points closer than half its slop of 0.005

Collider2D* ColliderOf(b2Fixture* fixture) {
  return reinterpret_cast<Collider2D*>(fixture->GetUserData().pointer);
}

float Cross(Vec2 a, Vec2 b) {
  return a.x * b.y - a.y * b.x;
}

// Signed: positive when the corners run counterclockwise, the direction that IsConvex and Holds
// expect.
float Area(const std::vector<Vec2>& outline) {
  float area = 0;
  for (size_t i = 0; i < outline.size(); ++i) {
    area += Cross(outline[i], outline[(i + 1) % outline.size()]) / 2;
  }
  return area;
}

bool IsConvex(const std::vector<Vec2>& outline) {
  for (size_t i = 0, n = outline.size(); i < n; ++i) {
    Vec2 a = outline[i], b = outline[(i + 1) % n], c = outline[(i + 2) % n];
    if (Cross(b - a, c - b) < 0) return false;
  }
  return true;
}

// How far a shape can go without leaping over anything.
float HalfThickness(const b2Shape& shape) {
  if (shape.GetType() == b2Shape::e_circle) return shape.m_radius;
  if (shape.GetType() != b2Shape::e_polygon) return 0;
  const auto& polygon = static_cast<const b2PolygonShape&>(shape);
  float half = b2_maxFloat;
  for (int32 i = 0; i < polygon.m_count; ++i) {
    // The distance from the centroid to the nearest side; a box of 2 by 1 gives 0.5.
    half = std::min(half, b2Dot(polygon.m_normals[i], polygon.m_vertices[i] - polygon.m_centroid));
  }
  return half;
}

// Points on a side count as inside, so AddPolygon doesn't cut off a corner that another point of
// the outline touches.
bool Holds(Vec2 a, Vec2 b, Vec2 c, Vec2 p) {
  return Cross(b - a, p - a) >= 0 && Cross(c - b, p - b) >= 0 && Cross(a - c, p - c) >= 0;
}

}  // namespace

b2Vec2 ShapeSink::Place(Vec2 p) const {
  // Added before the transform, so the offset is scaled and turned along with the object.
  p += _offset;
  return {_toBody[0] * p.x + _toBody[2] * p.y + _toBody[4],
          _toBody[1] * p.x + _toBody[3] * p.y + _toBody[5]};
}

void ShapeSink::Add(const b2Shape& shape) {
  _settings.shape = &shape;
  // Box2D copies the shape here, so callers may pass one that lives on their stack.
  _out.push_back(_body->CreateFixture(&_settings));
}

void ShapeSink::AddPolygon(std::vector<Vec2> outline) {
  std::vector<Vec2> points;
  for (Vec2 local : outline) {
    b2Vec2 placed = Place(local);
    Vec2 p{placed.x, placed.y};
    // Measured in the body's space, after scaling: a small object can lose corners that a large
    // one keeps.
    if (points.empty() || Distance(points.back(), p) > kThinnest) points.push_back(p);
  }
  // The outline is closed, so its last corner also has to keep its distance from the first.
  while (points.size() > 1 && Distance(points.front(), points.back()) <= kThinnest) {
    points.pop_back();
  }
  if (points.size() < 3) return;
  // A mirroring scale reverses the direction of the corners, and the tests below need them
  // counterclockwise.
  if (Area(points) < 0) std::reverse(points.begin(), points.end());

  auto add = [this](const std::vector<Vec2>& convex) {
    // Drops slivers of less than 0.0001 square units, as Box2D can't build a polygon from corners
    // that lie nearly on one line. Callers pass no more than b2_maxPolygonVertices corners, which
    // is all that the array holds.
    if (Area(convex) < kThinnest * kThinnest) return;
    b2Vec2 corners[b2_maxPolygonVertices];
    for (size_t i = 0; i < convex.size(); ++i) corners[i].Set(convex[i].x, convex[i].y);
    b2PolygonShape shape;
    shape.Set(corners, static_cast<int32>(convex.size()));
    Add(shape);
  };
  if (points.size() <= b2_maxPolygonVertices && IsConvex(points)) return add(points);

  // Cuts off corners that no other point lies in, until a triangle is left.
  while (points.size() > 3) {
    size_t n = points.size(), ear = n;
    for (size_t i = 0; i < n && ear == n; ++i) {
      Vec2 a = points[(i + n - 1) % n], b = points[i], c = points[(i + 1) % n];
      // A corner that bends inwards or lies on a straight line is no ear.
      if (Cross(b - a, c - b) <= 0) continue;
      bool isFree = std::none_of(points.begin(), points.end(), [&](Vec2 p) {
        // Compared by value, so a second point at the very place of a corner, where the outline
        // touches itself, doesn't block the cut.
        return p != a && p != b && p != c && Holds(a, b, c, p);
      });
      if (isFree) ear = i;
    }
    if (ear == n) break;  // it crosses itself
    add({points[(ear + n - 1) % n], points[ear], points[(ear + 1) % n]});
    points.erase(points.begin() + static_cast<std::ptrdiff_t>(ear));
  }
  if (points.size() == 3) add(points);
}

void ShapeSink::AddCircle(float radius) {
  b2CircleShape shape;
  shape.m_p = Place({});
  // A circle can't become an ellipse, so the larger scale wins: radius 0.5 on an object scaled 2
  // by 1 gives 1.
  shape.m_radius = radius * std::max(std::hypot(_toBody[0], _toBody[1]),  //
                                     std::hypot(_toBody[2], _toBody[3]));
  if (shape.m_radius > 0) Add(shape);
}

void ShapeSink::AddLine(const std::vector<Vec2>& points) {
  for (size_t i = 1; i < points.size(); ++i) {
    b2EdgeShape edge;
    // Each pair of neighbours becomes an edge of its own that collides from both sides; pairs
    // closer than kThinnest are left out.
    edge.SetTwoSided(Place(points[i - 1]), Place(points[i]));
    if (b2Distance(edge.m_vertex1, edge.m_vertex2) > kThinnest) Add(edge);
  }
}

Physics2DWorld::Physics2DWorld() {
  world.SetContactListener(this);
  world.SetContactFilter(this);
  for (const std::string& pair : Layers::Settings().apart) {
    std::istringstream words(pair);
    std::string a, b;
    words >> a >> b;
    int first = Layers::Find(a), second = Layers::Find(b);
    if (first < 0 || second < 0) {
      Log::Error("Layers: \"{}\" names no two layers", pair);
      continue;
    }
    // Noted for both layers, so ShouldCollide needs to look up only one: for layers 1 and 3, entry
    // 1 gets bit 3 and entry 3 gets bit 1.
    _apart[first] |= 1u << second;
    _apart[second] |= 1u << first;
  }
  GameRun& run = GameRun::Current();
  run.afterFixedStep.Add(nullptr, [this] { Step(); });
  // Frames come more often than steps: without this a falling body judders.
  run.beforeFrame.Add(nullptr, [this] { MoveObjects(StepFraction()); });
}

Physics2DWorld& Physics2DWorld::Current() {
  return State<Physics2DWorld>();
}

void Physics2DWorld::Remove(Collider2D* collider) {
  // The fixtures hold a plain pointer to the collider, so they have to go before it does.
  DropFixtures(*collider);
  std::erase(_colliders, collider);
}

void Physics2DWorld::Add(Rigidbody2D* rigidbody) {
  _rigidbodies.push_back(rigidbody);
  b2BodyDef settings;
  rigidbody->_body = world.CreateBody(&settings);
  // Deliberately off by one: the Sync that follows then sees a move and places the new body at
  // once.
  rigidbody->_moveCount = rigidbody->Owner()->MoveCount() - 1;
  Sync(*rigidbody);
  for (Collider2D* collider : rigidbody->Owner()->GetAllInChildren<Collider2D>()) {
    // Makes the next Sync look for the rigidbody again, though these colliders haven't moved.
    collider->_isStale = true;
  }
}

void Physics2DWorld::Remove(Rigidbody2D* rigidbody) {
  // Has to come before DestroyBody, which frees the body's fixtures itself and would leave the
  // colliders with dangling pointers. Marked stale, they attach to a rigidbody further up or to a
  // body of their own at the next Sync.
  for (Collider2D* collider : _colliders) {
    if (collider->_rigidbody != rigidbody) continue;
    DropFixtures(*collider);
    collider->_isStale = true;
  }
  world.DestroyBody(rigidbody->_body);
  rigidbody->_body = nullptr;
  std::erase(_rigidbodies, rigidbody);
}

void Physics2DWorld::DropFixtures(Collider2D& collider) {
  if (!collider._fixtures.empty()) {
    b2Body* body = collider._fixtures.front()->GetBody();
    for (b2Fixture* fixture : collider._fixtures) body->DestroyFixture(fixture);
    collider._fixtures.clear();
  }
  if (collider._ownBody) world.DestroyBody(collider._ownBody);
  collider._ownBody = nullptr;
  collider._rigidbody = nullptr;
}

void Physics2DWorld::Sync() {
  for (Rigidbody2D* rigidbody : _rigidbodies) Sync(*rigidbody);
  for (Collider2D* collider : _colliders) Sync(*collider);
}

void Physics2DWorld::Sync(Rigidbody2D& rigidbody) {
  SceneObject* object = rigidbody.Owner();
  Vec3 position = object->Position();
  if (object->MoveCount() == rigidbody._moveCount) return;
  rigidbody._moveCount = object->MoveCount();
  // An outside move ends the interpolation: MoveObjects leaves the object alone until a later step
  // finds its body awake.
  rigidbody._isUnderWay = false;
  float angle = object->Rotation().EulerAngles().z * kDegToRad;
  rigidbody._angleShown = angle;
  rigidbody._body->SetTransform({position.x, position.y}, angle);
  rigidbody._body->SetAwake(true);
}

void Physics2DWorld::Sync(Collider2D& collider) {
  SceneObject* object = collider.Owner();
  const Mat4& m = object->WorldMatrix();
  // Checked ahead of the early return, so a new layer takes effect even when the object hasn't
  // moved. Refilter makes Box2D ask ShouldCollide again about contacts that exist already.
  if (object->Layer() != collider._layer) {
    collider._layer = object->Layer();
    for (b2Fixture* fixture : collider._fixtures) fixture->Refilter();
  }
  if (!collider._isStale && object->MoveCount() == collider._moveCount) return;
  collider._moveCount = object->MoveCount();

  Rigidbody2D* rigidbody = nullptr;
  // The nearest rigidbody wins, the object's own first; one without a body is passed over.
  for (SceneObject* o = object; o && !rigidbody; o = o->Parent()) {
    auto* found = o->Get<Rigidbody2D>();
    if (found && found->_body) rigidbody = found;
  }
  // The second condition catches a collider that has no rigidbody and no body yet. It gets one of
  // its own, which is static because a plain b2BodyDef is.
  if (rigidbody != collider._rigidbody || (!rigidbody && !collider._ownBody)) {
    DropFixtures(collider);
    collider._rigidbody = rigidbody;
    collider._isStale = true;
    if (!rigidbody) {
      b2BodyDef settings;
      collider._ownBody = world.CreateBody(&settings);
    }
  }
  b2Body* body = rigidbody ? rigidbody->_body : collider._ownBody;
  if (!rigidbody) body->SetTransform({m.m[12], m.m[13]}, std::atan2(m.m[1], m.m[0]));

  b2Transform place = body->GetTransform();
  if (rigidbody) {
    // The object can be shown on its way to where the body is.
    SceneObject* moved = rigidbody->Owner();
    place.Set({moved->Position().x, moved->Position().y},
              moved->Rotation().EulerAngles().z * kDegToRad);
  }
  // b2MulT applies the inverse, which brings the object's axes and origin into the body's space. A
  // child scaled by 2, turned like the body and 3 to its right, gives the axes (2, 0) and (0, 2)
  // and the origin (3, 0).
  b2Vec2 x = b2MulT(place.q, b2Vec2(m.m[0], m.m[1])), y = b2MulT(place.q, b2Vec2(m.m[4], m.m[5]));
  b2Vec2 origin = b2MulT(place, b2Vec2(m.m[12], m.m[13]));
  float toBody[6] = {x.x, x.y, y.x, y.y, origin.x, origin.y};
  // A collider that moves along with its body keeps the same values here, so its fixtures and
  // their contacts survive. The tolerance swallows the rounding of the way through the matrices.
  bool isSame = std::equal(toBody, toBody + 6, collider._built,
                           [](float a, float b) { return std::fabs(a - b) < 1e-3f; });
  if (isSame && !collider._isStale) return;
  std::copy(toBody, toBody + 6, collider._built);
  Rebuild(collider);
}

void Physics2DWorld::Rebuild(Collider2D& collider) {
  b2Body* body = collider._rigidbody ? collider._rigidbody->_body : collider._ownBody;
  for (b2Fixture* fixture : collider._fixtures) body->DestroyFixture(fixture);
  collider._fixtures.clear();
  b2FixtureDef settings;
  settings.userData.pointer = reinterpret_cast<uintptr_t>(&collider);
  settings.friction = collider._friction;
  settings.restitution = collider._bounciness;
  settings.isSensor = collider._isTrigger;
  settings.density = 1;
  ShapeSink sink(body, settings, collider._built, collider._offset, collider._fixtures);
  collider.AddShapes(sink);
  collider._isStale = false;
  // Box2D works out the mass anew when a fixture with density is added, so the rigidbody's
  // settings are applied after the last one.
  if (collider._rigidbody) collider._rigidbody->ApplySettings();
}

// Only what could pass through something within a step has to be followed on its way.
bool Physics2DWorld::IsFast(const Rigidbody2D& rigidbody) const {
  const b2Body* body = rigidbody._body;
  if (!body->IsAwake() || body->GetType() == b2_staticBody) return false;
  float way = body->GetLinearVelocity().Length() * Time::FixedDelta();
  for (const b2Fixture* f = body->GetFixtureList(); f; f = f->GetNext()) {
    // At 10 units a second and steps of 0.02 s the way is 0.2: a circle of radius 0.3 counts as
    // fast, since 0.2 exceeds 0.15, and one of radius 0.5 doesn't. Edges have no thickness, so
    // with them the slightest motion is enough.
    if (!f->IsSensor() && way > HalfThickness(*f->GetShape()) / 2) return true;
  }
  return rigidbody._isPushed;
}

void Physics2DWorld::Step() {
  Sync();
  // The switch holds for the whole world, so a single fast rigidbody turns it on for this step.
  world.SetContinuousPhysics(
      std::ranges::any_of(_rigidbodies, [this](const auto* r) { return IsFast(*r); }));
  for (Rigidbody2D* rigidbody : _rigidbodies) {
    const b2Body* body = rigidbody->_body;
    // The pose from before the step is where MoveObjects starts to interpolate.
    rigidbody->_positionBefore = {body->GetPosition().x, body->GetPosition().y};
    rigidbody->_angleBefore = body->GetAngle();
    rigidbody->_isUnderWay = body->GetType() != b2_staticBody && body->IsAwake();
    rigidbody->_isPushed = false;
  }
  world.Step(Time::FixedDelta(), kVelocityIterations, kPositionIterations);
  // Asked a second time because a body that slept before may have been hit and woken in this step;
  // one that fell asleep in it was marked above.
  for (Rigidbody2D* rigidbody : _rigidbodies) {
    const b2Body* body = rigidbody->_body;
    if (body->GetType() != b2_staticBody && body->IsAwake()) rigidbody->_isUnderWay = true;
  }
  // Puts the objects at the step's full result before the contact handlers look at them.
  MoveObjects(1);
  TellContacts();
}

void Physics2DWorld::MoveObjects(float fraction) {
  for (Rigidbody2D* rigidbody : _rigidbodies) {
    const b2Body* body = rigidbody->_body;
    SceneObject* object = rigidbody->Owner();
    object->WorldMatrix();
    // Someone else has moved it since.
    if (!rigidbody->_isUnderWay || object->MoveCount() != rigidbody->_moveCount) continue;
    // With x at 1 before the step and 2 after it, a fraction of 0.25 shows 1.25.
    Vec2 position = Lerp(rigidbody->_positionBefore,
                         Vec2{body->GetPosition().x, body->GetPosition().y}, fraction);
    object->SetPosition({position, object->Position().z});
    float angle = Lerp(rigidbody->_angleBefore, body->GetAngle(), fraction);
    if (std::fabs(angle - rigidbody->_angleShown) > 1e-5f) {
      // Turns only by the difference from the angle shown last, so a tilt about x or y stays: from
      // 0.5 to 0.6 radians it adds about 5.7 degrees.
      Quat turn = Quat::Euler({0, 0, (angle - rigidbody->_angleShown) * kRadToDeg});
      object->SetRotation(turn * object->Rotation());
      rigidbody->_angleShown = angle;
    }
    object->WorldMatrix();
    // To its own colliders nothing has changed.
    for (b2Fixture* f = rigidbody->_body->GetFixtureList(); f; f = f->GetNext()) {
      Collider2D* collider = ColliderOf(f);
      // A collider that was up to date before this move stays so; one with an older count keeps it
      // and is looked at by the next Sync. Colliders on child objects aren't handled here: Sync
      // finds their place in the body unchanged and keeps their fixtures.
      if (collider->Owner() == object && collider->_moveCount == rigidbody->_moveCount) {
        collider->_moveCount = object->MoveCount();
      }
    }
    rigidbody->_moveCount = object->MoveCount();
  }
}

void Physics2DWorld::Count(b2Contact* contact, int change) {
  Collider2D *a = ColliderOf(contact->GetFixtureA()), *b = ColliderOf(contact->GetFixtureB());
  // Sorted by id, so a pair shares one entry whichever way round Box2D names the fixtures.
  if (a->Id() > b->Id()) std::swap(a, b);
  Touch& touch = _touches[{a->Id(), b->Id()}];
  touch.a = a;
  touch.b = b;
  touch.isTrigger = a->IsTrigger() || b->IsTrigger();
  // Counts pairs of fixtures, as a collider can consist of several: when two triangles of one
  // outline touch the same wall, losing one of them doesn't end the contact.
  touch.fixtures += change;
}

void Physics2DWorld::TellContacts() {
  // Handlers may add and remove colliders, so they run over a list taken before.
  std::vector<Touch> news;
  for (auto it = _touches.begin(); it != _touches.end();) {
    Touch& touch = it->second;
    bool touching = touch.fixtures > 0;
    // The copy is taken before told changes, so in the list told still means what listeners knew:
    // true leads to an end, false to a begin. A pair that met and parted within one step has
    // nothing to tell and is just erased.
    if (touching != touch.told) news.push_back(touch);
    touch.told = touching;
    it = touching ? std::next(it) : _touches.erase(it);
  }
  auto tell = [](const Touch& touch, Ref<Collider2D> own, Ref<Collider2D> other) {
    std::vector<Ref<Component>> listeners;
    auto collect = [&](SceneObject* object) {
      for (Component* c : object->Components()) {
        if (c->IsActiveAndEnabled() && detail::CastComponent<IContact2D>(c)) listeners.push_back(c);
      }
    };
    if (!own) return;
    collect(own->Owner());
    // Listeners beside the rigidbody hear of it too; on the same object they have been collected
    // already and would be told twice.
    if (Rigidbody2D* body = own->Body(); body && body->Owner() != own->Owner()) {
      collect(body->Owner());
    }
    for (const Ref<Component>& c : listeners) {
      // Checked before each call, because an earlier handler may have removed the listener or one
      // of the colliders.
      if (!c || !own || !other) continue;
      auto* listener = detail::CastComponent<IContact2D>(c.Get());
      Contact2D contact{own, other, touch.isTrigger};
      // A handler that throws is logged, and the remaining listeners are still told.
      try {
        touch.told ? listener->OnContactEnd(contact) : listener->OnContactBegin(contact);
      } catch (const std::exception& e) {
        Log::Error("{} ({}): {}", c->Name(), c->Type().name, e.what());
      }
    }
  };
  for (const Touch& touch : news) {
    tell(touch, touch.a, touch.b);
    tell(touch, touch.b, touch.a);
  }
}

bool Physics2DWorld::ShouldCollide(b2Fixture* a, b2Fixture* b) {
  // The mask keeps the index and the shift within the 32 bits of an entry.
  int first = ColliderOf(a)->Owner()->Layer() & 31, second = ColliderOf(b)->Owner()->Layer() & 31;
  return !(_apart[first] >> second & 1);
}

void Physics2DWorld::Visit(const b2AABB& box, LayerMask layers,
                           const std::function<void(Collider2D*)>& visit) {
  struct Query : b2QueryCallback {
    std::vector<Collider2D*> found;
    bool ReportFixture(b2Fixture* fixture) override {
      // Only bounding boxes are compared here, so callers have to test the shape themselves. A
      // collider with several fixtures can turn up more than once.
      found.push_back(ColliderOf(fixture));
      return true;
    }
  } query;
  world.QueryAABB(&query, box);
  auto& found = query.found;
  // Equal ids end up side by side, which unique needs, and visitors get the colliders in ascending
  // order of id.
  std::sort(found.begin(), found.end(),
            [](const Collider2D* a, const Collider2D* b) { return a->Id() < b->Id(); });
  found.erase(std::unique(found.begin(), found.end()), found.end());
  for (Collider2D* collider : found) {
    if (layers.Has(collider->Owner()->Layer())) visit(collider);
  }
}

bool Physics2DWorld::Touches(const Collider2D& collider, const b2Shape& shape) {
  b2Transform still;
  still.SetIdentity();
  return std::any_of(collider._fixtures.begin(), collider._fixtures.end(), [&](b2Fixture* f) {
    // The given shape is in world coordinates, so only the fixture's needs its body's transform.
    // The zeros are child indices: circles, polygons and edges have just the one.
    return b2TestOverlap(f->GetShape(), 0, &shape, 0, f->GetBody()->GetTransform(), still);
  });
}

}  // namespace engine
