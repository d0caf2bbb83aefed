#pragma once

#include "engine/core/Event.h"
#include "monetisation/cross_promo/CrossPromoManager.h"
#include "monetisation/cross_promo/DownloadedPicture.h"

namespace engine {
class Animator;
class Picture;
}  // namespace engine

namespace monetisation {

// One promoted game on the screen. Its animator has the triggers "Top", "Pop" and "Exit".
class CrossPromoItem final : public engine::Component {
 public:
  using AdDirection = CrossPromoManager::AdDirection;

  // After one that came at once was closed.
  static engine::Event<>& OnCloseCrossPromo();

  void SetData(const CrossPromoPromotedApplication& app, const CrossPromoMedia& media);
  // The picture follows some frames later. Without one the item leaves again.
  void ShowItem(AdDirection direction, engine::SceneObject* newParent);
  void ReportImpression();
  // The way it came.
  void HideItem() { HideItem(_showDirection); }
  void HideItem(AdDirection direction);
  void FinishedHidingAnimation();
  bool AnimatorIsPlaying() const;
  // Opens the game's page.
  void GoToGame();

 private:
  ENGINE_DESCRIBED(CrossPromoItem);
  static engine::Routine TrackImpression(std::string appName, std::string uri);
  engine::Routine LoadPicture();
  engine::Routine Exit();

  engine::Ref<engine::Picture> promoImage;
  engine::Ref<engine::Animator> animatorController;
  DownloadedPicture _picture;
  std::string _file;
  std::optional<CrossPromoPromotedApplication> _adApp;
  AdDirection _showDirection = AdDirection::None;
  bool _isLoaded = false, _isShowing = false;
};

}  // namespace monetisation
