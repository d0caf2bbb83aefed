/*
 * Gives two explanations, each by switching on a flowchart object. `Begin` waits for the manager
 * that it will listen to, stops there if the key is already in the preferences, and otherwise
 * subscribes to a count or a balance. The listener starts the play once its conditions hold, and
 * `OnTutorialFinished` stores the key and destroys the owner, so that a later start stops in
 * `Begin`.
 */
#include "screens/tutorial/FeatureTutorials.h"

#include "engine/app/Platform.h"
#include "inn/HotelController.h"
#include "inn/economy/EconomyManager.h"
#include "screens/tutorial/BWTutorialControllerBase.h"
#include "sim/queues/QueueSelector.h"
#include "toolkit/records/StatisticsController.h"
#include "toolkit/screens/HighlightSystem.h"

namespace screens {

using inn::EconomyManager;
using toolkit::HighlightSystem;
using toolkit::StatisticsController;

static engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

// --- Fever --------------------------------------------------------------------------------------

void FeverTutorial::OnStart() {
  StartRoutine(Begin());
}

engine::Routine FeverTutorial::Begin() {
  if (!StatisticsController::IsInstanceAvailable()) {
    co_await engine::Until([] { return StatisticsController::IsInstanceAvailable(); });
  }
  if (Stored().Has(TutorialTicketKey)) co_return;
  // Hidden only after the key was checked: a player who has had the explanation keeps the
  // thermometer, others see it when the play starts.
  if (_thermometer) _thermometer->SetActive(false);
  StatisticsController::Instance()->SubscribeToStatistic(TakeOrdersKey, this,
                                                         &FeverTutorial::OnOrders);
  // Set last, so a count reported during the subscribing itself would not start the play.
  _initialized = true;
}

void FeverTutorial::OnOrders(const std::string&, double count) {
  if (!_initialized || count < _ordersTarget || !_flowchart || _flowchart->IsActive()) return;
  auto* rooms = inn::HotelController::Instance()->Rooms();
  // A refusal is not final, as the next count tries again. With the default of 3, a capacity of 2
  // is refused and 3 passes.
  if (!rooms || rooms->GetMaxCapacity() < _minHotelCapacity) return;
  _flowchart->SetActive(true);
  if (!_thermometer) return;
  _thermometer->SetActive(true);
  HighlightSystem::Instance()->AddToHighlight(_thermometer, HighlightSystem::HighlightType::Dark);
}

void FeverTutorial::OnTutorialFinished() {
  Stored().SetText(TutorialTicketKey, "Yes");
  HighlightSystem::Instance()->RemoveHighlight();
  engine::Destroy(Owner());
}

// --- Ad tickets ---------------------------------------------------------------------------------

void TicketsTutorial::OnStart() {
  StartRoutine(Begin());
}

engine::Routine TicketsTutorial::Begin() {
  if (!EconomyManager::IsInstanceAvailable()) {
    co_await engine::Until([] { return EconomyManager::IsInstanceAvailable(); });
  }
  if (Stored().Has(TutorialTicketKey)) co_return;
  EconomyManager::Instance()->AdTicketChanged.Add(this, &TicketsTutorial::OnTickets);
  _initialized = true;
}

void TicketsTutorial::OnTickets(double balance) {
  // The check for an active flowchart keeps further changes of the balance from registering the
  // tutorial again while it plays.
  if (!_initialized || balance < 1 || !_flowchart || _flowchart->IsActive()) return;
  _flowchart->SetActive(true);
  BWTutorialControllerBase::RegisterExternalTutorial(TutorialId);
}

void TicketsTutorial::OnTutorialFinished() {
  Stored().SetText(TutorialTicketKey, "Yes");
  // Closes what `OnTickets` registered under the same id.
  BWTutorialControllerBase::CompleteExternalTutorial(TutorialId);
  engine::Destroy(Owner());
}

ENGINE_TYPE(FeverTutorial) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_flowchart, _ordersTarget, _minHotelCapacity, _thermometer);
  ENGINE_METHODS(OnTutorialFinished);
}

ENGINE_TYPE(TicketsTutorial) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_flowchart);
  ENGINE_METHODS(OnTutorialFinished);
}

}  // namespace screens
