/*
 * Keeps one persistent number, the hard currency still owed: Promise raises it, and Pay lowers it
 * before handing the sum to the scene's IRewardPayer.
 */
#include "framework/tools/OwedRewards.h"

#include <algorithm>

#include "engine/core/GameRun.h"
#include "framework/save/SaveManager.h"
#include "framework/tools/IRewardPayer.h"

namespace framework {

namespace {
constexpr const char* kOwed = "Economy:OwedHardCurrency";

void Store(int amount) {
  SaveManager::SetPersistentVariable(kOwed, amount);
}
}  // namespace

int OwedRewards::Total() {
  return SaveManager::GetPersistentVariable<int>(kOwed);
}

void OwedRewards::Promise(int amount) {
  if (amount <= 0) return;
  Store(Total() + amount);
  SaveManager::SaveThisFrame();
}

bool OwedRewards::Pay(int amount, engine::Vec2 from) {
  // Asking for 50 with 30 owed pays 30; a repeated call then finds 0 and returns true without
  // paying.
  amount = std::min(amount, Total());
  if (amount <= 0) return true;
  auto* payer = engine::FindFirst<IRewardPayer>();
  if (!payer) return false;
  Store(Total() - amount);
  payer->PayHardCurrency(amount, from);
  return true;
}

}  // namespace framework
