/*
 * Turns an offerwall's credits into a reward pop-up, or into a debt when that pop-up can't be
 * found. A debt is promised to OwedRewards and counted in _owedBefore, which OnFrame tries to pay
 * until it succeeds.
 */
#include "monetisation/OfferwallChecker.h"

#include "framework/popups/PopupNavigationController.h"
#include "framework/popups/RewardPopUpModal.h"
#include "framework/tools/OwedRewards.h"
#include "framework/tools/Tovra.h"

namespace monetisation {

using framework::OwedRewards;
using framework::PopupNavigationController;
using framework::RewardPopUpModal;
using framework::Tovra;

ENGINE_TYPE(OfferwallChecker) {}

void OfferwallChecker::OnStart() {
  // Debts that already exist when the component starts are paid by OnFrame as well.
  _owedBefore = OwedRewards::Total();
  if (ToolAdsManager* ads = Tovra::Ads()) {
    ads->onOfferwallCreditAvaible.Add(this, &OfferwallChecker::OpenReward);
  }
}

void OfferwallChecker::OnFrame() {
  if (_owedBefore > 0 && OwedRewards::Pay(_owedBefore)) _owedBefore = 0;
}

void OfferwallChecker::OpenReward(ToolAdsManager::PayAction, int amount) {
  PopupNavigationController* navigation = Tovra::PopUp();
  auto* popup = navigation ? navigation->GetPopup<RewardPopUpModal>("Reward_Popup") : nullptr;
  if (!popup) {
    OwedRewards::Promise(amount);
    // Added rather than assigned, so credits that arrive before a payment pile up: 50 and then 30
    // are paid as 80.
    _owedBefore += amount;
    return;
  }
  popup->SetOnAccept({popup, &framework::NavigationItem::Dismiss});
  popup->SetonClose({popup, &framework::NavigationItem::Dismiss});
  popup->SetReward(amount);
  navigation->PushNavigationItem(popup);
}

}  // namespace monetisation
