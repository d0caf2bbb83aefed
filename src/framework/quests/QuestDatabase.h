#pragma once

#include "engine/core/Asset.h"
#include "framework/helpers/Enumeration.h"

// Quests that any game on this framework can use. A game declares them as assets in "Data/Quests"
// and reports progress to the QuestManager.
namespace framework {

// The id of a quest.
class Quest : public framework::Enumeration<Quest> {
 public:
  using Enumeration::Enumeration;
  static std::span<const Quest> Declared() { return {}; }
};

class QuestType : public framework::Enumeration<QuestType> {
 public:
  using Enumeration::Enumeration;
  static std::span<const QuestType> Declared();

  static const QuestType Repeatable, Milestone, Tutorial;
};

enum class QuestReward { SoftCurrency, HardCurrency, Other };

class QuestData : public engine::DataAsset {
 public:
  Quest questId;
  QuestType type;
  std::string title, description;
  int goal = 0;
  QuestReward reward = QuestReward::SoftCurrency;
  int rewardAmount = 0;
  int experienceGained = 0;
};

struct QuestDatabase {
  using Quests = std::vector<engine::Ref<QuestData>>;

  static const Quests& AllQuests();
  // None for an unknown one.
  static QuestData* GetQuestById(const Quest& id);
  static QuestData* GetQuestByName(std::string_view title);
  // Different ones, in the order drawn; fewer when there are no more.
  static Quests GetRandomRepeatableQuests(int amount, const Quests& exclude = {});
};

}  // namespace framework
