#pragma once

#include <map>
#include <memory>
#include <vector>

#include "narrative/scenes/NSceneData.h"

namespace narrative {

// The steps of a selection.
enum class FilterType {
  Unlocked,
  Tutorial,
  PrioritizedByDate,
  ShowProbability,
  CharacterGroupType,
  Shuffle,
  SameCharacters,
  Showable,
  RequiredCharacters,
  FullResult,
};

// An activity that may appear, with those that it brings along. Two of the same activity are two.
struct ActivityCandidate {
  NActivityData* data;
  std::vector<std::shared_ptr<const ActivityCandidate>> linkedData;
};
using ActivityCandidates = std::vector<std::shared_ptr<const ActivityCandidate>>;

struct FilteredActivitiesResult {
  ActivityCandidates candidates, removed;
};

// Chooses what appears in a scene: by the rules, and by the hour's chance. The same hour, draws and
// rules give the same choice on every device.
class NActivitiesFilter {
 public:
  // `overwritten` are forced; `checkUnlockedItems` leaves out those whose items don't allow them.
  NActivitiesFilter(NSceneData& scene, const ActivityIds& overwritten, bool checkUnlockedItems);

  // In the order of their appearance.
  std::vector<NActivityData*> AutomaticFilter(bool onlyLoadOverwrittenActivities);
  // The forced ones and as many of the given ones as can stand beside them.
  std::vector<NActivityData*> Filter(const std::vector<engine::Ref<NActivityData>>& activities,
                                     std::vector<NActivityData*>& removed);

 private:
  void FilterOverwrittenActivities(bool checkUnlockedItems);
  ActivityCandidates GetUnlockedActivities() const;
  std::optional<std::vector<NActivityData*>> FilterCandidatesByTutorialActivities() const;
  void FilterCandidatesByPrioritizedActivitiesFromDate();
  void FilterCandidatesByShowProbability();
  void FilterCandidatesByCharacterGroupType();
  void ShuffleCandidates();
  void FilterCandidatesBySameCharacters();
  void FilterCandidatesByShowableCandidates();
  void VerifyRequiredCharacters();
  // Takes them out, and notes the step.
  void Drop(FilterType type, const ActivityCandidates& dropped);
  void Record(FilterType type, const ActivityCandidates& removed = {}) const;

  NSceneData& _scene;
  ActivityIds _overwrittenIds;
  ActivityCandidates _overwritten;
  ActivityCandidates _candidates;
  ActivityCandidates _removed;
  std::map<const TovraCharacter*, ActivityCandidates> _backups;
};

}  // namespace narrative
