#pragma once

#include "engine/core/Component.h"
#include "framework/popups/RateMeUI.h"

namespace engine {
class CanvasGroup;
}

namespace monetisation {

// Asks the player to rate the game, and keeps to its own pace; `Tovra::RateMe()`.
class RateMeManager : public engine::Component {
 public:
  struct Settings {
    int ShowFirstPromptAfterHours = 2;  // from the first check on
    int SuccessivePromptAfterHours = 6;
    int SuccessivePromptAfterLaunches = 5;
  };

  // Whether the time has come; if so, it counts as asked.
  bool CanAskForReview();
  void AskForReview();
  // Whatever the pace.
  void AskForReviewNow() { ShowDialog(); }
  // Unless the player doesn't want to be asked again.
  void AskForNextReview();
  void ShowDialog();

  framework::RateMeUI* RateMeUI() const { return _rateMeUI; }
  // The game picks the moments itself.
  bool HasCustomProjectBehaviour() const { return _hasCustomProjectBehaviour; }

  // "1.4" of "1.4.2"; empty for a version without a second dot.
  static std::string MajorMinor(const std::string& version);
  static std::string CurrentVersion();

  void OnCreate() override;
  void OnStart() override;
  void OnPause(bool paused) override;

 private:
  ENGINE_DESCRIBED(RateMeManager);
  engine::Routine AskAtStart();
  void OnRemindLater();
  void OnDontShowAgain();
  void OnRate();
  void Rate();
  void ClosePopUp();

  Settings _settings;
  engine::Ref<framework::RateMeUI> _rateMeUI;
  engine::Listening _ofDialog;
  bool _hasCustomProjectBehaviour = false;
  std::string _rateMePopupName = "RateUsPopup";
  std::string _outAppPopupRoute;  // the warning for minors; none without both
  std::string _outAppMessage;
};

}  // namespace monetisation
