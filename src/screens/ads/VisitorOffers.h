#pragma once

#include "inn/messages/AdMessages.h"
#include "screens/ads/AdOfferView.h"

namespace screens {

// Answers one kind of request with its offer.
template <class Request>
class OfferOn : public AdOfferView {
 public:
  void OnStart() override {
    AdOfferView::OnStart();
    toolkit::EventBus::Instance().SubscribeListener(this, &OfferOn::OnRequested);
  }

 protected:
  virtual void OnRequested(toolkit::IEventPublisher*, const Request& request) = 0;
};

// Twice what the investor's taps have paid.
class CryptoAdView final : public OfferOn<inn::CryptoAdScreenRequested> {
 private:
  void OnRequested(toolkit::IEventPublisher*, const inn::CryptoAdScreenRequested&) override;
};

// The influencer and the mascot give their rewards themselves; they wait for the answer.
class InfluencerAdView final : public OfferOn<inn::InfluencerAdScreenRequested> {
 private:
  void OnRequested(toolkit::IEventPublisher*, const inn::InfluencerAdScreenRequested&) override;
};
class SeedMascotAdView final : public OfferOn<inn::SeedMascotAdScreenRequested> {
 private:
  void OnRequested(toolkit::IEventPublisher*, const inn::SeedMascotAdScreenRequested&) override;
};

// Five times what a thief had in its sack.
class TheftInsuranceAdView final : public OfferOn<inn::TheftInsuranceAdScreenRequested> {
 private:
  void OnRequested(toolkit::IEventPublisher*, const inn::TheftInsuranceAdScreenRequested&) override;
};

}  // namespace screens
