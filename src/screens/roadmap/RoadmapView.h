#pragma once

#include "engine/core/Component.h"

namespace flowkit {
class Flowchart;
}
namespace house_activities {
class RoadmapController;
}

namespace screens {

class RoadmapZoneView;

// The zones of the inn, from the first to the last. Once a day somebody tells the player which one
// comes next; the back key rests while he speaks. The flowchart ends by calling
// `OnFlowchartFinished`.
class RoadmapView : public engine::Component {
 public:
  void OnFlowchartFinished();

  void OnEnable() override { StartRoutine(Begin()); }
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(RoadmapView);
  engine::Routine Begin();
  void Advise();

  std::vector<engine::Ref<RoadmapZoneView>> _zones;
  engine::Ref<flowkit::Flowchart> _flowchart;
  engine::Ref<engine::SceneObject> _closeButton;
  engine::Ref<house_activities::RoadmapController> _roadmapController;
  engine::Ref<RoadmapZoneView> _targetZone;
  bool _isShowingOnboarding = false;
};

// Opens the roadmap at the start of the game when there is something to tell, after all that the
// player has earned.
class RoadmapStartupTrigger : public engine::Component {
 public:
  // The roadmap is about to open by itself: offers wait.
  static bool IsDue(const house_activities::RoadmapController* roadmap);

  void OnStart() override { StartRoutine(Begin()); }

 private:
  ENGINE_DESCRIBED(RoadmapStartupTrigger);
  engine::Routine Begin();
  engine::Ref<house_activities::RoadmapController> _roadmapController;
  bool _isWaiting = true;
};

}  // namespace screens
