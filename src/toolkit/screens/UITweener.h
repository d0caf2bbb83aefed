#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/motion/Curve.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/RectTransform.h"

namespace toolkit {

// Brings an interface element in and out: its alpha, scale, place, size and rotation, each switched
// on by itself and shaped by a curve. A channel without a curve moves evenly.
class UITweener : public engine::Component {
 public:
  enum class TweenerState { None, Out, In };
  enum class TweenState { starting, finishing };
  static constexpr float kDefault = -1;

  // A fade asked for during another is dropped, unless `forceFade` is set.
  void FadeIn(float duration, float delay);
  void FadeIn(float duration) { FadeIn(duration, delayAtStart); }
  void FadeInDefault() { FadeIn(kDefault, kDefault); }
  void FadeOut(float duration, float delay, bool useOriginalDelay);
  void FadeOut(float duration) { FadeOut(duration, delayAtStart, true); }
  // Without a delay.
  void FadeOutDefault() { FadeOut(kDefault, kDefault, false); }
  // At once; does nothing after the first fade.
  void SetValues(bool isIn);

  // Take the element's present state as what it is in, or out: all but its rotation, or one
  // channel.
  void SetTweenValues(bool isIn);
  void SetAlphaValues(bool isIn);
  void SetScaleValues(bool isIn);
  void SetAnchoredPosition(bool isIn);
  void SetSizeDelta(bool isIn);
  void SetRotationValues(bool isIn);

  bool IsFading() const { return isFading; }
  bool ForceFade() const { return forceFade; }
  // The way of the last fade that ran to its end.
  TweenerState State() const { return _tweenerState; }
  float TotalDuration() const { return fadeDuration + delayAtStart; }

  void OnCreate() override { LoadElements(); }
  void OnEnable() override;
  void OnStart() override;
  void OnDisable() override { isFading = false; }

  engine::BoundEvent<> OnFadeInFinished, OnFadeOutFinished;
  engine::Event<TweenState, bool> OnTweenChanged;  // true: a fade-in

 private:
  ENGINE_DESCRIBED(UITweener);
  void LoadElements();
  void PutAt(bool isIn);
  void Fade(bool isIn, float duration, float delay);
  engine::Routine Time(float seconds, bool isIn);

  bool isFading = false;
  bool forceFade = false;
  TweenerState _tweenerState = TweenerState::None;
  engine::Ref<engine::CanvasGroup> canvasGroup;
  engine::Ref<engine::RectTransform> rectTransform;
  bool fadeAtStart = false, fadeOnEnable = false;
  float delayAtStart = 0;
  bool startWithInValues = true;
  float fadeDuration = 0.4f;

  bool enableAlpha = false;
  float outAlpha = 0, inAlpha = 1;
  engine::Curve alphaCurve;
  bool enableScale = false;
  engine::Vec2 outScale, inScale{1, 1};
  engine::Curve scaleCurve;
  bool enableAnchoredPosition = false;
  engine::Vec2 inAnchoredPosition, outAnchoredPosition;
  engine::Curve anchoredPositionCurve;
  bool enableSizeDelta = false;
  engine::Vec2 inSizeDelta, outSizeDelta;
  engine::Curve sizeDeltaCurve;
  bool enableRotation = false;
  engine::Vec3 inRotation, outRotation;  // degrees
  engine::Curve rotationCurve;

  bool fadeWasSetted = false;
};

}  // namespace toolkit
