/*
 * Declares the view that shows the guide's current task and handles its two buttons. The inline
 * handlers lead to Refresh, which goes on to ShowLayout and SetProgress. There are two sets of
 * widgets, one for counting tasks and one for purchases, and SetProgress fills both.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "engine/ui/Slider.h"
#include "inn/messages/ViewMessages.h"
#include "inn/records/TaskData.h"
#include "toolkit/core/EventBus.h"

namespace screens {

class DrawableView;

// The guide's screen: the task in words, what it still takes, what it pays, and the way there.
class TodoGuideView final : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnClaimClicked();
  void OnGoClicked();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(TodoGuideView);
  void OnOpenRequested(toolkit::IEventPublisher*, const inn::OpenGuideRequested&);
  void OnTaskCompleted(inn::TaskData* task) { Refresh(task); }
  void OnAvailableChanged(inn::TaskData* task, bool) { Refresh(task); }
  // Leaves the screen as it is when the task is null.
  void Refresh(inn::TaskData* task);
  void ShowLayout(bool isPurchase);
  // A target of 0 or less shows a full bar.
  void SetProgress(double target, double progress);
  engine::Sprite* BarOf(inn::TaskData::TaskType type) const;

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<engine::Label> _txtDesription;
  // Tasks that count something.
  engine::Ref<engine::SceneObject> _noDrawableTaskContainer, _checkContainer;
  engine::Ref<engine::Label> _txtTaskProgress;
  engine::Ref<engine::Slider> _progressBar;
  engine::Ref<engine::Picture> _barRequirement;
  // Tasks that ask to buy something.
  engine::Ref<DrawableView> _drawable;
  engine::Ref<engine::SceneObject> _drawableProgressContainer, _drawableCheckContainer;
  engine::Ref<engine::Label> _txtDrawableProgress;
  engine::Ref<engine::Slider> _drawableProgressBar;
  // Takes the gems or the gold sprite, by the currency the task needs.
  engine::Ref<engine::Picture> _drawableBarTarget;

  engine::Ref<engine::SceneObject> _claimButton, _goButton, _rewardContainer;
  engine::Ref<engine::Label> _txtRewardAmount;
  engine::Ref<engine::Sprite> _adBar, _foodBar, _goldBar, _promoteBar, _gemsBar;
};

}  // namespace screens
