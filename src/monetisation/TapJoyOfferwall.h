#pragma once

#include "engine/core/Component.h"
#include "engine/core/Event.h"

namespace monetisation {

// Opens the sponsors' wall of offers, which pays with hard currency.
class TapJoyOfferwall final : public engine::Component {
 public:
  engine::Event<int> onOfferwallCreditAvaible;
  engine::Event<> onOfferwallLoadedS;

  // Nothing for minors.
  void ShowOfferwall();

  void OnCreate() override;

 private:
  void OnCredit(int amount) { onOfferwallCreditAvaible.Invoke(amount); }
  void OnLoaded() { onOfferwallLoadedS.Invoke(); }
};

}  // namespace monetisation
