/*
 * Runs the quest manager on five authored quests and checks when a quest counts as complete, how
 * new ones are drawn and from where milestones count. The fixture writes the save declarations and
 * quest data before it creates the manager. Both completion events append to one shared list of
 * ids, which the tests compare after updating progress, finishing quests or asking for a status
 * check.
 */
#include "framework/quests/QuestManager.h"

#include <gmock/gmock.h>

#include "framework/AuthoredGame.h"

namespace framework {
namespace {

class QuestsTest : public AuthoredGame {
 protected:
  QuestsTest() {
    Author("SaveManager/CollectionsNew", R"({"$type": "SaveController", "collections": [
      {"name": "Quests", "variables": [
        {"name": "TrackedQuests", "type": "Null", "id": "55b5d14c-a040-4688-b69f-983cd55e35a8"},
        {"name": "TotalQuestsFinished", "type": "Int", "id": "a3ab1c68-1a0a-4dc3-bf80-6b4d3bc77013"}]}]})");
    // Quests 1 to 3 get type id 0 and quests 4 and 5 type id 1, all with a goal of 10. The first
    // group is drawn as repeatable, the second serves as milestones.
    for (int id = 1; id <= 5; ++id) {
      Author("Data/Quests/" + std::to_string(id),
             engine::Format(R"({{"$type": "QuestData", "questId": {{"id": {0}}}, "type": {{"id": {1}}}, "goal": 10, "title": "Q{0}"}})",
                            id, id > 3 ? 1 : 0));
    }
    manager = (new engine::SceneObject("Quests"))->Add<QuestManager>();
    QuestManager::OnRepeatableQuestComplete().Add(nullptr, [this](const Quest& id) { completed.push_back(id.ID()); });
    QuestManager::OnMilestoneQuestComplete().Add(nullptr, [this](const Quest& id) { completed.push_back(id.ID()); });
  }
  std::vector<int> Active() {
    std::vector<int> ids;
    for (const ActiveQuest& quest : manager->GetAllRepeatableActiveQuests()) ids.push_back(quest.questId.ID());
    return ids;
  }
  QuestManager* manager = nullptr;
  std::vector<int> completed;
};

TEST_F(QuestsTest, CountFromTheirStart) {
  // These 40 come before quest 1 is active and must not help it: 9 more leave it one short of 10,
  // and the next 1 completes it.
  manager->UpdateQuestProgress(1, 40);
  manager->StartCustomActiveQuests({1, 2});
  manager->UpdateQuestProgress(1, 9);
  EXPECT_FALSE(manager->IsRepeatableActiveQuestRedeemable(1));
  manager->UpdateQuestProgress(1, 1);
  EXPECT_TRUE(manager->IsRepeatableActiveQuestRedeemable(1));
  manager->UpdateQuestProgress(1, 0);
  EXPECT_THAT(completed, testing::ElementsAre(1, 1));
  EXPECT_EQ(QuestManager::TotalQuestsFinished(), 2);
  manager->FinishRepeatableActiveQuest(1, false);
  // Quest 99 is not active, so finishing it has to pass without effect.
  manager->FinishRepeatableActiveQuest(99, true);
  manager->CheckActiveQuestsStatus();
  EXPECT_EQ(completed.size(), 2u);
  EXPECT_THAT(Active(), testing::ElementsAre(1, 2));
}

TEST_F(QuestsTest, AreDrawnWithoutRepeats) {
  // Ten are wanted but three repeatable quests exist, so each comes once, in an order left to
  // chance.
  manager->GenerateNewRepeatableQuests(10);
  EXPECT_THAT(Active(), testing::UnorderedElementsAre(1, 2, 3));
  manager->UpdateQuestProgress(2, 10);
  manager->FinishRepeatableActiveQuest(2, false);
  // Quest 2 keeps its place and its redeemed state, and quest 1 is not drawn, which leaves 3 for
  // the second place.
  manager->GenerateNewRepeatableQuests(2, {2}, {QuestDatabase::GetQuestById(2), QuestDatabase::GetQuestById(1)});
  EXPECT_THAT(Active(), testing::ElementsAre(2, 3));
  EXPECT_TRUE(manager->GetRepeatableActiveQuest(2)->isRedeemed);
}

TEST_F(QuestsTest, MilestonesCountFromTheBeginning) {
  // Unlike repeatable quests, a milestone counts progress made before it was activated: these 7
  // already meet the goal of 7 given below.
  manager->UpdateQuestProgress(4, 7);
  manager->GenerateActiveMilestoneQuests({4, 5}, {7});
  EXPECT_TRUE(manager->IsMilestoneActiveQuestRedeemable(4));
  EXPECT_FALSE(manager->AreAllMilestoneActiveQuestsCompleted());
  manager->CheckActiveQuestsStatus();
  EXPECT_THAT(completed, testing::ElementsAre(4));
}

}  // namespace
}  // namespace framework
