#pragma once

#include <string>

#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/world/SortingGroup.h"

namespace toolkit {

// How a canvas or a sorting group stood before it was lifted by a highlight.
struct SortingSettings {
  static SortingSettings Of(engine::Canvas* canvas);
  static SortingSettings Of(engine::SortingGroup* group);

  // Lifts it. A canvas keeps its physics layer.
  void Highlight(const std::string& sortingLayer, int sortingOrder, int physicsLayer);
  // Puts all back. What was added for the lift stays, switched off: the next step may lift the same
  // object again.
  void RemoveHighlight() const;
  // The lifted object; none once it is gone.
  engine::SceneObject* Object() const;

  engine::Ref<engine::Canvas> Canvas;
  engine::Ref<engine::GraphicRaycaster> Raycaster;
  engine::Ref<engine::SortingGroup> Group;
  bool Override = false;
  bool WasEnabled = false;  // the raycaster or the group
  int SortingLayer = 0, SortingOrder = 0, PhysicsLayer = 0;
};

}  // namespace toolkit
