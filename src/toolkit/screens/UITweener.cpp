/*
 * Moves an interface element between two stored sets of values, one for in and one for out. FadeIn
 * and FadeOut settle their default arguments and meet in Fade, which puts the element at the
 * opposite end, starts a tween for each enabled channel and leaves the timing to the Time routine.
 * Tweens and routine run side by side, tied only by being given the same duration and delay. While
 * isFading is set a further fade is turned away unless forced, and fadeWasSetted stops SetValues
 * from overwriting what a fade has begun.
 */
#include "toolkit/screens/UITweener.h"

#include "engine/motion/Tween.h"
#include "engine/platform/Log.h"

namespace toolkit {

using engine::Curve;
using engine::Tween;

void UITweener::LoadElements() {
  // The canvas group is looked up at each call and added if the object has none, while a rect
  // transform that is already set is kept.
  canvasGroup = Get<engine::CanvasGroup>();
  if (!canvasGroup) canvasGroup = Owner()->Add<engine::CanvasGroup>();
  if (!rectTransform) rectTransform = Owner()->Rect();
  if (!rectTransform) engine::Log::Warning("{} doesn't have a Rect Transform", Owner()->Name());
}

void UITweener::OnEnable() {
  if (fadeOnEnable) FadeIn(fadeDuration, delayAtStart);
}

void UITweener::OnStart() {
  // Has to come before FadeIn, since any call of Fade turns later calls of SetValues into no-ops.
  SetValues(startWithInValues);
  if (fadeAtStart) FadeIn(fadeDuration, delayAtStart);
}

void UITweener::SetValues(bool isIn) {
  if (fadeWasSetted) return;
  LoadElements();
  PutAt(isIn);
}

void UITweener::PutAt(bool isIn) {
  if (enableAlpha && canvasGroup) canvasGroup->alpha = isIn ? inAlpha : outAlpha;
  if (!rectTransform) return;
  engine::SceneObject* object = rectTransform->Owner();
  if (enableScale) object->SetLocalScale({isIn ? inScale : outScale, 1});
  if (enableAnchoredPosition) {
    rectTransform->SetAnchoredPosition(isIn ? inAnchoredPosition : outAnchoredPosition);
  }
  if (enableSizeDelta) rectTransform->SetSizeDelta(isIn ? inSizeDelta : outSizeDelta);
  if (enableRotation) object->SetLocalEulerAngles(isIn ? inRotation : outRotation);
}

void UITweener::SetTweenValues(bool isIn) {
  // The four setters don't load anything themselves and skip a missing component without a word.
  LoadElements();
  SetAlphaValues(isIn);
  SetScaleValues(isIn);
  SetAnchoredPosition(isIn);
  SetSizeDelta(isIn);
}

void UITweener::SetAlphaValues(bool isIn) {
  if (canvasGroup) (isIn ? inAlpha : outAlpha) = canvasGroup->alpha;
}

void UITweener::SetScaleValues(bool isIn) {
  if (rectTransform) (isIn ? inScale : outScale) = rectTransform->Owner()->LocalScale().XY();
}

void UITweener::SetAnchoredPosition(bool isIn) {
  if (!rectTransform) return;
  (isIn ? inAnchoredPosition : outAnchoredPosition) = rectTransform->AnchoredPosition();
}

void UITweener::SetSizeDelta(bool isIn) {
  if (rectTransform) (isIn ? inSizeDelta : outSizeDelta) = rectTransform->SizeDelta();
}

void UITweener::SetRotationValues(bool isIn) {
  if (!rectTransform) return;
  engine::Vec3 angles = rectTransform->Owner()->LocalEulerAngles();
  (isIn ? inRotation : outRotation) = angles;
  engine::Log::Info("{} {} {}", angles.x, angles.y, angles.z);
}

void UITweener::FadeIn(float duration, float delay) {
  Fade(true, duration == kDefault ? fadeDuration : duration,
       delay == kDefault ? delayAtStart : delay);
}

void UITweener::FadeOut(float duration, float delay, bool useOriginalDelay) {
  // Here the default delay means none, where FadeIn would take delayAtStart. With useOriginalDelay
  // the passed delay is ignored altogether.
  if (delay == kDefault) delay = 0;
  Fade(false, duration == kDefault ? fadeDuration : duration,
       useOriginalDelay ? delayAtStart : delay);
}

void UITweener::Fade(bool isIn, float duration, float delay) {
  if (!isFading || forceFade) {
    // Jumps to the far end first, so a fade-in starts from the out values wherever the element
    // stood.
    PutAt(!isIn);
    auto start = [&](Tween tween, const Curve& curve, bool mirrors = true) {
      if (curve.IsEmpty()) {
        tween.SetEase(engine::Ease::Linear);
      } else {
        // The way out plays the curve mirrored. Alpha passes false for `mirrors` and uses its
        // curve unchanged both ways.
        tween.SetEase(isIn || !mirrors ? curve : curve.Mirrored());
      }
      tween.SetDelay(delay);
    };
    if (enableAlpha && canvasGroup) {
      start(Tween::Fade(canvasGroup, isIn ? inAlpha : outAlpha, duration), alphaCurve, false);
    }
    if (rectTransform) {
      engine::SceneObject* object = rectTransform->Owner();
      if (enableScale) {
        start(Tween::Scale(object, {isIn ? inScale : outScale, 1}, duration), scaleCurve);
      }
      if (enableAnchoredPosition) {
        start(Tween::MoveAnchored(rectTransform, isIn ? inAnchoredPosition : outAnchoredPosition,
                                  duration),
              anchoredPositionCurve);
      }
      if (enableSizeDelta) {
        start(Tween::Resize(rectTransform, isIn ? inSizeDelta : outSizeDelta, duration),
              sizeDeltaCurve);
      }
      if (enableRotation) {
        start(Tween::Rotate(object, isIn ? inRotation : outRotation, duration), rotationCurve);
      }
    }
    // With a duration of 0.4 and a delay of 0.2 the routine waits 0.6. On an inactive element it
    // isn't started, so no event follows.
    if (IsActiveAndEnabled()) StartRoutine(Time(duration + delay, isIn));
  }
  fadeWasSetted = true;
}

engine::Routine UITweener::Time(float seconds, bool isIn) {
  isFading = true;
  OnTweenChanged.Invoke(TweenState::starting, isIn);
  co_await engine::Seconds(static_cast<double>(seconds));
  // Cleared before the events, so that a listener can start the next fade without forceFade.
  isFading = false;
  (isIn ? OnFadeInFinished : OnFadeOutFinished).Invoke();
  // Changes between the two events: listeners of the first still read the previous State, those of
  // OnTweenChanged the new one.
  _tweenerState = isIn ? TweenerState::In : TweenerState::Out;
  OnTweenChanged.Invoke(TweenState::finishing, isIn);
}

ENGINE_ENUM(UITweener::TweenerState, None, Out, In);

ENGINE_TYPE(UITweener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(OnFadeInFinished, OnFadeOutFinished, forceFade, rectTransform, fadeAtStart,
                fadeOnEnable, delayAtStart, startWithInValues, fadeDuration, enableAlpha, outAlpha,
                inAlpha, alphaCurve, enableScale, outScale, inScale, scaleCurve,
                enableAnchoredPosition, inAnchoredPosition, outAnchoredPosition,
                anchoredPositionCurve, enableSizeDelta, inSizeDelta, outSizeDelta, sizeDeltaCurve,
                enableRotation, inRotation, outRotation, rotationCurve);
  ENGINE_METHODS(FadeInDefault, FadeOutDefault, SetValues);
}

}  // namespace toolkit
