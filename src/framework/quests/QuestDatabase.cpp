/*
 * Describes the quest assets and finds them by id, by title or by a random draw. The queries share
 * one list, which is loaded on first use and then kept in engine::State. A lookup gives a pointer
 * to the shared asset itself, or null when nothing matches.
 */
#include "framework/quests/QuestDatabase.h"

#include <algorithm>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/core/Random.h"

namespace framework {

ENGINE_TYPE(Quest) {
  Quest::Describe(type);
}
ENGINE_TYPE(QuestType) {
  QuestType::Describe(type);
}
ENGINE_ENUM(QuestReward, SoftCurrency, HardCurrency, Other);
ENGINE_TYPE(QuestData) {
  type.Base<engine::DataAsset>();
  type.Field("questId", &QuestData::questId);
  type.Field("type", &QuestData::type);
  type.Field("title", &QuestData::title);
  type.Field("description", &QuestData::description);
  type.Field("goal", &QuestData::goal);
  type.Field("reward", &QuestData::reward);
  type.Field("rewardAmount", &QuestData::rewardAmount);
  type.Field("experienceGained", &QuestData::experienceGained);
}

constinit const QuestType QuestType::Repeatable{0, "Repeatable"};
constinit const QuestType QuestType::Milestone{1, "Milestone"};
constinit const QuestType QuestType::Tutorial{2, "Tutorial"};

std::span<const QuestType> QuestType::Declared() {
  static const QuestType kMembers[] = {Repeatable, Milestone, Tutorial};
  return kMembers;
}

const QuestDatabase::Quests& QuestDatabase::AllQuests() {
  struct Loaded {
    std::optional<Quests> quests;
  };
  std::optional<Quests>& quests = engine::State<Loaded>().quests;
  // The optional tells "not loaded yet" from "loaded but empty", so a folder without quests isn't
  // searched again on each call.
  if (!quests) {
    auto found = engine::Assets::LoadAll<QuestData>("Data/Quests");
    quests.emplace(found.begin(), found.end());
  }
  return *quests;
}

QuestData* QuestDatabase::GetQuestById(const Quest& id) {
  auto found = std::ranges::find_if(AllQuests(), [&](const auto& q) { return q->questId == id; });
  return found == AllQuests().end() ? nullptr : found->Get();
}

QuestData* QuestDatabase::GetQuestByName(std::string_view title) {
  // Titles are compared exactly, and the first quest wins if two share one.
  auto found = std::ranges::find_if(AllQuests(), [&](const auto& q) { return q->title == title; });
  return found == AllQuests().end() ? nullptr : found->Get();
}

QuestDatabase::Quests QuestDatabase::GetRandomRepeatableQuests(int amount, const Quests& exclude) {
  // A copy, because the erasing below must not shrink the shared list.
  Quests candidates = AllQuests();
  std::erase_if(candidates, [&](const auto& quest) {
    return quest->type != QuestType::Repeatable ||
           std::ranges::find(exclude, quest) != exclude.end();
  });
  Quests drawn;
  // Each pick is removed from the candidates, so none is drawn twice. With 5 wanted and 3
  // candidates the result has 3; an amount of zero or less gives an empty list.
  while (static_cast<int>(drawn.size()) < amount && !candidates.empty()) {
    int index = engine::Random::Range(0, static_cast<int>(candidates.size()));
    drawn.push_back(candidates[static_cast<size_t>(index)]);
    candidates.erase(candidates.begin() + index);
  }
  return drawn;
}

}  // namespace framework
