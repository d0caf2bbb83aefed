#pragma once

#include <memory>
#include <string>

#include "engine/core/Component.h"
#include "engine/motion/Tween.h"
#include "toolkit/tweens/Easings.h"
#include "toolkit/tweens/Tween.h"

namespace engine {
class Curve;
}

namespace toolkit {

// Runs the value tweens. A new one silently takes the place of one with the same target and id. One
// whose target is destroyed ends silently.
//
//   TweenManager::Create({Owner(), "Zoom", 5, 3, 0.4f}, Easings::All::EaseOutQuad,
//                        [this](Tween& tween) { _camera->SetSize(tween.Value()); });
class TweenManager : public engine::Component {
 public:
  using TweenPtr = std::shared_ptr<Tween>;

  // The first update comes with the next pass, not at once.
  static TweenPtr Create(Tween::Config config, EaseFunction easeFunction,
                         Tween::Callback updateCallback, Tween::Callback finishCallback = {});
  static TweenPtr Create(Tween::Config config, Easings::All easeType,
                         Tween::Callback updateCallback, Tween::Callback finishCallback = {});
  static TweenPtr Create(Tween::Config config, const engine::Curve& animationCurve,
                         Tween::Callback updateCallback, Tween::Callback finishCallback = {});
  // Only waits.
  static TweenPtr Delay(engine::SceneObject* reference, const std::string& id, float time,
                        bool useUnscaledTime, Tween::Callback finishCallback);

  // All with that id, whatever their target, or all of that target.
  static void StopTween(const std::string& id, Tween::StopAction stopAction);
  static void StopTween(const engine::SceneObject* reference, Tween::StopAction stopAction);
  static void PauseTween(const std::string& id);
  static void PauseTween(const engine::SceneObject* reference);
  static void ResumeTween(const std::string& id);
  static void ResumeTween(const engine::SceneObject* reference);

  void OnFrame() override;
};

}  // namespace toolkit
