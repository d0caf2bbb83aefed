/*
 * Stands in for an ad network with cards made from the game's own assets. After Start, ShowVideo
 * and ShowInterstitial check whether something may be shown and hand over to Open, which makes the
 * card and remembers it in _card; while that is set, neither kind counts as ready. An interstitial
 * must be loaded anew for each showing, a video need not be. Refusals are told through events, and
 * Answers::Never means silence.
 */
#include "services/AdNetwork.h"

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "services/SponsorCard.h"

namespace services {

ENGINE_TYPE(AdPlacement) {
  ENGINE_FIELDS(placementName, rewardName, rewardAmount, capped);
}

ENGINE_TYPE(AdPlacements) {
  ENGINE_FIELDS(placements);
}

const AdPlacement* AdNetwork::Placement(const std::string& name) const {
  auto* known = engine::Assets::Load<AdPlacements>("services/AdPlacements");
  if (!known) return nullptr;
  for (const AdPlacement& placement : known->placements) {
    if (placement.placementName == name) return &placement;
  }
  return nullptr;
}

void AdNetwork::Start(const std::string&) {
  if (answers == Answers::Never) return;
  _started = true;
  onStarted.Invoke();
}

void AdNetwork::ShowVideo(const std::string& placement) {
  if (answers == Answers::Never) return;
  if (answers == Answers::WithFailure || !IsVideoReady()) {
    onVideoShowFailed.Invoke("No sponsor");
    return;
  }
  Open(true, placement);
}

void AdNetwork::LoadInterstitial() {
  if (answers == Answers::Never) return;
  // Before Start, or when the answers are WithFailure or Cancelled, loading fails and also forgets
  // an interstitial that was loaded earlier.
  _interstitialLoaded = _started && answers == Answers::Normally && hasInterstitials;
  if (_interstitialLoaded) {
    onInterstitialReady.Invoke();
  } else {
    onInterstitialLoadFailed.Invoke("No sponsor");
  }
}

void AdNetwork::ShowInterstitial(const std::string& placement) {
  if (answers == Answers::Never) return;
  if (answers == Answers::WithFailure || !IsInterstitialReady()) {
    onInterstitialShowFailed.Invoke("No sponsor");
    return;
  }
  // Spent before the card is made, so after a failed Open it has to be loaded again too.
  _interstitialLoaded = false;
  Open(false, placement);
}

void AdNetwork::Open(bool pays, const std::string& placement) {
  auto* source = engine::Assets::Load<engine::SceneObject>("services/SponsorCard");
  auto* card = source ? engine::Instantiate(source)->Get<SponsorCard>() : nullptr;
  if (!card) {
    (pays ? onVideoShowFailed : onInterstitialShowFailed).Invoke("No card");
    return;
  }
  _card = card->Owner();
  // _card is already set, so a listener that asks IsVideoReady gets false. Interstitials tell this
  // as well, since they block videos.
  onVideoUnavailable.Invoke();
  // A change of scene doesn't take the player's reward.
  engine::GameRun::Current().scenes.Persist(_card);
  const AdPlacement* known = Placement(placement);
  // An unknown name takes the entry DefaultRewardedVideo; without that one, the reward has no name
  // and an amount of 0.
  const AdPlacement* usual = known ? known : Placement("DefaultRewardedVideo");
  card->Show(pays, usual ? *usual : AdPlacement{"DefaultRewardedVideo", "", 0}, delay,
             videoSeconds);
}

}  // namespace services
