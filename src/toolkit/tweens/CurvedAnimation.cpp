/*
 * Flies an object along a quadratic curve with a random sideways bend. Play starts the Fly
 * routine, which counts fixed steps, while OnFrame places the object between them. Each flight
 * ends through Finish, which calls endCall or lostCall; _flying makes sure that happens once, and
 * _busy lasts one step longer, until the closing events.
 */
#include "toolkit/tweens/CurvedAnimation.h"

#include <climits>

#include "engine/core/GameRun.h"
#include "engine/core/StepFraction.h"
#include "engine/platform/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"

namespace toolkit {

constexpr double kLongestFlight = 3;
constexpr float kWidestCurve = 1000;

bool CurvedAnimation::Play(engine::Vec3 start, engine::Vec3 target) {
  StopRoutine(AnimatedNum);
  Owner()->SetActive(true);
  // Set before the check, because Finish does nothing unless a flight is on.
  _flying = true;
  if (!IsActiveAndEnabled()) {
    Finish(false);
    return false;
  }
  _busy = true;
  AnimatedNum = StartRoutine(Fly(start, target));
  return true;
}

bool CurvedAnimation::PlayOnLayer(engine::Vec3 start, engine::Vec3 target, bool customLayer,
                                  const std::string& customLayerName) {
  auto* canvas = customLayer ? Get<engine::Canvas>() : nullptr;
  if (canvas) {
    canvas->sortingLayer.id = engine::SortingLayers::Id(customLayerName);
    canvas->overrideSorting = true;
  }
  return Play(start, target);
}

engine::Routine CurvedAnimation::Fly(engine::Vec3 start, engine::Vec3 target) {
  engine::SceneObject* object = Owner();
  double latest = engine::Time::Now() + kLongestFlight;
  // Placing the object at each world position and reading it back gives the local one.
  object->SetPosition(target);
  _to = object->LocalPosition();
  object->SetPosition(start);
  _from = object->LocalPosition();
  _bend = _from - engine::Vec3{engine::Random::Range(-kWidestCurve, kWidestCurve), 0};

  // Counted, so that rounding can't end it before it is there.
  int steps = speed > 0 ? static_cast<int>(1 / speed + 0.001f) : INT_MAX;
  for (_step = 0; _step <= steps; ++_step) {
    Place(static_cast<float>(_step));
    // Ends a slow or motionless flight, which then counts as arrived.
    if (engine::Time::Now() > latest) break;
    co_await engine::FixedStep();
  }

  Finish(true);
  co_await engine::FixedStep();
  // Cleared first, so a listener that hides the object doesn't set off AnimationLost.
  _busy = false;
  AnimationEnd.Invoke(this);
  AnimationReset.Invoke(this);
}

void CurvedAnimation::Place(float steps) {
  // The clamp holds the object at the target when a frame's fraction goes past the last step.
  float t = engine::Clamp01(steps * speed);
  float left = 1 - t;
  engine::Vec3 place = _from * (left * left) + _bend * (2 * left * t) + _to * (t * t);
  Owner()->SetLocalPosition({place.x, place.y, Owner()->Position().z});
}

void CurvedAnimation::OnFrame() {
  if (_flying) Place(static_cast<float>(_step) + engine::StepFraction());
}

void CurvedAnimation::Finish(bool arrived) {
  if (!_flying) return;
  _flying = false;
  // Moved out and cleared before the call, so the callback can set new ones and play again.
  auto call = std::move(arrived ? endCall : lostCall);
  endCall = {};
  lostCall = {};
  if (!call) return;
  try {
    call();
  } catch (const std::exception& e) {
    engine::Log::Error("What waited for a particle failed: {}", e.what());
  }
}

void CurvedAnimation::Interrupt() {
  if (!Owner()->IsActive()) return;
  StopAllRoutines();
  // Must precede the hiding, or OnDisable would report the flight as lost.
  _busy = false;
  Owner()->SetActive(false);
  AnimationEnd.Clear();
  Finish(false);
  AnimationReset.Invoke(this);
}

void CurvedAnimation::OnDisable() {
  if (!_busy || engine::GameRun::Current().IsEnding()) return;
  _busy = false;
  Finish(false);
  AnimationLost.Invoke(this);
}

engine::Picture* CurvedAnimation::mRenderer() {
  if (!_renderer) _renderer = Get<engine::Picture>();
  return _renderer;
}

ENGINE_TYPE(CurvedAnimation) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(speed);
  ENGINE_METHODS(Interrupt);
}

}  // namespace toolkit
