/*
 * Turns one authored record into a running engine tween. Each play kills the tween held in
 * `tween`, may put the target on its start value, starts a new tween of the kind `tweenType` names
 * and stores it, so that a later play or stop can reach it. All kinds share Vec3: alpha travels in
 * x, an anchored position in x and y. Reading, writing and tweening each choose between anchored
 * and local position by the same test, so a change to one must be made in all three.
 */
#include "toolkit/tweens/TweenSettings.h"

#include "engine/core/Random.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace toolkit {

using engine::SceneObject;
using engine::Tween;
using engine::Vec3;

Vec3 TweenSettings::Value(const SceneObject* target) const {
  switch (tweenType) {
    case TweenType::Scale:
      return target->LocalScale();
    case TweenType::Rotation:
      return target->LocalEulerAngles();
    case TweenType::Position:
      return useRectTransform && target->Rect() ? Vec3(target->Rect()->AnchoredPosition())
                                                : target->LocalPosition();
    case TweenType::Alpha: {
      const auto* group = target->Get<engine::CanvasGroup>();
      // An object without a CanvasGroup reads as alpha 1, while SetValue leaves it as it is.
      return {group ? group->alpha : 1, 0};
    }
  }
  return {};
}

void TweenSettings::SetValue(SceneObject* target, Vec3 value) const {
  switch (tweenType) {
    case TweenType::Scale:
      target->SetLocalScale(value);
      break;
    case TweenType::Rotation:
      target->SetLocalEulerAngles(value);
      break;
    case TweenType::Position:
      if (useRectTransform && target->Rect()) {
        target->Rect()->SetAnchoredPosition(value.XY());
      } else {
        target->SetLocalPosition(value);
      }
      break;
    case TweenType::Alpha:
      if (auto* group = target->Get<engine::CanvasGroup>()) group->alpha = value.x;
      break;
  }
}

Tween TweenSettings::TweenTo(SceneObject* target, Vec3 value, float duration) const {
  switch (tweenType) {
    case TweenType::Scale:
      return Tween::Scale(target, value, duration);
    case TweenType::Rotation:
      return Tween::Rotate(target, value, duration);
    case TweenType::Position:
      return useRectTransform && target->Rect()
                 ? Tween::MoveAnchored(target->Rect(), value.XY(), duration)
                 : Tween::LocalMove(target, value, duration);
    case TweenType::Alpha:
      if (auto* group = target->Get<engine::CanvasGroup>()) {
        return Tween::Fade(group, value.x, duration);
      }
  }
  // Reached for an alpha tween without a CanvasGroup. The Perform methods store and return this
  // default Tween like any other.
  return {};
}

// Works on the member `tween`, so the new tween must be stored there first.
void TweenSettings::SetTweenValues(engine::Ease chosenEase, float chosenDelay) {
  if (loops != 0) tween.SetLoops(loops, loopType);
  // An amplitude of 1.5 with the period left at -1 passes 0 for both.
  bool shaped = easeAmplitude > 0 && easePeriod > 0;
  tween.SetEase(chosenEase, shaped ? easeAmplitude : 0, shaped ? easePeriod : 0);
  if (chosenDelay > 0) tween.SetDelay(chosenDelay);
}

Tween TweenSettings::PerformTween(SceneObject* target) {
  float duration =
      tweenDuration2 != 0 ? engine::Random::Range(tweenDuration, tweenDuration2) : tweenDuration;
  tween.Kill();
  // The end must be read before the next line moves the target. At scale 1 with an `initialValue`
  // of 0, this keeps 1 as the end and the tween then grows from 0 to 1. The other way round it
  // would run from 0 to 0.
  if (useTransformValuesAsFinal) endValue = Value(target);
  if (!useTransformValuesAsInitial) SetValue(target, initialValue);
  tween = TweenTo(target, endValue, duration);
  SetTweenValues(ease, delay2 > 0 ? engine::Random::Range(delay, delay2) : delay);
  return tween;
}

Tween TweenSettings::PerformReversedTween(SceneObject* target) {
  // The fallback is stored, so a later change of `ease` no longer reaches the reversed tween.
  if (easeReverse == engine::Ease::Unset) easeReverse = ease;
  tween.Kill();
  // A reversed run starts at `endValue`, which PerformTween may have replaced with a captured
  // value.
  if (!useTransformValuesAsInitial) SetValue(target, endValue);
  tween = TweenTo(target, initialValue, tweenDurationReverse);
  SetTweenValues(easeReverse, delayReverse);
  return tween;
}

void TweenSettings::PerformImmediateTween(SceneObject* target) {
  // Killed first, or a running tween would write over the value set next.
  tween.Kill();
  SetValue(target, endValue);
}

void TweenSettings::PerformImmediateTweenReversed(SceneObject* target) {
  tween.Kill();
  SetValue(target, initialValue);
}

ENGINE_ENUM(TweenType, Scale, Rotation, Position, Alpha);

ENGINE_TYPE(TweenSettings) {
  ENGINE_FIELDS(tweenType, useRectTransform, useTransformValuesAsInitial, useTransformValuesAsFinal,
                initialValue, endValue, tweenDuration, tweenDuration2, tweenDurationReverse, loops,
                delay, delay2, delayReverse, loopType, ease, easeReverse, easeAmplitude,
                easePeriod);
}

}  // namespace toolkit
