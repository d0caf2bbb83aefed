#pragma once

#include "engine/core/SceneObject.h"
#include "engine/platform/Http.h"
#include "monetisation/cross_promo/CrossPromoNextAdSetup.h"

namespace engine {
class Canvas;
}

namespace monetisation {

class CrossPromoItem;

// Shows the makers' other games. What to show comes from their service, at most once an hour; the
// pictures are kept on the device, and one game is ready for each place. The first one stays.
class CrossPromoManager final : public engine::Component {
 public:
  using ImageSize = CrossPromoMedia::ImageSize;
  using App = CrossPromoPromotedApplication;

  // Young players see other games.
  enum class AgeGroup { Unknown, Kid, Adult };
  // How a promotion comes: at once, from above or popping up.
  enum class AdDirection { None, Top, Pop };

  static constexpr const char* ContentDirectory = "crosspromo";
  // The preference that tells when the last game was shown.
  static constexpr const char* LastImpressionKey = "CrossPromoManager.lastImpressionTimeStamp";

  // None before the first one is made.
  static CrossPromoManager* Instance();

  // Each is true when a game is shown, and false when none is ready or the last one was shown just
  // now.
  bool ShowBanner(AdDirection direction);
  bool ShowIcon(AdDirection direction);
  bool ShowRectangle(AdDirection direction);
  bool ShowPopup(AdDirection direction);
  bool ShowFullscreen();
  // As a child of `newParent`. It stays active until the player closes it.
  bool ShowFullscreen(engine::SceneObject* newParent);

  void OnCreate() override;
  void OnEnable() override;

  // The file's name under the media folder; empty when either part could lead elsewhere.
  static std::string MediaPath(const std::string& app, const std::string& file);

 private:
  ENGINE_DESCRIBED(CrossPromoManager);
  using Item = engine::Ref<CrossPromoItem>;
  using Template = engine::Ref<engine::SceneObject>;

  void UpdateAgeGroup();
  void LoadConfigIfNecessary();
  engine::Routine LoadConfig();
  void TakeReply(const engine::HttpReply& reply);
  void ActivateConfig(const CrossPromoData& configData);

  void CleanupCrossPromoStorage();
  bool CheckGooglePackageForInstall(const std::string& package) const;
  const App* ChooseAppForAd(ImageSize size) const;
  static const CrossPromoMedia* ChooseMediaBySize(const App& app, ImageSize size);
  engine::Routine PrepareNextAd(ImageSize size);

  CrossPromoItem* ItemFor(Item& item, const Template& source, engine::SceneObject* place,
                          engine::SceneObject* parent);
  bool ShowItem(CrossPromoItem* item, ImageSize size, AdDirection direction,
                engine::SceneObject* newParent);

  int configCacheTime = 3600;
  engine::Ref<engine::SceneObject> bannerPositionTransform, iconPositionTransform;
  Template largeBannerTemplate, popupTemplate, rectangleTemplate, fullscreenTemplateLandscape,
      fullscreenTemplatePortrait, iconTemplate;
  engine::Ref<engine::Canvas> _canvasScaler;

  std::optional<CrossPromoCurrentApplication> _appConfig;
  std::string _cdnUrl;
  CrossPromoNextAdSetup _nextAdSetup;
  Item _largeBanner, _icon, _popup, _rectangle, _fullscreen;
  AgeGroup _ageGroup = AgeGroup::Unknown;
};

}  // namespace monetisation
