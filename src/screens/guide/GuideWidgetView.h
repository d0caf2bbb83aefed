#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "toolkit/core/EventBus.h"

namespace framework {
class LocalizedTextComponent;
}
namespace inn {
class TaskData;
}

namespace screens {

// The current task on the home screen: its name, and how far it is or what can be done about it.
class GuideWidgetView final : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnGuideClicked();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(GuideWidgetView);
  void OnTaskUpdated(inn::TaskData* task);
  void OnTaskCompleted(inn::TaskData* task) { Refresh(task); }
  void OnAvailableChanged(inn::TaskData* task, bool) { Refresh(task); }
  void Refresh(inn::TaskData* task);
  void SetProgress(double target, double progress);

  engine::Ref<framework::LocalizedTextComponent> _txtTitle;
  engine::Ref<engine::Label> _txtTaskProgress;
  engine::Ref<engine::Slider> _progressBar;
  engine::Ref<engine::SceneObject> _claimButton, _goButton, _widgetParent;
};

}  // namespace screens
