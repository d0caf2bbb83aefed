/*
 * Shows one currency of the economy in its labels. Enabling subscribes to that currency's change
 * event; a value delivered during the subscription is set directly, and later ones go through a
 * routine that bounces on a gain and may count up. Both ways end in SetValue, which keeps
 * _currentValue equal to what the labels show.
 */
#include "screens/hud/ViewCurrencyListener.h"

#include <algorithm>
#include <cmath>

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "inn/economy/EconomyManager.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using inn::CurrencyType;
using inn::EconomyManager;

ENGINE_TYPE(ViewCurrencyListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_prefix, _txtCurrency, _texts, _currencyType, _bounceTarget, _updateDuration,
                _roundToInt);
  ENGINE_METHODS(Bounce);
}

namespace {

// A smaller gain isn't worth counting.
constexpr double kLeastCounted = 5;

inn::ValueEvent<double>* ChangeOf(EconomyManager& economy, CurrencyType currency) {
  switch (currency) {
    case CurrencyType::SoftCurrency:
      return &economy.SoftCurrencyChanged;
    case CurrencyType::HardCurrency:
      return &economy.HardCurrencyChanged;
    case CurrencyType::Reputation:
      return &economy.ReputationChanged;
    case CurrencyType::AdTicket:
      return &economy.AdTicketChanged;
    default:
      engine::Log::Error("Type not suported");
      return nullptr;
  }
}

}  // namespace

void ViewCurrencyListener::OnEnable() {
  auto* changed = ChangeOf(*EconomyManager::Instance(), _currencyType);
  // An unsupported type has been logged by now, and the labels simply follow nothing.
  if (!changed) return;
  // Tells a call made from within Add from a real change, so that the starting value appears
  // without bouncing or counting.
  _justConnected = true;
  changed->Add(WhileEnabled(this), &ViewCurrencyListener::OnCurrencyChanged);
  _justConnected = false;
}

void ViewCurrencyListener::OnCurrencyChanged(double value) {
  if (_justConnected) {
    SetValue(value);
    return;
  }
  // Drops an unfinished count; the next one goes on from the value it had reached.
  StopAllRoutines();
  StartRoutine(CountTo(value));
}

engine::Routine ViewCurrencyListener::CountTo(double value) {
  // Fixed before the loop, since SetValue overwrites _currentValue at each step. A negative value
  // counts up from 0.
  double start = std::max(_currentValue, 0.0);
  if (value > _currentValue) Bounce();
  // From 100, a rise to 105 is counted, while 104 or any loss is set at once.
  if (value - _currentValue >= kLeastCounted) {
    for (float elapsed = 0; elapsed < _updateDuration;) {
      SetValue(toolkit::Extensions::Lerp(start, value, elapsed / _updateDuration));
      elapsed += static_cast<float>(engine::Time::Delta());
      co_await engine::NextFrame();
    }
  }
  // The last step of the loop stays short of the target, so the exact value is set here.
  SetValue(value);
}

void ViewCurrencyListener::SetValue(double value) {
  // The rounded value is the one kept: 12.9 becomes 12, and the next gain is measured from 12.
  _currentValue = _roundToInt ? std::floor(value) : value;
  std::string text = toolkit::Extensions::DisplayNumber(_currentValue);
  // A prefix of nothing but blanks is left out.
  if (_prefix.find_first_not_of(" \t\n\r") != std::string::npos) text = _prefix + text;
  if (_txtCurrency) _txtCurrency->SetText(text);
  for (engine::Label* label : _texts) {
    if (label) label->SetText(text);
  }
}

void ViewCurrencyListener::Bounce() {
  if (_bounceTarget) _bounceTarget->TweenAll();
}

}  // namespace screens
