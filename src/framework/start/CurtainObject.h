#pragma once

#include <string>

#include "framework/popups/NavigationItem.h"

namespace framework {

// A curtain over the screen: an animator with the states "Enter" and "Exit", its own or a child's.
class CurtainObject final : public NavigationItem {
 public:
  engine::Animator* CurtainAnimator();
  void SetAnimationEnded(OpenCloseEvent ended) { _animationEndedCallback = std::move(ended); }

  void RunAnimation(const std::string& state);
  // Stays closed that long.
  void EnterExitOnTime(float seconds);
  // For the animation's own events.
  void AnimationEnded() { _animationEndedCallback(); }

  void OnStart() override { CurtainAnimator(); }

 private:
  ENGINE_DESCRIBED(CurtainObject);
  engine::Routine EnterAndExit(float seconds);

  engine::Ref<engine::Animator> _curtainAnimation;
  OpenCloseEvent _animationEndedCallback;
};

}  // namespace framework
