/*
 * Runs the splash's questions once the game scene is there, then removes the splash and itself.
 * Init must come before WaitToShowPopups, as it hands over the splash controller and subscribes to
 * the two events. Either event sets _startLoading, without which the routine would keep waiting in
 * a session with a promotion.
 */
#include "monetisation/start/LoadSplashPopupsController.h"

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/start/BasicSetupData.h"
#include "monetisation/cross_promo/CrossPromoItem.h"
#include "monetisation/start/SplashScreenController.h"

namespace monetisation {

ENGINE_TYPE(LoadSplashPopupsController) {}

void LoadSplashPopupsController::OnCreate() {
  // An instance other than the one found first removes its whole object.
  if (engine::FindFirst<LoadSplashPopupsController>() != this) engine::Destroy(Owner());
}

void LoadSplashPopupsController::Init(SplashScreenController* splash) {
  _splashScreenController = splash;
  CrossPromoItem::OnCloseCrossPromo().Add(this, &LoadSplashPopupsController::OnStartLoading);
  SplashScreenController::OnStartLoading().Add(this, &LoadSplashPopupsController::OnStartLoading);
}

engine::Routine LoadSplashPopupsController::WaitToShowPopups() {
  auto* data = engine::Assets::Load<framework::BasicSetupData>("BasicPackage/BasicSetupData");
  if (!data) {
    engine::Log::Warning(
        "SplashImageData not found in Resources/BasicPackage. Please create one using the "
        "Tovrane/BasicPackage/Create Basic Setup Data menu");
  }
  if (!data || !data->showPopupsInNextScene) co_return;
  if (_splashScreenController) co_await _splashScreenController->LoadPopups();

  auto& stored = engine::Platform::Current().preferences;
  bool willShowPromotion =
      stored.GetInt("TutorialFinished") == 1 && stored.GetInt("MySessions", 1) % 3 == 0;
  bool isFirstSession = stored.GetInt("MySessions", 0) == 0;
  engine::Log::Info("willShowCrossPromo : {}, MySessions: {}", willShowPromotion ? "True" : "False",
                    stored.GetInt("MySessions", 0));
  while ((willShowPromotion || isFirstSession) && !_startLoading) co_await engine::NextFrame();
  // SplashScreenController leaves its object alive when the questions are deferred, so it is
  // destroyed here.
  if (_splashScreenController) engine::Destroy(_splashScreenController->Owner());
  engine::Destroy(Owner());
}

}  // namespace monetisation
