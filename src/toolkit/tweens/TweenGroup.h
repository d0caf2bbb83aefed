#pragma once

#include <vector>

#include "toolkit/tweens/TweenUtilities.h"

namespace toolkit {

// Plays the tweens of several objects together, save those that exclude themselves.
class TweenGroup : public engine::Component {
 public:
  void Tween() { TellAll(&TweenUtilities::TweenAll); }
  void TweenReversed() { TellAll(&TweenUtilities::TweenAllReverse); }
  void TweenImmediately() { TellAll(&TweenUtilities::TweenImmediately); }
  void TweenReveresImmediately() { TellAll(&TweenUtilities::TweenImmediatelyReversed); }

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(TweenGroup);
  void TellAll(void (TweenUtilities::*action)());

  std::vector<engine::Ref<TweenUtilities>> tweeners;
  bool useChildren = false;  // its own and its active descendants' instead
};

}  // namespace toolkit
