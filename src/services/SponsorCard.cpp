/*
 * Plays one advertisement from a list of sponsors and raises the ad network's events as it goes.
 * Show fills the card while it is still transparent and starts Play, which waits out the delay,
 * reveals the card, reports an impression and, if the card pays, counts down to the reward. Both
 * the end of a paying run and Close destroy the owner, and OnDestroy then raises the closed event.
 */
#include "services/SponsorCard.h"

#include <cmath>

#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/texts/Localization.h"
#include "services/AdImpressions.h"

namespace services {

using framework::Localization;
using framework::PopupNavigationController;

// What a sponsor would pay for being seen, in dollars.
static constexpr double kRevenue = 0.01;

ENGINE_TYPE(Sponsor) {
  ENGINE_FIELDS(title, message, picture);
}

ENGINE_TYPE(SponsorCard) {
  type.Field("sponsors", &SponsorCard::_sponsors);
  type.Field("group", &SponsorCard::_group);
  type.Field("title", &SponsorCard::_title);
  type.Field("message", &SponsorCard::_message);
  type.Field("countdown", &SponsorCard::_countdown);
  type.Field("picture", &SponsorCard::_picture);
  type.Field("ring", &SponsorCard::_ring);
  type.Field("timer", &SponsorCard::_timer);
  ENGINE_METHODS(Close, Look);
}

void SponsorCard::Show(bool pays, AdPlacement placement, float delay, float seconds) {
  _pays = pays;
  _placement = std::move(placement);
  if (!_sponsors.empty()) {
    // With no sponsors the card still plays, with whatever texts and picture it already has.
    const Sponsor& sponsor = _sponsors[static_cast<size_t>(
        engine::Random::Range(0, static_cast<int>(_sponsors.size())))];
    _title->SetText(Localization::Get(sponsor.title));
    _message->SetText(Localization::Get(sponsor.message));
    _picture->sprite = sponsor.picture;
  }
  _group->alpha = 0;
  // A card that doesn't pay gets 0 seconds, so Play skips the countdown and never divides by it.
  StartRoutine(Play(delay, pays ? seconds : 0));
}

engine::Routine SponsorCard::Play(float delay, float seconds) {
  auto& network = engine::State<AdNetwork>();
  if (delay > 0) co_await engine::RealSeconds(delay);
  _group->alpha = 1;
  _isOpen = true;
  (_pays ? network.onVideoOpened : network.onInterstitialOpened).Invoke();
  const char* unit = _pays ? "rewarded_video" : "interstitial";
  engine::State<AdImpressions>().onImpression.Invoke({.adNetwork = "Sponsors",
                                                      .placement = _placement.placementName,
                                                      .adUnit = unit,
                                                      .instanceName = unit,
                                                      .instanceId = "0",
                                                      .revenue = kRevenue});

  _timer->SetActive(_pays);
  float left = seconds;
  while (left > 0) {
    // Rounded up, so the last second reads 1 and not 0: with 4.2 of 5 seconds left the label shows
    // 5 and the ring is 0.84 full.
    _countdown->SetText(engine::ToText(static_cast<int>(std::ceil(left))));
    _ring->fillAmount = left / seconds;
    co_await engine::NextFrame();
    // Frames pass while the network is paused, but the countdown stands still.
    if (!network.IsPaused()) left -= static_cast<float>(engine::Time::UnscaledDelta());
  }
  _countdown->SetText("");
  if (!_pays) co_return;
  _ring->fillAmount = 0;
  // Goes out before the owner is destroyed, so listeners hear of the reward ahead of the closed
  // event.
  network.onVideoRewarded.Invoke(_placement);
  engine::Destroy(Owner());
}

// The back key neither closes it nor what lies below.
void SponsorCard::OnEnable() {
  PopupNavigationController::HoldBackButton();
}

// Pairs with the hold taken in OnEnable; without it the back key would stay held after the card is
// gone.
void SponsorCard::OnDisable() {
  PopupNavigationController::ReleaseBackButton();
}

void SponsorCard::Look() {
  if (!_pays) engine::State<AdNetwork>().onInterstitialClicked.Invoke();
}

// Does nothing during the delay, when the card is still invisible and no opened event has been
// raised.
void SponsorCard::Close() {
  if (_isOpen) engine::Destroy(Owner());
}

void SponsorCard::OnDestroy() {
  if (engine::GameRun::Current().IsEnding()) return;
  auto& network = engine::State<AdNetwork>();
  (_pays ? network.onVideoClosed : network.onInterstitialClosed).Invoke();
}

}  // namespace services
