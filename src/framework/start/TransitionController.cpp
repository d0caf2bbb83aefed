/*
 * Covers and uncovers the screen through a material whose "_Threshold" runs between 0 and 1.
 * FadeIn and FadeOut replace a running fade by a new routine, which switches the event system off,
 * moves the threshold frame by frame, then raises the matching event and calls the callback.
 * OnCreate has to come first, as it fetches the material that the setters write to. ReturnInput
 * ends the hold on the input, after a fade or when the component is disabled.
 */
#include "framework/start/TransitionController.h"

#include <algorithm>

#include "engine/app/Input.h"
#include "engine/core/GameRun.h"
#include "engine/ui/Pointer.h"
#include "engine/world/ScreenWipe.h"

namespace framework {

ENGINE_TYPE(TransitionController) {
  type.Base<engine::Component>();
  type.Field("textureToStartWith", &TransitionController::_transitionTexture);
  type.Field("patternTexture", &TransitionController::_patternTexture);
  type.Field("pingPong", &TransitionController::_pingPong);
  type.Field("fadeBorder", &TransitionController::_fadeBorder);
  type.Field("transitionColor", &TransitionController::_transitionColor);
  type.Field("useColor", &TransitionController::_useColor);
}

void TransitionController::OnCreate() {
  auto* wipe = Get<engine::ScreenWipe>();
  if (!wipe) wipe = Owner()->Add<engine::ScreenWipe>();
  _material = wipe->Cover();
  SetFadeValue(0);
  _material->SetFloat("_Cutoff", 0);
  // The fields already hold the authored values; passing them through their setters brings them
  // into the material.
  SetTransitionTexture(_transitionTexture);
  SetPatternTexture(_patternTexture);
  SetFadeBorder(_fadeBorder);
  SetTransitionColor(_transitionColor);
  SetUseColor(_useColor);
  // Shapes keep theirs on every screen.
  float aspect =
      static_cast<float>(engine::Screen::Width()) / static_cast<float>(engine::Screen::Height());
  // At 1920 by 1080 and a vertical scale of 1 the horizontal one becomes 1.78. The screen is
  // measured only here, at creation.
  for (const char* texture : {"_TranTex", "_PatternTex"}) {
    float vertical = _material->GetTextureScale(texture).y;
    _material->SetTextureScale(texture, {aspect * vertical, vertical});
  }
}

void TransitionController::OnDisable() {
  // A fade cut short by disabling may not reach its own call, which would leave the input off.
  ReturnInput();
}

void TransitionController::SetFadeValue(float value) {
  _fadeValue = value;
  _material->SetFloat("_Threshold", value);
}

void TransitionController::SetFadeMaterial(std::shared_ptr<engine::Material> material) {
  _material = std::move(material);
  Get<engine::ScreenWipe>()->SetCover(_material);
  // Of the present state only the fade value is carried over to the new material; textures, border
  // and colours are not set again.
  SetFadeValue(_fadeValue);
}
void TransitionController::SetTransitionTexture(engine::Sprite* texture) {
  _transitionTexture = texture;
  _material->SetTexture("_TranTex", texture ? texture->Frame() : engine::SpriteFrame());
}
void TransitionController::SetPatternTexture(engine::Sprite* texture) {
  _patternTexture = texture;
  _material->SetTexture("_PatternTex", texture ? texture->Frame() : engine::SpriteFrame());
}
void TransitionController::SetFadeBorder(float border) {
  _fadeBorder = border;
  _material->SetFloat("_FadeBorder", border);
}
void TransitionController::SetNegative(bool negative) {
  _material->SetFloat("_Negative", negative ? 1.0f : 0.0f);
}
void TransitionController::SetTransitionColor(engine::Color color) {
  _transitionColor = color;
  _material->SetColor("_Color", color);
}
void TransitionController::SetUseColor(bool use) {
  _useColor = use;
  _material->SetFloat("_UseColor", use ? 1.0f : 0.0f);
}

void TransitionController::FadeIn(float seconds, std::function<void()> finished) {
  Start(true, seconds, std::move(finished));
}
void TransitionController::FadeOut(float seconds, std::function<void()> finished) {
  Start(false, seconds, std::move(finished));
}
void TransitionController::ForceTransition() {
  // Covered at once, with no event, callback or hold on the input.
  SetFadeValue(1);
}

void TransitionController::Start(bool covers, float seconds, std::function<void()> finished) {
  // The callback of a fade stopped midway is not called.
  StopRoutine(_fadeCoroutine);
  _fadeCoroutine = StartRoutine(Fade(covers, seconds, std::move(finished)));
}

engine::Routine TransitionController::Fade(bool covers, float seconds,
                                           std::function<void()> finished) {
  co_await engine::EndOfFrame();
  // Remembered across fades, so the object switched off is also the one switched on again.
  if (!_eventSystem) {
    if (auto* system = engine::EventSystem::Current()) _eventSystem = system->Owner();
  }
  if (_eventSystem) _eventSystem->SetActive(false);
  _holdsInput = true;
  // With `_pingPong` both directions share one setting; otherwise covering is negative and
  // uncovering is not.
  if (!_pingPong) SetNegative(covers);

  float progress = covers ? 0.0f : 1.0f;
  // A screen already in the wanted state skips the loop, yet event and callback still follow. At
  // 0.5 seconds and a delta of 0.1 a step is 0.2, about five frames; a duration of 0 takes a
  // single step.
  while (covers ? _fadeValue < 1 : _fadeValue > 0) {
    float step = seconds > 0 ? static_cast<float>(engine::Time::Delta()) / seconds : 1;
    progress += covers ? step : -step;
    SetFadeValue(std::clamp(progress, 0.0f, 1.0f));
    co_await engine::NextFrame();
  }
  (covers ? EndFadeIn : EndFadeOut).Invoke();
  if (finished) finished();
  // The input stays off for one more frame, so a fade started by the callback can take over before
  // it is given back.
  co_await engine::NextFrame();
  ReturnInput();
}

void TransitionController::ReturnInput() {
  // Without a fade of its own this component neither wakes nor destroys an event system.
  if (!_holdsInput) return;
  _holdsInput = false;
  if (!_eventSystem) return;
  _eventSystem->SetActive(true);
  // A newly loaded scene brings another one.
  for (auto* system : engine::FindAll<engine::EventSystem>()) {
    if (system->Owner() != _eventSystem) engine::Destroy(system->Owner());
  }
}

}  // namespace framework
