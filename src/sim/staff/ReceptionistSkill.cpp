/*
 * Brings room service to waiting guests. Requests come in two ways, through the StaffRequested
 * event and through the AcceptOrders loop, and both end in AttendGuest. That takes a free member
 * from WorkersController and starts StaffWorking, or falls back to the cook. Stopping the skill
 * ends only the loop; visits under way go on, and events are still answered.
 */
#include "sim/staff/ReceptionistSkill.h"

#include <algorithm>

#include "inn/HotelController.h"
#include "sim/guests/FoodServiceController.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/QueueSelector.h"
#include "sim/staff/Puff.h"
#include "sim/staff/WorkersController.h"
#include "toolkit/core/PoolManager.h"

namespace sim {

using engine::Seconds;
using engine::Vec2;
using engine::Vec3;
using inn::HotelController;
using toolkit::EventBus;

ENGINE_TYPE(ReceptionistSkill) {
  type.Base<SkillExecutor>();
  ENGINE_FIELDS(_puffParticlePrefab, _cookPrefab);
}

namespace {

constexpr double kVisitSeconds = 2.2;
constexpr double kRestSeconds = 1;
constexpr double kOrderSeconds = 0.2;

WorkersController* Workers() {
  return HotelController::Instance()->WorkersController<WorkersController>();
}

inn::RecipeData* ChooseFood() {
  auto* service = HotelController::Instance()->FoodServiceController<FoodServiceController>();
  return service ? service->GetRoomServiceFood() : nullptr;
}

// Where whoever serves the guest stands: before its face.
int SideOf(const NormalGuestHolder& guest) {
  return guest.CurrentDirection() <= 0 ? -1 : 1;
}

// A guest at x 4 with direction 1 is served from x 5; with direction 0 or -1 from x 3.
Vec2 SpotBeside(const NormalGuestHolder& guest) {
  return guest.Owner()->Position().XY() + Vec2{static_cast<float>(SideOf(guest)), 0};
}

// The visitor looks against the side it stands on, and so towards the guest. In a room that
// overrides sorting it takes over the room's layer and order. The look must carry a
// HamsterController.
void TurnTo(const NormalGuestHolder& guest, engine::SceneObject* look) {
  auto* hamster = look->Get<HamsterController>();
  hamster->SetDirection(-SideOf(guest));
  Area* room = guest.Navigation()->CurrentArea();
  if (room && room->OverrideSortingLayer()) {
    hamster->SetSorting(room->Layer(), room->SortingOrder());
  }
}

bool IsWaiting(const NormalGuestHolder* guest) {
  return guest && guest->ServiceStatus() == NormalGuestHolder::Status::WaitingService;
}

}  // namespace

void ReceptionistSkill::OnStart() {
  EventBus::Instance().SubscribeListener(this, &ReceptionistSkill::OnStaffRequested);
  auto* rooms = HotelController::Instance()->Rooms<QueueSelector>();
  if (!rooms) return;
  for (IQueue* room : rooms->Queues()) {
    if (!room) continue;
    for (LocationQueue* queue : room->GetQueues()) _roomQueues.push_back(queue);
  }
}

void ReceptionistSkill::OnStaffRequested(toolkit::IEventPublisher*,
                                         const inn::StaffRequested& message) {
  AttendGuest(message.Guest);
}

bool ReceptionistSkill::AttendGuest(NormalGuestHolder* guest) {
  bool isAttended = std::any_of(_attendedGuests.begin(), _attendedGuests.end(),
                                [&](NormalGuestHolder* other) { return other == guest; });
  if (!IsWaiting(guest) || isAttended) return false;
  if (inn::CharacterData* staff = Workers()->PutStaffToWork()) {
    // Keeps a second request from sending another member to the same guest. It is entered before
    // the routine starts, because StaffWorking removes it again once the food is handed over.
    _attendedGuests.push_back(guest);
    StartRoutine(StaffWorking(staff, guest));
  } else {
    if (_cookPrefab) StartRoutine(CookVisiting(guest));
    // The guest gets the food at once, without waiting for the cook's visit to end; the null
    // stands for no staff member.
    guest->FulfillRoomServiceRequest(nullptr, ChooseFood());
  }
  return true;
}

engine::Routine ReceptionistSkill::CookVisiting(engine::Ref<NormalGuestHolder> guest) {
  // Worked out once, so the closing puff appears where the cook stood even if the guest has moved
  // or turned.
  const Vec2 spot = SpotBeside(*guest);
  ShowPuff(_puffParticlePrefab, spot);
  toolkit::PoolManager::Instance()->SpawnTemporalObject(
      spot, _cookPrefab->Name(), _cookPrefab, static_cast<float>(kVisitSeconds),
      [&guest](engine::SceneObject* cook) { TurnTo(*guest, cook); });
  co_await Seconds(kVisitSeconds);
  ShowPuff(_puffParticlePrefab, spot);
}

engine::Routine ReceptionistSkill::StaffWorking(engine::Ref<inn::CharacterData> staff,
                                                engine::Ref<NormalGuestHolder> guest) {
  const Vec2 spot = SpotBeside(*guest);
  ShowPuff(_puffParticlePrefab, spot);
  VisualContainer* visuals = Workers()->GetStaffVisuals(staff);
  visuals->Owner()->SetPosition(Vec3(spot));
  if (engine::SceneObject* look = visuals->CurrentVisuals()) TurnTo(*guest, look);
  guest->FulfillRoomServiceRequest(staff, ChooseFood());
  std::erase_if(_attendedGuests, [&](NormalGuestHolder* other) { return other == guest.Get(); });

  co_await Seconds(kVisitSeconds);
  ShowPuff(_puffParticlePrefab, spot);
  Workers()->HideStaffVisuals(staff);
  staff->UpgradeData().SetCurrentProgress(staff->UpgradeData().CurrentProgress() + 1);
  // The member stays taken during the rest too, so it is free again about 3.2 seconds after the
  // visit began.
  co_await Seconds(kRestSeconds);
  Workers()->PutStaffToRest(staff);
}

void ReceptionistSkill::StartExecution() {
  // Stops the loop alone. StopAllRoutines would also cut off StaffWorking, and its member would
  // never reach PutStaffToRest.
  StopRoutine(_acceptOrdersCoroutine);
  _acceptOrdersCoroutine = StartRoutine(AcceptOrders());
}

void ReceptionistSkill::StopExecution() {
  StopRoutine(_acceptOrdersCoroutine);
}

engine::Routine ReceptionistSkill::AcceptOrders() {
  while (true) {
    for (size_t i = 0; i < _roomQueues.size(); ++i) {
      NavigationControllerBase* first = _roomQueues[i] ? _roomQueues[i]->GetFirstSpot() : nullptr;
      // Only the guest at the first spot of each queue is asked. With three guests waiting, a
      // round takes three pauses of 0.2 seconds and the one below, 0.8 in all.
      if (first && AttendGuest(first->Get<NormalGuestHolder>())) co_await Seconds(kOrderSeconds);
    }
    // Needed even when nobody waits: without it the loop would never give control back.
    co_await Seconds(kOrderSeconds);
  }
}

}  // namespace sim
