#pragma once

#include "monetisation/cross_promo/CrossPromotionState.h"
#include "monetisation/cross_promo/WebPicture.h"

namespace monetisation {

// Features one of the makers' other games. Its last picture is kept for when there is no network.
class TovraCrossInterstatial final : public WebPicture {
 public:
  const std::string& GameName() const { return gameName; }
  const std::optional<TovraGame>& game() const { return _game; }
  void Setgame(const TovraGame& game);
  void Refresh();
  // Says what is missing.
  bool CheckDependencies() const;

  void OnGamesAreReady(const CrossPromotionState::Games& games_list);
  // Waits for the picture, at most some seconds, then shows the interface.
  engine::Routine TryShowPromo();
  void ClickPromo();
  void ClickBanner(std::string value) { ClickCrossPromo(value); }
  static void ClickCrossPromo(const std::string& gameName);
  static void ShowCrossPromo(const std::string& gameName);

  void OnCreate() override;
  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(TovraCrossInterstatial);
  engine::Routine DownloadImg(std::string url) override;

  engine::Ref<engine::SceneObject> background, uiGO;
  bool hasBeenLoaded = false, cancelLoad = false, usingMemory = false;
  std::optional<TovraGame> _game;
  std::string gameName;
  std::string tutorialFinishedPreferenceKey;
  float loadingTimeLogo = 2.1f;
};

}  // namespace monetisation
