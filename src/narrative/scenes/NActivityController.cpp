/*
 * Puts an activity on the stage: GenerateInstance copies the template under a parent and charges
 * the activity's consumable items, and OnCreate sorts the copy before its interaction controller
 * is set up. What was charged is noted in the scene's runtime data, so a later copy in the same
 * scene takes nothing twice.
 */
#include "narrative/scenes/NActivityController.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "engine/world/SortingGroup.h"
#include "narrative/scenes/NInteractionController.h"
#include "narrative/scenes/NSceneData.h"

namespace narrative {

void NActivityController::OnCreate() {
  Sort();
  if (interactionController) interactionController->Init();
}

void NActivityController::Sort() {
  if (isTutorial || !useAutoSorting) return;
  for (auto* group : Owner()->GetAllInChildren<engine::SortingGroup>()) {
    float depth = Owner()->WorldMatrix().Point(group->Owner()->LocalPosition()).z;
    // Orders go in tenths of a unit, cut toward zero: with fakeOffset 0, depth 1.5 gives -15 and
    // depth 2.57 gives -25.
    group->SetSortingOrder(static_cast<int>((fakeOffset - depth) * 10));
  }
}

NActivityController* NActivityController::GenerateInstance(engine::SceneObject* parent) const {
  NActivityController* made = engine::Instantiate(this, parent);
  if (!data || !data->Scene()) return made;
  NSceneRuntimeData& runtime = data->Scene()->RuntimeData();
  for (const NActivityConsumableInventoryItem& consumed : data->Exclusions().ConsumableItems()) {
    framework::InventoryItemData* item = consumed.itemData;
    // The mark is by item and not by activity, so two activities that name the same item take one
    // unit between them.
    if (!item || std::ranges::count(runtime.UsedItems(), item->ID())) continue;
    item->SetAmount(item->GetAmount() - 1);
    runtime.AddUsedItem(item->ID());
  }
  return made;
}

const toolkit::FocusSettings& NActivityController::Focus() const {
  static const toolkit::FocusSettings kUsual;
  return data ? data->FocusSettings() : kUsual;
}

ENGINE_TYPE(NActivityController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(data, interactionController, useAutoSorting, fakeOffset, isTutorial);
}

}  // namespace narrative
