#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace engine {
class Picture;
}

namespace toolkit {

// Flies the picture on its object over the interface in a curve. One step of the flight is one
// fixed step of the game; frames between two steps show it on its way.
class CurvedAnimation : public engine::Component {
 public:
  // One fixed step after the arrival.
  engine::Event<CurvedAnimation*> AnimationEnd;
  // After AnimationEnd, and when interrupted.
  engine::Event<CurvedAnimation*> AnimationReset;
  // The flight ended because the object was hidden on the way.
  engine::Event<CurvedAnimation*> AnimationLost;

  // Exactly one of these is called, once, for the flight they were set for.
  std::function<void()> endCall;   // arrived
  std::function<void()> lostCall;  // will never arrive
  uint32_t flight = 0;             // for its sender to know it by

  // World positions. A flight under way begins anew. False when it can't fly, since the object is
  // hidden with its parent; `lostCall` was called then.
  bool Play(engine::Vec3 start, engine::Vec3 target);
  // Moves the object's own canvas to another sorting layer first, and leaves it there.
  bool PlayOnLayer(engine::Vec3 start, engine::Vec3 target, bool customLayer,
                   const std::string& customLayerName);
  // Hides it. Whoever listened to AnimationEnd hears no more of it.
  void Interrupt();

  // On its way: neither arrived nor lost.
  bool IsFlying() const { return _flying; }
  engine::Picture* mRenderer();

  void OnFrame() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(CurvedAnimation);
  void Place(float steps);
  engine::Routine Fly(engine::Vec3 start, engine::Vec3 target);
  void Finish(bool arrived);

  float speed = 0.04f;  // of the way, each step
  engine::Vec3 _from, _bend, _to;
  int _step = 0;
  engine::Ref<engine::Picture> _renderer;
  engine::RoutineHandle AnimatedNum;
  bool _flying = false;
  bool _busy = false;  // from the start to AnimationEnd
};

}  // namespace toolkit
