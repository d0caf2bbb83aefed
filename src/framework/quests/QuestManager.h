#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "framework/quests/QuestDatabase.h"

namespace framework {

// A quest that the player is working on; its progress counts from its start.
struct ActiveQuest {
  Quest questId;
  int progressOnStart = 0;
  bool isRedeemed = false;
  int goal = 0;
};

struct TrackedQuest {
  Quest questId;
  int allTimeProgress = 0;
};

// What the save keeps.
struct TrackedQuestsData {
  std::vector<ActiveQuest> repeatableQuests, milestoneQuests;
  std::vector<TrackedQuest> allQuests;
};

// Counts the progress of all quests and keeps those that are active: repeatable ones, drawn by
// chance, and milestones, which count from the very beginning. Every change is saved at once.
class QuestManager : public engine::Component {
 public:
  using Ids = std::vector<Quest>;
  using ActiveQuests = std::vector<ActiveQuest>;

  static engine::Event<const Quest&>& OnRepeatableQuestComplete();
  static engine::Event<const Quest&>& OnRepeatableQuestProgressed();
  static engine::Event<const Quest&>& OnMilestoneQuestComplete();
  static engine::Event<const Quest&>& OnMilestoneQuestProgressed();

  static int TotalQuestsFinished();
  static void SetTotalQuestsFinished(int count);

  void UpdateQuestProgress(const Quest& id, int amount);
  void OverrideQuestProgress(const Quest& id, int value);
  // Tells of the first complete one that isn't redeemed.
  void CheckActiveQuestsStatus();

  bool IsRepeatableActiveQuestRedeemable(const Quest& id) const;
  bool IsMilestoneActiveQuestRedeemable(const Quest& id) const;
  bool AreAllRepeatableActiveQuestsCompleted() const;
  bool AreAllMilestoneActiveQuestsCompleted() const;
  bool AreAllRepeatableActiveQuestsRedeemed() const;
  bool AreAllMilestoneActiveQuestsRedeemed() const;

  std::optional<ActiveQuest> GetRepeatableActiveQuest(const Quest& id) const;
  // A new one for a quest without progress.
  TrackedQuest GetTrackedQuest(const Quest& id) const;
  ActiveQuests GetAllRepeatableActiveQuests() const;
  ActiveQuests GetMilestoneActiveQuests() const;

  void StartCustomActiveQuests(const Ids& ids);
  // Those preserved stay as they are and count towards the amount.
  void GenerateNewRepeatableQuests(int amount, const Ids& preserve = {},
                                   const QuestDatabase::Quests& exclude = {});
  // Those that are active stay as they are. A goal given at the same place overrides the quest's.
  void GenerateActiveMilestoneQuests(const Ids& ids, const std::vector<int>& goals = {});
  void FinishRepeatableActiveQuest(const Quest& id, bool remove);
  void FinishMilestoneActiveQuest(const Quest& id, bool remove);
  void ClearMilestoneActiveQuest();
};

}  // namespace framework
