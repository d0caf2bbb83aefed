/*
 * Presents a pop-up that offers something for an ad and reports the outcome through a stored
 * answer. Offer puts the answer in a shared slot, wires the ad button and opens the pop-up. The
 * answer then comes either from the end of the ad or from the closing of the pop-up, and
 * _isWatching decides which of the two counts.
 */
#include "screens/ads/AdOfferView.h"

#include <utility>

#include "engine/ui/Label.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "inn/economy/RewardsManager.h"
#include "screens/PopUps.h"
#include "toolkit/core/Extensions.h"

namespace screens {

ENGINE_TYPE(AdOfferView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _adButton, _adType, _txtAmount);
}

void AdOfferView::OnStart() {
  PopUps::MoveBeside(_screen, *this);
}

void AdOfferView::Offer(const std::string& popUp, Answer answer) {
  // An ad that is still running answers for its own offer.
  if (!_isWatching) Respond(*_answer, false);
  // A fresh slot for each offer: an ad still running holds the old one, so its end can't reach the
  // new answer.
  _answer = std::make_shared<Answer>(std::move(answer));
  _isWatching = false;
  engine::Ref<AdOfferView> self = this;
  _adButton->Initialize({.preAdStarted =
                             [self] {
                               if (!self) return;
                               // Set before the close, or OnClosed would answer false for an ad
                               // that is about to play.
                               self->_isWatching = true;
                               PopUps::Close(self->_screen);
                             },
                         .adCompleted =
                             [self, answer = _answer](bool completed) {
                               if (self) Respond(*answer, completed);
                             }},
                        _adType, inn::AdCategory::Rewarded);
  if (auto* shown = PopUps::Present(popUp)) {
    shown->SetOpenCloseCallbacks(nullptr, {this, &AdOfferView::OnClosed});
  } else {
    Respond(*_answer, false);
  }
}

void AdOfferView::OnClosed() {
  if (!_isWatching) Respond(*_answer, false);
}

void AdOfferView::Respond(Answer& answer, bool watched) {
  // The slot is emptied before the call, so a second report for the same offer finds null and does
  // nothing.
  if (Answer once = std::exchange(answer, nullptr)) once(watched);
}

void AdOfferView::ShowAmount(double amount) {
  _txtAmount->SetText(toolkit::Extensions::DisplayNumber(amount));
}

void AdOfferView::Pay(double amount) const {
  inn::RewardsManager::Instance()->ClaimReward(amount, inn::CurrencyType::SoftCurrency,
                                               _screen->Position().XY());
}

}  // namespace screens
