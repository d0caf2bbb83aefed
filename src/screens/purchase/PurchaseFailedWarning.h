#pragma once

#include "engine/core/Component.h"
#include "framework/popups/ModalWithClosePopup.h"
#include "inn/messages/EconomyMessages.h"

namespace engine {
class Label;
class Picture;
}  // namespace engine

namespace screens {

// Tells the player that the money doesn't suffice, whoever asked for it.
class PurchaseFailedWarning : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnPurchaseFailed(toolkit::IEventPublisher*, const inn::PurchaseFailed& failure);
  engine::Ref<framework::ModalWithClosePopup> _popup;
};

// On that pop-up: how much is missing, and of what.
class MissingAmountView : public engine::Component {
 public:
  void Show(const inn::PurchaseFailed& failure);

 private:
  ENGINE_DESCRIBED(MissingAmountView);
  engine::Ref<engine::Picture> _icon;
  engine::Ref<engine::Label> _txtAmount;
  engine::Ref<engine::SceneObject> _freeGems;  // the way to some
};

}  // namespace screens
