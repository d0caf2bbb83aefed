#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/SceneObject.h"
#include "inn/catalog/ZoneData.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace engine {
class Label;
}

namespace screens {

// One zone on the roadmap. Bind its button to `OnGoClicked`.
class RoadmapZoneView : public engine::Component {
 public:
  // Once in the zone's life.
  engine::BoundEvent<> ZoneCompleted;

  void Initialize(inn::ZoneData* zone);
  void SetFurnitureCount();
  inn::ZoneData* Zone() const { return _zoneTarget; }
  bool IsCompleted() const { return _zoneTarget->IsCompleted(); }
  bool IsCompletionRegistered() const { return _zoneTarget->IsCompletionRegistered(); }
  void RegisterCompletion();
  // Lifts the entry out of the dark, with a hand that points to what is to be done.
  void Highlight();
  void RemoveHighlight();
  void OnGoClicked();

  void OnEnable() override;
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(RoadmapZoneView);
  engine::Ref<inn::ZoneData> _zoneTarget;
  engine::Ref<engine::SceneObject> _completedContainer, _incompleteContainer;
  engine::Ref<engine::SceneObject> _highlightCorners;
  std::vector<engine::Ref<engine::Label>> _txtFurnitureCount;
  std::vector<engine::Ref<ItemPropertyDisplayer>> _properties, _minigameProperties;
  engine::Ref<engine::SceneObject> GoButton, BuyButton, ReputationIndicator;
  bool _isHighlighted = false;
};

}  // namespace screens
