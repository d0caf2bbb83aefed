#pragma once

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/platform/DateTime.h"
#include "inn/catalog/Capabilities.h"
#include "inn/economy/AdType.h"
#include "inn/economy/RewardData.h"
#include "toolkit/core/EventBus.h"

namespace framework {
class VariableBase;
}

namespace inn {

class DatedEvent;

// A package that the shop sells: what it costs and gives, and when it is on offer. All times are
// the game clock's.
class IapProduct : public engine::DataAsset,
                   public INameable,
                   public IPurchaseable,
                   public ICatalogable,
                   public IRewardable,
                   public IUnlockable,
                   public toolkit::IEventPublisher {
 public:
  enum class ProductType { Consumable, NonConsumable };
  // Whether it is on offer for a time, counted from its first showing, or on certain dates.
  enum class TemporalType { None, Expirable, DatedEvent };

  engine::Event<> ProductClaimed;
  engine::Event<> SeenStatusChanged;

  // By the shop, at the start: links what it gives to it.
  void PreInitialize(ProductsCatalogData* catalog);

  // On offer now.
  bool IsAvailable();
  // Everything in it that can be owned is. Never for a consumable.
  bool IsPurchased();
  // Delivers it; whoever calls has taken the price. Its particles start at the position.
  void Claim(float x, float y);
  // Grants what it unlocks once more, without the money: for a player who lost it.
  void ApplyUnappliedRewards();
  // Writes into the log whether it is on offer.
  void TestAvailability();
  // Its bundle is complete and that was paid, once in the player's life.
  bool IsCompletionPaid() const;

  ProductType Type() const { return _productType; }
  TemporalType TempType() const { return _temporalType; }
  engine::DateTime GetTimedProductStartingDate();
  engine::DateTime GetTimedProductExpirationDate();
  // Zero for a product that stays.
  engine::TimeSpan GetTimedProductRemainingTime();
  int64_t DurationInSeconds() const { return _expiresInSeconds; }
  DatedEvent* Event() const { return _datedEvent; }

  // Reading it for the first time begins the first cooldown.
  engine::DateTime LastClaimedDate();
  void SetLastClaimedDate(engine::DateTime date);
  bool HasPurchaseCooldown() const { return _hasPurchaseCooldown; }
  float CooldownSeconds() const { return _cooldownSeconds; }
  // Negative once it is over.
  engine::TimeSpan RemainingCooldown();
  // Reading it for the first time begins the offer.
  engine::DateTime FirstTimeLoaded();

  bool AlreadySeen() const;
  void SetAlreadySeen(bool seen);
  std::string SaveStatusName() const { return Name() + "SeenStatus"; }
  bool AlreadyPurchased() const;
  void SetAlreadyPurchased(bool purchased);
  bool AlwaysNotifyTab() const { return _alwaysNotifyTab; }
  bool AlwaysNotifyHome() const { return _alwaysNotifyHome; }

  const inn::NameData& NameData() const override { return _nameData; }
  inn::PurchaseData PurchaseData() const override { return _purchaseData; }
  void SetPurchaseData(const inn::PurchaseData& price) { _purchaseData = price; }
  const inn::RewardableData& RewardableData() const override { return _rewardableData; }
  // Once unlocked, the product is withdrawn.
  inn::UnlockData& UnlockData() override;
  void SetUnlocked() override { UnlockData().SetUnlocked(); }
  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }

  inn::AdType AdType() const { return _adType; }
  engine::Color BackgroundColor() const { return _backgroundColor; }
  engine::Sprite* ProductIcon() const { return _productIcon; }
  engine::Sprite* BannerBackground() const { return _bannerBackground; }

 private:
  ENGINE_DESCRIBED(IapProduct);
  bool IsInWindow();
  void OnBundleCompleted();
  void MarkCompletionPaid();

  ProductType _productType = ProductType::Consumable;
  TemporalType _temporalType = TemporalType::None;
  inn::NameData _nameData;
  inn::PurchaseData _purchaseData;
  engine::Ref<IUnlockable> _unlockableReference;
  std::optional<inn::UnlockData> _unlockData;
  inn::AdType _adType = inn::AdType::SoftCurrencyShop;
  inn::RewardableData _rewardableData;
  engine::Color _backgroundColor;
  engine::Ref<engine::Sprite> _productIcon, _bannerBackground;
  bool _hasPurchaseCooldown = false;
  float _cooldownSeconds = 0;
  float _initialCooldown = 0;
  std::string _lastClaimedDateVar;
  bool _repeatWhenExpires = false;
  int64_t _repeatExpiredIntervalSeconds = 0;
  int64_t _expiresInSeconds = 0;
  std::string _firstTimeLoaded;
  engine::Ref<DatedEvent> _datedEvent;
  engine::Ref<engine::Object> _owner;
  bool _alwaysNotifyTab = false, _alwaysNotifyHome = false;
  bool _saveSeenStatus = false;
  bool _alreadySeen = false;
  bool _savePurchaseStatus = false;
};

// A product beside its better variant.
class IapPromo : public engine::DataAsset {
 public:
  IapProduct* NormalProduct() const { return _normalProduct; }
  IapProduct* PromoProduct() const { return _promoProduct; }

 private:
  ENGINE_DESCRIBED(IapPromo);
  engine::Ref<IapProduct> _normalProduct, _promoProduct;
};

}  // namespace inn
