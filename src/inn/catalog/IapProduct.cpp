/*
 * Decides when a shop package is on offer, remembers what was seen, claimed and paid, and delivers
 * the reward. Availability combines the unlock state, ownership of the contents, a time window and
 * a cooldown, whose dates live in save variables named by the product. Some date getters write:
 * the first read starts the offer or the cooldown. PreInitialize() must run before the contents
 * are used, as it links them to the product and subscribes to the bundle's completion. That reward
 * is granted either by Claim() or by completing the bundle, and a saved list of names keeps the
 * second from following the first.
 */
#include "inn/catalog/IapProduct.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "inn/catalog/SpecialGuestData.h"
#include "inn/economy/RewardsManager.h"
#include "inn/messages/GameplayMessages.h"
#include "inn/records/DatedEvent.h"
#include "online/TNAnalyticsAdapter.h"
#include "toolkit/records/PlayerSessionInfo.h"

namespace inn {

using engine::DateTime;
using engine::TimeSpan;
using framework::NTimeManager;
using framework::SaveManager;

ENGINE_ENUM(IapProduct::ProductType, Consumable, NonConsumable);
ENGINE_ENUM(IapProduct::TemporalType, None, Expirable, DatedEvent);

ENGINE_TYPE(IapProduct) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_productType, _temporalType, _nameData, _purchaseData, _unlockableReference,
                _unlockData, _adType, _rewardableData, _backgroundColor, _productIcon,
                _bannerBackground, _hasPurchaseCooldown, _cooldownSeconds, _initialCooldown,
                _lastClaimedDateVar, _repeatWhenExpires, _repeatExpiredIntervalSeconds,
                _expiresInSeconds, _firstTimeLoaded, _datedEvent, _alwaysNotifyTab,
                _alwaysNotifyHome, _saveSeenStatus, _savePurchaseStatus);
}

ENGINE_TYPE(IapPromo) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_normalProduct, _promoProduct);
}

namespace {

constexpr TimeSpan kEarly = TimeSpan(0, 0, 0, 1);  // an offer is open this long before its start
constexpr const char* kPaidCompletions = "Shop:PaidCompletions";  // names, each followed by ","

// None when the product names no variable, or the save has no such one.
framework::VariableBase* DateVariable(const std::string& address) {
  return address.empty() ? nullptr : SaveManager::GetPersistentVariableBase(address);
}

bool IsUnlocked(IUnlockable* item) {
  return item && item->UnlockData().IsUnlocked();
}

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

}  // namespace

inn::UnlockData& IapProduct::UnlockData() {
  // Its own state goes before the reference. With neither, an available one is created here and
  // kept, so later calls return the same object.
  if (_unlockData) return *_unlockData;
  if (_unlockableReference) return _unlockableReference->UnlockData();
  _unlockData.emplace().SetStatus(inn::UnlockData::AvailableStatus::Available);
  return *_unlockData;
}

// --- The offer -----------------------------------------------------------------------------------

DateTime IapProduct::LastClaimedDate() {
  framework::VariableBase* variable = DateVariable(_lastClaimedDateVar);
  if (!variable) return {};
  DateTime claimed = variable->GetValue<DateTime>();
  if (claimed != DateTime()) return claimed;
  // Dates the claim back so that just the initial wait is left. With a cooldown of 3600 and an
  // initial one of 60, the claim lies 3540 seconds ago and 60 remain.
  claimed = NTimeManager::CurrentTime().AddSeconds(static_cast<double>(_initialCooldown) -
                                                   static_cast<double>(_cooldownSeconds));
  variable->SetValue(claimed);
  return claimed;
}

void IapProduct::SetLastClaimedDate(DateTime date) {
  if (auto* variable = DateVariable(_lastClaimedDateVar)) variable->SetValue(date);
}

TimeSpan IapProduct::RemainingCooldown() {
  // Without a save variable the claim date is the default one, far in the past, so the cooldown is
  // over.
  TimeSpan left = LastClaimedDate().AddSeconds(static_cast<double>(_cooldownSeconds)) -
                  NTimeManager::CurrentTime();
  // The larger of the two, because the first wait may be longer than the later ones and must not
  // be taken for a clock that was set back.
  double longest = static_cast<double>(std::max(_cooldownSeconds, _initialCooldown));
  // More than a whole wait is left if the device's clock was set back.
  return left > TimeSpan::FromSeconds(longest) ? TimeSpan() : left;
}

DateTime IapProduct::FirstTimeLoaded() {
  framework::VariableBase* variable = DateVariable(_firstTimeLoaded);
  if (!variable) return {};
  DateTime start = variable->GetValue<DateTime>();
  DateTime now = NTimeManager::CurrentTime();
  bool begins = start == DateTime();
  // An offer that was bought doesn't start again. A consumable never counts as bought, so its
  // offer can repeat each time.
  if (!begins && _repeatWhenExpires && !IsPurchased()) {
    DateTime expiry = start + TimeSpan(0, 0, 0, _expiresInSeconds);
    // With a start at 10:00, 3600 seconds of offer and an interval of 1800, the offer ends at
    // 11:00 and the first read from 11:30 on restarts it. The new start is the time of that read,
    // not 11:30.
    begins = now > expiry && now - expiry >= TimeSpan(0, 0, 0, _repeatExpiredIntervalSeconds);
  }
  if (!begins) return start;
  variable->SetValue(now);
  return now;
}

DateTime IapProduct::GetTimedProductStartingDate() {
  switch (_temporalType) {
    case TemporalType::DatedEvent:
      // Without an event both dates are the default one, so the window is closed.
      return _datedEvent ? _datedEvent->StartingDate() : DateTime();
    case TemporalType::Expirable:
      return FirstTimeLoaded();
    case TemporalType::None:
      break;
  }
  return {};
}

DateTime IapProduct::GetTimedProductExpirationDate() {
  switch (_temporalType) {
    case TemporalType::DatedEvent:
      return _datedEvent ? _datedEvent->EndingDate() : DateTime();
    case TemporalType::Expirable:
      return FirstTimeLoaded() + TimeSpan(0, 0, 0, _expiresInSeconds);
    case TemporalType::None:
      break;
  }
  return {};
}

TimeSpan IapProduct::GetTimedProductRemainingTime() {
  if (_temporalType == TemporalType::None) return {};
  // Negative after the end. For an expirable product this read can itself begin the offer.
  return GetTimedProductExpirationDate() - NTimeManager::CurrentTime();
}

bool IapProduct::IsInWindow() {
  if (_temporalType == TemporalType::None) return true;
  DateTime now = NTimeManager::CurrentTime();
  // A first read stores a start slightly later than the now taken above; the early second still
  // lets that offer count as open. The start is asked for first, so a restarted offer is measured
  // by its new end.
  return now + kEarly >= GetTimedProductStartingDate() && now <= GetTimedProductExpirationDate();
}

bool IapProduct::IsPurchased() {
  if (_productType == ProductType::Consumable) return false;
  const RewardData& reward = _rewardableData.RewardData();
  std::vector<IUnlockable*> items{reward.NormalGuest(), reward.SpecialGuest(),
                                  reward.UnlockedManager()};
  // A reward may name just some of these, and a missing one must not count as not owned.
  std::erase(items, nullptr);
  bool ownsItems = std::ranges::all_of(items, &IsUnlocked);
  if (FurnitureSkinBundle* bundle = reward.SkinBundle()) return ownsItems && bundle->IsPurchased();
  // all_of is true for an empty list, so a product that gives nothing to own would otherwise look
  // bought. With a bundle this check isn't needed, as the bundle has parts of its own to judge.
  return ownsItems && !items.empty();
}

bool IapProduct::IsAvailable() {
  if (UnlockData().IsUnlocked()) return false;
  if (_productType == ProductType::NonConsumable) return !IsPurchased() && IsInWindow();
  // A consumable with a cooldown goes by that alone; its time window isn't looked at.
  return _hasPurchaseCooldown ? RemainingCooldown() <= TimeSpan() : IsInWindow();
}

// --- What the player has seen and bought ---------------------------------------------------------

bool IapProduct::AlreadySeen() const {
  return _saveSeenStatus ? Stored().GetInt(SaveStatusName()) == 1 : _alreadySeen;
}

void IapProduct::SetAlreadySeen(bool seen) {
  // Without the save flag this field is what AlreadySeen() reads, so the mark isn't kept in the
  // preferences.
  _alreadySeen = seen;
  if (_saveSeenStatus) Stored().SetInt(SaveStatusName(), seen);
  SeenStatusChanged.Invoke();
}

bool IapProduct::AlreadyPurchased() const {
  return Stored().GetInt(Name() + "AlreadyPurchased") == 1;
}

void IapProduct::SetAlreadyPurchased(bool purchased) {
  if (_savePurchaseStatus) Stored().SetInt(Name() + "AlreadyPurchased", purchased);
}

bool IapProduct::IsCompletionPaid() const {
  auto paid = "," + SaveManager::GetPersistentVariable<std::string>(kPaidCompletions);
  // The commas on both sides make the whole name match: in ",PackA,PackB," a search for ",Pack,"
  // finds nothing. A name must therefore not contain a comma.
  return paid.find("," + Name() + ",") != std::string::npos;
}

void IapProduct::MarkCompletionPaid() {
  if (IsCompletionPaid()) return;
  auto paid = SaveManager::GetPersistentVariable<std::string>(kPaidCompletions);
  SaveManager::SetPersistentVariable(kPaidCompletions, paid + Name() + ",");
}

// --- Delivery ------------------------------------------------------------------------------------

void IapProduct::PreInitialize(ProductsCatalogData* catalog) {
  _owner = catalog;
  const RewardData& reward = _rewardableData.RewardData();
  for (GameProduct* item : std::initializer_list<GameProduct*>{
           reward.NormalGuest(), reward.SpecialGuest(), reward.UnlockedManager()}) {
    // From here on the item's Bundle() leads back to this product, which is what a skin asks for
    // its availability.
    if (item) item->SetBundle(this);
  }
  if (FurnitureSkinBundle* bundle = reward.SkinBundle()) {
    bundle->SetBundle(this);
    bundle->Initialize();
    bundle->BundleCompleted.Add(this, &IapProduct::OnBundleCompleted);
  }
}

void IapProduct::OnBundleCompleted() {
  // The bundle can report its completion repeatedly, and the reward is due once. The mark is set
  // before the claim, so a report raised by the claim itself finds it already paid.
  if (IsCompletionPaid()) return;
  MarkCompletionPaid();
  RewardsManager::Instance()->ClaimReward(_rewardableData.RewardData());
  ProductClaimed.Invoke();
}

void IapProduct::Claim(float x, float y) {
  FurnitureSkinBundle* bundle = _rewardableData.RewardData().SkinBundle();
  if (bundle) {
    // Delivering the bundle can complete it, which would grant the same reward again through
    // OnBundleCompleted(). The removal covers this session and the saved mark the later ones, when
    // PreInitialize() subscribes anew.
    bundle->BundleCompleted.Remove(this, &IapProduct::OnBundleCompleted);
    MarkCompletionPaid();
  }
  RewardsManager::Instance()->ClaimReward(_rewardableData.RewardData(), {x, y});
  // Starts the next cooldown; does nothing for a product without a date variable.
  SetLastClaimedDate(NTimeManager::CurrentTime());
  if (bundle) {
    toolkit::EventBus::Instance().PublishEvent(this, BundleUnlocked{.Bundle = bundle});
  }
  ProductClaimed.Invoke();
  online::TNAnalyticsAdapter::SendEvent(
      "ShopProductPurchased", {{"ProductId", Name()},
                               {"TemporalType", engine::EnumName(_temporalType)},
                               {"CostType", engine::EnumName(_purchaseData.CurrencyType())},
                               {"UserDay", toolkit::PlayerSessionInfo::CurrentDay()},
                               {"UserSession", toolkit::PlayerSessionInfo::CurrentSession()}});
  // Comes after ProductClaimed, so on a first purchase its listeners still read AlreadyPurchased()
  // as false.
  SetAlreadyPurchased(true);
}

void IapProduct::ApplyUnappliedRewards() {
  // Unlike Claim(), this method sets no claim date or paid mark and raises no ProductClaimed.
  RewardsManager::Instance()->ClaimReward(_rewardableData.RewardData(), {}, false);
}

void IapProduct::TestAvailability() {
  // Asking can itself begin the offer or the first cooldown, as IsAvailable() reads the dates.
  engine::Log::Error("Is available {}", engine::ToText(IsAvailable()));
}

}  // namespace inn
