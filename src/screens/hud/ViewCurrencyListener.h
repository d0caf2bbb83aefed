#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "inn/economy/CurrencyType.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

// The balance of a currency. It counts up to what comes in, and shows at once what goes out.
class ViewCurrencyListener final : public engine::Component {
 public:
  void Bounce();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(ViewCurrencyListener);
  void OnCurrencyChanged(double value);
  engine::Routine CountTo(double value);
  void SetValue(double value);

  std::string _prefix;
  engine::Ref<engine::Label> _txtCurrency;
  std::vector<engine::Ref<engine::Label>> _texts;
  inn::CurrencyType _currencyType = inn::CurrencyType::SoftCurrency;
  engine::Ref<toolkit::TweenUtilities> _bounceTarget;
  double _currentValue = -1;
  float _updateDuration = 0.5f;
  bool _roundToInt = false;
  bool _justConnected = false;
};

}  // namespace screens
