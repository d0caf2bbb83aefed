/*
 * Lets tweens move interface components. Each constant pairs a getter and a setter for one value
 * of one component type, and the functions below hand it to Tween::Property with the target and
 * the end value. From there on these tweens are like those of scene objects and take the same
 * settings.
 */
#include "engine/motion/AnimatedProperty.h"
#include "engine/motion/Tween.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Slider.h"

namespace engine {

// These constants must stay at namespace scope: a running tween keeps the property's address, not
// a copy.
const AnimatedProperty kAnchoredPosition =
    MakeProperty<RectTransform, Vec2, [](const RectTransform& r) { return r.AnchoredPosition(); },
                 [](RectTransform& r, Vec2 v) { r.SetAnchoredPosition(v); }>("anchoredPosition");
const AnimatedProperty kSizeDelta =
    MakeProperty<RectTransform, Vec2, [](const RectTransform& r) { return r.SizeDelta(); },
                 [](RectTransform& r, Vec2 v) { r.SetSizeDelta(v); }>("size");
const AnimatedProperty kGroupAlpha =
    MakeProperty<CanvasGroup, float, [](const CanvasGroup& g) { return g.alpha; },
                 [](CanvasGroup& g, float v) { g.alpha = v; }>("alpha");
const AnimatedProperty kGraphicColor =
    MakeProperty<Graphic, Color, [](const Graphic& g) { return g.color; },
                 [](Graphic& g, Color c) { g.color = c; }>("color");
// Writes the alpha channel alone, so a fade leaves red, green and blue to others. A Recolor on the
// same graphic writes alpha as well.
const AnimatedProperty kGraphicAlpha =
    MakeProperty<Graphic, float, [](const Graphic& g) { return g.color.a; },
                 [](Graphic& g, float v) { g.color.a = v; }>("alpha");
// Eases that overshoot can pass 1 on the way; the clamp turns 1.1 into 1.
const AnimatedProperty kFillAmount =
    MakeProperty<Picture, float, [](const Picture& p) { return p.fillAmount; },
                 [](Picture& p, float v) { p.fillAmount = Clamp01(v); }>("fill");
const AnimatedProperty kSliderValue =
    MakeProperty<Slider, float, [](const Slider& s) { return s.Value(); },
                 [](Slider& s, float v) { s.SetValue(v); }>("value");

// `&to.x` stands for the vector's floats in a row. Property copies them before it returns, so the
// address of a parameter is enough.
Tween Tween::MoveAnchored(RectTransform* target, Vec2 to, float duration) {
  return Property(kAnchoredPosition, target, &to.x, duration);
}
Tween Tween::Resize(RectTransform* target, Vec2 sizeDelta, float duration) {
  return Property(kSizeDelta, target, &sizeDelta.x, duration);
}
Tween Tween::Fade(CanvasGroup* target, float alpha, float duration) {
  return Property(kGroupAlpha, target, &alpha, duration);
}
// Same name as the fade of a group, but it changes this one graphic's colour instead of the
// group's alpha.
Tween Tween::Fade(Graphic* target, float alpha, float duration) {
  return Property(kGraphicAlpha, target, &alpha, duration);
}
Tween Tween::Recolor(Graphic* target, Color to, float duration) {
  return Property(kGraphicColor, target, &to.r, duration);
}
Tween Tween::Fill(Picture* target, float to, float duration) {
  return Property(kFillAmount, target, &to, duration);
}
Tween Tween::Slide(Slider* target, float to, float duration) {
  return Property(kSliderValue, target, &to, duration);
}

}  // namespace engine
