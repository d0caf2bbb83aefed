#pragma once

#include "engine/core/Component.h"
#include "inn/economy/IAdButton.h"

namespace engine {
class RectTransform;
}
namespace toolkit {
class TweenUtilities;
}

namespace screens {

// A dandelion seed that floats over the home screen from time to time and carries coins or gems for
// an ad.
class DandelionAdView final : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(DandelionAdView);
  engine::Routine Appear();
  engine::Routine Wait();
  engine::Routine Fly();
  // By chance; after some soft ones in a row the next is hard.
  bool DrawKind();
  void SetUp();
  void Pay() const;

  engine::Ref<inn::IAdButton> _adButton;
  engine::Ref<engine::SceneObject> _dandelionContainer;
  engine::Ref<toolkit::TweenUtilities> _dandelionTween;
  engine::Ref<engine::SceneObject> _hardCurrency, _softCurrency;
  float _durationInSeconds = 15;
  engine::Ref<engine::SceneObject> _initialPosition, _finalPosition;
  float _hardCurrencyProbability = 0.3f;
  int _grantHardCurrencyAfterAppearances = 2;
  float _minTimeToShow = 60, _maxTimeToShow = 300;
  inn::AdType _softCurrencyAd = inn::AdType::SoftCurrencyDandelion;
  inn::AdType _hardCurrencyAd = inn::AdType::HardCurrencyDandelion;
  int _hardCurrencyAmountMin = 2, _hardCurrencyAmountMax = 5;
  float _softCurrencyMultiplierMin = 50, _softCurrencyMultiplierMax = 70;  // minutes of tips

  bool _adWatched = false, _adClicked = false, _showingConfirmation = false;
  bool _giveHardCurrency = false;
  int _appearances = 0;
};

}  // namespace screens
