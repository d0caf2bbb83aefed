#pragma once

#include <functional>

#include "engine/core/Math.h"
#include "engine/core/Ref.h"
#include "engine/core/Routine.h"
#include "engine/motion/Ease.h"

namespace engine {

struct AnimatedProperty;
class AudioSource;
class CanvasGroup;
class Curve;
class Graphic;
class Object;
class Picture;
class RectTransform;
class SceneObject;
class Slider;
class SpriteRenderer;

enum class LoopType : uint8_t { Restart, Yoyo, Incremental };

// Names a running tween; a copy names the same one, and calls do nothing once it has ended.
//
//   Tween::Scale(panel, {1, 1, 1}, 0.3f).SetEase(Ease::OutBack).OnComplete(this, &Shop::Ready);
//
// It starts from the value found when its delay is over, moves from the next frame on, and ends
// silently when its target is destroyed. Deactivating the target does not end it.
class Tween {
 public:
  Tween() = default;

  static Tween Move(SceneObject* target, Vec3 world, float duration);
  static Tween LocalMove(SceneObject* target, Vec3 to, float duration);
  // Euler angles in degrees, each the shortest way.
  static Tween Rotate(SceneObject* target, Vec3 to, float duration);
  // All the way, also beyond a full turn.
  static Tween RotateBy(SceneObject* target, Vec3 by, float duration);
  static Tween Scale(SceneObject* target, Vec3 to, float duration);
  static Tween Scale(SceneObject* target, float to, float duration);

  // Hops of height `power` on the way; the place between them moves evenly unless an ease is set.
  static Tween Jump(SceneObject* target, Vec3 world, float power, int count, float duration);
  static Tween LocalJump(SceneObject* target, Vec3 to, float power, int count, float duration);
  // Swings by `by` and back to where it was, `vibrato` times a second; `elasticity` 0..1 is how far
  // it swings to the other side.
  static Tween PunchScale(SceneObject* target, Vec3 by, float duration, int vibrato = 10,
                          float elasticity = 1);

  static Tween MoveAnchored(RectTransform* target, Vec2 to, float duration);
  static Tween Resize(RectTransform* target, Vec2 sizeDelta, float duration);
  static Tween Fade(CanvasGroup* target, float alpha, float duration);
  static Tween Fade(Graphic* target, float alpha, float duration);
  static Tween Recolor(Graphic* target, Color to, float duration);
  static Tween Fill(Picture* target, float to, float duration);
  static Tween Slide(Slider* target, float to, float duration);
  static Tween Fade(SpriteRenderer* target, float alpha, float duration);
  static Tween Recolor(SpriteRenderer* target, Color to, float duration);
  static Tween Volume(AudioSource* target, float to, float duration);

  // Any value; the setter is called as long as `owner` exists.
  static Tween Value(Object* owner, float from, float to, float duration,
                     std::function<void(float)> set);
  static Tween Value(Object* owner, Vec2 from, Vec2 to, float duration,
                     std::function<void(Vec2)> set);
  static Tween Value(Object* owner, Vec3 from, Vec3 to, float duration,
                     std::function<void(Vec3)> set);
  static Tween Value(Object* owner, Color from, Color to, float duration,
                     std::function<void(Color)> set);
  // What the functions above are made of.
  static Tween Property(const AnimatedProperty& property, Object* target, const float* to,
                        float duration);

  // Plays other tweens. Add them in the frame they are made in; they then belong to it, and only
  // it can be paused, killed or completed. Endless ones play once in it. `owner` bounds its life.
  static Tween Sequence(Object* owner);
  Tween Append(Tween tween);
  // Beside the one added last.
  Tween Join(Tween tween);
  Tween AppendInterval(float seconds);
  Tween AppendCallback(Tracked* owner, std::function<void()> call);

  // Settings, for before it starts.
  Tween SetEase(Ease ease, float amplitude = 0, float period = 0);
  // The curve's whole span is stretched over the duration.
  Tween SetEase(const Curve& curve);
  Tween SetDelay(float seconds);
  // -1 repeats for ever. Yoyo goes back on every second one: there and back are two.
  Tween SetLoops(int count, LoopType type = LoopType::Restart);
  // The end is an offset from the start.
  Tween SetRelative();
  // Jumps to the given end at once and moves to where the target was.
  Tween From();
  // The duration is read as units (or degrees) a second.
  Tween SetSpeedBased();
  // Ignores the game's time scale.
  Tween SetUnscaled();

  // Callbacks are skipped once `owner` is gone. One of each kind; the last one set counts.
  Tween OnStart(Tracked* owner, std::function<void()> call);
  Tween OnUpdate(Tracked* owner, std::function<void()> call);
  // At the end, not when killed.
  Tween OnComplete(Tracked* owner, std::function<void()> call);
  template <class Owner, class Base>
  Tween OnComplete(Owner* owner, void (Base::*method)()) {
    return OnComplete(owner, std::function<void()>([owner, method] { (owner->*method)(); }));
  }

  void Pause();
  void Resume();
  // Jumps to the end, an endless one to that of its repetition, and calls OnComplete.
  void Complete();
  void Kill(bool complete = false);
  // Ends all tweens made for exactly this target. A rectangle counts as its object.
  static void KillAll(const Object* target, bool complete = false);

  // Running, waiting or paused.
  bool IsAlive() const;
  // Of the whole way, repetitions included, without the delay; of the current repetition when
  // endless. 1 once ended.
  float ElapsedFraction() const;
  // For routines: `co_await tween.Finished()`.
  Until Finished() const;

 private:
  friend class TweenRunner;
  Tween SetCall(int kind, Tracked* owner, std::function<void()> call);
  Tween(uint32_t index, uint32_t generation) : _index(index), _generation(generation) {}

  uint32_t _index = 0;
  uint32_t _generation = 0;
};

}  // namespace engine
