#pragma once

#include "engine/core/Component.h"

class b2Body;

namespace engine {

// Dynamic: moved by forces and contacts. Kinematic: only by its velocity. Static: not at all.
enum class BodyType { Dynamic, Kinematic, Static };

// Lets physics move the object, in scaled time; frames between two steps show it on its way. Units
// are those of the world, angles degrees. While it does not run, it keeps what it is told for when
// it does; it always wakes up at rest.
class Rigidbody2D : public Component {
 public:
  BodyType Kind() const { return _bodyType; }
  void SetGravityScale(float scale);

  Vec2 Velocity() const;
  void SetVelocity(Vec2 velocity);
  void SetAngularVelocity(float degreesPerSecond);
  // Pushes during the next physics step only.
  void AddForce(Vec2 force);
  // Changes the velocity at once.
  void AddImpulse(Vec2 impulse);
  // At rest, with no force left.
  void Stop();
  void Sleep();
  bool IsAwake() const;

  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(Rigidbody2D);
  friend class Physics2DWorld;
  void ApplySettings();

  BodyType _bodyType = BodyType::Dynamic;
  float _gravityScale = 1;
  float _mass = 1;
  float _linearDamping = 0, _angularDamping = 0.05f;
  bool _freezeRotation = false;

  b2Body* _body = nullptr;
  Vec2 _velocity;  // to begin with
  float _angularVelocity = 0;
  uint32_t _moveCount = 0;
  // Where the last physics step began, and whether it moved the body.
  Vec2 _positionBefore;
  float _angleBefore = 0;
  bool _isUnderWay = false;
  float _angleShown = 0;   // by the object, in radians
  bool _isPushed = false;  // since the last step
};

}  // namespace engine
