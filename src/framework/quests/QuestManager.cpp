/*
 * Keeps quest progress in two persistent variables, one for the active lists with the all-time
 * counters and one for the total of finished quests. A change to the record reads a whole copy,
 * alters it and writes it back, so a copy held while an event runs may be out of date. An active
 * quest holds no progress of its own: it remembers the counter at its start, and the growth since
 * then is measured against its goal. Progress is written before events are raised, so listeners
 * see the new state. Finishing a quest touches its active entry and leaves the counter alone.
 */
#include "framework/quests/QuestManager.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "framework/save/SaveManager.h"

namespace framework {

ENGINE_TYPE(ActiveQuest) {
  ENGINE_FIELDS(questId, progressOnStart, isRedeemed, goal);
}
ENGINE_TYPE(TrackedQuest) {
  ENGINE_FIELDS(questId, allTimeProgress);
}
ENGINE_TYPE(TrackedQuestsData) {
  ENGINE_FIELDS(repeatableQuests, milestoneQuests, allQuests);
}
ENGINE_TYPE(QuestManager) {
  type.Base<engine::Component>();
}

namespace {

// Both texts identify saved variables. With another text, progress stored under the old one would
// no longer be found.
constexpr const char* kTracked = "55b5d14c-a040-4688-b69f-983cd55e35a8";
constexpr const char* kTotalFinished = "a3ab1c68-1a0a-4dc3-bf80-6b4d3bc77013";

struct Events {
  engine::Event<const Quest&> repeatableComplete, repeatableProgressed;
  engine::Event<const Quest&> milestoneComplete, milestoneProgressed;
};

// The record comes by value, so edits reach the save only through Write.
TrackedQuestsData Read() {
  return SaveManager::GetPersistentVariable<TrackedQuestsData>(kTracked);
}
void Write(const TrackedQuestsData& data) {
  SaveManager::SetPersistentVariable(kTracked, data);
}

// The pointer leads into the list passed in and is good only while that list lives unchanged. Null
// when the id isn't active.
ActiveQuest* Find(QuestManager::ActiveQuests& quests, const Quest& id) {
  auto found = std::ranges::find(quests, id, &ActiveQuest::questId);
  return found == quests.end() ? nullptr : &*found;
}

int ProgressOf(const TrackedQuestsData& data, const Quest& id) {
  auto found = std::ranges::find(data.allQuests, id, &TrackedQuest::questId);
  return found == data.allQuests.end() ? 0 : found->allTimeProgress;
}

// Sets the counter to an absolute value; callers that want to add must pass the sum.
void SetProgress(TrackedQuestsData& data, const Quest& id, int progress) {
  auto found = std::ranges::find(data.allQuests, id, &TrackedQuest::questId);
  if (found == data.allQuests.end()) {
    data.allQuests.push_back({id, progress});
  } else {
    found->allTimeProgress = progress;
  }
}

// Started at 40 with a goal of 10, a quest is complete once its counter reaches 50. A goal of 0 is
// met from the start.
bool IsComplete(const TrackedQuestsData& data, const ActiveQuest& quest) {
  return ProgressOf(data, quest.questId) - quest.progressOnStart >= quest.goal;
}

bool IsRedeemable(const TrackedQuestsData& data, const ActiveQuest* quest) {
  return quest && IsComplete(data, *quest) && !quest->isRedeemed;
}

// True for an empty list as well.
bool AreAllComplete(const TrackedQuestsData& data, const QuestManager::ActiveQuests& quests) {
  return std::ranges::all_of(quests, [&](const auto& quest) { return IsComplete(data, quest); });
}

int GoalOf(const Quest& id) {
  const QuestData* quest = QuestDatabase::GetQuestById(id);
  return quest ? quest->goal : 0;
}

// Takes the current counter as the baseline, so only progress made from now on counts towards the
// goal.
ActiveQuest Start(const TrackedQuestsData& data, const Quest& id) {
  return {.questId = id, .progressOnStart = ProgressOf(data, id), .goal = GoalOf(id)};
}

// Removal erases every entry with this id, while the redeemed mark goes to the first one only.
void Finish(QuestManager::ActiveQuests& quests, const Quest& id, bool remove) {
  if (ActiveQuest* quest = Find(quests, id)) quest->isRedeemed = true;
  if (remove) std::erase_if(quests, [&](const auto& quest) { return quest.questId == id; });
}

}  // namespace

engine::Event<const Quest&>& QuestManager::OnRepeatableQuestComplete() {
  return engine::State<Events>().repeatableComplete;
}
engine::Event<const Quest&>& QuestManager::OnRepeatableQuestProgressed() {
  return engine::State<Events>().repeatableProgressed;
}
engine::Event<const Quest&>& QuestManager::OnMilestoneQuestComplete() {
  return engine::State<Events>().milestoneComplete;
}
engine::Event<const Quest&>& QuestManager::OnMilestoneQuestProgressed() {
  return engine::State<Events>().milestoneProgressed;
}

int QuestManager::TotalQuestsFinished() {
  return SaveManager::GetPersistentVariable<int>(kTotalFinished);
}
void QuestManager::SetTotalQuestsFinished(int count) {
  SaveManager::SetPersistentVariable(kTotalFinished, count);
}

// --- Progress ------------------------------------------------------------------------------------

void QuestManager::UpdateQuestProgress(const Quest& id, int amount) {
  TrackedQuestsData data = Read();
  SetProgress(data, id, ProgressOf(data, id) + amount);
  // Saved before the events, because a listener that asks the manager reads the save and not this
  // copy.
  Write(data);
  const ActiveQuest* repeatable = Find(data.repeatableQuests, id);
  const ActiveQuest* milestone = Find(data.milestoneQuests, id);
  // The repeatable list is asked first, and only its quests add to the total here.
  if (repeatable && IsComplete(data, *repeatable)) {
    SetTotalQuestsFinished(TotalQuestsFinished() + 1);
    OnRepeatableQuestComplete().Invoke(id);
  } else if (milestone && IsComplete(data, *milestone)) {
    OnMilestoneQuestComplete().Invoke(id);
  }
  // A listener may have redeemed it.
  data = Read();
  // The old pointers led into lists that the new record has replaced, so both must be looked up
  // again.
  repeatable = Find(data.repeatableQuests, id);
  milestone = Find(data.milestoneQuests, id);
  // Null here also means that a listener removed the quest; then no progress is reported for it.
  if (repeatable && !repeatable->isRedeemed) OnRepeatableQuestProgressed().Invoke(id);
  if (milestone && !milestone->isRedeemed) OnMilestoneQuestProgressed().Invoke(id);
}

void QuestManager::OverrideQuestProgress(const Quest& id, int value) {
  TrackedQuestsData data = Read();
  // The value replaces the all-time counter and isn't relative to the quest's start: one started
  // at 40 with a goal of 10 needs 50 here to be complete.
  SetProgress(data, id, value);
  Write(data);
  const ActiveQuest* repeatable = Find(data.repeatableQuests, id);
  if (repeatable && IsComplete(data, *repeatable)) {
    SetTotalQuestsFinished(TotalQuestsFinished() + 1);
    OnRepeatableQuestComplete().Invoke(id);
  } else {
    OnRepeatableQuestProgressed().Invoke(id);
  }
}

void QuestManager::CheckActiveQuestsStatus() {
  TrackedQuestsData data = Read();
  for (auto& [quests, complete] : {std::pair(&data.repeatableQuests, &OnRepeatableQuestComplete()),
                                   std::pair(&data.milestoneQuests, &OnMilestoneQuestComplete())}) {
    for (const ActiveQuest& quest : *quests) {
      // Stops after one event, repeatable quests before milestones. A listener may change the
      // save, which would leave the rest of this copy outdated.
      if (IsRedeemable(data, &quest)) return complete->Invoke(quest.questId);
    }
  }
}

// --- Questions -----------------------------------------------------------------------------------

bool QuestManager::IsRepeatableActiveQuestRedeemable(const Quest& id) const {
  // Needs a local variable, as the pointer from Find leads into it.
  TrackedQuestsData data = Read();
  return IsRedeemable(data, Find(data.repeatableQuests, id));
}

bool QuestManager::IsMilestoneActiveQuestRedeemable(const Quest& id) const {
  TrackedQuestsData data = Read();
  return IsRedeemable(data, Find(data.milestoneQuests, id));
}

bool QuestManager::AreAllRepeatableActiveQuestsCompleted() const {
  TrackedQuestsData data = Read();
  return AreAllComplete(data, data.repeatableQuests);
}

bool QuestManager::AreAllMilestoneActiveQuestsCompleted() const {
  TrackedQuestsData data = Read();
  return AreAllComplete(data, data.milestoneQuests);
}

bool QuestManager::AreAllRepeatableActiveQuestsRedeemed() const {
  // Looks at the mark alone, not at progress. Quests that were removed on finishing no longer
  // count, and an empty list gives true.
  return std::ranges::all_of(GetAllRepeatableActiveQuests(), &ActiveQuest::isRedeemed);
}

bool QuestManager::AreAllMilestoneActiveQuestsRedeemed() const {
  return std::ranges::all_of(GetMilestoneActiveQuests(), &ActiveQuest::isRedeemed);
}

std::optional<ActiveQuest> QuestManager::GetRepeatableActiveQuest(const Quest& id) const {
  TrackedQuestsData data = Read();
  const ActiveQuest* quest = Find(data.repeatableQuests, id);
  // Copied out, since the entry dies with the local record.
  return quest ? std::optional(*quest) : std::nullopt;
}

TrackedQuest QuestManager::GetTrackedQuest(const Quest& id) const {
  return {id, ProgressOf(Read(), id)};
}

QuestManager::ActiveQuests QuestManager::GetAllRepeatableActiveQuests() const {
  return Read().repeatableQuests;
}

QuestManager::ActiveQuests QuestManager::GetMilestoneActiveQuests() const {
  return Read().milestoneQuests;
}

// --- Beginning and end ---------------------------------------------------------------------------

void QuestManager::StartCustomActiveQuests(const Ids& ids) {
  TrackedQuestsData data = Read();
  data.repeatableQuests.clear();
  // A quest that was already active starts over from its present counter, because the old entries
  // are gone by now.
  for (const Quest& id : ids) data.repeatableQuests.push_back(Start(data, id));
  Write(data);
}

void QuestManager::GenerateNewRepeatableQuests(int amount, const Ids& preserve,
                                               const QuestDatabase::Quests& exclude) {
  TrackedQuestsData data = Read();
  ActiveQuests quests;
  for (const Quest& id : preserve) {
    const ActiveQuest* kept = Find(data.repeatableQuests, id);
    // A kept quest retains its baseline and redeemed mark; a preserved id that wasn't active is
    // started now.
    quests.push_back(kept ? *kept : Start(data, id));
  }
  // With an amount of 3 and two preserved quests, one is drawn. The cast keeps the subtraction
  // signed.
  int missing = amount - static_cast<int>(quests.size());
  for (const auto& drawn : QuestDatabase::GetRandomRepeatableQuests(missing, exclude)) {
    quests.push_back(Start(data, drawn->questId));
  }
  // Active quests that were neither preserved nor drawn drop out here; their all-time counters
  // stay.
  data.repeatableQuests = std::move(quests);
  Write(data);
}

void QuestManager::GenerateActiveMilestoneQuests(const Ids& ids, const std::vector<int>& goals) {
  TrackedQuestsData data = Read();
  ActiveQuests quests;
  for (size_t i = 0; i < ids.size(); ++i) {
    const ActiveQuest* kept = Find(data.milestoneQuests, ids[i]);
    // A kept milestone ignores the goal given for it. A new one leaves its baseline at 0, so
    // earlier progress counts: with a counter of 30 and a goal of 25 it is complete at once.
    quests.push_back(kept ? *kept
                          : ActiveQuest{.questId = ids[i],
                                        .goal = i < goals.size() ? goals[i] : GoalOf(ids[i])});
  }
  data.milestoneQuests = std::move(quests);
  Write(data);
}

void QuestManager::FinishRepeatableActiveQuest(const Quest& id, bool remove) {
  TrackedQuestsData data = Read();
  // Completion isn't checked here, and no event is raised.
  Finish(data.repeatableQuests, id, remove);
  Write(data);
}

void QuestManager::FinishMilestoneActiveQuest(const Quest& id, bool remove) {
  TrackedQuestsData data = Read();
  Finish(data.milestoneQuests, id, remove);
  Write(data);
}

void QuestManager::ClearMilestoneActiveQuest() {
  TrackedQuestsData data = Read();
  // The counters survive, so a milestone activated again later still has its full progress.
  data.milestoneQuests.clear();
  Write(data);
}

}  // namespace framework
