/*
 * Turns four kinds of guest news into warnings. Each OnNews passes the guest from its message and
 * the name of a warning to an inherited method: Show for an unlocked or a regular guest,
 * ShowShortly for a special or an unwanted one.
 */
#include "screens/guests/GuestWarnings.h"

#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/SpecialGuestData.h"
#include "screens/purchase/PurchaseReport.h"

namespace screens {

ENGINE_TYPE(NormalGuestUnlockedWarning) {
  type.Base<ProductWarning>();
}
ENGINE_TYPE(RegularGuestWarning) {
  type.Base<ProductWarning>();
}
ENGINE_TYPE(SpecialGuestWarning) {
  type.Base<ProductWarning>();
}
ENGINE_TYPE(UnwantedGuestWarning) {
  type.Base<ProductWarning>();
}

void NormalGuestUnlockedWarning::OnNews(toolkit::IEventPublisher*,
                                        const inn::NormalGuestUnlocked& news) {
  // Only the unlock is reported here; for a regular guest NormalGuestsCatalog reports before it
  // publishes the message.
  ReportPurchase("GuestUnlocked", news.Guest);
  Show(news.Guest, "WarningGuestUnlocked");
}

void RegularGuestWarning::OnNews(toolkit::IEventPublisher*,
                                 const inn::RegularGuestRegistered& news) {
  Show(news.Guest, "WarningNewRegularGuest");
}

void SpecialGuestWarning::OnNews(toolkit::IEventPublisher*, const inn::NewSpecialComing& news) {
  ShowShortly(news.Special, "WarningSpecialComing");
}

void UnwantedGuestWarning::OnNews(toolkit::IEventPublisher*, const inn::NewUnwantedComing& news) {
  ShowShortly(news.Unwanted, "WarningUnwantedComing");
}

}  // namespace screens
