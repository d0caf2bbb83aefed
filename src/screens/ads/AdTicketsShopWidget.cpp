/*
 * Shows its content while the player has no ad tickets and hides it when some arrive or the pop-up
 * starts to close. The balance is read directly at the first enabling; after that its change event
 * drives Show and Hide, which use _isShowing so that no tween is played twice in a row.
 */
#include "screens/ads/AdTicketsShopWidget.h"

#include "inn/economy/EconomyManager.h"
#include "screens/popups/ModalPopUpWithEvents.h"
#include "services/CCPA.h"
#include "toolkit/tweens/TweenUtilities.h"

namespace screens {

using inn::EconomyManager;

ENGINE_TYPE(AdTicketsShopWidget) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_content, _tween, _modal, _hideIfMinor);
}

void AdTicketsShopWidget::OnEnable() {
  EconomyManager::Instance()->AdTicketChanged.Add(WhileEnabled(this),
                                                  &AdTicketsShopWidget::OnAdTicketsChanged);
  _modal->CloseStarted.Add(WhileEnabled(this), &AdTicketsShopWidget::Hide);
  if (_initialized) return;
  _initialized = true;
  if (EconomyManager::Instance()->AdTicket() <= 0) Show();
}

void AdTicketsShopWidget::OnDisable() {
  // Reset without the reverse tween, so that Show can play again after the widget was switched
  // off.
  _isShowing = false;
}

void AdTicketsShopWidget::OnAdTicketsChanged(double amount) {
  if (!_initialized || !_content) return;
  if (amount > 0) {
    Hide();
  } else {
    Show();
  }
}

void AdTicketsShopWidget::Show() {
  if (_isShowing || (_hideIfMinor && services::CCPA::isMinor())) return;
  _content->SetActive(true);
  _isShowing = true;
  _tween->TweenAll();
}

void AdTicketsShopWidget::Hide() {
  if (!_isShowing) return;
  _isShowing = false;
  _tween->TweenAllReverse();
}

}  // namespace screens
