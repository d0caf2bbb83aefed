/*
 * Chooses the activities that a scene shows. The constructor gathers the forced ones in
 * _overwritten; AutomaticFilter starts from the unlocked ones and lets each step thin out or
 * reorder _candidates, while Filter takes a given list and runs just the last three steps. What a
 * step drops goes to _removed, and its result is recorded in the runtime state. The order of steps
 * matters: the shuffle decides who comes first and so wins a shared character, and the group step
 * fills _backups, from which missing required characters are replaced at the end.
 */
#include "narrative/scenes/NActivitiesFilter.h"

#include <algorithm>
#include <bit>
#include <set>

#include "framework/helpers/TovraRandom.h"
#include "narrative/scenes/NActivityDatabase.h"
#include "narrative/scenes/SceneRuntime.h"

namespace narrative {

using Candidate = std::shared_ptr<const ActivityCandidate>;

namespace {

// None for activities of other kinds.
const NCharacterActivityData* CharacterOf(const Candidate& candidate) {
  return dynamic_cast<const NCharacterActivityData*>(candidate->data);
}

// Links go one level deep: the linked candidates get no linkedData of their own.
Candidate MakeCandidate(NActivityData* activity) {
  auto made = std::make_shared<ActivityCandidate>(activity);
  for (NActivityData* linked : activity->Exclusions().OverwrittenActivities()) {
    if (linked) made->linkedData.push_back(std::make_shared<ActivityCandidate>(linked));
  }
  return made;
}

void AppendWithLinked(ActivityCandidates& list, const Candidate& candidate) {
  list.push_back(candidate);
  list.insert(list.end(), candidate->linkedData.begin(), candidate->linkedData.end());
}

bool HoldsActivity(const ActivityCandidates& list, const NActivityData* activity) {
  return std::ranges::any_of(list, [&](const Candidate& c) { return c->data == activity; });
}

// The set allocates from the given memory, which therefore has to outlive it.
ActivitySet ActivitiesOf(const ActivityCandidates& list,
                         std::pmr::memory_resource* memory = std::pmr::get_default_resource()) {
  ActivitySet all(memory);
  all.reserve(list.size());
  for (const Candidate& candidate : list) all.insert(candidate->data);
  return all;
}

std::vector<NActivityData*> Activities(const ActivityCandidates& list) {
  std::vector<NActivityData*> all;
  all.reserve(list.size());
  for (const Candidate& candidate : list) all.push_back(candidate->data);
  return all;
}

// The same for the same characters, in whatever order.
std::string GroupKey(const NCharacterActivityData& activity) {
  // Sorting makes the key independent of order: characters B, A and A, B both give "A,B". A
  // multiset keeps characters of equal name apart in the count.
  std::multiset<std::string> names;
  for (const TovraCharacter* character : activity.Characters()) {
    if (character) names.insert(character->NameText());
  }
  std::string key;
  for (const std::string& name : names) key += (key.empty() ? "" : ",") + name;
  return key;
}

// The probability, group and shuffle steps all draw from this one block, so one draw more or less
// in a step changes which numbers the later ones get.
framework::RandomBlock& Draws() {
  return *framework::TovraRandom::GetBlock(NSceneController::ActivitiesRandomBlockKey);
}

// Gives away the numbers 0..count - 1 by their places among those left, each in a few steps.
class Pool {
 public:
  explicit Pool(size_t count) : _left(count + 1) {
    // Entry i counts the numbers left in a stretch as long as i's lowest set bit. At first none is
    // taken, so the count is that bit itself: 1, 2, 1, 4, 1 for five numbers.
    for (size_t i = 1; i <= count; ++i) _left[i] = i & (~i + 1);
  }
  // Walks down in halving steps, passing each stretch that holds no more than place numbers. With
  // five numbers Take(2) gives 2, and a second Take(2) gives 3, as 2 is gone. The place has to be
  // below the count of numbers left.
  size_t Take(size_t place) {
    size_t at = 0;
    for (size_t step = std::bit_floor(_left.size() - 1); step; step /= 2) {
      if (at + step < _left.size() && _left[at + step] <= place) {
        at += step;
        place -= _left[at];
      }
    }
    // Takes the number out of each stretch that covers it, so that later places skip it.
    for (size_t i = at + 1; i < _left.size(); i += i & (~i + 1)) --_left[i];
    return at;
  }

 private:
  std::vector<size_t> _left;  // a binary indexed tree
};

}  // namespace

// --- What is forced -----------------------------------------------------------------------------

NActivitiesFilter::NActivitiesFilter(NSceneData& scene, const ActivityIds& overwritten,
                                     bool checkUnlockedItems)
    : _scene(scene), _overwrittenIds(overwritten) {
  FilterOverwrittenActivities(checkUnlockedItems);
}

void NActivitiesFilter::FilterOverwrittenActivities(bool checkUnlockedItems) {
  auto append = [this](NActivityData* activity) {
    Candidate candidate = MakeCandidate(activity);
    _overwritten.push_back(candidate);
    for (const Candidate& linked : candidate->linkedData) {
      // These are objects of their own, not the ones in linkedData. Drop compares pointers, so
      // they don't go when the activity that brought them does.
      _overwritten.push_back(std::make_shared<ActivityCandidate>(linked->data));
    }
  };
  for (int id : _overwrittenIds) {
    NActivityData* activity = NActivityDatabase::GetActivityById(id);
    // The list also holds linked activities, so an id that came in through an earlier one isn't
    // added again.
    if (!activity || HoldsActivity(_overwritten, activity)) continue;
    if (checkUnlockedItems && !activity->Exclusions().IsUnlockedBasedOnItems()) continue;
    append(activity);
  }
  for (int id : _scene.RuntimeData().PriorityActivities()) {
    NActivityData* activity = NActivityDatabase::GetActivityById(id);
    if (!activity || HoldsActivity(_overwritten, activity)) continue;
    const NNarrativeActivityExclusions& rules = activity->Exclusions();
    // Being unlocked is asked just of those that gain priority by a change of date; the other
    // priority activities go in without it, and checkUnlockedItems plays no part here.
    if (rules.PrioritizeWhenAppearDateChange() && !rules.IsUnlocked()) continue;
    append(activity);
  }
}

// --- The whole selection ------------------------------------------------------------------------

std::vector<NActivityData*> NActivitiesFilter::AutomaticFilter(bool onlyLoadOverwrittenActivities) {
  if (_scene.Activities().empty()) {
    engine::Log::Error(
        "No Activities to show, make sure the activities are properly loaded the for Scene {}",
        _scene.DataName());
    return {};
  }
  _removed.clear();
  _candidates.clear();
  if (!onlyLoadOverwrittenActivities) _candidates = GetUnlockedActivities();
  if (!_overwritten.empty()) {
    // Looked at just when something is forced, though the lesson itself may then come from either
    // list. It returns before a number is drawn.
    if (auto lesson = FilterCandidatesByTutorialActivities()) {
      Record(FilterType::FullResult, _removed);
      return *lesson;
    }
  }
  // Lives until the method returns, so the draws of the steps below fall within it.
  framework::RandomBlock::Series series(Draws());
  FilterCandidatesByPrioritizedActivitiesFromDate();
  FilterCandidatesByShowProbability();
  FilterCandidatesByCharacterGroupType();
  ShuffleCandidates();
  FilterCandidatesBySameCharacters();
  FilterCandidatesByShowableCandidates();
  VerifyRequiredCharacters();
  Record(FilterType::FullResult, _removed);
  return Activities(_candidates);
}

// Forced candidates come first, then the given activities that aren't held yet. One that is held
// already is reported as removed if its id was overwritten; other repeats are passed over
// silently. The content of removed is replaced, not added to.
std::vector<NActivityData*> NActivitiesFilter::Filter(
    const std::vector<engine::Ref<NActivityData>>& activities,
    std::vector<NActivityData*>& removed) {
  _candidates = _overwritten;
  _removed.clear();
  ActivitySet held = ActivitiesOf(_candidates);
  for (NActivityData* activity : activities) {
    if (!activity) continue;
    if (held.insert(activity).second) {
      _candidates.push_back(MakeCandidate(activity));
    } else if (std::ranges::count(_overwrittenIds, activity->Id())) {
      _removed.push_back(MakeCandidate(activity));
    }
  }
  FilterCandidatesBySameCharacters();
  FilterCandidatesByShowableCandidates();
  VerifyRequiredCharacters();
  removed = Activities(_removed);
  Record(FilterType::FullResult, _removed);
  return Activities(_candidates);
}

// Stores a copy of _candidates as they are now, so call it after the change. An earlier result of
// the same type is replaced.
void NActivitiesFilter::Record(FilterType type, const ActivityCandidates& removed) const {
  NSceneController::RuntimeData::State::Current().filterResults[type] = {_candidates, removed};
}

// Goes by pointer and not by activity: another candidate for the same activity stays. What is
// passed in should therefore come from _candidates itself.
void NActivitiesFilter::Drop(FilterType type, const ActivityCandidates& dropped) {
  std::unordered_set<const ActivityCandidate*> gone;
  for (const Candidate& candidate : dropped) gone.insert(candidate.get());
  if (!gone.empty()) {
    std::erase_if(_candidates, [&](const Candidate& c) { return gone.contains(c.get()); });
  }
  _removed.insert(_removed.end(), dropped.begin(), dropped.end());
  Record(type, dropped);
}

// --- Its steps ----------------------------------------------------------------------------------

ActivityCandidates NActivitiesFilter::GetUnlockedActivities() const {
  ActivityCandidates unlocked;
  for (NActivityData* activity : _scene.Activities()) {
    if (activity->Exclusions().IsUnlocked()) unlocked.push_back(MakeCandidate(activity));
  }
  // Not through Record, which would store _candidates before the caller has assigned this list to
  // it.
  NSceneController::RuntimeData::State::Current().filterResults[FilterType::Unlocked] = {unlocked,
                                                                                         {}};
  return unlocked;
}

// A lesson that has got far enough shows its own activities, and nothing else.
std::optional<std::vector<NActivityData*>> NActivitiesFilter::FilterCandidatesByTutorialActivities()
    const {
  // The forced list is searched first, so its lesson wins over one that is merely unlocked. The
  // first match ends the search.
  for (const ActivityCandidates* list : {&_overwritten, &_candidates}) {
    for (const Candidate& candidate : *list) {
      const auto* members = candidate->data->Exclusions().CheckForTutorialMembers();
      if (!members) continue;
      std::vector<NActivityData*> lesson{candidate->data};
      std::ranges::copy_if(*members, std::back_inserter(lesson),
                           [](NActivityData* activity) { return activity != nullptr; });
      Record(FilterType::Tutorial);
      return lesson;
    }
  }
  return std::nullopt;
}

// Whoever is here for a special date takes the place of the same characters' usual activities.
void NActivitiesFilter::FilterCandidatesByPrioritizedActivitiesFromDate() {
  std::unordered_set<const TovraCharacter*> special;
  auto isPrioritized = [](const Candidate& candidate) {
    return candidate->data->Exclusions().PrioritizeWhenDateModifierIsInRange();
  };
  bool isAny = false;
  for (const Candidate& candidate : _candidates) {
    const NCharacterActivityData* character = CharacterOf(candidate);
    if (!character || !isPrioritized(candidate)) continue;
    isAny = true;
    special.insert(character->Characters().begin(), character->Characters().end());
  }
  // Leaves without recording, so a result stored for this step earlier stays as it was.
  if (!isAny) return;
  ActivityCandidates dropped;
  for (const Candidate& candidate : _candidates) {
    const NCharacterActivityData* character = CharacterOf(candidate);
    // One shared character is enough to be dropped. Activities that aren't of the character kind
    // pass untouched.
    if (character && !isPrioritized(candidate) &&
        std::ranges::any_of(character->Characters(),
                            [&](const TovraCharacter* c) { return special.contains(c); })) {
      dropped.push_back(candidate);
    }
  }
  Drop(FilterType::PrioritizedByDate, dropped);
}

void NActivitiesFilter::FilterCandidatesByShowProbability() {
  ActivityCandidates dropped;
  for (const Candidate& candidate : _candidates) {
    const NNarrativeActivityExclusions& rules = candidate->data->Exclusions();
    if (rules.AlwaysShow()) continue;
    float draw = static_cast<float>(Draws().Value()) * 100;
    // With a ShowProbability of 30 a draw up to 70 drops the activity and one above 70 keeps it.
    // With 0, even a draw of 100 drops it.
    if (draw <= static_cast<float>(100 - rules.ShowProbability())) dropped.push_back(candidate);
  }
  Drop(FilterType::ShowProbability, dropped);
}

// Of several activities of the same characters one stays.
void NActivitiesFilter::FilterCandidatesByCharacterGroupType() {
  // Groups stand in the order in which they are first met, and the map just holds their places.
  // Walking the map instead would tie the draws below to its hash order.
  std::vector<ActivityCandidates> groups;
  std::unordered_map<std::string, size_t> places;
  auto groupOf = [&](const NCharacterActivityData& character) -> ActivityCandidates& {
    auto [place, isNew] = places.emplace(GroupKey(character), groups.size());
    if (isNew) groups.emplace_back();
    return groups[place->second];
  };
  for (const Candidate& candidate : _candidates) {
    const NCharacterActivityData* character = CharacterOf(candidate);
    if (!character || !character->HasCharacters()) continue;
    if (character->CanBeBackupCharacter()) {
      // Noted before the draw below, so an activity that loses in its group can still return as a
      // backup. It is filed under its first character alone.
      _backups[character->Characters().front()].push_back(candidate);
    }
    groupOf(*character).push_back(candidate);
  }
  if (groups.empty()) return;
  for (const Candidate& candidate : _overwritten) {
    if (const NCharacterActivityData* character = CharacterOf(candidate)) {
      // Leaves the forced one alone in its group, so no draw is made there. The others it replaces
      // are still in _candidates; they fall to FilterCandidatesBySameCharacters, since the shuffle
      // puts the forced one ahead of them.
      groupOf(*character) = {candidate};
    }
  }
  ActivityCandidates dropped;
  for (const ActivityCandidates& group : groups) {
    if (group.size() < 2) continue;
    // One draw for each group of two or more: of three, the one at 0, 1 or 2 stays.
    auto kept = static_cast<size_t>(Draws().Range(0, static_cast<int>(group.size())));
    for (size_t i = 0; i < group.size(); ++i) {
      if (i != kept) dropped.push_back(group[i]);
    }
  }
  Drop(FilterType::CharacterGroupType, dropped);
}

// The forced ones first, then the others as chance has it.
void NActivitiesFilter::ShuffleCandidates() {
  ActivityCandidates shuffled = _overwritten;
  shuffled.reserve(shuffled.size() + _candidates.size());
  // Declared before the set that allocates from it, so that it is destroyed after it.
  std::pmr::monotonic_buffer_resource memory;
  ActivitySet held = ActivitiesOf(shuffled, &memory);
  held.reserve(shuffled.size() + _candidates.size());
  Pool pool(_candidates.size());
  for (size_t left = _candidates.size(); left > 0; --left) {
    // left equals what the pool still holds, which keeps the place within the range that Take
    // needs.
    auto place = static_cast<size_t>(Draws().Range(0, static_cast<int>(left)));
    const Candidate& candidate = _candidates[pool.Take(place)];
    // The draw has been made and the number taken by now, so a skipped activity uses up its turn.
    // It leaves _candidates without being listed as removed.
    if (!held.insert(candidate->data).second) continue;
    AppendWithLinked(shuffled, candidate);
    // Marks them as shown, so that their own candidates are passed over when drawn later.
    for (const Candidate& linked : candidate->linkedData) held.insert(linked->data);
  }
  _candidates = std::move(shuffled);
  Record(FilterType::Shuffle);
}

// Nobody is in two places: the first one counts.
void NActivitiesFilter::FilterCandidatesBySameCharacters() {
  std::unordered_set<const TovraCharacter*> present;
  ActivityCandidates dropped;
  for (const Candidate& candidate : _candidates) {
    const NCharacterActivityData* character = CharacterOf(candidate);
    if (!character) continue;
    const auto& characters = character->Characters();
    if (std::ranges::any_of(characters,
                            [&](const TovraCharacter* c) { return present.contains(c); })) {
      AppendWithLinked(dropped, candidate);
    } else {
      // A dropped activity doesn't claim its characters here: of three with the characters X, then
      // X and Y, then Y, the second goes and the third stays.
      present.insert(characters.begin(), characters.end());
    }
  }
  Drop(FilterType::SameCharacters, dropped);
}

void NActivitiesFilter::FilterCandidatesByShowableCandidates() {
  const ActivityCandidates pool = _candidates;
  std::pmr::monotonic_buffer_resource memory;
  const ActivitySet all = ActivitiesOf(pool, &memory);
  // Forced activities count as accepted from the start, which spares them the check of required
  // activities below, but not the one of exclusions.
  ActivitySet accepted = ActivitiesOf(_overwritten, &memory);
  ActivitySet excluded(&memory);
  std::vector<const NActivityData*> excludedInOrder;
  ActivityCandidates dropped;
  std::vector<const NActivityData*> chain, found, added;
  for (const Candidate& candidate : pool) {
    const NActivityData* activity = candidate->data;
    const NNarrativeActivityExclusions& rules = activity->Exclusions();
    added.clear();
    if (!accepted.contains(activity)) {
      chain.clear();
      if (!rules.CheckRequiredActivities(all, excluded, chain)) {
        AppendWithLinked(dropped, candidate);
        continue;
      }
      for (size_t i = 1; i < chain.size(); ++i) {
        // Remembers just what this candidate newly brought in, so that undoing it leaves alone
        // what was accepted before.
        if (accepted.insert(chain[i]).second) added.push_back(chain[i]);
      }
    }
    if (rules.CheckExcludedActivities(all, accepted, found)) {
      excluded.insert(found.begin(), found.end());
      excludedInOrder.insert(excludedInOrder.end(), found.begin(), found.end());
    } else {
      // The candidate fails, so the activities accepted for its sake are taken back before the
      // next one is judged.
      for (const NActivityData* taken : added) accepted.erase(taken);
      AppendWithLinked(dropped, candidate);
    }
  }
  // An exclusion may hit a candidate that had already passed, so these are dropped after the loop.
  // The vector keeps them in the order found, which the set wouldn't.
  for (const NActivityData* activity : excludedInOrder) {
    auto first =
        std::ranges::find_if(pool, [&](const Candidate& c) { return c->data == activity; });
    // It may have been dropped in the loop already; a second entry would list it twice among the
    // removed.
    if (!std::ranges::count(dropped, *first)) AppendWithLinked(dropped, *first);
  }
  Drop(FilterType::Showable, dropped);
}

// Runs last, so a backup isn't checked against shared characters or exclusions. Each one added
// counts for the next character, so an activity with two required characters can serve both.
void NActivitiesFilter::VerifyRequiredCharacters() {
  for (const TovraCharacter* vip : _scene.Exclusions().VipCharacters()) {
    if (!vip) continue;
    bool isThere = std::ranges::any_of(_candidates, [&](const Candidate& candidate) {
      const NCharacterActivityData* character = CharacterOf(candidate);
      return character && character->HasCharacter(vip);
    });
    if (isThere) continue;
    // Filled by FilterCandidatesByCharacterGroupType, under the first character of each activity:
    // a character who merely comes second in one has no backup through it.
    auto backups = _backups.find(vip);
    if (backups == _backups.end()) {
      engine::Log::Error("There's no backup activity with {} as character", vip->NameText());
      continue;
    }
    const ActivityCandidates& choice = backups->second;
    int index = engine::Random::Range(0, static_cast<int>(choice.size()));
    // The same candidate may also stand in _removed, from the step that dropped it.
    _candidates.push_back(choice[static_cast<size_t>(index)]);
  }
  Record(FilterType::RequiredCharacters);
}

}  // namespace narrative
