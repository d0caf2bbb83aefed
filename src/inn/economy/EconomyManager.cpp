/*
 * Holds coins, gems and tickets in variables of the save, and counts the reputation anew at the
 * start. AddCurrency and SpendCurrency reach a stored balance through SetBalance; the handler that
 * Variable attached then tells the listeners, so changes made elsewhere are told the same way.
 * Reputation takes another path: SetReputation announces it and passes it to _progressionData,
 * whose level event leads to StoreLevel, and UpdateStatusAvailability then locks or reveals items.
 * InitializeSingleton attaches the listeners and takes up the balances, OnStart counts the
 * reputation, and what is earned before that count waits in _earlyReputation.
 */
#include "inn/economy/EconomyManager.h"

#include <algorithm>
#include <cmath>

#include "engine/app/Walk.h"
#include "engine/platform/Log.h"
#include "engine/platform/Rounding.h"
#include "framework/save/SaveManager.h"
#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/DailyRewardsManager.h"
#include "inn/economy/GameSound.h"
#include "inn/economy/RewardsManager.h"
#include "inn/economy/TipsCounter.h"
#include "inn/messages/EconomyMessages.h"
#include "toolkit/core/PoolManager.h"

namespace inn {

ENGINE_TYPE(EconomyManager) {
  EconomyManager::Describe(type);
  ENGINE_FIELDS(_adTicketVar, _softCurrencyVar, _hardCurrencyVar, _amountPrefab, _zones, _guests,
                _progressionData, _rewards, _dailyRewards, _bellBoy, _currencyIcons,
                _rushCostCurve);
}

namespace {

constexpr float kAmountSeconds = 0.6f;
constexpr double kMostMoney = 999'990'000'000;  // the counters show "999.99B"
constexpr const char* kTypeNotSupported = "Type not supported";

// The balances, in the order of their icons.
constexpr CurrencyType kBalances[] = {CurrencyType::SoftCurrency, CurrencyType::HardCurrency,
                                      CurrencyType::Reputation, CurrencyType::AdTicket};

using Status = UnlockData::AvailableStatus;

// Visits everything that the reputation makes available.
void ForEachUnlockable(const ZonesGroup* zones, const CatalogGroup* guests,
                       const std::function<void(IUnlockable&)>& zone,
                       const std::function<void(IUnlockable&)>& content,
                       const std::function<void(IUnlockable&)>& guest) {
  // Takes a null catalog, since a zone may lack a food or workers catalog.
  auto visit = [](const ProductsCatalogData* catalog, const auto& action) {
    if (!catalog) return;
    for (IUnlockable* item : catalog->ProductsOf<IUnlockable>()) action(*item);
  };
  if (zones) {
    for (const auto& each : zones->Zones()) {
      if (!each) continue;
      zone(*each);
      // The furniture itself isn't passed on, only its skins: they count as content, together with
      // what the zone's two catalogs hold.
      for (FurnitureData* item : each->AllFurniture()) {
        for (const auto& skin : item->Skins()) content(*skin);
      }
      visit(each->FoodServiceCatalog(), content);
      visit(each->WorkersCatalog(), content);
    }
  }
  if (guests) {
    for (const ProductsCatalogData* catalog : guests->Catalogs()) visit(catalog, guest);
  }
}

}  // namespace

// Each event gets a function that reads its present value. The stored balances can answer at once,
// with 0 if the save has no variable; the reputation answers nullopt until SetReputation has first
// taken a value.
EconomyManager::EconomyManager()
    : SoftCurrencyChanged([this] { return std::optional(SoftCurrency()); }),
      HardCurrencyChanged([this] { return std::optional(HardCurrency()); }),
      AdTicketChanged([this] { return std::optional(AdTicket()); }),
      ReputationChanged(
          [this] { return _reputationLoaded ? std::optional(_reputation) : std::nullopt; }) {}

static void TellBalance(EconomyManager& economy, CurrencyType currency) {
  double value = economy.Balance(currency);
  const auto& changed = currency == CurrencyType::SoftCurrency   ? economy.SoftCurrencyChanged
                        : currency == CurrencyType::HardCurrency ? economy.HardCurrencyChanged
                                                                 : economy.AdTicketChanged;
  changed.Invoke(value);
  economy.CurrencyChanged.Invoke(value);
}

// Looks the variable up at the first use and keeps the pointer, so the change handler is attached
// only once. A failed lookup isn't kept: the next call tries again.
framework::VariableBase* EconomyManager::Variable(CurrencyType currency) {
  const std::string* addresses[] = {&_softCurrencyVar, &_hardCurrencyVar, &_adTicketVar};
  int index = currency == CurrencyType::SoftCurrency   ? 0
              : currency == CurrencyType::HardCurrency ? 1
                                                       : 2;
  framework::VariableBase*& variable = _variables[index];
  if (variable) return variable;
  variable = framework::SaveManager::GetPersistentVariableBase(*addresses[index]);
  if (variable) {
    // Stores and services pay and take money without asking here.
    variable->ChangeVariableEvent.Add(this, [this, currency] { TellBalance(*this, currency); });
  }
  return variable;
}

double EconomyManager::Balance(CurrencyType currency) {
  if (std::ranges::find(kBalances, currency) == std::end(kBalances)) return 0;
  framework::VariableBase* variable = Variable(currency);
  return variable ? std::clamp(variable->GetValue<double>(), 0.0, kMostMoney) : 0;
}

// Tells no listener itself, as the variable's change handler does that. A value outside the range
// is cut, not refused: spending 50 of 30 this way would leave 0.
void EconomyManager::SetBalance(CurrencyType currency, double value) {
  framework::VariableBase* variable = Variable(currency);
  if (!variable) {
    engine::Log::Error("The save has no variable for " + engine::EnumName(currency));
    return;
  }
  value = std::clamp(value, 0.0, kMostMoney);
  if (value != Balance(currency)) variable->SetValue(value);
}

// Before the first count Reputation() is -1, so a count of 0 still gets through. The value and the
// flag are set before the events, so that a listener who asks for the reputation gets the new one.
// The progress comes last, hence level listeners run when the reputation has already been
// announced. Item statuses aren't touched here; AddCurrency sees to them.
void EconomyManager::SetReputation(double value) {
  if (value == Reputation()) return;
  _reputation = value;
  _reputationLoaded = true;
  ReputationChanged.Invoke(value);
  CurrencyChanged.Invoke(value);
  _progressionData.SetCurrentProgress(value);
}

void EconomyManager::AddCurrency(double amount, CurrencyType currency) {
  // NaN has to be stopped here: std::clamp would hand it through to the save, and the reputation
  // has no clamp at all.
  if (!std::isfinite(amount)) {
    engine::Log::Error("{} is no amount of {}", amount, engine::EnumName(currency));
    return;
  }
  // 2.5 becomes 2 and 3.5 becomes 4. A fraction isn't carried over, so adding 0.4 many times adds
  // nothing.
  double rounded = engine::RoundHalfEven(amount);
  switch (currency) {
    case CurrencyType::SoftCurrency:
    case CurrencyType::HardCurrency:
    case CurrencyType::AdTicket:
      SetBalance(currency, Balance(currency) + rounded);
      break;
    case CurrencyType::Reputation:
      if (_reputationLoaded) {
        // Kept because SetReputation overwrites it, and the status update needs both ends of the
        // step to see which thresholds were crossed.
        double previous = _reputation;
        SetReputation(previous + rounded);
        UpdateStatusAvailability(previous);
      } else {
        // Added to _reputation now, it would be overwritten by the count in RebuildReputation.
        // OnStart adds it afterwards.
        _earlyReputation += rounded;
      }
      break;
    default:
      engine::Log::Error(kTypeNotSupported);
  }
}

bool EconomyManager::HasEnoughCurrency(double amount, CurrencyType currency) {
  switch (currency) {
    case CurrencyType::SoftCurrency:
    case CurrencyType::HardCurrency:
    case CurrencyType::AdTicket:
      return amount <= Balance(currency);
    case CurrencyType::Reputation:
      return amount <= Reputation();
    // The amount is ignored here: the price comes from the workers controller and is compared with
    // the gems. Without a controller the answer is false.
    case CurrencyType::StaffCost: {
      auto* workers = HotelController::Instance()->WorkersController<IWorkersController>();
      return workers && HardCurrency() >= workers->StaffCost();
    }
    default:
      return false;
  }
}

bool EconomyManager::SpendCurrency(double amount, CurrencyType currency) {
  if (!HasEnoughCurrency(amount, currency)) {
    toolkit::EventBus::Instance().PublishEvent(
        this, PurchaseFailed{.CurrencyType = currency, .Amount = amount});
    return false;
  }
  // The check above can succeed for this type, so it must be turned away before AddCurrency, which
  // would only log an error while this method went on to report success.
  if (currency == CurrencyType::StaffCost) {  // a price, not a balance
    engine::Log::Error(kTypeNotSupported);
    return false;
  }
  // The check used the unrounded amount, the payment is rounded. With a whole balance this can't
  // overdraw: 2.5 out of 3 takes 2, and 3.5 out of 3 was refused above.
  AddCurrency(-amount, currency);
  framework::SaveManager::SaveThisFrame();
  switch (currency) {
    case CurrencyType::AdTicket:
      PlaySfx("adTicketSpent");
      break;
    case CurrencyType::HardCurrency:
      PlaySfx("Hard_Currency_Spent_SFX");
      break;
    case CurrencyType::SoftCurrency:
      PlaySfx("softCurrencySpent_SFX");
      break;
    default:
      engine::Log::Error(kTypeNotSupported);
  }
  return true;
}

// The text appears at once, but the balance changes only when _inFlight calls the credit function.
// That may happen before this method returns, if no particle can fly.
void EconomyManager::AddCurrencyFromParticles(double amount, engine::Vec3 position,
                                              CurrencyType currency, bool showText) {
  if (showText && _amountPrefab) {
    toolkit::PoolManager::Instance()->SpawnTemporalObject(
        {position.x, position.y}, _amountPrefab->Name(), _amountPrefab, kAmountSeconds,
        [amount](engine::SceneObject* shown) {
          if (auto* text = shown->GetInChildren<IAmountDisplay>()) text->SetAmount(amount);
        });
  }
  std::optional<int> sprite;
  if (currency == CurrencyType::SoftCurrency) sprite = 0;
  if (currency == CurrencyType::HardCurrency) sprite = 1;
  _inFlight.Send(position, sprite, sprite.value_or(0), currency, {amount},
                 [this, currency](double arrived) {
                   AddCurrency(arrived, currency);
                   if (currency == CurrencyType::SoftCurrency) {
                     PlaySfx("softCurrencyReceived_SFX");
                   } else {
                     engine::Log::Error("currency type not added");
                   }
                 });
}

engine::Sprite* EconomyManager::GetCurrencyIcon(CurrencyType currency) const {
  // A currency that isn't in kBalances gives the index 4, one past the last balance. A list of
  // four icons or fewer then yields null, as it does for an icon that wasn't set.
  auto index = static_cast<size_t>(std::ranges::find(kBalances, currency) - kBalances);
  return index < _currencyIcons.size() ? _currencyIcons[index].Get() : nullptr;
}

double EconomyManager::CalculateRushCost(double remainingSeconds) const {
  float cost = _rushCostCurve.Evaluate(static_cast<float>(remainingSeconds));
  return engine::RoundHalfEven(static_cast<double>(cost));
}

double EconomyManager::TipsPerMinute() {
  return engine::RoundHalfEven(TipsCounter::ReceptionTipsPerMinute());
}

// Counts each unlocked skin, not just the one in use: with two unlocked skins of 5 and 8 and a
// locked one of 20, a piece of furniture adds 13. It adds nothing without a current skin or in a
// locked zone.
double EconomyManager::CurrentExtraIncome() {
  double sum = 0;
  if (!_zones) return sum;
  for (const auto& zone : _zones->Zones()) {
    if (!zone || !zone->UnlockData().IsUnlocked()) continue;
    for (FurnitureData* item : zone->AllFurniture()) {
      if (!item->CurrentSkin()) continue;
      for (const auto& skin : item->Skins()) {
        if (skin->UnlockData().IsUnlocked()) sum += skin->ReputationData().ExtraIncome();
      }
    }
  }
  return sum;
}

void EconomyManager::TestCurrentExtraIncome() {
  engine::Log::Error("Extra income " + engine::ToText(CurrentExtraIncome()));
}

const RewardData* EconomyManager::GetRewardByLevel(int level) const {
  // Level 1 has the first reward. Levels outside the list take the nearest end: with five rewards,
  // level 0 gets the first and level 9 the fifth.
  if (_rewards.empty()) return nullptr;
  int last = static_cast<int>(_rewards.size()) - 1;
  return &_rewards[static_cast<size_t>(std::clamp(level - 1, 0, last))];
}

const RewardData* EconomyManager::GetCurrentLevelReward() const {
  return GetRewardByLevel(_progressionData.CurrentLevel());
}

void EconomyManager::InitializeSingleton() {
  SetAsPersistentSingleton();
  framework::SaveManager::OnDeserializeSave().Add(this, &EconomyManager::TakeUpBalances);
  _progressionData.LevelUpdated.Add(this, &EconomyManager::StoreLevel);
  // Called directly as well, for a save that was loaded before the listener was attached.
  TakeUpBalances();
}

// A balance that is no number, or far below nothing, would never change again.
void EconomyManager::TakeUpBalances() {
  // Flights belong to the state before the load. Left in place, they would pay into the loaded
  // save, on top of what its own record of money under way gives below.
  _inFlight.Forget();
  for (CurrencyType currency :
       {CurrencyType::SoftCurrency, CurrencyType::HardCurrency, CurrencyType::AdTicket}) {
    framework::VariableBase* variable = Variable(currency);
    if (!variable) continue;
    double balance = Balance(currency);
    // Written directly, because SetBalance compares with the clamped balance: a stored -50 reads
    // as 0, so setting 0 would look like no change and the -50 would stay.
    if (variable->Value() != framework::ToVariableText(balance)) variable->SetValue(balance);
    SetBalance(currency, balance + MoneyInFlight::TakeLeftOver(currency));
  }
}

void EconomyManager::OnStart() {
  UnlockBellBoy();
  RebuildReputation();
  // Emptied before it is added, and added only after the count, when AddCurrency no longer puts it
  // aside. This way it can raise levels and reveal items like any later gain.
  if (double early = std::exchange(_earlyReputation, 0); early != 0) {
    AddCurrency(early, CurrencyType::Reputation);
  }
}

void EconomyManager::UnlockBellBoy() {
  if (!_bellBoy || !_dailyRewards || _bellBoy->UnlockData().IsUnlocked()) return;
  // The price is read as a number of days: at a price of 3, days 0 to 2 return here and day 3
  // unlocks him.
  if (_bellBoy->PurchaseData().Price() - 1 >= _dailyRewards->GetCurrentDay()) return;
  if (auto* workers = HotelController::Instance()->WorkersController<IWorkersController>()) {
    workers->UnlockManager(_bellBoy);
  }
}

void EconomyManager::RebuildReputation() {
  double reputation = OwnedReputation();
  auto statusOf = [reputation](IUnlockable& item, Status reached) {
    UnlockData& unlock = item.UnlockData();
    // Reaching the threshold exactly is enough: at a reputation of 100 an item that needs 100 is
    // open, one that needs 101 is locked.
    unlock.SetStatus(unlock.ReputationNeeded() > reputation ? Status::Locked : reached);
  };
  auto available = [&](IUnlockable& item) { statusOf(item, Status::Available); };
  ForEachUnlockable(
      _zones, _guests,
      [&](IUnlockable& zone) {
        // An owned zone stays available even if the reputation counted now is below what it needs.
        // A zone that is within reach but not owned is marked as just discovered again.
        if (zone.UnlockData().IsUnlocked()) {
          zone.UnlockData().SetStatus(Status::Available);
        } else {
          statusOf(zone, Status::JustDiscovered);
        }
      },
      available, available);
  // The level is set first, so that nobody is told of levels reached long ago.
  _progressionData.Initialize(reputation);
  // Initialize sets the level without raising LevelUpdated, so the listener that normally stores
  // it doesn't run.
  StoreLevel(_progressionData);
  // Must follow Initialize with the same number: SetCurrentProgress then finds no change and
  // raises no level events.
  SetReputation(reputation);
  ApplyUnappliedRewards();
}

// For whatever asks the save how far the player is.
void EconomyManager::StoreLevel(ProgressionData& progression) {
  constexpr const char* kLevel = "System:Level";
  // The levels count from 0 inside and from 1 in the save: level 0 is stored as 1.
  int level = progression.CurrentLevel() + 1;
  if (framework::SaveManager::GetPersistentVariable<int>(kLevel) != level) {
    framework::SaveManager::SetPersistentVariable(kLevel, level);
  }
}

// Adds up unlocked skins and recipes. Skins count only if their furniture is unlocked too, whereas
// the zone's own lock isn't asked; workers and guests add nothing.
double EconomyManager::OwnedReputation() const {
  double sum = 0;
  if (!_zones) return sum;
  auto add = [&sum](auto& item) {
    if (item.UnlockData().IsUnlocked()) sum += item.ReputationData().ReputationIncrease();
  };
  for (const auto& zone : _zones->Zones()) {
    if (!zone) continue;
    for (FurnitureData* item : zone->AllFurniture()) {
      if (!item->UnlockData().IsUnlocked()) continue;
      for (const auto& skin : item->Skins()) add(*skin);
    }
    if (zone->FoodServiceCatalog()) {
      for (RecipeData* recipe : zone->FoodServiceCatalog()->ProductsOf<RecipeData>()) add(*recipe);
    }
  }
  return sum;
}

// Unlocks that the levels reached give, should a newer version of the game have added some.
void EconomyManager::ApplyUnappliedRewards() {
  // Goes through all levels reached at each start, as no record is kept here of what was applied.
  // At level 3 it claims the first three rewards.
  for (int level = 1; level <= _progressionData.CurrentLevel(); ++level) {
    if (const RewardData* reward = GetRewardByLevel(level)) {
      RewardsManager::Instance()->ClaimReward(*reward, {}, false, 1);
    }
  }
}

void EconomyManager::UpdateStatusAvailability(double previous) {
  // Read from the member, since a level listener may have added more during SetReputation. If 90
  // became 110 and then 130, the inner call handles 110 to 130 and the outer one still covers
  // everything from 90.
  double current = _reputation;
  auto discover = [previous, current](IUnlockable& item) {
    UnlockData& unlock = item.UnlockData();
    double needed = unlock.ReputationNeeded();
    if (unlock.Status() != Status::Locked) {
      // Going from 90 to 110 reveals a locked item that needs 100. Falling back to 95 locks it
      // again, whatever its status was by then.
      if (current < needed) unlock.SetStatus(Status::Locked);
    } else if (previous < needed && current >= needed) {
      unlock.SetStatus(Status::JustDiscovered);
    }
  };
  ForEachUnlockable(_zones, _guests, discover, discover, [&](IUnlockable& guest) {
    // Guests that need no reputation keep their status, even if the reputation drops below zero.
    if (guest.UnlockData().ReputationNeeded() > 0) discover(guest);
  });
}

// A paused game may be ended without another call, so money under way is credited now.
void EconomyManager::OnPause(bool paused) {
  if (paused) _inFlight.Settle();
}

void EconomyManager::OnFocus(bool focused) {
  if (!focused) _inFlight.Settle();
}

void EconomyManager::OnDisable() {
  // At the end of the run OnQuit settles instead.
  if (!engine::GameRun::Current().IsEnding()) _inFlight.Settle();
}

// For walks that are about something which takes long to reach.
static engine::WalkDeed s_getRich("get-rich", [] {
  EconomyManager::Instance()->SetSoftCurrency(1e6);
  EconomyManager::Instance()->SetHardCurrency(1e4);
});
static engine::WalkDeed s_getFamous("get-famous", [] {
  // Uses AddCurrency, not SetReputation, so that the items within the new reach are revealed too.
  EconomyManager::Instance()->AddCurrency(500, CurrencyType::Reputation);
});

}  // namespace inn
