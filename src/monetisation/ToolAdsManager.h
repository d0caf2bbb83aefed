#pragma once

#include <functional>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "framework/popups/NavigationItem.h"
#include "framework/tools/TovraToolManager.h"
#include "monetisation/AdsManager.h"
#include "monetisation/TapJoyOfferwall.h"

namespace framework {
class VariableBase;
}

namespace monetisation {

// What a rewarded video pays.
struct PlacementReward {
  std::string PlacementName;
  std::string Type;
  double Amount = 0;
};

// The way to all advertisements: `Tovra::Ads()`. Callbacks are called once. Minors see no
// interstitials. Whoever asks for an ad while one of its kind is on the screen gets `false` at
// once; nothing takes the answer from the one who asked first.
//
//   Tovra::Ads()->ShowVideoAd({this, [this](const PlacementReward&, bool seen) { ... }},
//   "DoubleTip")
class ToolAdsManager final : public framework::TovraToolManager {
 public:
  using PayAction = std::function<void(framework::VariableBase*, int)>;

  // A callback that is silent once its owner is gone.
  template <class... Args>
  class Answer {
   public:
    Answer() = default;
    Answer(std::nullptr_t) {}
    template <std::invocable<Args...> F>
    Answer(F call) : _call(std::move(call)) {}
    template <std::invocable<Args...> F>
    Answer(engine::Tracked* owner, F call) : _owner(owner), _owned(true), _call(std::move(call)) {}

    explicit operator bool() const { return _call != nullptr; }
    void operator()(Args... args) const {
      if (_call && (!_owned || _owner)) _call(args...);
    }

   private:
    engine::Ref<engine::Tracked> _owner;
    bool _owned = false;
    std::function<void(Args...)> _call;
  };
  using VideoEnd = Answer<const PlacementReward&, bool>;
  using Closed = Answer<bool>;
  using Callback = Answer<>;

  engine::Event<bool> onVideoAdAvaible;
  // Credits that come before anybody listens wait.
  engine::Event<PayAction, int> onOfferwallCreditAvaible;

  monetisation::AdsManager* AdsManager() const { return _adsManager; }
  bool IsShowingAds() const { return _isShowingAds; }

  // Calls back with the reward and whether the video was watched to the end.
  void ShowVideoAd(VideoEnd ended, const std::string& placement);
  // -1 for an unknown placement.
  int GetRewardVideoAd(const std::string& placement) const;
  bool IsAdAvaible() const;
  bool IsAdCappedAvailable(const std::string& placement) const;

  void ShowInterstitial(Closed closed, const std::string& placement);
  // `closed` hears when it can't be loaded; who shows it is told of its end.
  void LoadInterstitial(Callback loaded, Callback shown, Closed closed);
  bool IsInterstitialAvaible() const;
  void SetInterstitialClickAction(Callback clicked) { _clicked = std::move(clicked); }

  void ShowOfferwall(Callback opened = nullptr);
  void CheckOfferwallCredits();

  void Init() override;
  void OnFrame() override;
  void OnDisable() override { _isShowingAds = false; }

 private:
  ENGINE_DESCRIBED(ToolAdsManager);
  void OnAdStatusChanged(bool available) { onVideoAdAvaible.Invoke(available); }
  void OnVideoHasFinished(services::AdPlacement placement, bool completed, std::string name,
                          std::string error);
  void OnInterstitialClicked();
  void OnInterstitialLoaded();
  void OnInterstitialShowed();
  void OnInterstitialClosed(bool shown, std::string error);
  void OnOfferwallCreditReceived(int amount);
  void OnOfferwallOpen() { _offerwallOpened(); }
  static void Paid(framework::VariableBase* variable, int amount);

  engine::Ref<monetisation::AdsManager> _adsManager;
  engine::Ref<TapJoyOfferwall> _offerwallManager;
  engine::Ref<engine::SceneObject> _loaderObject;

  VideoEnd _videoEnd;
  Callback _clicked, _opened, _offerwallOpened;
  Closed _closed;
  // Of the interstitial that is loaded next.
  Callback _loaded, _shown;
  Closed _notLoaded;
  bool _isShowingAds = false;
};

}  // namespace monetisation
