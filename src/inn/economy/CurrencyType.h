#pragma once

namespace inn {

// What things are paid in. Soft and hard currency, ad tickets and reputation are balances; the
// others name prices that the screens settle themselves.
enum class CurrencyType {
  SoftCurrency,
  HardCurrency,
  Reputation,
  DailyReward,
  Roulette,
  AdTicket,
  IAP,
  Free,
  None,
  StaffCost,  // hard currency, as much as the next staff member costs
};

}  // namespace inn
