/*
 * Handles a button that pays with an ad ticket or an ad. With at least one ticket, a tap publishes
 * a request carrying the callbacks, so that whoever handles it can ask the player; without one,
 * the ad is shown directly. Two indicators tell which of the two a tap will lead to.
 */
#include "screens/ads/AdButton.h"

#include "engine/ui/Button.h"
#include "inn/economy/AdsControllerBridge.h"
#include "inn/economy/EconomyManager.h"
#include "inn/messages/AdMessages.h"

namespace screens {

using inn::EconomyManager;

ENGINE_TYPE(AdButton) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_adCategory, _adType, _button, _ticketsIndicator, _adIndicator);
  ENGINE_METHODS(OnClicked);
}

void AdButton::Initialize(Calls calls, inn::AdType type, inn::AdCategory category) {
  _calls = std::move(calls);
  _adType = type;
  _adCategory = category;
}

void AdButton::SetInteractable(bool interactable) {
  _button->SetInteractable(interactable);
  // Run after the button has changed, because the ticket indicator depends on its state.
  OnAdTicketsChanged(EconomyManager::Instance()->AdTicket());
}

void AdButton::OnClicked() {
  if (!EconomyManager::Instance()->HasEnoughCurrency(1, inn::CurrencyType::AdTicket)) {
    WatchAd();
    return;
  }
  // A copy, as the confirmation callback may close the screen or set new calls before the request
  // is filled.
  Calls calls = _calls;
  if (calls.confirmationTriggered) calls.confirmationTriggered();
  inn::AdTicketRequested request;
  request.ConfirmationClosedCallback = calls.confirmationClosed;
  request.PreAdStartedCallback = calls.preAdStarted;
  request.AdCompletedCallback = calls.adCompleted;
  request.TicketSpentCallback = calls.ticketSpent;
  request.AdType = _adType;
  request.AdCategory = _adCategory;
  toolkit::EventBus::Instance().PublishEvent(this, request);
}

void AdButton::WatchAd() {
  // The first call may close the button's screen.
  Calls calls = _calls;
  // Type and category are also read before the callback, for the same reason.
  std::string placement = engine::EnumName(_adType);
  inn::AdCategory category = _adCategory;
  if (calls.preAdStarted) calls.preAdStarted();
  inn::AdsControllerBridge::ShowGeneralAd(std::move(calls.adCompleted), placement, category);
}

void AdButton::OnAdTicketsChanged(double amount) {
  // With 3 tickets and a usable button only the ticket indicator is on; with 0 only the ad
  // indicator. If the button is disabled while tickets remain, both are off.
  if (_ticketsIndicator) _ticketsIndicator->SetActive(amount > 0 && _button->Interactable());
  if (_adIndicator) _adIndicator->SetActive(amount == 0);
}

void AdButton::OnEnable() {
  EconomyManager::Instance()->AdTicketChanged.Add(WhileEnabled(this),
                                                  &AdButton::OnAdTicketsChanged);
}

}  // namespace screens
