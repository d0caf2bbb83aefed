#pragma once

#include <array>

#include "engine/core/SceneObject.h"
#include "monetisation/cross_promo/CrossPromotionState.h"
#include "monetisation/cross_promo/DownloadedPicture.h"

namespace monetisation {

// Three banners, each of another of the makers' games. A banner for which there is no game stays as
// it is.
class TovraCrossPromo final : public engine::Component {
 public:
  static constexpr size_t kBanners = 3;

  void HandleGames(const CrossPromotionState::Games& games);
  const std::array<std::string, kBanners>& GameNames() const { return gameNames; }
  void ClickBannerPromo(int value);

  void OnCreate() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(TovraCrossPromo);
  void SetGame(size_t banner, const TovraGame& game);
  engine::Routine DownloadAndSetImg(size_t banner, std::string url);

  std::vector<engine::Ref<engine::Picture>> banners;
  std::string gameName;
  std::array<std::string, kBanners> gameNames;
  std::array<DownloadedPicture, kBanners> _shown;
};

}  // namespace monetisation
