#pragma once

#include "engine/core/Component.h"
#include "engine/ui/Label.h"
#include "inn/economy/EconomyManager.h"

namespace screens {

// "+25" over a coin that was picked up.
class PaymentDisplayText final : public engine::Component, public inn::IAmountDisplay {
 public:
  void SetAmount(double amount) override;

 private:
  ENGINE_DESCRIBED(PaymentDisplayText);
  engine::Ref<engine::Label> _txtAmount;
};

}  // namespace screens
