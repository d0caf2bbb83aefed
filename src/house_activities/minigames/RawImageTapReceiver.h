#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/ui/PointerEvent.h"
#include "house_activities/minigames/MiniGameMessages.h"

namespace house_activities {

// Something in a mini-game's scene that can be tapped; beside a collider.
class MinigameViewportInteractionReceiver : public engine::Component {
 public:
  engine::BoundEvent<> PointerDown, PointerUp, Clicked;
};

// On the picture that shows a mini-game: hands taps on to what is seen there.
class RawImageTapReceiver : public engine::Component,
                            public engine::IPointerDown,
                            public engine::IPointerUp,
                            public engine::IPointerClick {
 public:
  void OnCreate() override;
  void OnPointerDown(engine::PointerEvent& event) override {
    Pass(event, &MinigameViewportInteractionReceiver::PointerDown);
  }
  void OnPointerUp(engine::PointerEvent& event) override {
    Pass(event, &MinigameViewportInteractionReceiver::PointerUp);
  }
  void OnPointerClick(engine::PointerEvent& event) override {
    Pass(event, &MinigameViewportInteractionReceiver::Clicked);
  }

 private:
  using Notice = engine::BoundEvent<> MinigameViewportInteractionReceiver::*;
  void Pass(const engine::PointerEvent& event, Notice notice) const;
  void OnGameLoaded(toolkit::IEventPublisher*, const MiniGameLoaded& message);

  engine::Ref<MiniGameRunner> _gameRunner;
};

}  // namespace house_activities
