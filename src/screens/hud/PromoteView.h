/*
 * Declares a view that takes its state from the event bus and sends taps back through it.
 */
#pragma once

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"
#include "engine/ui/Picture.h"
#include "inn/messages/GameplayMessages.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

// The megaphone: each tap invites, a full ring brings a guest. It says so when the inn is full.
class PromoteView final : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnPromoteClicked();

  void OnCreate() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(PromoteView);
  void OnStatusUpdated(toolkit::IEventPublisher*,
                       const inn::PromoteEvents::PromoteStatusUpdated& message);
  void OnCompleted(toolkit::IEventPublisher*, const inn::PromoteEvents::PromoteCompleted&);
  void OnDockQueueChanged(toolkit::IEventPublisher*, const inn::DockQueueChanged& message);
  // Replaces a fill still in motion; 0 empties the ring.
  void SetFill(float amount);
  void TellFull();
  engine::Routine ShowFullMessage();

  engine::Ref<engine::Picture> _promoteProgress;
  engine::Ref<engine::SceneObject> _queueFullIndicator;
  engine::Ref<toolkit::TweenUtilities> _queueFullMessage;
  // Tells TellFull whether a message is still up, which keeps it to one at a time.
  engine::RoutineHandle _fullQueueMessageCoroutine;
  // Comes with each queue event, and is null before the first.
  engine::Ref<sim::ClientSpawnController> _spawnController;
  // The ring's latest tween, kept so that the next one can end it.
  engine::Tween _fill;
};

}  // namespace screens
