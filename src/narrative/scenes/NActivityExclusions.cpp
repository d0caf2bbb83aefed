/*
 * Decides whether an activity may appear now, and keeps the list of those that are forced to.
 * IsUnlocked asks that list first, then the date, the appear date, the hours, the items and the
 * variables of the save, and stops at the first that fails. Appear dates are kept by
 * NActivitiesAppearDates under the activity's id. The forced list is held in one shared Forced,
 * which reads the preferences when it is made and is written back whole after each change.
 */
#include "narrative/scenes/NActivityExclusions.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "framework/time/NTimeManager.h"
#include "narrative/scenes/NActivityDatabase.h"

namespace narrative {

using engine::DateTime;
using Activity = engine::Ref<NActivityData>;

// --- What must hold -----------------------------------------------------------------------------

bool NActivityExclusions::IsUnlocked() const {
  // Stands before the other rules because a forced activity skips them all, even a missing preset.
  if (IsUnlockedByForce()) return true;
  // Taken once, so that date, range and hours are judged for the same moment.
  DateTime now = framework::NTimeManager::CurrentTime();
  if (!DateHolds(now)) return false;
  if (availabilityMode == AvailabilityMode::WaitForAppearDateSet && !AppearDateSet()) return false;
  // Rules that belong to no activity have only the id 0, so they are not asked for a range.
  if (activityData && !AppearDateRange().Contains(now)) return false;
  // An activity's hours are asked even when no interval is authored. Rules without an activity are
  // bound to hours only when they list some.
  bool hasHours = activityData || !timeInterval.Intervals().empty();
  if (hasHours && !timeInterval.TimeInRange(now)) return false;
  return IsUnlockedBasedOnItems() && IsUnlockedBasedOnSaveManagerVariables();
}

bool NActivityExclusions::DateHolds(DateTime now) const {
  if (dateModifierMode == NDateModifierReferenceMode::Instance) {
    return dateModifier.TimeInRange(now);
  }
  // With a preset the object's own dateModifier is not read. Without one the date fails, so the
  // activity stays locked unless it is forced.
  if (dateModifierPreset) return dateModifierPreset->TimeInRange(now);
  engine::Log::Error(
      "The activity {} has Date Modifier Mode set to Preset but there's no preset assigned. Please "
      "asign one or change the mode to Instance.",
      activityData ? activityData->FullDataName() : "");
  return false;
}

bool NActivityExclusions::IsUnlockedByForce() const {
  const auto& forced = NActivityExclusionsManager::ForcedToUnlockActivities();
  return activityData && std::ranges::count(forced, activityData.Get(), &Activity::Get);
}

bool NActivityExclusions::IsUnlockedBasedOnItems() const {
  // Empty lists pass, as all_of and none_of are true for them. Consumable items have no say here.
  return std::ranges::all_of(requiredItems, &NActivityRequiredInventoryItem::Holds) &&
         std::ranges::none_of(excludedItems, &NActivityInventoryItem::IsOwned);
}

bool NActivityExclusions::IsUnlockedBasedOnSaveManagerVariables() const {
  return std::ranges::all_of(requiredSMVariables, &NActivitySMVariable::Validate) &&
         IsUnlockedByOptionalVariables();
}

bool NActivityExclusions::IsUnlockedByOptionalVariables() const {
  // any_of is false for an empty list, so without this test an activity with no optional variables
  // would stay locked.
  return optionalSMVariables.empty() ||
         std::ranges::any_of(optionalSMVariables, &NActivitySMVariable::Validate);
}

// --- Dates set by the game ----------------------------------------------------------------------

int NActivityExclusions::Id() const {
  return activityData ? activityData->Id() : 0;
}
bool NActivityExclusions::AppearDateSet() const {
  return NActivitiesAppearDates::IsDateSet(Id());
}
NDateRange NActivityExclusions::AppearDateRange() const {
  return NActivitiesAppearDates::GetDate(Id());
}
void NActivityExclusions::SetAppearDateRange(const NDateRange& range) {
  NActivitiesAppearDates::AddDate(Id(), range, true);
}

// --- Forced ones --------------------------------------------------------------------------------

namespace {

constexpr const char* kForcedKey = "NActivityExclusionsStoredData";

struct StoredActivityExclusionsData {
  int activityID = 0;
};
struct StoredData {
  std::vector<StoredActivityExclusionsData> exclusions;
};
ENGINE_TYPE(StoredActivityExclusionsData) {
  ENGINE_FIELDS(activityID);
}
ENGINE_TYPE(StoredData) {
  type.Name("StoredActivityExclusions");
  ENGINE_FIELDS(exclusions);
}

// Only ids are stored, and the activities are looked up again in the database. An id that leads to
// none is left out, and is gone from the preferences after the next Write.
struct Forced {
  std::vector<engine::Ref<NActivityData>> activities;

  Forced() {
    std::string text = engine::Platform::Current().preferences.GetText(kForcedKey);
    std::optional<StoredData> stored;
    try {
      stored = engine::json::FromFields<StoredData>(text);
    } catch (const engine::json::Error& e) {
      // Text that can't be read leaves the list empty, and the next Write replaces it.
      engine::Log::Error("The activities unlocked by force can't be read: {}", e.what());
    }
    if (!stored) return;
    for (auto [id] : stored->exclusions) {
      if (auto* activity = NActivityDatabase::GetActivityById(id)) activities.push_back(activity);
    }
  }
  void Write() const {
    StoredData stored;
    for (NActivityData* activity : activities) stored.exclusions.push_back({activity->Id()});
    engine::Platform::Current().preferences.SetText(kForcedKey, engine::json::ToFields(stored));
  }
};

Forced& All() {
  return engine::State<Forced>();
}

}  // namespace

const std::vector<engine::Ref<NActivityData>>&
NActivityExclusionsManager::ForcedToUnlockActivities() {
  return All().activities;
}

// The activity must not be null, as Write reads its id. One that is added twice is listed twice,
// and stays forced until it has been removed twice.
void NActivityExclusionsManager::AddForcedActivity(NActivityData* activity) {
  All().activities.push_back(activity);
  All().Write();
}

void NActivityExclusionsManager::RemoveForcedActivity(NActivityData* activity) {
  auto& forced = All().activities;
  // Takes out the first entry alone. When there is none the list stays as it is, and is written
  // all the same.
  auto found = std::ranges::find(forced, activity, &Activity::Get);
  if (found != forced.end()) forced.erase(found);
  All().Write();
}

void NActivityExclusionsManager::ClearForcedActivities() {
  All().activities.clear();
  All().Write();
}

ENGINE_ENUM(NActivityExclusions::AvailabilityMode, Always, WaitForAppearDateSet);

ENGINE_TYPE(NActivityInventoryItem) {
  ENGINE_FIELDS(itemData);
}
ENGINE_TYPE(NActivityConsumableInventoryItem) {
  type.Base<NActivityInventoryItem>();
  ENGINE_FIELDS(quantity);
}
ENGINE_TYPE(NActivityExclusions) {
  // activityData is not among the fields, because the activity sets it in Join.
  ENGINE_FIELDS(prioritizeWhenDateModifierIsInRange, dateModifierMode, dateModifierPreset,
                dateModifier, timeInterval, availabilityMode, requiredSMVariables,
                optionalSMVariables, consumableItems, excludedItems, requiredItems);
}

}  // namespace narrative
