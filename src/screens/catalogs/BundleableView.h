#pragma once

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"
#include "toolkit/core/EventBus.h"

namespace engine {
class Label;
}

namespace screens {

// The shop's package that a product comes in, if any, and for how long it is on offer. Bind the
// button that opens the package to `OnOpenBundleClicked`.
class BundleableView : public ItemPropertyDisplayer, public toolkit::IEventPublisher {
 public:
  engine::BoundEvent<> BundleAvailable, BundleUnavailable, BundleableFound, BundleableNotFound,
      TemporalFound, TemporalNotFound;

  void DisplayProperty(inn::ICatalogable* product) override;
  void OnOpenBundleClicked();

  void OnEnable() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(BundleableView);
  void StartCountdown();
  engine::Routine CountDown();

  engine::Ref<inn::IapProduct> _package;
  engine::Ref<engine::Label> _txtRemainingTime;
  bool _loaded = false, _updating = false;
};

}  // namespace screens
