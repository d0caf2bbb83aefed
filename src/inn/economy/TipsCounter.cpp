/*
 * Keeps a capped amount of tips in a save variable and pays it out on request. TipsCalculator adds
 * to it through AddTips, and ClaimTips hands the amount to RewardsManager and empties the counter.
 * Changes pass through SetTips, which writes the save and tells the listeners. Counters also
 * register by their furniture's name, so other code can find them.
 */
#include "inn/economy/TipsCounter.h"

#include <algorithm>
#include <cmath>
#include <map>

#include "framework/save/SaveManager.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/economy/RewardsManager.h"
#include "inn/economy/TipsCalculator.h"

namespace inn {

ENGINE_TYPE(TipsCounter) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_tipsCounterVar, _counter, _bellboy, _adType);
}

namespace {
struct Counters {
  std::map<std::string, engine::Ref<TipsCounter>> byId;
};
}  // namespace

TipsCounter::TipsCounter() : TipsCountChanged([this] { return std::optional(Tips()); }) {}

TipsCounter* TipsCounter::GetCounter(const std::string& id) {
  const auto& counters = engine::State<Counters>().byId;
  auto found = counters.find(id);
  return found == counters.end() ? nullptr : found->second.Get();
}

void TipsCounter::RegisterCounter(const std::string& id, TipsCounter* counter) {
  engine::Ref<TipsCounter>& registered = engine::State<Counters>().byId[id];
  // A live counter keeps its place; a later one takes over only when the entry is empty or its
  // counter is about to be destroyed.
  if (!registered || registered->IsDoomed()) registered = counter;
}

double TipsCounter::ReceptionTipsPerMinute() {
  TipsCounter* counter = GetCounter("ReceptionCounter");
  // Stays 0 until the calculator has started, because its OnStart is what sets the link.
  return counter && counter->TipsCalculator() ? counter->TipsCalculator()->GetTipsPerMinute() : 0;
}

void TipsCounter::OnCreate() {
  if (_counter) RegisterCounter(_counter->Name(), this);
}

void TipsCounter::SetTipsCalculator(inn::TipsCalculator* calculator) {
  _tipsCalculator = calculator;
}

framework::VariableBase* TipsCounter::Variable() const {
  // Looked up once and kept; a null result is not final, and the next call tries again.
  if (!_variable) {
    _variable = framework::SaveManager::GetPersistentVariableBase(_tipsCounterVar);
  }
  return _variable;
}

double TipsCounter::Tips() const {
  return Variable() ? std::max(Variable()->GetValue<double>(), 0.0) : 0;
}

void TipsCounter::SetTips(double tips) {
  // An unchanged value neither writes the save nor invokes the event.
  if (!Variable() || tips == Tips()) return;
  Variable()->SetValue(tips);
  TipsCountChanged.Invoke(tips);
}

double TipsCounter::TipsCapacity() const {
  double capacity = 0;
  if (!_counter) return capacity;
  for (const auto& skin : _counter->Skins()) {
    // Unlocked skins add up: storage of 100 and 50 gives room for 150. Without furniture the
    // capacity is 0.
    if (skin->UnlockData().IsUnlocked()) capacity += skin->ReputationData().StorageAmount();
  }
  return capacity;
}

void TipsCounter::AddTips(double amount) {
  // With 90 held and room for 100, adding 20 leaves 100 and the rest is lost.
  SetTips(std::min(Tips() + amount, TipsCapacity()));
}

void TipsCounter::ClaimTips(engine::Vec2 position, int multiplier) {
  double tips = Tips();
  if (tips <= 0) return;
  double bonus = 0;
  if (_bellboy && _bellboy->UseData().IsInUse()) {
    UpgradeData& upgrade = _bellboy->UpgradeData();
    // Used as a fraction, and read before the progress goes up, so this claim is paid at the level
    // held until now.
    bonus = static_cast<double>(upgrade.GetCurrentLevelData().SkillData().Percentage());
    upgrade.SetCurrentProgress(upgrade.CurrentProgress() + 1);
  }
  // The bonus is rounded up before multiplying: 50 tips at 0.25 give 50 + 13 = 63, and 126 with a
  // multiplier of 2. ClaimReward therefore gets 1 as its own multiplier.
  double amount = (tips + std::ceil(bonus * tips)) * multiplier;
  RewardsManager::Instance()->ClaimReward(amount, CurrencyType::SoftCurrency, position, 1);
  SetTips(0);
}

}  // namespace inn
