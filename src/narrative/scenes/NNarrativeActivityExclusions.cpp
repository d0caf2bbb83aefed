/*
 * Works out which activities of a scene can appear together. Find turns the authored names into
 * activities and has to run before the checks, which read the resulting lists. One check follows
 * requirements from activity to activity and collects them in a chain; the other compares what is
 * shut out with what is required. Whether a date changed recently isn't stored here but in
 * NActivitiesAppearDates, under the activity's id.
 */
#include "narrative/scenes/NNarrativeActivityExclusions.h"

#include <algorithm>

#include "engine/platform/Log.h"
#include "narrative/scenes/NActivityData.h"
#include "narrative/scenes/NSceneData.h"
#include "screens/tutorial/TutorialManager.h"

namespace narrative {

void ActivityList::Find(const NSceneData& scene, const NActivityData& owner) {
  _activities.clear();
  for (const std::string& name : _names) {
    NActivityData* found = scene.FindActivity(name);
    // What can't be read has been told already.
    if (!found && !scene.Lists(name)) {
      engine::Log::Error("{}: its scene has no activity \"{}\"", owner.Path(), name);
    }
    // Pushed even when null, so the list has one entry per name in the authored order. Whoever
    // walks it must expect null entries.
    _activities.push_back(found);
  }
}

bool NTutorialActivityMember::GetState() const {
  using screens::TutorialManager;
  // Each type but the last drops one demand: Finished doesn't ask for the trigger, Triggered
  // doesn't ask for the end, TriggeredAndFinished asks for both.
  bool needsStart = executionType != ExecutionType::Finished;
  bool needsEnd = executionType != ExecutionType::Triggered;
  return (!needsStart || TutorialManager::Triggered(tutorialKey)) &&
         (!needsEnd || TutorialManager::Finished(tutorialKey));
}

bool NNarrativeActivityExclusions::AppearDateRecentlyChanged() const {
  return NActivitiesAppearDates::GetRecentlyChangedState(Id());
}
void NNarrativeActivityExclusions::SetAppearDateRecentlyChanged(bool state) {
  NActivitiesAppearDates::SetRecentlyChangedState(Id(), state, true);
}

// Searches in depth, with `chain` holding what has been taken so far. If A requires B and B
// requires A, the search from B finds A in the chain and skips it, so the circle ends with true
// and the chain A, B. After false the chain may hold leftovers and is of no use. The activity that
// the search starts from isn't itself looked up in `candidates`.
bool NNarrativeActivityExclusions::CheckRequiredActivities(
    const ActivitySet& candidates, const ActivitySet& excluded,
    std::vector<const NActivityData*>& chain) const {
  if (excluded.contains(activityData)) return false;
  chain.push_back(activityData);
  for (const NActivityData* required : RequiredActivities()) {
    if (std::ranges::count(chain, required)) continue;
    // The lookup also guards the call after it: a null entry fails here, provided that
    // `candidates` holds no null.
    if (!candidates.contains(required) ||
        !required->Exclusions().CheckRequiredActivities(candidates, excluded, chain)) {
      return false;
    }
  }
  if (optionalRequiredActivities.IsEmpty()) return true;
  for (const NActivityData* optional : OptionalRequiredActivities()) {
    if (std::ranges::count(chain, optional)) return true;
    if (!candidates.contains(optional)) continue;
    // Each attempt works on a copy, since a failed one leaves entries behind. If B fails after
    // adding B and C to the chain A, the next optional activity starts from A alone. The first
    // that succeeds in the authored order wins.
    auto longer = chain;
    if (optional->Exclusions().CheckRequiredActivities(candidates, excluded, longer)) {
      chain = std::move(longer);
      return true;
    }
  }
  return false;
}

// Goes one step deep: the requirements of required activities aren't followed. Null entries and
// duplicates stay in the result.
std::vector<const NActivityData*>
NNarrativeActivityExclusions::GetAllExcludedActivitiesRecursively() const {
  std::vector<const NActivityData*> all(ExcludedActivities().begin(), ExcludedActivities().end());
  for (const NActivityData* required : RequiredActivities()) {
    if (!required) continue;
    const Activities& more = required->Exclusions().ExcludedActivities();
    all.insert(all.end(), more.begin(), more.end());
  }
  return all;
}

bool NNarrativeActivityExclusions::CheckExcludedActivities(
    const ActivitySet& candidates, const ActivitySet& required,
    std::vector<const NActivityData*>& excludedFound) const {
  excludedFound.clear();
  for (const NActivityData* excluded : GetAllExcludedActivitiesRecursively()) {
    // One clash is enough to refuse. An activity that shuts out B and C fails if C is required; if
    // neither is and B is a candidate, it passes with B in `excludedFound`. After false that list
    // may be half filled.
    if (required.contains(excluded)) return false;
    if (candidates.contains(excluded)) excludedFound.push_back(excluded);
  }
  return true;
}

const NNarrativeActivityExclusions::Activities*
NNarrativeActivityExclusions::CheckForTutorialMembers() const {
  auto active = std::ranges::find_if(tutorialMembers, &NTutorialActivityMember::GetState);
  // Null means that no lesson applies, which differs from an empty list. The pointer leads into
  // tutorialMembers, so it lasts no longer than that member does.
  return active == tutorialMembers.end() ? nullptr : &active->activities.Activities();
}

void NNarrativeActivityExclusions::Find(const NSceneData& scene) {
  for (ActivityList* list : {&overwrittenActivities, &excludedActivities, &requiredActivities,
                             &optionalRequiredActivities}) {
    // activityData must be set by now: it is dereferenced to name the owner in error messages.
    list->Find(scene, *activityData);
  }
  for (NTutorialActivityMember& member : tutorialMembers) {
    member.activities.Find(scene, *activityData);
  }
}

ENGINE_ENUM(NTutorialActivityMember::ExecutionType, Finished, Triggered, TriggeredAndFinished);
ENGINE_ENUM(ActivityPriorityRemoveTrigger, Appearing, Interaction, DoNotRemove);
ENGINE_ENUM(ActivityAppearMode, Default, OnlyShowThis);

ENGINE_TYPE(ActivityList) {
  ENGINE_FIELDS(_names);
  type.FromList();
}
ENGINE_TYPE(NTutorialActivityMember) {
  ENGINE_FIELDS(activities, tutorialKey, executionType);
}
ENGINE_TYPE(NNarrativeActivityExclusions) {
  type.Base<NActivityExclusions>();
  ENGINE_FIELDS(alwaysShow, showProbability, prioritizeWhenAppearDateChange, priorityRemoveTrigger,
                appearMode, tutorialMembers, overwrittenActivities, excludedActivities,
                requiredActivities, optionalRequiredActivities);
}

}  // namespace narrative
