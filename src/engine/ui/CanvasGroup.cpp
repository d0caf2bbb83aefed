/*
 * Combines the groups on an object and above it in two ways. Allows and AlphaOf climb the parents
 * on demand, while BeginDraw folds one group into the alpha that the painter already carries.
 */
#include "engine/ui/CanvasGroup.h"

namespace engine {

ENGINE_TYPE(CanvasGroup) {
  type.Base<Component>();
  ENGINE_FIELDS(alpha, interactable, blocksPointer, ignoreParentGroups);
}

bool CanvasGroup::Allows(const SceneObject* object) {
  for (; object; object = object->Parent()) {
    auto* group = object->Get<CanvasGroup>();
    if (!group || !group->IsEnabled()) continue;
    if (!group->interactable) return false;
    // Comes after the group's own check: it cuts off its parents, not itself.
    if (group->ignoreParentGroups) break;
  }
  return true;
}

float CanvasGroup::AlphaOf(const SceneObject* object) {
  float alpha = 1;
  for (; object; object = object->Parent()) {
    auto* group = object->Get<CanvasGroup>();
    if (!group || !group->IsEnabled()) continue;
    // A group of 0.5 below one of 0.4 leaves 0.2.
    alpha *= Clamp01(group->alpha);
    if (group->ignoreParentGroups) break;
  }
  return alpha;
}

void CanvasGroup::BeginDraw(CanvasPainter& painter) {
  // The painter's alpha already holds the groups above, so ignoring them means replacing it.
  painter.alpha = ignoreParentGroups ? Clamp01(alpha) : painter.alpha * Clamp01(alpha);
}

}  // namespace engine
