#pragma once

#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace narrative {

// Activities by their ids. An empty list stands for none too.
using ActivityIds = std::vector<int>;

// What the save remembers of a scene. Each change is written at once.
class NSceneRuntimeData {
 public:
  struct SavedData {
    ActivityIds overwrittenActivities;
    ActivityIds overwrittenActivitiesWithoutRandom;
    ActivityIds priorityActivities;
    int seedStepSinceLastLoad = 0;
    std::vector<int> usedItems;
  };

  // Forced into the scene whenever it loads.
  const ActivityIds& OverwrittenActivities() const { return Data().overwrittenActivities; }
  void SetOverwrittenActivities(ActivityIds ids);
  // In front of those that are there.
  void InsertOverwrittenActivities(const ActivityIds& ids);
  // Of each id one occurrence.
  void RemoveOverwrittenActivities(const ActivityIds& ids);

  // Put into the scene by a play; they come back when the player enters it again.
  const ActivityIds& OverwrittenActivitiesWithoutRandom() const {
    return Data().overwrittenActivitiesWithoutRandom;
  }
  void SetOverwrittenActivitiesWithoutRandom(ActivityIds ids);

  // Forced while their date of appearance is a new one.
  const ActivityIds& PriorityActivities() const { return Data().priorityActivities; }
  void SetPriorityActivities(ActivityIds ids);
  void InsertPriorityActivities(const ActivityIds& ids);
  void RemovePriorityActivities(const ActivityIds& ids);

  void ClearActivitiesData();

  // Where in the hour's chance the scene's selection begins.
  int SeedStepSinceLastLoad() const { return Data().seedStepSinceLastLoad; }
  void SetSeedStepSinceLastLoad(int step);

  // Items that the scene's activities have taken, by their ids.
  const std::vector<int>& UsedItems() const { return Data().usedItems; }
  void AddUsedItem(int item);

  // For a new hour. Activities with a new date of appearance keep their priority unless forced.
  void ResetData(bool forceReset);

  // The variable of the save.
  const std::string& Guid() const { return guid; }

 private:
  ENGINE_DESCRIBED(NSceneRuntimeData);
  SavedData& Data() const;
  void Write();

  std::string guid;
  mutable SavedData _data;
  mutable int _epoch = 0;
};

}  // namespace narrative
