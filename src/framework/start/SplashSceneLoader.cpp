/*
 * Loads the next scene beside the splash and holds back its activation until the logo has shrunk.
 * LoadGame picks the routine: without a splash picture it waits for the load alone; with one it
 * waits for CanLoadNextScene, shows the progress, fades the picture and merges the two scenes
 * before the splash goes.
 */
#include "framework/start/SplashSceneLoader.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Picture.h"

namespace framework {

ENGINE_TYPE(SplashSceneLoader) {
  type.Field("colorScreen", &SplashSceneLoader::_colorScreen);
  type.Field("progressBar", &SplashSceneLoader::_progressBar);
  type.Field("gameSplashImage", &SplashSceneLoader::_gameSplashImage);
  type.Field("sceneToLoad", &SplashSceneLoader::_sceneToLoad);
  ENGINE_METHODS(LoadGame, CanLoadNextScene);
}

namespace {
constexpr const char* kAgeDesignation = "USER_AGE";
constexpr int kDefaultDesignation = 1800;

struct Registered {
  engine::Ref<SplashSceneLoader> loader;
};
}  // namespace

SplashSceneLoader* SplashSceneLoader::Instance() {
  return engine::State<Registered>().loader;
}

void SplashSceneLoader::OnCreate() {
  engine::State<Registered>().loader = this;
}

void SplashSceneLoader::LoadGame() {
  // Set once loading has begun, so a further call doesn't load the scene twice.
  if (_load) return;
  StartRoutine(_gameSplashImage ? GameLoadRoutine() : EmptyLoadRoutine());
}

void SplashSceneLoader::StartLoading() {
  _load = engine::GameRun::Current().scenes.Load(_sceneToLoad, engine::LoadMode::Additive);
  _load->AllowActivation(false);
}

engine::Routine SplashSceneLoader::ShrinkLogo(float step) {
  for (float share = 0; share <= 1;) {
    share += step;
    // Each step multiplies the scale already reached: with 0.1 it goes 1, 0.9, 0.72, 0.504. The
    // last share may exceed 1, and the limit keeps the factor from turning negative.
    Owner()->SetLocalScale(Owner()->LocalScale() * (1 - std::min(share, 1.0f)));
    co_await engine::FixedStep();
  }
}

engine::Routine SplashSceneLoader::FadeColorScreen(float step) {
  while (_colorScreen && _colorScreen->color.a > 0) {
    _colorScreen->color.a -= step;
    co_await engine::FixedStep();
  }
}

engine::Routine SplashSceneLoader::EmptyLoadRoutine() {
  StartLoading();
  while (_load->Progress() < 0.9f) co_await engine::NextFrame();
  // The new scene is nearly loaded but still held back, so it can't show before the logo is gone.
  co_await ShrinkLogo(0.1f);
  _load->AllowActivation(true);
  co_await FadeColorScreen(0.06f);
}

engine::Routine SplashSceneLoader::GameLoadRoutine() {
  StartLoading();
  while (!_logoAnimationFinished) co_await engine::FixedStep();
  _gameSplashImage->Owner()->SetActive(true);
  Owner()->SetLocalScale({1.08f, 1.08f, 1.08f});
  co_await ShrinkLogo(0.12f);
  co_await FadeColorScreen(0.15f);

  engine::Preferences& stored = engine::Platform::Current().preferences;
  // Fills in a missing value only, and does so before the new scene is activated and could read
  // it.
  if (!stored.Has(kAgeDesignation)) stored.SetInt(kAgeDesignation, kDefaultDesignation);
  _canContinue = true;
  _load->AllowActivation(true);
  while (!_load->IsDone()) {
    if (_progressBar) _progressBar->fillAmount = _load->Progress();
    co_await engine::NextFrame();
  }
  if (_progressBar) _progressBar->fillAmount = 1;
  co_await engine::Seconds(0.5);
  co_await engine::NextFrame();
  while (_gameSplashImage->alpha > 0) {
    // With a delta of 0.02 the alpha drops by 0.06 a step and is used up after 17 steps.
    _gameSplashImage->alpha -= 3 * static_cast<float>(engine::Time::Delta());
    co_await engine::FixedStep();
  }
  co_await engine::RealSeconds(0.15);

  engine::SceneManager& scenes = engine::GameRun::Current().scenes;
  engine::Scene* splash = Owner()->InScene();
  engine::Scene* game = scenes.Find(_sceneToLoad);
  // Nothing to merge when the scene isn't found or is the splash's own.
  if (game && game != splash) {
    scenes.SetActive(game);
    scenes.Merge(splash, game);
  }
  // Comes last, since this object runs the routine.
  engine::Destroy(Owner()->Parent() ? Owner()->Parent() : Owner());
}

}  // namespace framework
