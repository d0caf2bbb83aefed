#pragma once

#include <string>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/ui/PointerEvent.h"
#include "engine/world/Collider2D.h"
#include "narrative/dialogue/TovraFlowchart.h"

namespace narrative {

class NActivityController;

// Takes the taps on an activity, by the collider beside it.
class NInteractionControllerBase : public engine::Component,
                                   public engine::IPointerClick,
                                   public IPlacementOwner {
 public:
  NActivityController* ActivityController();
  engine::Collider2D* InteractionCollider() const { return _interactionCollider; }
  TovraFlowchart* Flowchart() const { return _flowchart; }
  // Of the activity's data; empty for one without a play.
  std::string FlowchartIdentifier();
  std::string PlacementName() override;
  // Whether taps reach the activity.
  void SetInteractionState(bool on);
  // Some activities lose their priority once the player has been with them.
  void CheckForPriorityRemove();

  virtual void Init();
  void OnPointerClick(engine::PointerEvent& event) override;
  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(NInteractionControllerBase);
  engine::Ref<NActivityController> activityController;
  engine::BoundEvent<> onPointerDown;
  engine::Ref<engine::Collider2D> _interactionCollider;
  engine::Ref<TovraFlowchart> _flowchart;
};

// A tap plays the block "Init" of the activity's play.
class NInteractionController final : public NInteractionControllerBase {
 public:
  void OnPointerClick(engine::PointerEvent& event) override;
  void CallFlowChartWithInitBlock() { CallFlowChartWithStartingBlockName("Init"); }
  void CallFlowChartWithStartingBlockName(const std::string& block);

 private:
  void CleanFlowkitFlowchartBlocksAndSayDialogues();
};

}  // namespace narrative
