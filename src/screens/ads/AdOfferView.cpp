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
  Respond(false);
  _answer = std::move(answer);
  _isWatching = false;
  engine::Ref<AdOfferView> self = this;
  _adButton->Initialize({.preAdStarted =
                             [self] {
                               if (!self) return;
                               self->_isWatching = true;
                               PopUps::Close(self->_screen);
                             },
                         .adCompleted =
                             [self](bool completed) {
                               if (self) self->Respond(completed);
                             }},
                        _adType, inn::AdCategory::Rewarded);
  if (auto* shown = PopUps::Present(popUp)) {
    shown->SetOpenCloseCallbacks(nullptr, {this, &AdOfferView::OnClosed});
  } else {
    Respond(false);
  }
}

void AdOfferView::OnClosed() {
  if (!_isWatching) Respond(false);
}

void AdOfferView::Respond(bool watched) {
  if (Answer answer = std::exchange(_answer, nullptr)) answer(watched);
}

void AdOfferView::ShowAmount(double amount) {
  _txtAmount->SetText(toolkit::Extensions::DisplayNumber(amount));
}

void AdOfferView::Pay(double amount) const {
  inn::RewardsManager::Instance()->ClaimReward(amount, inn::CurrencyType::SoftCurrency,
                                               _screen->Position().XY());
}

}  // namespace screens
