#pragma once

#include <vector>

#include "framework/inventory/RequiredInventoryItem.h"
#include "narrative/scenes/NActivitiesAppearDates.h"
#include "narrative/scenes/NActivitySMVariable.h"
#include "narrative/scenes/NDateModifier.h"
#include "narrative/scenes/NTimeInterval.h"

namespace narrative {

class NActivityData;

struct NActivityInventoryItem {
  engine::Ref<framework::InventoryItemData> itemData;

  bool IsOwned() const { return itemData && itemData->IsUnlocked(); }
};

using NActivityRequiredInventoryItem = framework::RequiredInventoryItem;

// One unit is taken, whatever the quantity.
struct NActivityConsumableInventoryItem : NActivityInventoryItem {
  int quantity = 0;
};

// Whether an activity may appear now: by date, by the hour, by what the player owns and has done.
class NActivityExclusions {
 public:
  enum class AvailabilityMode { Always, WaitForAppearDateSet };

  virtual ~NActivityExclusions() = default;

  virtual bool IsUnlocked() const;
  bool IsUnlockedByForce() const;
  bool IsUnlockedBasedOnItems() const;
  bool IsUnlockedBasedOnSaveManagerVariables() const;
  bool IsUnlockedByOptionalVariables() const;

  NActivityData* ActivityData() const { return activityData; }
  bool PrioritizeWhenDateModifierIsInRange() const { return prioritizeWhenDateModifierIsInRange; }
  const std::vector<NActivityConsumableInventoryItem>& ConsumableItems() const {
    return consumableItems;
  }
  bool HasConsumableItems() const { return !consumableItems.empty(); }
  bool HasItemsExclusions() const {
    return !consumableItems.empty() || !excludedItems.empty() || !requiredItems.empty();
  }

  // A date was set for it while the game ran.
  bool AppearDateSet() const;
  NDateRange AppearDateRange() const;
  void SetAppearDateRange(const NDateRange& range);

 protected:
  ENGINE_DESCRIBED(NActivityExclusions);
  friend class NActivityData;
  int Id() const;

  engine::Ref<NActivityData> activityData;
  bool prioritizeWhenDateModifierIsInRange = false;
  NDateModifierReferenceMode dateModifierMode = NDateModifierReferenceMode::Instance;
  engine::Ref<NDateModifierPreset> dateModifierPreset;
  NDateModifier dateModifier;
  // Never, unless it is authored.
  NTimeInterval timeInterval;
  AvailabilityMode availabilityMode = AvailabilityMode::Always;
  std::vector<NActivitySMVariable> requiredSMVariables;
  // One of them at least.
  std::vector<NActivitySMVariable> optionalSMVariables;
  std::vector<NActivityConsumableInventoryItem> consumableItems;
  std::vector<NActivityInventoryItem> excludedItems;
  std::vector<NActivityRequiredInventoryItem> requiredItems;

 private:
  bool DateHolds(engine::DateTime now) const;
};

// For testers: activities that appear whatever their rules say. Kept on the device.
struct NActivityExclusionsManager {
  static const std::vector<engine::Ref<NActivityData>>& ForcedToUnlockActivities();
  static void AddForcedActivity(NActivityData* activity);
  static void RemoveForcedActivity(NActivityData* activity);
  static void ClearForcedActivities();
};

}  // namespace narrative
