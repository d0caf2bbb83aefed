/*
 * Lets the hamsters and the tap hint respond to the game's signals. The coach switches between
 * running and cheering as a tap becomes due and passes, the hint appears once after being enabled,
 * and the guests hop and pass the hit on. The coach and the hint each keep a flag, so a signal
 * repeated from frame to frame acts only once.
 */
#include "house_activities/minigames/AerobicsPeople.h"

#include "engine/motion/Tween.h"
#include "inn/economy/GameSound.h"
#include "sim/visuals/HamsterController.h"

namespace house_activities {

ENGINE_TYPE(AerobicsCoachHolder) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_controller);
  ENGINE_METHODS(OnTargetHovered, OnTargetReleased);
}

void AerobicsCoachHolder::OnTargetHovered() {
  // Without this the sound and the animation would start again with each repeated signal.
  if (_isWhistling) return;
  _isWhistling = true;
  inn::PlaySfx("WhistleAerobics_SFX");
  _controller->Animator()->TransitionToRunning();
}

void AerobicsCoachHolder::OnTargetReleased() {
  if (!_isWhistling) return;
  _isWhistling = false;
  _controller->Animator()->TransitionToHappy();
}

ENGINE_TYPE(AerobicsFirstTapIndicator) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_tapIndicator);
  ENGINE_METHODS(OnHover);
}

void AerobicsFirstTapIndicator::OnEnable() {
  // A hint left over from the last play may be shrunk or still shrinking, so its tweens go before
  // the scale is set back.
  engine::Tween::KillAll(Owner());
  Owner()->SetLocalScale({1, 1, 1});
  _tapIndicator->SetActive(false);
  _isFirstTap = true;
}

void AerobicsFirstTapIndicator::OnHover() {
  if (!_isFirstTap) return;
  _isFirstTap = false;
  _tapIndicator->SetActive(true);
  // The hint stays for 0.5 seconds and shrinks for 0.2, so it is switched off after about 0.7.
  engine::Tween::Scale(Owner(), 0.001f, 0.2f)
      .SetEase(engine::Ease::InBack)
      .SetDelay(0.5f)
      .OnComplete(this, [this] { _tapIndicator->SetActive(false); });
}

ENGINE_TYPE(AerobicsGuestsController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(Accerted, _guests);
  ENGINE_METHODS(OnAccert);
}

void AerobicsGuestsController::OnAccert() {
  for (sim::HamsterController* guest : _guests) {
    guest->Animator()->TransitionToHappy();
    engine::SceneObject* object = guest->Owner();
    // The hop ends where the guest is now, so running tweens are dealt with before that position
    // is read.
    engine::Tween::KillAll(object, true);
    engine::Tween::LocalJump(object, object->LocalPosition(), 0.05f, 1, 0.12f);
  }
  Accerted.Invoke();
}

}  // namespace house_activities
