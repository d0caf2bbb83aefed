/*
 * Runs one pooled maid figure that visits the drops in the guest rooms and picks them up. OnStart
 * collects the rooms once, and CleanCoroutine asks FindDrop for the next drop, jumps there, waits
 * and picks it. StartExecution and StopExecution first end all routines, so at most one cleaning
 * loop moves the figure.
 */
#include "sim/staff/MaidSkill.h"

#include "engine/motion/Tween.h"
#include "inn/HotelController.h"
#include "sim/guests/Drop.h"
#include "sim/guests/RoomController.h"
#include "sim/queues/QueueSelector.h"
#include "sim/staff/Puff.h"
#include "toolkit/core/PoolManager.h"

namespace sim {

using engine::Seconds;
using engine::Tween;
using engine::Vec3;

ENGINE_TYPE(MaidSkill) {
  type.Base<SkillExecutor>();
  ENGINE_FIELDS(_maidPrefab, _puffParticlePrefab, _frequency);
}

namespace {

constexpr Vec3 kOutOfSight{100, 100, 0};

}  // namespace

void MaidSkill::OnStart() {
  auto* rooms = inn::HotelController::Instance()->Rooms<QueueSelector>();
  if (!rooms) return;
  for (IQueue* queue : rooms->Queues()) {
    auto* room = queue ? queue->GetSceneNode()->Get<RoomController>() : nullptr;
    if (room) _rooms.push_back(room);
  }
}

void MaidSkill::StartExecution() {
  if (!_maidInstance) {
    _maidInstance = toolkit::PoolManager::Instance()->GetRecycledObject("maid", _maidPrefab);
    _maidInstance->SetPosition(kOutOfSight);
  }
  StopAllRoutines();
  // Ends a flight left by StopExecution, which would go on moving the maid and switch her off when
  // it completes.
  Tween::KillAll(_maidInstance);
  StartRoutine(CleanCoroutine());
}

void MaidSkill::StopExecution() {
  StopAllRoutines();
  SendAway(true);
}

void MaidSkill::SendAway(bool hides) {
  if (!_maidInstance) return;
  Tween::KillAll(_maidInstance);
  Tween way =
      Tween::Move(_maidInstance, kOutOfSight, _frequency * 0.5f).SetEase(engine::Ease::InOutSine);
  // Between drops she only waits out of sight and stays active; she is switched off on arrival
  // when the skill stops.
  if (!hides) return;
  way.OnComplete(_maidInstance, [maid = _maidInstance] { maid->SetActive(false); });
}

Drop* MaidSkill::FindDrop() const {
  // Room order goes first: a coin in the first room is fetched before dirt in the second.
  for (RoomController* room : _rooms) {
    if (!room) continue;
    if (Drop* trash = room->GetTrash()) return trash;
    if (Drop* coin = room->GetCurrency()) return coin;
  }
  return nullptr;
}

void MaidSkill::Puff() {
  ShowPuff(_puffParticlePrefab, _maidInstance->Position().XY());
}

engine::Routine MaidSkill::CleanCoroutine() {
  _maidInstance->SetActive(true);
  bool isAway = _maidInstance->Position() == kOutOfSight;
  while (true) {
    engine::Ref<Drop> drop = FindDrop();
    if (!drop) {
      if (!isAway) SendAway(false);
      isAway = true;
      co_await Seconds(_frequency);
      continue;
    }
    Tween::KillAll(_maidInstance);
    Vec3 place = drop->Owner()->Position();
    // Must come before the move, since it compares with her old place: from x 100 to a drop at x 3
    // the scale is -1.
    _maidInstance->SetLocalScale({place.x > _maidInstance->Position().x ? 1.0f : -1.0f, 1, 1});
    if (!isAway) Puff();
    _maidInstance->SetActive(true);
    _maidInstance->SetPosition(place);
    isAway = false;
    co_await Seconds(_frequency);
    // The drop may be gone after the wait, so it is tested again.
    if (drop) drop->Pick();
    Puff();
    _maidInstance->SetActive(false);
  }
}

}  // namespace sim
