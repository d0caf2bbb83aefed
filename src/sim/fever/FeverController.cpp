/*
 * Runs a cycle of three states: listening until enough orders are taken, a fever with its own time
 * scale, and a cooldown that depends on how many fevers were counted. Each state sets up its timer
 * or subscription in Enter and ends it in Exit, while the context holds the saved values they
 * share. A rush message switches to the fever directly and records its price; that price shrinks
 * as the fever runs, so the part that passed unseen can be refunded after a restart or a pause.
 */
#include "sim/fever/FeverController.h"

#include <algorithm>
#include <cmath>

#include "engine/app/Platform.h"
#include "framework/save/SaveManager.h"
#include "inn/HotelController.h"
#include "inn/economy/RewardsManager.h"
#include "sim/queues/QueueSelector.h"
#include "toolkit/records/PlayerSessionInfo.h"
#include "toolkit/records/StatisticsController.h"
#include "toolkit/records/TimersController.h"

namespace sim {

using engine::DateTime;
using framework::SaveManager;
using inn::FeverMessages;
using inn::HotelController;
using toolkit::EventBus;
using toolkit::StatisticsController;
using toolkit::TimersController;

ENGINE_TYPE(FeverStateContext) {
  ENGINE_FIELDS(_currentDayVariable, _currentHordeVariable, _cooldownStartVariable, _feverDuration,
                _rushGemsVariable, _rushTicketsVariable, _initialGuestsTarget, _targetIncrement,
                _feverTimeScale, _cooldownDuration, _cooldownIncrement, _initialRushCost,
                _rushCostIncrement, _minHotelCapacity);
}

ENGINE_TYPE(FeverController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_context);
}

namespace {

constexpr const char* kOrders = "FeverTakeOrders";

DateTime UtcNow() {
  return engine::Platform::Current().clock->UtcNow();
}

// False as well when there is no hotel or it has no rooms object, so no fever starts from orders
// then.
bool HasRooms(int capacity) {
  auto* rooms =
      HotelController::IsInstanceAvailable() ? HotelController::Instance()->Rooms() : nullptr;
  return rooms && rooms->GetMaxCapacity() >= capacity;
}

// What is still to be had for a price when so much of the fever is left, from 1 to 0.
double Unused(double paid, double left) {
  // Rounds up in the player's favour: 10 paid with 0.55 left gives 6. The clamp turns a fever that
  // is over, with a negative share, into 0, and a share above 1 into the full price.
  return std::ceil(paid * std::clamp(left, 0.0, 1.0));
}

void CancelTimer(const char* id) {
  if (TimersController::IsInstanceAvailable()) TimersController::Instance()->CancelTimer(id);
}

}  // namespace

// --- Listening -----------------------------------------------------------------------------------

void FeverListeningState::Enter() {
  StateGeneric::Enter();
  auto* statistics = StatisticsController::Instance();
  // Every listening phase counts its orders from zero, so those taken during the fever or the
  // cooldown don't help towards the target.
  statistics->ResetStatistic(kOrders);
  statistics->SubscribeToStatistic(kOrders, While(_untilExit, this),
                                   &FeverListeningState::OnOrderTaken);
  EventBus::Instance().PublishEvent(this, FeverMessages::FeverListeningStarted{});
}

void FeverListeningState::OnOrderTaken(const std::string&, double count) {
  int target = _context->CurrentTarget();
  EventBus::Instance().PublishEvent(
      this, FeverMessages::FeverThermometerProgressUpdated{
                .Target = target, .CurrentProgress = static_cast<int>(count)});
  // If only the rooms are lacking, the count goes on past the target and each further order tries
  // again, which is why this doesn't ask for equality.
  if (count >= target && HasRooms(_context->MinHotelCapacity())) {
    _context->SetState(_context->Fever);
  }
}

void FeverListeningState::Exit() {
  _untilExit.End();
  StateGeneric::Exit();
  EventBus::Instance().PublishEvent(this, FeverMessages::FeverListeningFinished{});
}

// --- Fever ---------------------------------------------------------------------------------------

void FeverRunningState::Enter() {
  StateGeneric::Enter();
  // Comes before the cooldown, whose length uses this count, so even the first fever's cooldown
  // includes one increment. It also clears the price of any former rush.
  _context->CountFever();
  engine::Time::SetScale(_context->FeverTimeScale());
  auto duration = static_cast<float>(_context->FeverDuration());
  auto timer = TimersController::Instance()->AddTimer(FeverController::FeverTimer, duration);
  timer->Updated.Add(this, &FeverRunningState::OnTimerUpdated);
  timer->Completed.Add(this, &FeverRunningState::OnTimerCompleted);
  // Saved at once, as the moment in the future when the fever should end. After a restart it tells
  // both how much of the fever was left and whether the cooldown still runs.
  _context->SetCooldownStart(UtcNow().AddSeconds(static_cast<double>(duration)));
  EventBus::Instance().PublishEvent(this, FeverMessages::FeverStarted{});
}

void FeverRunningState::OnTimerUpdated(toolkit::Timer::UpdateArgs time) {
  _context->KeepRushPrice(time.Remaining() / time.durationInSeconds);
}

void FeverRunningState::OnTimerCompleted() {
  _context->KeepRushPrice(0);
  // Exit cancels the very timer that is calling here, so the change waits for the next frame. The
  // handle lets Exit drop the pending change if a rush switches the state first.
  _ending = _context->SetStateLater(_context->Cooldown);
}

void FeverRunningState::Exit() {
  _context->Runner->StopRoutine(_ending);
  CancelTimer(FeverController::FeverTimer);
  engine::Time::SetScale(1);
  StateGeneric::Exit();
  EventBus::Instance().PublishEvent(this, FeverMessages::FeverFinished{});
}

// --- Cooldown ------------------------------------------------------------------------------------

void FeverCooldownState::Enter() {
  StateGeneric::Enter();
  // A start that is used up or too far ahead is replaced by the present, which gives a full
  // cooldown; otherwise the saved one goes on where it stands.
  DateTime start = _context->IsCooldownExpired() ? UtcNow() : _context->CooldownStart();
  auto timer = TimersController::Instance()->AddTimer(FeverController::CooldownTimer, start,
                                                      _context->CurrentCooldownDuration());
  timer->Completed.Add(this, &FeverCooldownState::OnTimerCompleted);
  EventBus::Instance().PublishEvent(this, FeverMessages::CooldownStarted{});
}

void FeverCooldownState::OnTimerCompleted() {
  _ending = _context->SetStateLater(_context->Listening);
}

void FeverCooldownState::Exit() {
  _context->Runner->StopRoutine(_ending);
  StateGeneric::Exit();
  CancelTimer(FeverController::CooldownTimer);
  EventBus::Instance().PublishEvent(this, FeverMessages::CooldownFinished{});
}

// --- The machine ---------------------------------------------------------------------------------

void FeverStateContext::Initialize() {
  EventBus::Instance().SubscribeListener(While(_untilStop, this), &FeverStateContext::OnRushed);
  // Counts the day when it begins.
  int today = toolkit::PlayerSessionInfo::Instance()->CurrentDay();
  // A day lower than the saved one changes nothing, so going back in days doesn't reset the count.
  // The reset comes before the check of the cooldown below, which a new day can thereby shorten.
  if (SaveManager::GetPersistentVariable<int>(_currentDayVariable) < today) {
    SaveManager::SetPersistentVariable(_currentHordeVariable, 0);
    SaveManager::SetPersistentVariable(_currentDayVariable, today);
  }
  RefundMissedRush();
  if (IsCooldownExpired()) {
    SetState(Listening);
  } else {
    SetState(Cooldown);
  }
}

void FeverStateContext::Stop() {
  StateContext::Stop();
  _untilStop.End();
}

void FeverStateContext::OnRushed(toolkit::IEventPublisher*,
                                 const FeverMessages::FeverRushed& message) {
  // Has to come before the price is stored, because entering the fever calls CountFever, which
  // sets the price to zero.
  SetState(Fever);
  _paidGems = message.Gems;
  _paidTickets = message.Tickets;
  SaveManager::SetPersistentVariable(_rushGemsVariable, _paidGems);
  SaveManager::SetPersistentVariable(_rushTicketsVariable, _paidTickets);
}

// Lowers the saved prices to what the remaining share is worth, reckoned from the full price and
// not from the last saved value. With 10 paid, a share of 0.55 saves 6, and 0.52 still gives 6 and
// writes nothing.
void FeverStateContext::KeepRushPrice(double left) {
  auto keep = [left](const std::string& variable, double paid) {
    double back = Unused(paid, left);
    // Never more than before: what was given back would come again after the clock is set back.
    if (SaveManager::GetPersistentVariable<double>(variable) <= back) return;
    SaveManager::SetPersistentVariable(variable, back);
    if (back == 0) SaveManager::SaveThisFrame();  // or a kill would pay for what was used
  };
  keep(_rushGemsVariable, _paidGems);
  keep(_rushTicketsVariable, _paidTickets);
}

// A fever doesn't go on after a restart, and runs out in the background. Of one that was bought,
// the player gets back what passed unseen, however long ago that was.
void FeverStateContext::RefundMissedRush() {
  // The cooldown's start is the planned end of the fever, so 15 seconds before it, in a fever of
  // 60, the share is 0.25.
  double left = (CooldownStart() - UtcNow()).TotalSeconds() / _feverDuration;
  auto refund = [left](const std::string& variable, double paid, inn::CurrencyType currency) {
    double kept = Unused(paid, left);
    // The saved price stopped at what was left when the player last saw the fever. If that was 8
    // of 10 gems and a share of 0.25 remains now, 3 are kept and 5 go back. With nothing paid in
    // this run, the whole saved rest is returned.
    double back = SaveManager::GetPersistentVariable<double>(variable) - kept;
    if (back <= 0) return;
    // Lowered before the reward is claimed, so a second call finds nothing more to give back for
    // the same stretch.
    SaveManager::SetPersistentVariable(variable, kept);
    inn::RewardsManager::Instance()->ClaimReward(back, currency);
  };
  refund(_rushGemsVariable, _paidGems, inn::CurrencyType::HardCurrency);
  refund(_rushTicketsVariable, _paidTickets, inn::CurrencyType::AdTicket);
}

int FeverStateContext::Horde() const {
  return SaveManager::GetPersistentVariable<int>(_currentHordeVariable);
}

// Counts bought and earned fevers alike. Clearing both the paid and the saved prices keeps an
// earned fever from refunding the rest of an earlier rush.
void FeverStateContext::CountFever() {
  SaveManager::SetPersistentVariable(_currentHordeVariable, Horde() + 1);
  _paidGems = _paidTickets = 0;
  KeepRushPrice(0);
}

float FeverStateContext::CurrentCooldownDuration() const {
  // With a base of 300 seconds and an increment of 60, the cooldown after the third fever takes
  // 480.
  return _cooldownDuration + _cooldownIncrement * static_cast<float>(Horde());
}

DateTime FeverStateContext::CooldownStart() const {
  return SaveManager::GetPersistentVariable<DateTime>(_cooldownStartVariable);
}

void FeverStateContext::SetCooldownStart(DateTime utc) {
  SaveManager::SetPersistentVariable(_cooldownStartVariable, utc);
}

bool FeverStateContext::IsCooldownExpired() const {
  double passed = (UtcNow() - CooldownStart()).TotalSeconds();
  // It starts when the fever ends. If that is further away, the device's clock was set back.
  return passed >= static_cast<double>(CurrentCooldownDuration()) ||
         passed < -static_cast<double>(FeverDuration());
}

engine::RoutineHandle FeverStateContext::SetStateLater(toolkit::IState<FeverStateContext>& state) {
  // The lambda takes its references as parameters because the routine outlives the lambda object,
  // and captures would dangle after the first wait. The context and the state must still exist in
  // the next frame.
  return Runner->StartRoutine(
      [](FeverStateContext& context, toolkit::IState<FeverStateContext>& next) -> engine::Routine {
        co_await engine::NextFrame();
        context.SetState(next);
      }(*this, state));
}

void FeverController::OnStart() {
  // Set before Initialize, since the states start and stop their routines through it.
  _context.Runner = this;
  _context.Initialize();
  EventBus::Instance().SubscribeListener(this, &FeverController::OnCostRequested);
}

void FeverController::OnPause(bool paused) {
  // Returns the share of a bought fever that ran out in the background. Before OnStart there is no
  // current state, and nothing is done.
  if (!paused && _context.CurrentState()) _context.RefundMissedRush();
}

void FeverController::OnDestroy() {
  if (_context.CurrentState()) _context.Stop();
}

void FeverController::OnCostRequested(toolkit::IEventPublisher*,
                                      const FeverMessages::FeverRushCostRequested& request) {
  request.GenerateResponse(_context.CurrentRushCost());
}

}  // namespace sim
