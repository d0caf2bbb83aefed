#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "inn/economy/AdType.h"
#include "sim/guests/GuestReviewsController.h"

namespace engine {
class Label;
class Picture;
class Sprite;
}  // namespace engine

namespace screens {

class AdButton;
class ProductCatalogViewItem;
class RewardPayoutView;

// A review, just written or on a page of the guestbook. The newest one's reward is earned by an ad,
// or by a plain tap of those who must see none.
class GuestReviewView final : public engine::Component {
 public:
  using ReviewInfo = sim::GuestReviewsController::ReviewInfo;

  void LoadNewReview(const ReviewInfo& review);
  void LoadGuestBook(const sim::Guestbook& guestbook);
  void OnNextClicked() { Turn(1); }
  void OnPrevClicked() { Turn(-1); }
  void OnMinorClaimClicked();
  // Only its words.
  void SetReview(std::string text);

 private:
  ENGINE_DESCRIBED(GuestReviewView);
  void Turn(int pages);
  void ShowPage();
  void ShowReview(const ReviewInfo& review);
  void ShowClaimButton();
  void HideClaimButtons();
  void OnAdFinished(bool completed);

  inn::AdType _adType = inn::AdType::GuestReview;
  std::vector<engine::Ref<engine::Picture>> _stars, _faces;
  engine::Ref<engine::Sprite> _starOn, _starOff, _happyFace, _sadFace;
  engine::Ref<ProductCatalogViewItem> _guestItem;
  engine::Ref<engine::Label> _txtReview;
  engine::Ref<AdButton> _adButton;
  engine::Ref<engine::SceneObject> _minorClaimButton, _nextButton, _prevButton;
  engine::Ref<engine::SceneObject> _rewardPosition;   // where it flies from
  engine::Ref<engine::SceneObject> _rewardContainer;  // tells that it was paid
  engine::Ref<RewardPayoutView> _reward;
  engine::Ref<engine::Label> _txtScreenTitle, _txtDate;
  int _currentReviewIndex = 0;
  sim::Guestbook _currentGuestbook;
};

}  // namespace screens
