/*
 * Declares four warnings that differ in the message type they give to WarningOf and in their
 * OnNews. OnNews is private because the call comes through the base class.
 */
#pragma once

#include "inn/messages/GameplayMessages.h"
#include "screens/popups/ProductWarning.h"

// News of guests.
namespace screens {

// A new kind of guest comes to the inn.
class NormalGuestUnlockedWarning final : public WarningOf<inn::NormalGuestUnlocked> {
 private:
  void OnNews(toolkit::IEventPublisher*, const inn::NormalGuestUnlocked& news) override;
};

// Answers the message that NormalGuestsCatalog publishes when a click makes a guest regular.
class RegularGuestWarning final : public WarningOf<inn::RegularGuestRegistered> {
 private:
  void OnNews(toolkit::IEventPublisher*, const inn::RegularGuestRegistered& news) override;
};

class SpecialGuestWarning final : public WarningOf<inn::NewSpecialComing> {
 private:
  void OnNews(toolkit::IEventPublisher*, const inn::NewSpecialComing& news) override;
};

class UnwantedGuestWarning final : public WarningOf<inn::NewUnwantedComing> {
 private:
  void OnNews(toolkit::IEventPublisher*, const inn::NewUnwantedComing& news) override;
};

}  // namespace screens
