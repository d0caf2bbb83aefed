/*
 * Waits for the player session, gathers and initializes the quests, then either restores the daily
 * ones or starts them over when a later day has come.
 */
#include "inn/quests/QuestsController.h"

#include "framework/save/SaveManager.h"
#include "toolkit/records/PlayerSessionInfo.h"

namespace inn {

using framework::SaveManager;
using toolkit::PlayerSessionInfo;

ENGINE_TYPE(QuestsController) {
  QuestsController::Describe(type);
  ENGINE_FIELDS(_questsDayVar, _quests);
}

void QuestsController::InitializeSingleton() {
  SetAsPersistentSingleton();
  StartRoutine(Load());
}

engine::Routine QuestsController::Load() {
  while (!PlayerSessionInfo::IsInstanceAvailable()) co_await engine::NextFrame();
  auto load = [this](size_t index) {
    auto quests = _quests->Catalogs().at(index)->ProductsOf<QuestDescriptionData>();
    _allQuests.insert(_allQuests.end(), quests.begin(), quests.end());
    return Quests(quests.begin(), quests.end());
  };
  // The position in the group decides the role: catalog 0 is daily, catalog 1 achievements.
  // Swapping the calls would also reorder _allQuests.
  _dailyQuests = load(0);
  _achievements = load(1);
  for (QuestDescriptionData* quest : _allQuests) quest->Initialize();

  int day = PlayerSessionInfo::CurrentDay();
  // With day 4 saved, day 5 resets the daily quests; on day 5 again they load their saved state.
  if (day > SaveManager::GetPersistentVariable<int>(_questsDayVar)) {
    OnDayChanged(day);
  } else {
    for (QuestDescriptionData* quest : _dailyQuests) quest->LoadSaveData();
  }
  for (QuestDescriptionData* quest : _achievements) quest->LoadSaveData();
  _isInitialized = true;
  // Subscribed last, so no day change reaches quests that are still loading.
  PlayerSessionInfo::DayChanged().Add(this, &QuestsController::OnDayChanged);
}

void QuestsController::OnDayChanged(int day) {
  SaveManager::SetPersistentVariable(_questsDayVar, day);
  for (QuestDescriptionData* quest : _dailyQuests) quest->ResetProgress();
}

}  // namespace inn
