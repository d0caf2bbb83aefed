/*
 * Makes a chosen guest a regular one and shows what that guest brings. The catalog reports the
 * step, publishes RegularGuestRegistered and upgrades the guest. The effects view listens to
 * LevelUpdated on the guest it displays and redraws itself, so the two need no call between them.
 * The premium view only picks which of two events to fire.
 */
#include "screens/guests/GuestViews.h"

#include "inn/catalog/NormalGuestData.h"
#include "inn/messages/GameplayMessages.h"
#include "screens/catalogs/HamsterSkillStatView.h"
#include "screens/purchase/PurchaseReport.h"

namespace screens {

using inn::NormalGuestData;

ENGINE_TYPE(NormalGuestsCatalog) {
  type.Base<CatalogSelection>();
  ENGINE_METHODS(OnRegularGuestClicked);
}

ENGINE_TYPE(PremiumNormalGuestView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(PremiumSelected, NormalSelected);
}

ENGINE_TYPE(NormalGuestEffectsView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_generalEffect, _regularEffect);
}

void NormalGuestsCatalog::OnRegularGuestClicked() {
  auto* guest = SelectedItem() ? SelectedItem()->ProductAs<NormalGuestData>() : nullptr;
  // A guest without a next level is already regular, so another click stops here and neither
  // reports nor upgrades again.
  if (!guest || !guest->UpgradeData().HasNextLevel()) return;
  ReportPurchase("RegularGuestRegistered", guest);
  toolkit::EventBus::Instance().PublishEvent(this, inn::RegularGuestRegistered{.Guest = guest});
  guest->UpgradeData().Upgrade();
}

void PremiumNormalGuestView::DisplayProperty(inn::ICatalogable* product) {
  auto* guest = dynamic_cast<NormalGuestData*>(product);
  if (!guest) return;
  // Some premium guests have no price: they come for a skin.
  bool isForSale =
      guest->IsPremium() && guest->PurchaseData().CurrencyType() != inn::CurrencyType::None;
  (isForSale ? PremiumSelected : NormalSelected).Invoke();
}

void NormalGuestEffectsView::DisplayProperty(inn::ICatalogable* product) {
  _currentProduct = product;
  // Ends the listening to the previous product before the cast can return early, so its level
  // changes no longer redraw this view.
  _ofUpgradeable.End();
  _currentUpgradeable = dynamic_cast<inn::IUpgradeable*>(product);
  if (!_currentUpgradeable) return;
  _currentUpgradeable->UpgradeData().LevelUpdated.Add(While(_ofUpgradeable, this),
                                                      &NormalGuestEffectsView::Refresh);
  Refresh();
}

void NormalGuestEffectsView::Refresh() {
  auto* guest = dynamic_cast<NormalGuestData*>(_currentProduct.Get());
  bool isRegular = guest && !guest->UpgradeData().HasNextLevel();
  _generalEffect->SetStat(General, guest ? guest->GeneralGuestEffect().GetDescription() : Undefined,
                          "");
  _regularEffect->SetStat(Regular,
                          isRegular ? guest->RegularGuestEffect().GetDescription() : Undefined, "");
}

}  // namespace screens
