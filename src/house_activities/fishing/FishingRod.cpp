/*
 * Plays one seat's fishing and keeps it in step with its slot. AttachGuest hangs the guest on the
 * pivot and the rod on the guest, then starts the animation. From there control alternates:
 * animation events call the manager, and the slot's status changes set the next trigger.
 * OnRevealCompleted claims the reward, lets the guest go and sets the flag that ends its turn.
 */
#include "house_activities/fishing/FishingRod.h"

#include <utility>

#include "engine/motion/Animator.h"
#include "engine/world/LineRenderer.h"
#include "house_activities/fishing/FishingManager.h"
#include "inn/catalog/FurnitureSkinData.h"
#include "sim/guests/NormalGuestHolder.h"
#include "toolkit/core/PoolManager.h"

namespace house_activities {
namespace {

constexpr float kPuffSeconds = 0.6f;
constexpr engine::Vec3 kOutOfSight{100, 100, 100};

}  // namespace

using engine::KeepPlace;
using Status = FishingSlot::FishingStatus;

ENGINE_TYPE(FishingRodController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_lineRenderer, _idleStart, _lureLineEnd, _lureContainer, _fishContainer);
}

void FishingRodController::Show(bool shown) {
  _lineRenderer->SetEnabled(shown);
  SetEnabled(shown);
  _lureContainer->SetActive(shown);
  // Switching on leaves the fish container as it was, so a new cast does not bring back the last
  // catch.
  if (!shown) _fishContainer->SetActive(false);
}

void FishingRodController::OnLateFrame() {
  engine::Vec3 start = _idleStart->Position();
  _lineRenderer->SetPoints({_lureLineEnd->Position(), start});
  engine::Vec3 up = start - _lureContainer->Position();
  // Angle that turns the lure's upper side towards the start of the line. Straight above gives 0
  // degrees; a start directly to the right, with up at (1, 0), gives -90.
  float turn = std::atan2(-up.x, up.y) * 180 / static_cast<float>(M_PI);
  _lureContainer->SetRotation(engine::Quat::Euler({0, 0, turn}));
}

ENGINE_TYPE(FishingRodInstance) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_slotIndex, _animator, _rod, _pivotPoint, _fishVisualContainer, _puff,
                _surprisedParticle);
  ENGINE_METHODS(FishingAnimationFinished, OnFishCaptured, OnRevealCompleted);
}

void FishingRodInstance::OnEnable() {
  _surprisedParticle->SetActive(false);
  PutRodAway();
  StartRoutine(WaitForManager());
}

engine::Routine FishingRodInstance::WaitForManager() {
  while (!FishingManager::IsInstanceAvailable()) co_await engine::NextFrame();
  _currentSlot = FishingManager::Instance()->GetSlot(_slotIndex);
  if (!_currentSlot) co_return;
  _currentSlot->StatusChanged.Add(WhileEnabled(this), &FishingRodInstance::OnStatusChanged);
  // The slot may have changed before this seat subscribed, so its present status is handled once
  // by hand.
  OnStatusChanged(_currentSlot);
}

void FishingRodInstance::PutRodAway() {
  _rod->Owner()->SetPosition(kOutOfSight);
  _rod->Show(false);
}

void FishingRodInstance::AttachGuest(sim::NormalGuestHolder* guest) {
  _surprisedParticle->SetActive(false);
  _fishingFinished = false;
  _pivotPoint->SetActive(true);
  _currentGuest = guest;
  // Read before the guest gets its new parent and moves to the pivot; OnRevealCompleted puts it
  // back there.
  _formerPlace = guest->Owner()->Position();
  guest->Owner()->SetParent(_pivotPoint, KeepPlace::Local);
  guest->Owner()->SetLocalPosition({});
  _rod->Owner()->SetParent(guest->Owner(), KeepPlace::Local);
  _rod->Owner()->SetLocalPosition({});
  _animator->Rebind();
  if (guest->Animator()) guest->Animator()->TransitionToFishing();
  _rod->Show(true);
  if (!_currentSlot) return;
  // An empty or waiting slot begins with the cast. A slot already hooked or loaded sends no
  // further change for that status, so the seat catches up through OnStatusChanged.
  if (_currentSlot->Status() == Status::Empty || _currentSlot->Status() == Status::Fishing) {
    _animator->SetTrigger("FishingStarted");
  } else {
    OnStatusChanged(_currentSlot);
  }
}

void FishingRodInstance::OnStatusChanged(FishingSlot* slot) {
  // A seat whose guest is still on its way goes on once it sits.
  if (!_currentGuest) return;
  if (slot->Status() == Status::Hooked) _animator->SetTrigger("Hooked");
  if (slot->Status() == Status::RewardLoaded) RevealReward();
}

void FishingRodInstance::FishingAnimationFinished() {
  if (!_currentGuest) return;
  FishingManager::Instance()->StartFishing(_slotIndex,
                                           _currentGuest->Guest()->UnlockData().SaveName());
}

void FishingRodInstance::RevealReward() {
  _animator->SetTrigger("RevealReward");
  const inn::RewardData* reward = _currentSlot->Reward();
  const inn::FurnitureSkinData* fish = reward ? reward->UnlockedFish() : nullptr;
  // A fish without sub-skins has no picture to load; the reveal still plays, and its end still
  // claims the reward.
  if (fish && !fish->SubSkins().empty()) {
    _fishVisualContainer->Owner()->SetActive(true);
    _fishVisualContainer->LoadVisuals(fish->SubSkins().front());
  }
}

void FishingRodInstance::OnFishCaptured() {
  _surprisedParticle->SetActive(true);
}

void FishingRodInstance::Puff(engine::SceneObject* place) {
  toolkit::PoolManager::Instance()->SpawnTemporalObject(place->Position().XY(), _puff->Name(),
                                                        _puff, kPuffSeconds);
}

void FishingRodInstance::OnRevealCompleted() {
  if (!_currentGuest) return;
  _surprisedParticle->SetActive(false);
  Puff(_rod->Owner());
  Puff(_fishVisualContainer->Owner());
  // Clearing the guest first makes a repeated animation event return at the top, so the reward is
  // claimed once for each guest.
  engine::Ref<sim::NormalGuestHolder> guest = std::exchange(_currentGuest, nullptr);
  if (guest->Animator()) guest->Animator()->TransitionToHappy();
  // Needs the rod's position at the seat, so it comes before PutRodAway.
  FishingManager::Instance()->ClaimFishingReward(_slotIndex, _rod->Owner()->Position().XY());
  // The rod moves up to the guest's parent before the guest is released; otherwise it would leave
  // the seat with the guest.
  _rod->Owner()->SetParent(guest->Owner()->Parent());
  guest->Owner()->SetParent(nullptr);
  _animator->Rebind();
  guest->Owner()->SetPosition({_formerPlace.x, _formerPlace.y, 0});
  _fishingFinished = true;
  PutRodAway();
}

}  // namespace house_activities
