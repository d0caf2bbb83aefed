/*
 * Hands the authored settings and the asked-for velocities to a Box2D body. Without a body,
 * velocities wait in the component's own fields and `OnEnable` passes them on; forces and impulses
 * are dropped instead. Callers speak in degrees, Box2D in radians, so spins are converted on the
 * way in.
 */
#include "engine/world/Rigidbody2D.h"

#include "engine/world/Physics2DWorld.h"

namespace engine {

ENGINE_ENUM(BodyType, Dynamic, Kinematic, Static);

ENGINE_TYPE(Rigidbody2D) {
  type.Base<Component>();
  ENGINE_FIELDS(_bodyType, _gravityScale, _mass, _linearDamping, _angularDamping, _freezeRotation);
}

// `Add` has to provide `_body`, which is used unchecked below. The settings go first, because
// Box2D ignores a velocity given to a static body, so the type must be right by then.
void Rigidbody2D::OnEnable() {
  Physics2DWorld::Current().Add(this);
  ApplySettings();
  _body->SetLinearVelocity({_velocity.x, _velocity.y});
  _body->SetAngularVelocity(_angularVelocity * kDegToRad);
  // Handed over, so cleared: the same velocity must not be given again the next time the component
  // is enabled.
  _velocity = {};
  _angularVelocity = 0;
}

void Rigidbody2D::OnDisable() {
  Physics2DWorld::Current().Remove(this);
}

// The mass has to come last: when `SetType` or `SetFixedRotation` changes something, Box2D works
// out the mass from the fixtures again and would undo the authored one.
void Rigidbody2D::ApplySettings() {
  if (!_body) return;
  _body->SetType(_bodyType == BodyType::Dynamic     ? b2_dynamicBody
                 : _bodyType == BodyType::Kinematic ? b2_kinematicBody
                                                    : b2_staticBody);
  _body->SetGravityScale(_gravityScale);
  _body->SetLinearDamping(_linearDamping);
  _body->SetAngularDamping(_angularDamping);
  _body->SetFixedRotation(_freezeRotation);
  if (_bodyType != BodyType::Dynamic) return;
  // The shapes tell how the mass is spread, the mass itself is authored.
  _body->ResetMassData();
  b2MassData mass;
  _body->GetMassData(&mass);
  // Box2D turns a mass of 0 or less into 1, so a tiny one stands in for it.
  float wanted = std::max(_mass, 1e-4f);
  // Inertia grows in step with mass. If the shapes give mass 4 and inertia 2, an authored mass of
  // 1 makes it 2 * 1 / 4 = 0.5. Shapes without mass give no spread to scale, hence 0.
  mass.I = mass.mass > 0 ? mass.I * wanted / mass.mass : 0;
  mass.mass = wanted;
  _body->SetMassData(&mass);
}

void Rigidbody2D::SetGravityScale(float scale) {
  _gravityScale = scale;
  if (_body) _body->SetGravityScale(scale);
}

Vec2 Rigidbody2D::Velocity() const {
  if (!_body) return _velocity;
  b2Vec2 velocity = _body->GetLinearVelocity();
  return {velocity.x, velocity.y};
}

void Rigidbody2D::SetVelocity(Vec2 velocity) {
  if (_body) {
    _body->SetLinearVelocity({velocity.x, velocity.y});
  } else {
    _velocity = velocity;
  }
}

void Rigidbody2D::SetAngularVelocity(float degreesPerSecond) {
  if (_body) {
    _body->SetAngularVelocity(degreesPerSecond * kDegToRad);
  } else {
    _angularVelocity = degreesPerSecond;
  }
}

void Rigidbody2D::AddForce(Vec2 force) {
  if (!_body) return;
  _body->ApplyForceToCenter({force.x, force.y}, true);
  _isPushed = true;
}

void Rigidbody2D::AddImpulse(Vec2 impulse) {
  if (_body) _body->ApplyLinearImpulseToCenter({impulse.x, impulse.y}, true);
}

void Rigidbody2D::Stop() {
  SetVelocity({});
  SetAngularVelocity(0);
  if (!_body) return;
  // Falling asleep is what drops the forces.
  _body->SetAwake(false);
  // Awake again, or a body in mid-air would hang there until something woke it.
  _body->SetAwake(true);
}

// Box2D also zeroes the velocities and forces of a body put to sleep, so it does not resume its
// motion on waking.
void Rigidbody2D::Sleep() {
  if (_body) _body->SetAwake(false);
}

bool Rigidbody2D::IsAwake() const {
  return _body && _body->IsAwake();
}

}  // namespace engine
