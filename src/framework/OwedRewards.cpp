/*
 * Keeps a debt of hard currency in the device's preferences: promising adds to it, paying lowers
 * it and hands the amount to a reward payer.
 */
#include "framework/OwedRewards.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "framework/IRewardPayer.h"

namespace framework {

namespace {
constexpr const char* kKey = "OwedHardCurrency";
engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}
}  // namespace

int OwedRewards::Total() {
  return Stored().GetInt(kKey);
}

void OwedRewards::Promise(int amount) {
  if (amount > 0) Stored().SetInt(kKey, Total() + amount);
}

bool OwedRewards::Pay(int amount, engine::Vec2 from) {
  // With 30 owed, a request for 50 pays 30. Having nothing to pay counts as success, so false
  // means that no payer was found.
  amount = std::min(amount, Total());
  if (amount <= 0) return true;
  auto* payer = engine::FindFirst<IRewardPayer>();
  if (!payer) return false;
  // Lowered before the payer is called, so that a nested call can't pay the same amount again.
  Stored().SetInt(kKey, Total() - amount);
  payer->PayHardCurrency(amount, from);
  return true;
}

}  // namespace framework
