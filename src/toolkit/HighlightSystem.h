#pragma once

#include <string>
#include <vector>

#include "engine/ui/Canvas.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/world/SortingGroup.h"
#include "toolkit/StageSingleton.h"
#include "toolkit/TapPassage.h"

namespace toolkit {

// Covers the view and lifts chosen objects above the cover, so that the player sees and can touch
// only them. Canvases that it is to cover must be seen through the camera (`"mode": "Camera"`) and
// lie on a sorting layer below "Highlight".
class HighlightSystem : public StageSingleton<HighlightSystem> {
 public:
  // The cover darkens the view, or only keeps touches away.
  enum class HighlightType { Dark, Transparent };

  // A Highlightable on the object says what is lifted; else its canvas or sorting group is, which
  // it gets for the time if it has none.
  void AddToHighlight(engine::SceneObject* object, HighlightType type);
  void ShowBlocker(HighlightType type);
  // Puts all back and uncovers the view.
  void RemoveHighlight();

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(HighlightSystem);

  // One canvas or group that was lifted, and how it stood before.
  struct SortingSettings {
    engine::Ref<engine::Canvas> Canvas;
    engine::Ref<engine::GraphicRaycaster> Raycaster;
    engine::Ref<engine::SortingGroup> Group;
    bool Override = false;
    bool WasEnabled = false;  // the raycaster or the group
    int SortingLayer = 0, SortingOrder = 0, PhysicsLayer = 0;

    void RemoveHighlight() const;
  };
  void HighlightCanvas(engine::Canvas* canvas);
  void HighlightSortingGroup(engine::SortingGroup* group, bool wasEnabled);
  void PassTouch(engine::PointerEvent& event);

  std::string HighlightLayer = "Highlight";
  int HighlightOrder = 1;
  int PhysicsLayer = 0;
  float _fadeDuration = 0.3f;
  engine::Ref<engine::SceneObject> _highlightBlocker;
  engine::Ref<engine::CanvasGroup> _highlightCanvasGroup;
  std::vector<SortingSettings> _currentHighlightedObjects;  // in the order of lifting
  TapPassage _taps;
};

}  // namespace toolkit
