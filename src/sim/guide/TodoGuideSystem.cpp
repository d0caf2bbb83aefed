/*
 * Walks the player through a list of tasks, one at a time. LoadNextTask takes the first unclaimed
 * one, resets its statistic and has Listen subscribe to what can finish it or make it affordable:
 * an item's unlocking, the currency or a count. The handlers turn these into the public events,
 * and ClaimTaskReward pays and moves on. Subscriptions are bound to _ofTask, which is ended before
 * the current task changes, so that no handler outlives its task.
 */
#include "sim/guide/TodoGuideSystem.h"

#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "sim/staff/WorkersController.h"
#include "toolkit/records/StatisticsController.h"

namespace sim {

using inn::CurrencyType;
using inn::EconomyManager;
using inn::HotelController;
using inn::PurchaseData;
using inn::TaskData;
using inn::UnlockData;
using TaskType = TaskData::TaskType;
using toolkit::StatisticsController;

namespace {
constexpr double kSecondsBeforeFirstTask = 1;

WorkersController* Workers() {
  return HotelController::Instance()->WorkersController();
}
bool HasStaff() {
  return Workers() && Workers()->GetUnlockedStaffCount() > 0;
}
// Staff is paid for like a purchase yet tracked by count, since RequiredUnlock has no item for it.
bool IsCounted(const TaskData* task) {
  return task->RequiresFixedAmount() || task->TaskRequired() == TaskType::RecruitStaff;
}
}  // namespace

TodoGuideSystem::TodoGuideSystem()
    : TaskUpdated([this]() -> std::optional<TaskData*> {
        if (TaskData* task = _currentTask) return task;
        return std::nullopt;
      }) {}

void TodoGuideSystem::InitializeSingleton() {
  SetAsPersistentSingleton();
  StartRoutine(Begin());
}

engine::Routine TodoGuideSystem::Begin() {
  co_await engine::Seconds(kSecondsBeforeFirstTask);
  LoadNextTask();
}

// --- The current task ---------------------------------------------------------------------------

std::string TodoGuideSystem::StatisticOf(const TaskData& task) {
  // Tasks of one type share this key, which is why LoadNextTask resets it: a task for 5 followed
  // by one for 10 takes 15 in all.
  return engine::EnumName(task.TaskRequired());
}

UnlockData* TodoGuideSystem::RequiredUnlock() const {
  switch (_currentTask->TaskRequired()) {
    case TaskType::BuyFurniture:
      return &_currentTask->RequiredSkin()->UnlockData();
    case TaskType::HireManager:
      return &_currentTask->RequiredManager()->UnlockData();
    case TaskType::BuyRecipe:
      return &_currentTask->RequiredRecipe()->UnlockData();
    case TaskType::BuyZone:
      return &_currentTask->RequiredZone()->UnlockData();
    default:
      return nullptr;
  }
}

PurchaseData TodoGuideSystem::Price() const {
  auto priceOf = [](const inn::IPurchaseable* item) { return item->PurchaseData(); };
  switch (_currentTask->TaskRequired()) {
    case TaskType::BuyFurniture:
      return priceOf(_currentTask->RequiredSkin());
    case TaskType::HireManager:
      return priceOf(_currentTask->RequiredManager());
    case TaskType::BuyRecipe:
      return priceOf(_currentTask->RequiredRecipe());
    case TaskType::BuyZone:
      return priceOf(_currentTask->RequiredZone());
    case TaskType::RecruitStaff:
      return {Workers() ? Workers()->StaffCost() : 0,
              priceOf(_currentTask->RequiredManager()).CurrencyType()};
    default:
      // A counting task has no price. Its amount stands in for one, so GetCurrentTaskTarget gives
      // 20 for a task of 20.
      return {_currentTask->RequiredAmount(), CurrencyType::SoftCurrency};
  }
}

bool TodoGuideSystem::IsCurrentTaskCompleted() const {
  if (!_currentTask) return false;
  if (const UnlockData* item = RequiredUnlock()) return item->IsUnlocked();
  // One member of staff is enough, even one hired before the task began, when the reset count is
  // still 0.
  if (_currentTask->TaskRequired() == TaskType::RecruitStaff && HasStaff()) return true;
  return StatisticsController::Instance()->GetStatisticValue(StatisticOf(*_currentTask)) >=
         _currentTask->RequiredAmount();
}

bool TodoGuideSystem::IsCurrentTaskAvailableToComplete() const {
  // A fixed amount is counted, not bought, so money never makes it available.
  if (!_currentTask || _currentTask->RequiresFixedAmount()) return false;
  PurchaseData price = Price();
  return EconomyManager::Instance()->HasEnoughCurrency(price.Price(), price.CurrencyType());
}

double TodoGuideSystem::GetCurrentTaskTarget() const {
  return _currentTask ? Price().Price() : 0;
}

double TodoGuideSystem::GetCurrentTaskProgress() const {
  if (!_currentTask) return 0;
  if (_currentTask->RequiresFixedAmount()) {
    return StatisticsController::Instance()->GetStatisticValue(StatisticOf(*_currentTask));
  }
  // Not capped at the price: a balance of 800 towards a price of 500 gives 800.
  return EconomyManager::Instance()->Balance(Price().CurrencyType());
}

CurrencyType TodoGuideSystem::GetCurrentTaskRequiredCurrency() const {
  return _currentTask ? Price().CurrencyType() : CurrencyType::SoftCurrency;
}

// --- From one task to the next ------------------------------------------------------------------

void TodoGuideSystem::ClaimTaskReward(float x, float y) {
  TaskData* task = _currentTask;
  if (!IsCurrentTaskCompleted()) return;
  // Must come before LoadNextTask, which would otherwise pick this same task again.
  task->Claim();
  inn::RewardsManager::Instance()->ClaimReward(task->RewardAmount(), task->RewardType(), {x, y});
  LoadNextTask();
}

void TodoGuideSystem::LoadNextTask() {
  _ofTask.End();
  _currentTask = nullptr;
  for (TaskData* task : _tasks) {
    if (!task || task->IsClaimed()) continue;
    _currentTask = task;
    break;
  }
  if (_currentTask) {
    // Done before Listen, so that an old count can't pass for progress on this task.
    StatisticsController::Instance()->ResetStatistic(StatisticOf(*_currentTask));
    Listen();
  }
  TaskUpdated.Invoke(_currentTask);
}

void TodoGuideSystem::Listen() {
  if (!_currentTask->RequiresFixedAmount()) {
    // Already bought: nothing is left to await, and LoadNextTask still announces the task.
    if (IsCurrentTaskCompleted()) return;
    if (UnlockData* awaited = RequiredUnlock()) {
      awaited->UnlockStateChanged.Add(While(_ofTask, this), &TodoGuideSystem::OnUnlockStateChanged);
    }
    EconomyManager::Instance()->CurrencyChanged.Add(While(_ofTask, this),
                                                    &TodoGuideSystem::OnCurrency);
    // Tells listeners how things stand now, without waiting for the balance to change. The
    // argument is unused.
    OnCurrency(0);
  }
  // Staff tasks get this far too: the currency above tells whether one can be afforded, the count
  // below whether one was recruited.
  if (!IsCounted(_currentTask)) return;
  StatisticsController::Instance()->SubscribeToStatistic(
      StatisticOf(*_currentTask), While(_ofTask, this), &TodoGuideSystem::OnStatistic);
}

void TodoGuideSystem::OnStatistic(const std::string& name, double value) {
  if (!_currentTask || name != StatisticOf(*_currentTask)) return;
  // Kept aside because a listener of the first event may claim the task, which replaces
  // _currentTask before the second event is sent.
  TaskData* task = _currentTask;
  bool isDone = value >= task->RequiredAmount();
  TaskCompletionAvailableChanged.Invoke(task, isDone);
  if (isDone) TaskCompleted.Invoke(task);
}

// Leaves the amount aside and asks anew for the balance in the price's own currency.
void TodoGuideSystem::OnCurrency(double) {
  TaskCompletionAvailableChanged.Invoke(_currentTask, IsCurrentTaskAvailableToComplete());
}

void TodoGuideSystem::OnUnlockStateChanged(UnlockData& item) {
  if (item.IsUnlocked()) TaskCompleted.Invoke(_currentTask);
}

ENGINE_TYPE(TodoGuideSystem) {
  TodoGuideSystem::Describe(type);
  ENGINE_FIELDS(_tasks);
}

}  // namespace sim
