#pragma once

#include <map>
#include <memory>

#include "engine/platform/DateTime.h"
#include "narrative/scenes/NActivitiesFilter.h"
#include "narrative/scenes/NSceneController.h"

namespace narrative {

// What all narrative scenes share: the chance from which their activities are drawn, which is
// another one every hour, and the one activity that may take the place of everything.
struct NSceneController::RuntimeData {
  static bool Initialized();
  static bool SeedChangedInLastLoad();
  // Takes a new seed once an hour has begun since the last one.
  static void Initialize();
  // Takes one now. Nothing keeps its priority.
  static void RegenerateSeed() { CheckForSeedRegeneration(true); }
  static void CheckForSeedRegeneration(bool forceReload);
  static int GenerationSeed();
  static engine::TimeSpan LeftTimeForGeneration();

  // How the last selection came about, for developers.
  struct State {
    bool randomActivitiesExcluded = false;
    engine::Ref<NSceneObject> randomActivitiesSceneObjectExcluder;
    std::map<FilterType, FilteredActivitiesResult> filterResults;

    static State& Current();
    // None for a step that wasn't taken.
    const FilteredActivitiesResult* GetFilterResult(FilterType type) const;
  };

  // An activity that is shown alone, in its own scene, whatever scene is asked for. In the save.
  struct OverwrittenWaitActivity {
    struct Data {
      int id = 0;
      bool end = false;
    };

    // None when none is pending.
    static NActivityData* ActivityData();
    static engine::TimeSpan LeftWaitTime();
    // False for an activity that can't be shown alone.
    static bool Overwrite(int id, engine::TimeSpan durationFromNow);
    static bool Overwrite(int id, engine::DateTime start, engine::DateTime end);
    // It goes once its time is over, too.
    static void EndOverwrite();
    static void ResetData();
  };
};

}  // namespace narrative
