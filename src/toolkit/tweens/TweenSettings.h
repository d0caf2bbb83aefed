#pragma once

#include "engine/core/SceneObject.h"
#include "engine/motion/Tween.h"

namespace toolkit {

enum class TweenType { Scale, Rotation, Position, Alpha };

// One movement that a designer authored for an object. Values are its local scale, Euler angles in
// degrees, place (with `useRectTransform` the anchored position), or in x the alpha of its
// CanvasGroup. One that runs is ended by the next.
struct TweenSettings {
  engine::Tween PerformTween(engine::SceneObject* target);
  engine::Tween PerformReversedTween(engine::SceneObject* target);
  void PerformImmediateTween(engine::SceneObject* target);
  void PerformImmediateTweenReversed(engine::SceneObject* target);
  void StopTween(bool complete) { tween.Kill(complete); }

  TweenType tweenType = TweenType::Scale;
  bool useRectTransform = false;
  // Start from the current value rather than from `initialValue`; end at it rather than `endValue`.
  bool useTransformValuesAsInitial = false, useTransformValuesAsFinal = false;
  engine::Vec3 initialValue, endValue;
  float tweenDuration = 0.1f;
  float tweenDuration2 = 0;  // with it: by chance between the two
  float tweenDurationReverse = 0.1f;
  int loops = 0;  // -1: without end
  float delay = 0;
  float delay2 = 0;  // as `tweenDuration2`
  float delayReverse = 0;
  engine::LoopType loopType = engine::LoopType::Restart;
  engine::Ease ease = engine::Ease::Unset;
  engine::Ease easeReverse = engine::Ease::Unset;  // as `ease` unless set
  float easeAmplitude = -1, easePeriod = -1;       // count only together
  engine::Tween tween;

 private:
  engine::Vec3 Value(const engine::SceneObject* target) const;
  void SetValue(engine::SceneObject* target, engine::Vec3 value) const;
  engine::Tween TweenTo(engine::SceneObject* target, engine::Vec3 value, float duration) const;
  void SetTweenValues(engine::Ease chosenEase, float chosenDelay);
};

}  // namespace toolkit
