/*
 * Creates tweens and changes them through small handles. The state of a tween is a task in the
 * TweenRunner; a Tween finds its task again on each call, so a handle whose task is gone can still
 * be used and its setters do nothing. The factories add a task and fill in property, end values
 * and shape, and the chained setters then adjust that same task. Setters return a copy of the
 * handle, which refers to the same task.
 */
#include "engine/motion/Tween.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/motion/AnimatedProperty.h"
#include "engine/motion/TweenRunner.h"

namespace engine {

namespace {

using Shape = TweenRunner::Shape;

TweenRunner& Runner() {
  return State<TweenRunner>();
}

// The array lives only for this call, which is enough because Property copies the values.
Tween To(const AnimatedProperty& property, Object* target, Vec3 to, float duration) {
  float values[] = {to.x, to.y, to.z};
  return Tween::Property(property, target, values, duration);
}

// Starts as a plain move and then changes its shape. `strength` holds the jump's power here but
// the elasticity in PunchScale, so read it together with `shape`. At least one jump is made, also
// for a count of 0 or less.
Tween JumpTo(const AnimatedProperty& property, SceneObject* target, Vec3 to, float power, int count,
             float duration) {
  Tween tween = To(property, target, to, duration);
  if (auto* task = Runner().Find(tween)) {
    task->shape = Shape::Jump;
    task->strength = power;
    task->count = std::max(count, 1);
  }
  return tween;
}

// For values without a property to read: the start is given by the caller and marked as fixed, and
// results go to `set`. `set` receives a bare pointer to floats, of which the first N are
// meaningful.
template <size_t N>
Tween Between(Object* owner, const float (&from)[N], const float (&to)[N], float duration,
              std::function<void(const float*)> set) {
  Tween tween = Runner().Add(owner, duration);
  if (auto* task = Runner().Find(tween)) {
    std::copy(from, from + N, task->from);
    std::copy(to, to + N, task->to);
    task->isStartFixed = true;
    task->More().set = std::move(set);
  }
  return tween;
}

}  // namespace

ENGINE_ENUM(LoopType, Restart, Yoyo, Incremental);

// `to` must hold as many floats as the property's size and may be temporary. The property itself
// is kept by address and has to outlive the tween.
Tween Tween::Property(const AnimatedProperty& property, Object* target, const float* to,
                      float duration) {
  Tween tween = Runner().Add(target, duration);
  if (auto* task = Runner().Find(tween)) {
    task->property = &property;
    std::copy(to, to + property.size, task->to);
  }
  return tween;
}

Tween Tween::Move(SceneObject* target, Vec3 world, float duration) {
  return To(kWorldPosition, target, world, duration);
}
Tween Tween::LocalMove(SceneObject* target, Vec3 to, float duration) {
  return To(kPosition, target, to, duration);
}
Tween Tween::Rotate(SceneObject* target, Vec3 to, float duration) {
  return To(kRotation, target, to, duration);
}
// The angles are passed as if they were the end, then marked as relative to the start.
Tween Tween::RotateBy(SceneObject* target, Vec3 by, float duration) {
  return To(kRotation, target, by, duration).SetRelative();
}
Tween Tween::Scale(SceneObject* target, Vec3 to, float duration) {
  return To(kScale, target, to, duration);
}
Tween Tween::Scale(SceneObject* target, float to, float duration) {
  return To(kScale, target, {to, to, to}, duration);
}

Tween Tween::Jump(SceneObject* target, Vec3 world, float power, int count, float duration) {
  return JumpTo(kWorldPosition, target, world, power, count, duration);
}
Tween Tween::LocalJump(SceneObject* target, Vec3 to, float power, int count, float duration) {
  return JumpTo(kPosition, target, to, power, count, duration);
}

Tween Tween::PunchScale(SceneObject* target, Vec3 by, float duration, int vibrato,
                        float elasticity) {
  Tween tween = To(kScale, target, by, duration);
  if (auto* task = Runner().Find(tween)) {
    task->shape = Shape::Punch;
    task->strength = elasticity;
    // `vibrato` is per second, so longer punches swing more often: 10 over 0.35 s gives 3.5, cut
    // to 3. Short ones still get 2.
    task->count = std::max(static_cast<int>(static_cast<float>(vibrato) * duration), 2);
  }
  return tween;
}

// This overload and those below wrap the typed callback in one that takes floats. The order in
// which the lambda reads them must match the order of the lists passed to Between.
Tween Tween::Value(Object* owner, float from, float to, float duration,
                   std::function<void(float)> set) {
  return Between(owner, {from}, {to}, duration,
                 [set = std::move(set)](const float* v) { set(v[0]); });
}
Tween Tween::Value(Object* owner, Vec2 from, Vec2 to, float duration,
                   std::function<void(Vec2)> set) {
  return Between(owner, {from.x, from.y}, {to.x, to.y}, duration,
                 [set = std::move(set)](const float* v) { set({v[0], v[1]}); });
}
Tween Tween::Value(Object* owner, Vec3 from, Vec3 to, float duration,
                   std::function<void(Vec3)> set) {
  return Between(owner, {from.x, from.y, from.z}, {to.x, to.y, to.z}, duration,
                 [set = std::move(set)](const float* v) { set({v[0], v[1], v[2]}); });
}
Tween Tween::Value(Object* owner, Color from, Color to, float duration,
                   std::function<void(Color)> set) {
  return Between(owner, {from.r, from.g, from.b, from.a}, {to.r, to.g, to.b, to.a}, duration,
                 [set = std::move(set)](const float* v) { set({v[0], v[1], v[2], v[3]}); });
}

// Begins with duration 0; what is appended makes it longer.
Tween Tween::Sequence(Object* owner) {
  Tween tween = Runner().Add(owner, 0);
  if (auto* task = Runner().Find(tween)) {
    task->shape = Shape::Sequence;
    task->More();
  }
  return tween;
}

// The sequence's present duration is the place where the new tween starts.
Tween Tween::Append(Tween tween) {
  if (auto* task = Runner().Find(*this)) Runner().Nest(*task, task->duration, tween);
  return *this;
}
// Starts at `lastStart` instead of at the end, so it runs beside the step added last.
Tween Tween::Join(Tween tween) {
  if (auto* task = Runner().Find(*this)) Runner().Nest(*task, task->More().lastStart, tween);
  return *this;
}
Tween Tween::AppendInterval(float seconds) {
  if (auto* task = Runner().Find(*this)) {
    // Must come before the duration grows. With 2 s so far, an interval of 0.5 s sets `lastStart`
    // to 2 and the duration to 2.5, so a following Join starts with the pause, not after it.
    task->More().lastStart = task->duration;
    task->duration += std::max(seconds, 0.0f);
  }
  return *this;
}
// Placed at the present end, with kNone where a nested tween would be. Duration and `lastStart`
// stay as they are, so a later Join still lines up with the step before the callback.
Tween Tween::AppendCallback(Tracked* owner, std::function<void()> call) {
  if (auto* task = Runner().Find(*this)) {
    task->More().items.push_back({task->duration, TweenRunner::kNone, {owner, std::move(call)}});
  }
  return *this;
}

Tween Tween::SetEase(Ease ease, float amplitude, float period) {
  if (auto* task = Runner().Find(*this)) {
    task->ease = ease;
    task->amplitude = amplitude;
    task->period = period;
  }
  return *this;
}
// The curve is copied into the task, so the caller's may change or go away.
Tween Tween::SetEase(const Curve& curve) {
  if (auto* task = Runner().Find(*this)) task->More().curve = curve;
  return *this;
}
Tween Tween::SetDelay(float seconds) {
  if (auto* task = Runner().Find(*this)) task->delay = std::max(seconds, 0.0f);
  return *this;
}
Tween Tween::SetLoops(int count, LoopType type) {
  if (auto* task = Runner().Find(*this)) {
    // 0 counts as a single run. Negative counts are kept and mean endless, as ElapsedFraction
    // treats them.
    task->loops = count == 0 ? 1 : count;
    task->loopType = type;
  }
  return *this;
}
Tween Tween::SetRelative() {
  if (auto* task = Runner().Find(*this)) task->isRelative = true;
  return *this;
}
Tween Tween::From() {
  if (auto* task = Runner().Find(*this)) Runner().StartFromEnd(*task);
  return *this;
}
Tween Tween::SetSpeedBased() {
  if (auto* task = Runner().Find(*this)) task->isSpeedBased = true;
  return *this;
}
Tween Tween::SetUnscaled() {
  if (auto* task = Runner().Find(*this)) task->isUnscaled = true;
  return *this;
}

Tween Tween::OnStart(Tracked* owner, std::function<void()> call) {
  return SetCall(TweenRunner::kStart, owner, std::move(call));
}
Tween Tween::OnUpdate(Tracked* owner, std::function<void()> call) {
  return SetCall(TweenRunner::kUpdate, owner, std::move(call));
}
Tween Tween::OnComplete(Tracked* owner, std::function<void()> call) {
  return SetCall(TweenRunner::kComplete, owner, std::move(call));
}
// One slot for each kind: a second OnComplete on the same tween replaces the first.
Tween Tween::SetCall(int kind, Tracked* owner, std::function<void()> call) {
  if (auto* task = Runner().Find(*this)) task->More().calls[kind] = {owner, std::move(call)};
  return *this;
}

void Tween::Pause() {
  if (auto* task = Runner().Find(*this)) task->isPaused = true;
}
void Tween::Resume() {
  if (auto* task = Runner().Find(*this)) task->isPaused = false;
}
void Tween::Complete() {
  if (auto* task = Runner().Find(*this)) Runner().Complete(*task);
}
// Either completes or kills; the choice is left to the runner's two ways of ending a task.
void Tween::Kill(bool complete) {
  auto* task = Runner().Find(*this);
  if (!task) return;
  if (complete) {
    Runner().Complete(*task);
  } else {
    Runner().Kill(*task);
  }
}
// A null target does nothing; it does not mean the tweens of all objects.
void Tween::KillAll(const Object* target, bool complete) {
  if (target) Runner().KillAll(target, complete);
}

bool Tween::IsAlive() const {
  // Generation 0 marks a handle that was never given a task, and is answered without asking the
  // runner.
  return _generation != 0 && Runner().Find(*this);
}

// A handle without a tween gives 0, one whose task is gone gives 1, whether it ran to its end or
// was killed.
float Tween::ElapsedFraction() const {
  if (_generation == 0) return 0;
  const auto* task = Runner().Find(*this);
  if (!task) return 1;
  // The delay doesn't count: at position 1.5 with a delay of 0.5, 1 s has been active, and while
  // waiting it is 0.
  double active = std::max(task->position - task->delay, 0.0);
  if (task->duration <= 0) return active > 0 ? 1 : 0;
  // Endless tweens have no total, so this is the fraction of the present loop: 2.5 s into loops of
  // 1 s gives 0.5. Finite ones are measured over `Total()`.
  if (task->loops < 0) return static_cast<float>(std::fmod(active / task->duration, 1.0));
  return Clamp01(static_cast<float>(active / task->Total()));
}

// The condition holds its own copy of the handle, so the Tween it was asked of needn't live on. A
// killed tween counts as finished, and so does an empty handle, at once.
Until Tween::Finished() const {
  return Until([tween = *this] { return !tween.IsAlive(); });
}

}  // namespace engine
