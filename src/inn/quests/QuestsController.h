#pragma once

#include "inn/catalog/ProductsCatalogData.h"
#include "inn/quests/QuestDescriptionData.h"
#include "toolkit/core/StageSingleton.h"

namespace inn {

// The daily quests, which begin anew on every day of play, and the achievements.
class QuestsController : public toolkit::StageSingleton<QuestsController> {
 public:
  using Quests = std::vector<engine::Ref<QuestDescriptionData>>;

  const Quests& DailyQuests() const { return _dailyQuests; }
  const Quests& Achievements() const { return _achievements; }
  // The daily ones first.
  const Quests& AllQuests() const { return _allQuests; }
  bool IsInitialized() const { return _isInitialized; }

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(QuestsController);
  engine::Routine Load();
  void OnDayChanged(int day);

  std::string _questsDayVar;
  engine::Ref<CatalogGroup> _quests;
  Quests _dailyQuests, _achievements, _allQuests;
  bool _isInitialized = false;
};

}  // namespace inn
