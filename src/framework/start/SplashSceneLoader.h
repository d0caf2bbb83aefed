#pragma once

#include <memory>

#include "engine/core/SceneObject.h"

namespace engine {
class CanvasGroup;
class Picture;
class SceneLoad;
}  // namespace engine

namespace framework {

// A start without questions, in place of SplashScreenController: a logo whose animation calls
// `LoadGame` and, at its end, `CanLoadNextScene`.
class SplashSceneLoader : public engine::Component {
 public:
  static SplashSceneLoader* Instance();

  virtual void LoadGame();
  void CanLoadNextScene() { _logoAnimationFinished = true; }
  bool CanContinue() const { return _canContinue; }

  void OnCreate() override;

 protected:
  virtual engine::Routine GameLoadRoutine();

 private:
  ENGINE_DESCRIBED(SplashSceneLoader);
  engine::Routine EmptyLoadRoutine();
  engine::Routine ShrinkLogo(float step);
  engine::Routine FadeColorScreen(float step);
  void StartLoading();

  engine::Ref<engine::Picture> _colorScreen, _progressBar;
  engine::Ref<engine::CanvasGroup> _gameSplashImage;
  int _sceneToLoad = 1;
  std::shared_ptr<engine::SceneLoad> _load;
  bool _canContinue = false;
  bool _logoAnimationFinished = false;
};

}  // namespace framework
