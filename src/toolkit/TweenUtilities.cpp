#include "toolkit/TweenUtilities.h"

#include "engine/core/GameRun.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace toolkit {

using engine::SceneObject;
using engine::Tween;
using engine::Vec3;

ENGINE_ENUM(TweenType, Scale, Rotation, Position, Alpha);

ENGINE_TYPE(TweenSettings) {
  type.Field("tweenType", &TweenSettings::tweenType);
  type.Field("useRectTransform", &TweenSettings::useRectTransform);
  type.Field("useTransformValuesAsInitial", &TweenSettings::useTransformValuesAsInitial);
  type.Field("useTransformValuesAsFinal", &TweenSettings::useTransformValuesAsFinal);
  type.Field("initialValue", &TweenSettings::initialValue);
  type.Field("endValue", &TweenSettings::endValue);
  type.Field("tweenDuration", &TweenSettings::tweenDuration);
  type.Field("tweenDuration2", &TweenSettings::tweenDuration2);
  type.Field("tweenDurationReverse", &TweenSettings::tweenDurationReverse);
  type.Field("loops", &TweenSettings::loops);
  type.Field("delay", &TweenSettings::delay);
  type.Field("delay2", &TweenSettings::delay2);
  type.Field("delayReverse", &TweenSettings::delayReverse);
  type.Field("loopType", &TweenSettings::loopType);
  type.Field("ease", &TweenSettings::ease);
  type.Field("easeReverse", &TweenSettings::easeReverse);
  type.Field("easeAmplitude", &TweenSettings::easeAmplitude);
  type.Field("easePeriod", &TweenSettings::easePeriod);
}

ENGINE_TYPE(TweenUtilities) {
  type.Base<engine::Component>();
  type.Field("excludeFromGroup", &TweenUtilities::excludeFromGroup);
  type.Field("startTweenOnEnable", &TweenUtilities::startTweenOnEnable);
  type.Field("tweens", &TweenUtilities::tweens);
  type.Field("_killOndisable", &TweenUtilities::_killOndisable);
  type.Method("TweenAll", &TweenUtilities::TweenAll);
  type.Method("TweenAllReverse", &TweenUtilities::TweenAllReverse);
  type.Method("TweenImmediately", &TweenUtilities::TweenImmediately);
  type.Method("TweenImmediatelyReversed", &TweenUtilities::TweenImmediatelyReversed);
  type.Method("KillAll", &TweenUtilities::KillAll);
}

// --- One movement --------------------------------------------------------------------------------

Vec3 TweenSettings::Current(SceneObject* target) const {
  switch (tweenType) {
    case TweenType::Scale:
      return target->LocalScale();
    case TweenType::Rotation:
      return target->LocalEulerAngles();
    case TweenType::Position:
      if (useRectTransform && target->Rect()) {
        engine::Vec2 place = target->Rect()->AnchoredPosition();
        return {place.x, place.y, 0};
      }
      return target->LocalPosition();
    case TweenType::Alpha:
      break;
  }
  auto* group = target->Get<engine::CanvasGroup>();
  return {group ? group->alpha : 1, 0, 0};
}

void TweenSettings::Set(SceneObject* target, Vec3 value) const {
  switch (tweenType) {
    case TweenType::Scale:
      target->SetLocalScale(value);
      break;
    case TweenType::Rotation:
      target->SetLocalEulerAngles(value);
      break;
    case TweenType::Position:
      if (useRectTransform && target->Rect()) {
        target->Rect()->SetAnchoredPosition({value.x, value.y});
      } else {
        target->SetLocalPosition(value);
      }
      break;
    case TweenType::Alpha:
      if (auto* group = target->Get<engine::CanvasGroup>()) group->alpha = value.x;
      break;
  }
}

Tween TweenSettings::Start(SceneObject* target, Vec3 to, float duration) const {
  switch (tweenType) {
    case TweenType::Scale:
      return Tween::Scale(target, to, duration);
    case TweenType::Rotation:
      return Tween::Rotate(target, to, duration);
    case TweenType::Position:
      if (useRectTransform && target->Rect()) {
        return Tween::MoveAnchored(target->Rect(), {to.x, to.y}, duration);
      }
      return Tween::LocalMove(target, to, duration);
    case TweenType::Alpha:
      break;
  }
  auto* group = target->Get<engine::CanvasGroup>();
  return group ? Tween::Fade(group, to.x, duration) : Tween();
}

void TweenSettings::SetTweenValues(Tween made, engine::Ease how, float wait) const {
  if (loops != 0) made.SetLoops(loops, loopType);
  if (easeAmplitude > 0 && easePeriod > 0) {
    made.SetEase(how, easeAmplitude, easePeriod);
  } else {
    made.SetEase(how);
  }
  if (wait > 0) made.SetDelay(wait);
}

Tween TweenSettings::PerformTween(SceneObject* target) {
  float duration =
      tweenDuration2 != 0 ? engine::Random::Range(tweenDuration, tweenDuration2) : tweenDuration;
  StopTween(false);
  if (useTransformValuesAsFinal) endValue = Current(target);
  if (!useTransformValuesAsInitial) Set(target, initialValue);
  tween = Start(target, endValue, duration);
  SetTweenValues(tween, ease, delay2 > 0 ? engine::Random::Range(delay, delay2) : delay);
  return tween;
}

Tween TweenSettings::PerformReversedTween(SceneObject* target) {
  if (easeReverse == engine::Ease::Unset) easeReverse = ease;
  StopTween(false);
  if (!useTransformValuesAsInitial) Set(target, endValue);
  tween = Start(target, initialValue, tweenDurationReverse);
  SetTweenValues(tween, easeReverse, delayReverse);
  return tween;
}

void TweenSettings::PerformImmediateTween(SceneObject* target) {
  StopTween(false);
  Set(target, endValue);
}

void TweenSettings::PerformImmediateTweenReversed(SceneObject* target) {
  StopTween(false);
  Set(target, initialValue);
}

void TweenSettings::StopTween(bool complete) {
  tween.Kill(complete);
}

// --- All of an object ----------------------------------------------------------------------------

void TweenUtilities::TweenAll() {
  for (TweenSettings& each : tweens) each.PerformTween(Owner());
}

void TweenUtilities::TweenAllReverse() {
  for (TweenSettings& each : tweens) each.PerformReversedTween(Owner());
}

void TweenUtilities::TweenImmediately() {
  for (TweenSettings& each : tweens) each.PerformImmediateTween(Owner());
}

void TweenUtilities::TweenImmediatelyReversed() {
  for (TweenSettings& each : tweens) each.PerformImmediateTweenReversed(Owner());
}

void TweenUtilities::KillAll(bool complete) {
  for (TweenSettings& each : tweens) each.StopTween(complete);
}

void TweenUtilities::OnEnable() {
  if (startTweenOnEnable) TweenAll();
}

void TweenUtilities::OnDisable() {
  if (_killOndisable && !_isQuitting) KillAll(true);
}

}  // namespace toolkit
