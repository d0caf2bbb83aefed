#pragma once

#include "inn/quests/QuestDescriptionData.h"
#include "screens/badges/BadgeSource.h"
#include "screens/catalogs/CatalogTabNotifier.h"

// A quest's reward is waiting.
namespace screens {

// On the home screen: any quest's.
class QuestsNotificationListener final : public BadgeSource {
 public:
  void OnEnable() override;

 private:
  engine::Routine Begin();
  void OnQuestUpdated(inn::QuestDescriptionData*) { CheckNotify(); }
  void CheckNotify();
};

// On a tab: that of one of its quests.
class QuestsTabNotifier final : public CatalogTabNotifier {
 public:
  void Initialize(CatalogTabHeader* tab, int index) override;

 private:
  void OnQuestUpdated(inn::QuestDescriptionData*) { CheckNotify(); }
  void CheckNotify();

  std::vector<engine::Ref<inn::QuestDescriptionData>> _quests;
  engine::Listening _ofQuests;
};

}  // namespace screens
