/*
 * Shows whether a product comes in a package and, if that package is temporary, counts down its
 * remaining time. `DisplayProperty` picks the package and fires the events that describe it. The
 * countdown rewrites the label until the time is up or the package is gone.
 */
#include "screens/catalogs/BundleableView.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"
#include "inn/messages/GameplayMessages.h"
#include "inn/messages/ViewMessages.h"
#include "toolkit/core/Extensions.h"

namespace screens {

ENGINE_TYPE(BundleableView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(BundleAvailable, BundleUnavailable, BundleableFound, BundleableNotFound,
                TemporalFound, TemporalNotFound, _txtRemainingTime);
  ENGINE_METHODS(OnOpenBundleClicked);
}

using Temporal = inn::IapProduct::TemporalType;

void BundleableView::DisplayProperty(inn::ICatalogable* product) {
  auto* bundleable = dynamic_cast<inn::IBundleable*>(product);
  _package = bundleable ? bundleable->Bundle() : nullptr;
  if (!_package || _package->TempType() == Temporal::None) {
    TemporalNotFound.Invoke();
  } else {
    TemporalFound.Invoke();
    StartCountdown();
    (_package->IsAvailable() ? BundleAvailable : BundleUnavailable).Invoke();
  }
  (_package ? BundleableFound : BundleableNotFound).Invoke();
  _loaded = true;
}

void BundleableView::OnEnable() {
  // Starts the countdown for a product that was displayed while the owner was inactive, which
  // `StartCountdown` had turned down.
  if (_loaded && _package && _package->TempType() != Temporal::None) StartCountdown();
}

void BundleableView::OnDisable() {
  // A countdown cut off here doesn't reach its own reset, and `_updating` left true would block
  // the next start.
  _loaded = _updating = false;
}

void BundleableView::StartCountdown() {
  // A running countdown reads `_package` afresh at each step, so it goes on with a new package and
  // needs no restart.
  if (!_txtRemainingTime || _updating || !Owner()->IsActive()) return;
  StopAllRoutines();
  StartRoutine(CountDown());
}

engine::Routine BundleableView::CountDown() {
  constexpr double kStep = 0.1;
  using toolkit::Extensions::DisplayTimeStandard;
  _updating = true;
  while (_package && _package->GetTimedProductRemainingTime() > engine::TimeSpan()) {
    _txtRemainingTime->SetText(DisplayTimeStandard(_package->GetTimedProductRemainingTime()));
    co_await engine::Seconds(kStep);
  }
  // The time can run out between two steps while the label still shows the last positive value, so
  // zero is written here.
  _txtRemainingTime->SetText(DisplayTimeStandard({}));
  _updating = false;
}

void BundleableView::OnOpenBundleClicked() {
  if (!_package) return;
  auto& bus = toolkit::EventBus::Instance();
  // A package with a skin bundle is opened by itself; another one is the target within the shop's
  // bundles.
  if (_package->RewardableData().RewardData().SkinBundle()) {
    bus.PublishEvent(this, inn::OpenFurnitureBundleTriggered{.Product = _package});
  } else {
    bus.PublishEvent(this, inn::OpenIAPShopRequested{.Category = inn::ShopCategory::Bundles,
                                                     .TargetProduct = _package});
  }
}

}  // namespace screens
