#pragma once

#include <memory>

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"

namespace engine {
class AudioSource;
class CanvasGroup;
class Picture;
class SceneLoad;
}  // namespace engine
namespace framework {
class BasicSetupData;
}
namespace toolkit {
class AnimationEnd;
}

namespace monetisation {

// The start of the game: splash, privacy notice, age, consent, attribution, promotion, and only
// then the game scene, which loads meanwhile without running any hook.
class SplashScreenController : public engine::Component {
 public:
  // The game may start loading.
  static engine::Event<>& OnStartLoading();

  // All questions, one after the other.
  engine::Routine LoadPopups();
  // Loads the game scene in the background.
  virtual engine::Routine LoadScene();

  void OnCreate() override;
  void OnStart() override;
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(SplashScreenController);

  engine::Routine Load();
  engine::Routine ShowPrivacyNotice();
  engine::Routine AskAge();
  engine::Routine GatherConsent();
  engine::Routine StartAttribution();
  engine::Routine PromoteOtherGames();
  engine::Routine FinishLoading();
  void MergeScenes();
  void CountSession();
  // How far everything is, kept between two marks.
  void Fill(float from, float to);
  void ShowLogo();
  bool DefersPopups() const;

  engine::Ref<engine::SceneObject> _canvasAnimation;
  engine::Ref<engine::AudioSource> _animationAudioSource;
  engine::Ref<engine::Picture> _progressBar;
  engine::Ref<engine::Picture> _gameSplashBackground;
  engine::Ref<engine::CanvasGroup> _gameSplashImage;
  engine::Ref<engine::SceneObject> _splashAnimation;
  engine::Ref<engine::SceneObject> _tnLogo;
  engine::Ref<engine::SceneObject> _fullscreenpopup;
  engine::Ref<toolkit::AnimationEnd> _animationEnd;
  engine::Ref<engine::SceneObject> _eventSystem;
  int _sceneToLoad = 1;

  std::shared_ptr<engine::SceneLoad> _load;
  engine::Ref<framework::BasicSetupData> _data;
  double _startingTime = 0;
  float _progress = 0;
};

}  // namespace monetisation
