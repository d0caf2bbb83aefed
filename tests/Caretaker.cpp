/*
 * Plays the inn through a queue of timed tasks, which Work runs as they fall due. Invite, CheckIn
 * and LandFish queue themselves again each time, while orders and drops come in as events and
 * queue a single task. A task returns whether it touched something, and a touch holds back the
 * next task for secondsBetweenTouches.
 */
#include "Caretaker.h"

#include "engine/core/Time.h"
#include "engine/platform/Rounding.h"
#include "house_activities/fishing/FishingManager.h"
#include "inn/HotelController.h"
#include "inn/messages/GameplayMessages.h"
#include "screens/ServiceRequestView.h"
#include "sim/guests/DropsManager.h"
#include "sim/queues/ClientSpawnController.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/ReceptionTurn.h"

using engine::Time;
using toolkit::EventBus;

Caretaker::Caretaker(uint32_t seed) : _random(seed) {
  EventBus::Instance().SubscribeListener(this, &Caretaker::OnOrder);
  sim::DropsManager::Instance()->DropDropped.Add(this, &Caretaker::OnDropped);
  sim::LocationQueue* queue = inn::HotelController::Instance()->Reception();
  _reception = queue->Get<sim::ReceptionTurnValidator>();
  _balloon = queue->Owner()->Find("CheckIn");
  Later(0, [this] { return Invite(); });
  Later(0, [this] { return CheckIn(); });
  Later(0, [this] { return LandFish(); });
}

Caretaker::~Caretaker() {
  // The caretaker may outlive the game run, and then the bus is left alone.
  if (engine::GameRun::Exists())
    EventBus::Instance().UnsubscribeListener(this, &Caretaker::OnOrder);
}

void Caretaker::Later(double seconds, std::function<bool()> action) {
  // The running number breaks ties: tasks due at the same moment run in the order in which they
  // were queued.
  _tasks.push({Time::Now() + seconds, _taskCount++, std::move(action)});
}

void Caretaker::Work() {
  while (!isAway && Time::Now() >= _readyAt && !_tasks.empty() && _tasks.top().due <= Time::Now()) {
    // Taken out before the call, because the action itself pushes new tasks into the queue.
    auto action = _tasks.top().action;
    _tasks.pop();
    if (action()) _readyAt = Time::Now() + secondsBetweenTouches;
  }
}

bool Caretaker::Invite() {
  sim::ClientSpawnController* spawner = inn::HotelController::Instance()->Spawner();
  bool invites = spawner->HasAvailableHousing() && spawner->CurrentQueueSize() < wantedQueue;
  if (invites) {
    EventBus::Instance().PublishEvent(nullptr, inn::PromoteEvents::PromoteClicked());
  }
  Later(0.25, [this] { return Invite(); });
  return invites;
}

bool Caretaker::CheckIn() {
  bool isAsked = _balloon && _balloon->IsActive();
  if (isAsked) {
    _reception->OnBalloonClicked();
    ++checkedIn;
  }
  Later(Reaction(), [this] { return CheckIn(); });
  return isAsked;
}

bool Caretaker::LandFish() {
  // Queued first, since the loop below returns at the first hooked slot. One fish is landed a
  // round, every 2.3 to 3.5 seconds.
  Later(2 + Reaction(), [this] { return LandFish(); });
  auto* pond = house_activities::FishingManager::Instance();
  for (const auto& slot : pond->Slots()) {
    if (slot->Status() != house_activities::FishingSlot::FishingStatus::Hooked) continue;
    pond->PrepareReward(slot->Id());
    return true;
  }
  return false;
}

void Caretaker::OnOrder(toolkit::IEventPublisher*, const inn::ServiceRequestCreated& message) {
  Later(Reaction(), [this, balloon = message.PendingService.Balloon,
                     guest = message.PendingService.ServiceRequested.Guest] {
    // The request may have ended during the reaction time; that counts as no touch and no order.
    if (!balloon || !balloon->IsActive() || !guest) return false;
    balloon->Get<screens::ServiceRequestView>()->OnRequestClicked();
    ++ordersTaken;
    return true;
  });
}

void Caretaker::OnDropped(const std::string& type) {
  Later(1 + Reaction(), [this, type] { return Collect(type); });
}

bool Caretaker::Collect(const std::string& type) {
  // Each drop queues its own Collect, which takes the first one lying there, not necessarily the
  // one that was announced.
  const auto& lying = sim::DropsManager::Instance()->GetAllDrops(type);
  if (lying.empty()) return false;
  lying.front()->Pick();
  return true;
}
