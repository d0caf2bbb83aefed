#include "Caretaker.h"

#include "engine/core/Time.h"
#include "engine/platform/Rounding.h"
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
  Later(0, [this] { Invite(); });
  Later(0, [this] { CheckIn(); });
}

Caretaker::~Caretaker() {
  if (engine::GameRun::Exists())
    EventBus::Instance().UnsubscribeListener(this, &Caretaker::OnOrder);
}

void Caretaker::Later(double seconds, std::function<void()> action) {
  _tasks.push({Time::Now() + seconds, _taskCount++, std::move(action)});
}

void Caretaker::Work() {
  while (!isAway && !_tasks.empty() && _tasks.top().due <= Time::Now()) {
    auto action = _tasks.top().action;
    _tasks.pop();
    action();
  }
}

void Caretaker::Invite() {
  sim::ClientSpawnController* spawner = inn::HotelController::Instance()->Spawner();
  if (spawner->HasAvailableHousing() && spawner->CurrentQueueSize() < wantedQueue) {
    EventBus::Instance().PublishEvent(nullptr, inn::PromoteEvents::PromoteClicked());
  }
  Later(0.25, [this] { Invite(); });
}

void Caretaker::CheckIn() {
  if (_balloon && _balloon->IsActive()) {
    _reception->OnBalloonClicked();
    ++checkedIn;
  }
  Later(Reaction(), [this] { CheckIn(); });
}

void Caretaker::OnOrder(toolkit::IEventPublisher*, const inn::ServiceRequestCreated& message) {
  Later(Reaction(), [this, balloon = message.PendingService.Balloon,
                     guest = message.PendingService.ServiceRequested.Guest] {
    if (!balloon || !balloon->IsActive() || !guest) return;
    balloon->Get<screens::ServiceRequestView>()->OnRequestClicked();
    ++ordersTaken;
  });
}

void Caretaker::OnDropped(const std::string& type) {
  Later(1 + Reaction(), [this, type] { Collect(type); });
}

void Caretaker::Collect(const std::string& type) {
  const auto& lying = sim::DropsManager::Instance()->GetAllDrops(type);
  if (lying.empty()) return;
  lying.front()->Pick();
}
