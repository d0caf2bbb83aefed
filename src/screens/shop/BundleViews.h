#pragma once

#include "framework/popups/ModalWithClosePopup.h"
#include "inn/messages/GameplayMessages.h"
#include "inn/messages/ViewMessages.h"

// What opens the pop-ups about skin bundles and skins.
namespace screens {

// The package of a bundle, with everything in it. Leaves when the shop itself is asked for.
class FurnitureBundleView : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnBundleRequested(toolkit::IEventPublisher*,
                         const inn::OpenFurnitureBundleTriggered& request);
  void OnShopRequested(toolkit::IEventPublisher*, const inn::OpenIAPShopRequested&);
  engine::Ref<framework::ModalWithClosePopup> _currentModal;
};

class FurnitureMoreInfoView : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnInfoRequested(toolkit::IEventPublisher*, const inn::FurnitureMoreInfoTriggered& request);
};

// Celebrates a bundle that the player just got.
class BundleUnlockedView : public engine::Component {
 public:
  void OnStart() override;

 private:
  void OnBundleUnlocked(toolkit::IEventPublisher*, const inn::BundleUnlocked& news);
};

}  // namespace screens
