#pragma once

#include "engine/core/Component.h"
#include "inn/economy/IAdButton.h"
#include "inn/timers/IRushable.h"

namespace engine {
class Picture;
}
namespace framework {
class LocalizedTextComponent;
}

namespace screens {

class ButtonPurchase;

// On the pop-up that sells the rest of a cooldown for gems or an ad.
class RushCooldownView final : public engine::Component {
 public:
  void Initialize(inn::IRushable* rushable);

 private:
  ENGINE_DESCRIBED(RushCooldownView);
  engine::Routine ShowPrice();
  bool IsCooling() const;

  engine::Ref<engine::Picture> _header;
  engine::Ref<framework::LocalizedTextComponent> _txtDescription;
  engine::Ref<inn::IAdButton> _adButton;
  engine::Ref<ButtonPurchase> _purchaseButton;
  engine::Ref<inn::IRushable> _rushable;
  engine::RoutineHandle _price;
};

}  // namespace screens
