/*
 * Shows one guest review at a time, either a fresh one or a page of a guestbook that is kept here
 * by value. Both ways share ShowReview for the content and ShowClaimButton for the offer. A claim
 * is reported to the reviews controller first, then noted in the kept guestbook, whose claimed
 * flags decide what each page shows. Paging wraps around at both ends.
 */
#include "screens/guestbook/GuestReviewView.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "screens/ads/AdButton.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/rewards/RewardPayoutView.h"
#include "services/CCPA.h"

namespace screens {

ENGINE_TYPE(GuestReviewView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_adType, _stars, _faces, _starOn, _starOff, _happyFace, _sadFace, _guestItem,
                _txtReview, _adButton, _minorClaimButton, _nextButton, _prevButton, _rewardPosition,
                _rewardContainer, _reward, _txtScreenTitle, _txtDate);
  ENGINE_METHODS(OnNextClicked, OnPrevClicked, OnMinorClaimClicked, SetReview);
}

namespace {

sim::GuestReviewsController* Reviews() {
  return inn::HotelController::Instance()->GuestReviewsController();
}

std::string DateText(int64_t ticks) {
  constexpr int64_t kLastTick = 3'155'378'975'999'999'999;  // of the year 9999
  // Counts outside the range are moved to its nearest end, so a negative one is formatted as 0.
  return engine::FormatDate(engine::DateTime(std::clamp<int64_t>(ticks, 0, kLastTick)),
                            "MM/dd/yyyy");
}

}  // namespace

void GuestReviewView::LoadNewReview(const ReviewInfo& review) {
  _txtScreenTitle->Owner()->SetActive(true);
  _txtDate->Owner()->SetActive(false);
  _rewardContainer->SetActive(false);
  ShowClaimButton();
  ShowReview(review);
  _nextButton->SetActive(false);
  _prevButton->SetActive(false);
}

// Needs at least one review, since it opens on the last page and shows it at once.
// GuestReviewsListener turns empty guestbooks away before they get here.
void GuestReviewView::LoadGuestBook(const sim::Guestbook& guestbook) {
  _txtScreenTitle->Owner()->SetActive(false);
  _txtDate->Owner()->SetActive(true);
  _currentGuestbook = guestbook;
  int count = static_cast<int>(guestbook.Reviews.size());
  _nextButton->SetActive(count > 1);
  _prevButton->SetActive(count > 1);
  _currentReviewIndex = count - 1;
  ShowPage();
}

void GuestReviewView::Turn(int pages) {
  int count = static_cast<int>(_currentGuestbook.Reviews.size());
  if (count == 0) return;
  // Wraps in both directions: with 3 reviews, going back from index 0 gives (0 - 1 + 3) % 3 = 2.
  _currentReviewIndex = (_currentReviewIndex + pages + count) % count;
  ShowPage();
}

void GuestReviewView::ShowPage() {
  const sim::GuestReviewSave& review = _currentGuestbook.GetReviewSave(_currentReviewIndex);
  _txtDate->SetText(DateText(review.Date));
  // Three outcomes: a claimed review shows its reward as paid, an unclaimed older one shows
  // neither button nor reward, and only the unclaimed last one can be claimed.
  if (review.IsClaimed || !_currentGuestbook.IsLastReview(_currentReviewIndex)) {
    HideClaimButtons();
    _rewardContainer->SetActive(review.IsClaimed);
  } else {
    _rewardContainer->SetActive(false);
    ShowClaimButton();
  }
  ShowReview(Reviews()->GetReviewFromSave(review));
}

void GuestReviewView::ShowReview(const ReviewInfo& review) {
  _guestItem->SetGameProduct(review.Guest);
  for (size_t i = 0; i < _stars.size(); ++i) {
    // For 3 stars on 5 pictures, indexes 0 to 2 are lit and 3 and 4 are not.
    _stars[i]->sprite = static_cast<int>(i) < review.StarsAmount ? _starOn : _starOff;
  }
  SetReview(review.ReviewMessage);
  // Stops at the shorter list, so faces without an entry keep the picture they had.
  for (size_t i = 0; i < std::min(_faces.size(), review.ReviewMetadata.size()); ++i) {
    _faces[i]->sprite = review.ReviewMetadata[i] == "1" ? _happyFace : _sadFace;
  }
  // Only the first payout is shown, and the reward must have at least one.
  _reward->SetCurrencyPayout(review.Reward.Payouts().front());
}

void GuestReviewView::SetReview(std::string text) {
  _txtReview->SetText(text);
}

void GuestReviewView::ShowClaimButton() {
  // Set before either button can be used, so the controller has the position when the claim
  // arrives.
  Reviews()->SetRewardPosition(_rewardPosition->Position().XY());
  bool isMinor = services::CCPA::isMinor();
  _minorClaimButton->SetActive(isMinor);
  _adButton->Owner()->SetActive(!isMinor);
  if (isMinor) return;
  // The ad pays also when this screen is gone by then.
  engine::Ref self = this;
  _adButton->Initialize({.preAdStarted =
                             [self] {
                               if (self) self->HideClaimButtons();
                             },
                         .adCompleted =
                             [self](bool completed) {
                               // Outside the check of self, because the controller must hear the
                               // result even without a screen. Only the display depends on it.
                               Reviews()->OnShouldClaimReward(completed);
                               if (self) self->OnAdFinished(completed);
                             }},
                        _adType, inn::AdCategory::Interstitial);
}

void GuestReviewView::HideClaimButtons() {
  _minorClaimButton->SetActive(false);
  _adButton->Owner()->SetActive(false);
}

void GuestReviewView::OnAdFinished(bool completed) {
  _rewardContainer->SetActive(completed);
  // The buttons were hidden when the ad started. An ad that wasn't completed brings its button
  // back for another try.
  _adButton->Owner()->SetActive(!completed);
  if (completed) _currentGuestbook.ClaimLastReview();
}

void GuestReviewView::OnMinorClaimClicked() {
  Reviews()->OnShouldClaimReward(true);
  HideClaimButtons();
  _rewardContainer->SetActive(true);
  _currentGuestbook.ClaimLastReview();
}

}  // namespace screens
