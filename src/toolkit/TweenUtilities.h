#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/core/Math.h"
#include "engine/motion/Tween.h"

namespace toolkit {

// Alpha is that of the object's CanvasGroup, in x.
enum class TweenType { Scale, Rotation, Position, Alpha };

// One authored movement: there, back, or at once.
class TweenSettings {
 public:
  engine::Tween tween;  // the last one made
  TweenType tweenType = TweenType::Scale;
  bool useRectTransform = false;  // a position is the anchored one
  bool useTransformValuesAsInitial = false;
  bool useTransformValuesAsFinal = false;
  engine::Vec3 initialValue, endValue;
  float tweenDuration = 0.1f;
  float tweenDuration2 = 0;  // unless 0, each run draws its duration up to this
  float tweenDurationReverse = 0.1f;
  int loops = 0;  // -1 repeats for ever
  float delay = 0;
  float delay2 = 0;  // above 0, each run draws its delay up to this
  float delayReverse = 0;
  engine::LoopType loopType = engine::LoopType::Restart;
  engine::Ease ease = engine::Ease::Unset;
  engine::Ease easeReverse = engine::Ease::Unset;  // as `ease` when unset
  float easeAmplitude = -1;
  float easePeriod = -1;

  engine::Tween PerformTween(engine::SceneObject* target);
  engine::Tween PerformReversedTween(engine::SceneObject* target);
  void PerformImmediateTween(engine::SceneObject* target);
  void PerformImmediateTweenReversed(engine::SceneObject* target);
  void StopTween(bool complete);

 private:
  engine::Vec3 Current(engine::SceneObject* target) const;
  void Set(engine::SceneObject* target, engine::Vec3 value) const;
  engine::Tween Start(engine::SceneObject* target, engine::Vec3 to, float duration) const;
  void SetTweenValues(engine::Tween made, engine::Ease how, float wait) const;
};

// Plays the movements of its own object: forwards to show, in reverse to hide.
class TweenUtilities : public engine::Component {
 public:
  std::vector<TweenSettings> tweens;

  void TweenAll();
  void TweenAllReverse();
  void TweenImmediately();
  void TweenImmediatelyReversed();
  void KillAll(bool complete);
  bool ExcludeFromGroup() const { return excludeFromGroup; }

  void OnEnable() override;
  // Running movements jump to their end.
  void OnDisable() override;
  void OnQuit() override { _isQuitting = true; }

 private:
  ENGINE_DESCRIBED(TweenUtilities);
  bool excludeFromGroup = false;
  bool startTweenOnEnable = false;
  bool _killOndisable = true;
  bool _isQuitting = false;
};

}  // namespace toolkit
