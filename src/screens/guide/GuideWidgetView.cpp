#include "screens/guide/GuideWidgetView.h"

#include "engine/motion/Tween.h"
#include "framework/texts/LocalizedText.h"
#include "inn/messages/ViewMessages.h"
#include "sim/guide/TodoGuideSystem.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using sim::TodoGuideSystem;
using toolkit::Extensions::DisplayNumber;

ENGINE_TYPE(GuideWidgetView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtTitle, _txtTaskProgress, _progressBar, _claimButton, _goButton, _widgetParent);
  ENGINE_METHODS(OnGuideClicked);
}

void GuideWidgetView::OnStart() {
  // Hidden until TaskUpdated brings a task; OnTaskUpdated hides it again when the task is null.
  _widgetParent->SetActive(false);
  auto* guide = TodoGuideSystem::Instance();
  guide->TaskUpdated.Add(this, &GuideWidgetView::OnTaskUpdated);
  guide->TaskCompleted.Add(this, &GuideWidgetView::OnTaskCompleted);
  guide->TaskCompletionAvailableChanged.Add(this, &GuideWidgetView::OnAvailableChanged);
}

void GuideWidgetView::OnGuideClicked() {
  toolkit::EventBus::Instance().PublishEvent(this, inn::OpenGuideRequested{});
}

void GuideWidgetView::OnTaskUpdated(inn::TaskData* task) {
  _widgetParent->SetActive(task != nullptr);
  Refresh(task);
}

void GuideWidgetView::Refresh(inn::TaskData* task) {
  if (!task) return;
  auto* guide = TodoGuideSystem::Instance();
  _txtTitle->SetKey(task->TaskTitle());
  bool isDone = guide->IsCurrentTaskCompleted();
  bool isAffordable = !isDone && guide->IsCurrentTaskAvailableToComplete();
  _claimButton->SetActive(isDone);
  _goButton->SetActive(isAffordable);
  _progressBar->Owner()->SetActive(!isDone && !isAffordable);
  if (!isDone && !isAffordable) {
    SetProgress(guide->GetCurrentTaskTarget(), guide->GetCurrentTaskProgress());
  }
}

void GuideWidgetView::SetProgress(double target, double progress) {
  _txtTaskProgress->SetText(DisplayNumber(progress) + "/" + DisplayNumber(target));
  // Stops a slide still running, so that two don't pull the bar to different values.
  engine::Tween::KillAll(_progressBar);
  // A target of 0 counts as full, which avoids a division by zero. The label gets the raw numbers
  // while the bar stops at its end: 30 of 20 gives 1.5, cut to 1.
  float share = target > 0 ? static_cast<float>(progress / target) : 1;
  engine::Tween::Slide(_progressBar, std::min(share, 1.0f), 0.15f);
}

}  // namespace screens
