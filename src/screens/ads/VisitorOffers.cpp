/*
 * Turns four kinds of request from the event bus into ad offers. Two of them work out an amount,
 * show it and pay it here once the ad was watched. The other two publish the result as a response
 * and leave the reward to whoever receives it.
 */
#include "screens/ads/VisitorOffers.h"

#include "screens/popups/PopUpUtilities.h"
#include "sim/visitors/SpecialCryptoActions.h"
#include "sim/visitors/SpecialInfluencerActions.h"
#include "sim/visitors/UnwantedThiefActions.h"

namespace screens {

using toolkit::EventBus;

ENGINE_TYPE(CryptoAdView) {
  type.Base<AdOfferView>();
}
ENGINE_TYPE(InfluencerAdView) {
  type.Base<AdOfferView>();
}
ENGINE_TYPE(SeedMascotAdView) {
  type.Base<AdOfferView>();
}
ENGINE_TYPE(TheftInsuranceAdView) {
  type.Base<AdOfferView>();
}

namespace {
constexpr double kCryptoShare = 2;
constexpr double kInsuredShare = 5;
}  // namespace

void CryptoAdView::OnRequested(toolkit::IEventPublisher*,
                               const inn::CryptoAdScreenRequested& request) {
  // Worked out once and captured, so that the sum shown is the sum paid and the visitor isn't
  // needed when the ad ends. With 150 collected the offer is 300.
  double amount = kCryptoShare * request.CryptoBro->CollectedAmount();
  ShowAmount(amount);
  Offer("CryptoBroDuplicateAdScreen", [this, amount](bool watched) {
    if (watched) Pay(amount);
  });
}

void InfluencerAdView::OnRequested(toolkit::IEventPublisher*,
                                   const inn::InfluencerAdScreenRequested& request) {
  ShowAmount(request.Influencer->CalculateReward());
  Offer("InfluencerAdScreen", [this](bool watched) {
    // A refusal is published as well, with Watched = false, so that the waiting side can go on.
    EventBus::Instance().PublishEvent(this, inn::InfluencerAdResponse{.Watched = watched});
  });
}

void SeedMascotAdView::OnRequested(toolkit::IEventPublisher*,
                                   const inn::SeedMascotAdScreenRequested&) {
  Offer("SeedMascotAdScreen", [this](bool watched) {
    EventBus::Instance().PublishEvent(this, inn::SeedMascotAdResponse{.Watched = watched});
  });
}

void TheftInsuranceAdView::OnRequested(toolkit::IEventPublisher*,
                                       const inn::TheftInsuranceAdScreenRequested& request) {
  // Dropped before anything is shown or replaced, so an earlier offer keeps its answer.
  if (!PopUpUtilities::CanOpenPopUp(false)) return;
  double amount = kInsuredShare * request.Thief->StolenAmount();
  ShowAmount(amount);
  Offer("TheftInsuranceAdScreen", [this, amount](bool watched) {
    if (watched) Pay(amount);
  });
}

}  // namespace screens
