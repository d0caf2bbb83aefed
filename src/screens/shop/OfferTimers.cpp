/*
 * Writes the times of a shop product into labels, once a second, from a routine.
 * IapProductCooldownView counts until the product can be had again, TemporalIapProductView until
 * its offer ends. Both get their product through DisplayProperty, which may be called again and
 * again, so it first ends the listening of the call before.
 */
#include "screens/shop/OfferTimers.h"

#include "engine/platform/Log.h"
#include "engine/ui/Label.h"
#include "toolkit/core/Extensions.h"

namespace screens {

ENGINE_TYPE(IapProductCooldownView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(CooldownStarted, CooldownCompleted, _txtRemainingTime);
}

ENGINE_TYPE(TemporalIapProductView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(ProductExpired, ProductAvailable, _txtTimer, _timerContainer);
}

namespace {

void Write(const std::vector<engine::Ref<engine::Label>>& labels, engine::TimeSpan time) {
  std::string text = toolkit::Extensions::DisplayTimeStandard(time);
  for (engine::Label* label : labels) {
    if (label) label->SetText(text);
  }
}

}  // namespace

// --- Cooldown ------------------------------------------------------------------------------------

void IapProductCooldownView::DisplayProperty(inn::ICatalogable* product) {
  _ofProduct.End();
  _product = dynamic_cast<inn::IapProduct*>(product);
  if (!_product) return;
  _product->ProductClaimed.Add(While(_ofProduct, this), &IapProductCooldownView::OnClaimed);
  Check();
}

void IapProductCooldownView::OnClaimed() {
  engine::Log::Info("Product claimed");
  Check();
}

void IapProductCooldownView::Check() {
  // A product without a cooldown, or with one of 0 seconds, raises neither event.
  if (!_product || !_product->HasPurchaseCooldown() || _product->CooldownSeconds() <= 0) return;
  if (_product->IsAvailable()) {
    // Raised at each check that finds the product available, also when no countdown ran before.
    CooldownCompleted.Invoke();
  } else if (IsActiveAndEnabled()) {
    // A check during a countdown starts it over; otherwise two routines would write to the same
    // labels.
    StopAllRoutines();
    StartRoutine(CountDown());
  }
}

engine::Routine IapProductCooldownView::CountDown() {
  CooldownStarted.Invoke();
  while (_product && !_product->IsAvailable()) {
    Write(_txtRemainingTime, _product->RemainingCooldown());
    co_await engine::Seconds(1);
  }
  // The loop ends when the product is available or gone: Check raises CooldownCompleted for the
  // first and does nothing for the second.
  Check();
}

// --- Time limit ----------------------------------------------------------------------------------

void TemporalIapProductView::DisplayProperty(inn::ICatalogable* product) {
  EndListening();
  _product = dynamic_cast<inn::IapProduct*>(product);
  if (_timerContainer) _timerContainer->SetActive(false);
  if (!_product) return;
  _product->ProductClaimed.Add(WhileEnabled(this), &TemporalIapProductView::OnClaimed);
  bool available = _product->IsAvailable();
  if (_product->TempType() == inn::IapProduct::TemporalType::None) {
    (available ? ProductAvailable : ProductExpired).Invoke();
    return;
  }
  if (_timerContainer) _timerContainer->SetActive(true);
  if (available) {
    StopAllRoutines();
    // With a time limit, ProductAvailable comes from CountDown itself, so an inactive view doesn't
    // raise it.
    if (IsActiveAndEnabled()) StartRoutine(CountDown());
  } else {
    Write(_txtTimer, {});
    ProductExpired.Invoke();
  }
}

engine::Routine TemporalIapProductView::CountDown() {
  ProductAvailable.Invoke();
  while (_product && _product->IsAvailable()) {
    Write(_txtTimer, _product->GetTimedProductRemainingTime());
    co_await engine::Seconds(1);
  }
  ProductExpired.Invoke();
}

void TemporalIapProductView::OnClaimed() {
  // A claim ends the offer without asking IsAvailable. Stopping first keeps CountDown from raising
  // ProductExpired a second time.
  StopAllRoutines();
  ProductExpired.Invoke();
}

}  // namespace screens
