#pragma once

#include <string>
#include <vector>

#include "inn/ValueEvent.h"
#include "inn/economy/CurrencyType.h"
#include "inn/records/PurchaseData.h"
#include "inn/records/TaskData.h"
#include "toolkit/core/StageSingleton.h"

namespace inn {
class UnlockData;
}

namespace sim {

// Gives the player one task at a time, in the order of its list: the first one that isn't claimed.
// What a counting task has counted is forgotten when the game closes.
class TodoGuideSystem : public toolkit::StageSingleton<TodoGuideSystem> {
 public:
  // The task's state changed for good; a finished counting task tells it at every further count.
  engine::Event<inn::TaskData*> TaskCompleted;
  // With whether the player can buy now what the task asks for.
  engine::Event<inn::TaskData*, bool> TaskCompletionAvailableChanged;

  // With the new task, or none once all are claimed.
  inn::ValueEvent<inn::TaskData*> TaskUpdated;

  TodoGuideSystem();

  inn::TaskData* CurrentTask() const { return _currentTask; }
  // These are about the current task; without one there is nothing to do or to pay.
  bool IsCurrentTaskCompleted() const;
  bool IsCurrentTaskAvailableToComplete() const;
  double GetCurrentTaskTarget() const;
  double GetCurrentTaskProgress() const;
  inn::CurrencyType GetCurrentTaskRequiredCurrency() const;

  // Pays the reward from that point of the world, once, and loads the next task.
  void ClaimTaskReward(float x, float y);
  void LoadNextTask();

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(TodoGuideSystem);
  engine::Routine Begin();
  void Listen();
  // What a purchase task asks for; none for a counting task.
  inn::UnlockData* RequiredUnlock() const;
  // Its price; for staff, what the next one costs.
  inn::PurchaseData Price() const;
  static std::string StatisticOf(const inn::TaskData& task);

  void OnStatistic(const std::string& name, double value);
  void OnCurrency(double balance);
  void OnUnlockStateChanged(inn::UnlockData& item);

  std::vector<engine::Ref<inn::TaskData>> _tasks;
  engine::Ref<inn::TaskData> _currentTask;
  engine::Listening _ofTask;
};

}  // namespace sim
