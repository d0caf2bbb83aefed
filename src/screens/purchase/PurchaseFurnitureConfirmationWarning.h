#pragma once

#include "engine/core/Component.h"
#include "inn/catalog/Capabilities.h"
#include "inn/messages/EconomyMessages.h"

namespace toolkit {
class TweenUtilities;
}

namespace screens {

class DrawableView;
class PurchasableView;

// Asks whether to buy a skin, or a group of them, and then celebrates it.
class PurchaseFurnitureConfirmationWarning : public engine::Component {
 public:
  void OnCloseClicked();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(PurchaseFurnitureConfirmationWarning);
  void OnConfirmationRequested(toolkit::IEventPublisher*,
                               const inn::ConfirmFurniturePurchase& request);
  void ShowPurchased(bool purchased);
  void OnPurchaseSucceeded();
  void OnPurchaseFailed();
  // Saves the player a tap, also when other celebrations cover this one.
  engine::Routine CloseAfterCheering();

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<DrawableView> _drawable;
  engine::Ref<PurchasableView> _purchasableView;
  engine::Ref<engine::SceneObject> _confirmStateContainer, _purchasedStateContainer;
  engine::Ref<toolkit::TweenUtilities> _bounce;
  engine::Ref<inn::ICatalogable> _purchasedFurniture;
};

}  // namespace screens
