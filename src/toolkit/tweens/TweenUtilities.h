#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "toolkit/tweens/TweenSettings.h"

namespace toolkit {

// Plays authored tweens on its object, all at once.
class TweenUtilities : public engine::Component {
 public:
  void TweenAll();
  void TweenAllReverse();
  void TweenImmediately();
  void TweenImmediatelyReversed();
  // With `complete` they jump to their ends first.
  void KillAll(bool complete);

  bool ExcludeFromGroup() const { return excludeFromGroup; }
  std::vector<TweenSettings>& Tweens() { return tweens; }

  void OnEnable() override;
  void OnDisable() override;
  void OnQuit() override { _isQuitting = true; }

 private:
  ENGINE_DESCRIBED(TweenUtilities);
  bool excludeFromGroup = false;
  bool startTweenOnEnable = false;
  std::vector<TweenSettings> tweens;
  bool _killOndisable = true;
  bool _isQuitting = false;
};

}  // namespace toolkit
