#pragma once

#include <optional>
#include <string>
#include <vector>

#include "engine/ui/CanvasGroup.h"
#include "toolkit/camera/TapPassage.h"
#include "toolkit/core/StageSingleton.h"
#include "toolkit/screens/Highlightable.h"

namespace toolkit {

// Covers the view and lifts chosen objects above the cover, so that the player sees and can touch
// only them. Canvases that it is to cover must be seen through the camera (`"mode": "Camera"`) and
// lie on a sorting layer below "Highlight".
//
// Nobody is locked in: the cover steps aside while nothing that is lifted can be touched, and comes
// back once it can.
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

  void OnFrame() override;

 protected:
  void InitializeSingleton() override;

 private:
  ENGINE_DESCRIBED(HighlightSystem);

  // A single canvas or group, or the parts of a Highlightable.
  struct Lifted {
    engine::Ref<Highlightable> composite;
    SortingSettings single;

    void RemoveHighlight() const;
    bool Holds(const engine::SceneObject* object) const;
    bool CanBeTouched() const;
  };
  void Lift(SortingSettings settings);
  bool IsLifted(const engine::SceneObject* object) const;
  bool CanGoOn() const;
  void Cover(HighlightType type);
  void Uncover();
  void PassTouch(engine::PointerEvent& event);

  std::string HighlightLayer = "Highlight";
  int HighlightOrder = 1;
  int PhysicsLayer = 0;
  float _fadeDuration = 0.3f;
  engine::Ref<engine::SceneObject> _highlightBlocker;
  engine::Ref<engine::CanvasGroup> _highlightCanvasGroup;
  std::vector<Lifted> _currentHighlightedObjects;  // in the order of lifting
  TapPassage _taps;
  std::optional<HighlightType> _wanted;  // the cover, also while it stands aside
  bool _isAside = false;
  double _nextCheck = 0, _lockedSince = 0;
};

}  // namespace toolkit
