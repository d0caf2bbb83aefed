#pragma once

#include "engine/core/SceneObject.h"
#include "inn/catalog/IapProduct.h"
#include "screens/popups/ModalPopUpWithEvents.h"

namespace screens {

class IapProductView;

// Shows one product of the shop on the home screen: the package of the zone that the player looks
// at, else the main one, else the first of the others that can be had. Bind the banner to
// `OnBannerClicked`.
class IapHomeBannerController : public engine::Component, public toolkit::IEventPublisher {
 public:
  void OnBannerClicked();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(IapHomeBannerController);
  engine::Routine Begin();
  void Follow();
  void Select();
  void OnUnlockChanged(inn::UnlockData&);
  inn::IapProduct* Choose() const;

  engine::Ref<IapProductView> _iapBanner;
  std::vector<engine::Ref<inn::IapProduct>> _products;  // the main one first
  engine::Ref<engine::SceneObject> _bannerContainer;
  engine::Ref<inn::IapProduct> _currentProduct;
  bool _isInitialized = false;
  engine::Ref<ModalPopUpWithEvents> _currentPopup;
};

}  // namespace screens
