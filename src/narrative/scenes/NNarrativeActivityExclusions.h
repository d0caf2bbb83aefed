#pragma once

#include <memory_resource>
#include <string>
#include <unordered_set>
#include <vector>

#include "narrative/scenes/NActivityExclusions.h"
#include "screens/tutorial/TutorialBlock.h"

namespace narrative {

class NSceneData;
using ActivitySet = std::pmr::unordered_set<const NActivityData*>;

// Activities of the same scene, authored by the names of their assets.
class ActivityList {
 public:
  // None stands for one that the scene lacks.
  const std::vector<engine::Ref<NActivityData>>& Activities() const { return _activities; }
  bool IsEmpty() const { return _names.empty(); }
  void Find(const NSceneData& scene, const NActivityData& owner);

 private:
  ENGINE_DESCRIBED(ActivityList);
  std::vector<std::string> _names;
  std::vector<engine::Ref<NActivityData>> _activities;
};

// While a lesson has got that far, these activities come along, and nothing else does.
struct NTutorialActivityMember {
  enum class ExecutionType { Finished, Triggered, TriggeredAndFinished };

  ActivityList activities;
  screens::TutorialKeys tutorialKey = screens::TutorialKeys::None;
  ExecutionType executionType = ExecutionType::TriggeredAndFinished;

  bool GetState() const;
};

// Ends the priority that a new date of appearance gave.
enum class ActivityPriorityRemoveTrigger { Appearing = 0, Interaction = 1, DoNotRemove = 10 };
enum class ActivityAppearMode { Default, OnlyShowThis };

// Which of the activities that may appear do so together.
class NNarrativeActivityExclusions final : public NActivityExclusions {
 public:
  using Activities = std::vector<engine::Ref<NActivityData>>;

  bool AlwaysShow() const { return alwaysShow; }
  // In percent.
  int ShowProbability() const { return showProbability; }
  bool PrioritizeWhenAppearDateChange() const { return prioritizeWhenAppearDateChange; }
  ActivityPriorityRemoveTrigger PriorityRemoveTriggerType() const { return priorityRemoveTrigger; }
  ActivityAppearMode AppearModeType() const { return appearMode; }
  const Activities& OverwrittenActivities() const { return overwrittenActivities.Activities(); }
  const Activities& ExcludedActivities() const { return excludedActivities.Activities(); }
  const Activities& RequiredActivities() const { return requiredActivities.Activities(); }
  const Activities& OptionalRequiredActivities() const {
    return optionalRequiredActivities.Activities();
  }
  bool HasTutorialMembers() const { return !tutorialMembers.empty(); }
  bool HasOverwrittenActivities() const { return !overwrittenActivities.IsEmpty(); }
  // Optional ones don't count.
  bool HasActivityExclusions() const {
    return !excludedActivities.IsEmpty() || !requiredActivities.IsEmpty();
  }

  bool AppearDateRecentlyChanged() const;
  void SetAppearDateRecentlyChanged(bool state);

  // All that it needs is there, and so on; `chain` gets the activity and those that it brings.
  bool CheckRequiredActivities(const ActivitySet& candidates, const ActivitySet& excluded,
                               std::vector<const NActivityData*>& chain) const;
  // None of those that it shuts out is required; `excludedFound` gets the candidates among them.
  bool CheckExcludedActivities(const ActivitySet& candidates, const ActivitySet& required,
                               std::vector<const NActivityData*>& excludedFound) const;
  // What it shuts out itself, then what those do that it requires.
  std::vector<const NActivityData*> GetAllExcludedActivitiesRecursively() const;
  // Those of the first lesson that has got far enough; none without one.
  const Activities* CheckForTutorialMembers() const;

  // Looks up the activities that are named.
  void Find(const NSceneData& scene);

 private:
  ENGINE_DESCRIBED(NNarrativeActivityExclusions);
  bool alwaysShow = true;
  int showProbability = 0;
  bool prioritizeWhenAppearDateChange = false;
  ActivityPriorityRemoveTrigger priorityRemoveTrigger = ActivityPriorityRemoveTrigger::Appearing;
  ActivityAppearMode appearMode = ActivityAppearMode::Default;
  std::vector<NTutorialActivityMember> tutorialMembers;
  // They come along with it.
  ActivityList overwrittenActivities;
  ActivityList excludedActivities;
  ActivityList requiredActivities;
  // One of them at least.
  ActivityList optionalRequiredActivities;
};

}  // namespace narrative
