/*
 * Fades one canvas group between clear and opaque in a routine; a new fade first stops the routine
 * of the one before, and the group's object is switched off only after a fade to 0.
 */
#include "toolkit/screens/Fader.h"

#include "engine/motion/Tween.h"

namespace toolkit {

void Fader::FadeOut() {
  Start(0, 1, 0.5f);
}

void Fader::FadeIn() {
  Start(1, 0, 0.7f);
}

void Fader::Start(float from, float to, float seconds) {
  // An older fade must not hide the cover of this one.
  StopRoutine(_fade);
  _fade = StartRoutine(Fade(from, to, seconds));
}

engine::Routine Fader::Fade(float from, float to, float seconds) {
  if (!_canvasGroup) co_return;
  _canvasGroup->Owner()->SetActive(true);
  _canvasGroup->alpha = from;
  engine::Tween::KillAll(_canvasGroup);
  engine::Tween::Fade(_canvasGroup, to, seconds);
  co_await engine::Seconds(static_cast<double>(seconds));
  // The group may have gone during the wait, so it is tested again.
  if (to == 0 && _canvasGroup) _canvasGroup->Owner()->SetActive(false);
}

ENGINE_TYPE(Fader) {
  Fader::Describe(type);
  ENGINE_FIELDS(_canvasGroup);
  ENGINE_METHODS(FadeOut, FadeIn);
}

}  // namespace toolkit
