/*
 * Keeps two groups of scene objects, one for idle and one for cooling, in step with the cooldown
 * of a rushable, and counts down the time left in a label. Initialize and OnEnable both lead to
 * Follow, which subscribes to the cooldown and at once shows its present state through
 * OnStatusChanged. While it cools, a routine rewrites the label. A click opens the rushable's own
 * pop-up and hands the rushable on to it.
 */
#include "screens/timers/CooldownView.h"

#include "engine/ui/Label.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "screens/PopUps.h"
#include "screens/timers/RushCooldownView.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using State = inn::Cooldown::CooldownState;

ENGINE_TYPE(CooldownView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtTimer, _idleObjects, _coolingObjects);
  ENGINE_METHODS(OnCooldownClicked);
}

namespace {

constexpr double kTimeRefresh = 0.2;

void Show(const std::vector<engine::Ref<engine::SceneObject>>& group, bool visible) {
  for (engine::SceneObject* object : group) {
    if (object) object->SetActive(visible);
  }
}

}  // namespace

void CooldownView::Initialize(inn::IRushable* rushable) {
  _rushable = rushable;
  Follow();
}

void CooldownView::Follow() {
  // Drops the earlier subscription first, since Follow runs both on Initialize and on enabling and
  // would otherwise listen twice.
  EndListening();
  inn::Cooldown* cooldown = _rushable ? _rushable->Cooldown() : nullptr;
  if (!cooldown) return;
  cooldown->StatusChanged.Add(WhileEnabled(this), &CooldownView::OnStatusChanged);
  OnStatusChanged(cooldown);
}

void CooldownView::OnStatusChanged(inn::Cooldown* cooldown) {
  // A finished one waits for its owner to make it idle.
  if (cooldown->Status() == State::Finished) return;
  Show(_idleObjects, !cooldown->IsCooling());
  Show(_coolingObjects, cooldown->IsCooling());
  StopRoutine(_timer);
  // The old routine was stopped above, so two of them don't write to one label. If the view is off
  // now, OnEnable starts the countdown later through Follow.
  if (cooldown->IsCooling() && IsActiveAndEnabled()) _timer = StartRoutine(ShowTime(cooldown));
}

engine::Routine CooldownView::ShowTime(engine::Ref<inn::Cooldown> cooldown) {
  while (cooldown && cooldown->CurrentTimer() && !cooldown->CurrentTimer()->IsTimerCompleted()) {
    auto left = engine::TimeSpan::FromSeconds(cooldown->RemainingSeconds());
    _txtTimer->SetText(toolkit::Extensions::DisplayTime(left, "", "", "", ""));
    co_await engine::Seconds(kTimeRefresh);
  }
}

void CooldownView::OnCooldownClicked() {
  if (!_rushable) return;
  auto* popUp = PopUps::Present(_rushable->RushScreenName());
  auto* view = popUp ? popUp->GetInChildren<RushCooldownView>(true) : nullptr;
  if (view) view->Initialize(_rushable);
}

}  // namespace screens
