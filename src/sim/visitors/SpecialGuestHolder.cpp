/*
 * Runs one visit from Initialize until the object is disabled. It counts taps, keeps the time
 * limit and passes each tap on to the actions component, which decides what the visitor does. Taps
 * and time can both end in Leave, but _isNegotiating holds them back.
 */
#include "sim/visitors/SpecialGuestHolder.h"

#include "engine/world/SpriteRenderer.h"
#include "inn/economy/GameSound.h"
#include "sim/staff/Puff.h"
#include "sim/visitors/SpecialGuestActions.h"

namespace sim {

using engine::Tween;

ENGINE_TYPE(SpecialGuestHolder) {
  type.Base<GuestHolder>();
  ENGINE_FIELDS(Left, HealthUpdated, _bigPuffParticlePrefab, _tintOnTap, _tintColor, _tapSfxName);
  ENGINE_METHODS(Leave);
}

inn::SpecialGuestData* SpecialGuestHolder::Special() const {
  return dynamic_cast<inn::SpecialGuestData*>(Guest());
}

void SpecialGuestHolder::Initialize(inn::CharacterData* guest) {
  _timeExceeded = _isNegotiating = false;
  _currentHits = 0;
  _isVisiting = true;
  GuestHolder::Initialize(guest);
  HealthUpdated.Invoke(CurrentHealth());
  StartRoutine(LimitTime());
  _actions = Get<SpecialGuestActions>();
  if (_actions) _actions->PreInitialize(this);
}

float SpecialGuestHolder::CurrentHealth() const {
  auto* data = Special();
  // Zero hits would divide by zero, so health stays at 1. With 4 hits to leave, one tap gives
  // 0.75.
  if (!data || data->HitsToLeave() == 0) return 1;
  return 1 - static_cast<float>(_currentHits) / static_cast<float>(data->HitsToLeave());
}

engine::Routine SpecialGuestHolder::LimitTime() {
  co_await engine::Seconds(static_cast<double>(Special()->ActiveDuration()));
  // Set before the wait, so IsStaying turns false at once even while a negotiation delays the
  // leaving.
  _timeExceeded = true;
  while (_isNegotiating) co_await engine::NextFrame();
  if (Special()->AutoRepel()) Leave();
}

void SpecialGuestHolder::Hit() {
  if (!_isVisiting) return;
  ++_currentHits;
  if (_tintOnTap) Flash();
  _hitReceived.Invoke();
  inn::PlaySfx(_tapSfxName);
  // Read after the hit event, because a listener may start negotiating on this very tap and must
  // then keep the visitor here.
  bool isDriven = Special()->RepelWhenHitsLimitExceeded() && !_isNegotiating;
  if (isDriven && _currentHits >= Special()->HitsToLeave()) OnRepelled();
}

void SpecialGuestHolder::Flash() {
  auto* sprite = Animator() ? Animator()->SpriteRenderer() : nullptr;
  if (!sprite) return;
  // A quick second tap stops the running flash and starts again from white, so no half-way tint
  // remains. Two loops of 0.15 s go to the tint and back.
  Tween::KillAll(sprite);
  sprite->SetTint({1, 1, 1, 1});
  Tween::Recolor(sprite, _tintColor, 0.15f)
      .SetEase(engine::Ease::InOutSine)
      .SetLoops(2, engine::LoopType::Yoyo);
}

void SpecialGuestHolder::OnRepelled() {
  Leave();
  if (_actions) _actions->OnRepelled();
}

void SpecialGuestHolder::Leave() {
  if (!_isVisiting) return;
  ShowPuff(_bigPuffParticlePrefab, Owner()->Position().XY());
  Owner()->SetActive(false);
}

void SpecialGuestHolder::OnDisable() {
  GuestHolder::OnDisable();
  // Raised here and not in Leave, so being disabled in another way also ends the visit. The flag
  // is cleared before the listeners run, which keeps it to one call for each visit.
  if (std::exchange(_isVisiting, false)) Left.Invoke();
}

}  // namespace sim
