#pragma once

#include <string>
#include <vector>

#include "engine/core/Object.h"
#include "inn/records/DrawableData.h"
#include "inn/records/NameData.h"
#include "inn/records/PurchaseData.h"
#include "inn/records/ReputationData.h"
#include "inn/records/UnlockData.h"
#include "inn/records/UpgradeData.h"
#include "inn/records/UseData.h"

// What content can do. Whoever walks the catalog asks for these, never for the class.
namespace inn {

class IapProduct;
class ProductsCatalogData;
class RewardableData;

// A node of the catalog tree.
class ICatalogable {
 public:
  virtual ~ICatalogable() = default;
  // Its children; a leaf has none.
  virtual std::vector<ICatalogable*> SubCatalog() { return {}; }
  virtual engine::Object* Owner() const = 0;
  virtual void SetOwner(engine::Object* owner) = 0;
};

// Can be part of a product of the shop.
class IBundleable {
 public:
  virtual ~IBundleable() = default;
  virtual IapProduct* Bundle() const = 0;
  virtual void SetBundle(IapProduct* product) = 0;
};

class INameable {
 public:
  virtual ~INameable() = default;
  virtual const inn::NameData& NameData() const = 0;
};

class IPurchaseable {
 public:
  virtual ~IPurchaseable() = default;
  virtual inn::PurchaseData PurchaseData() const = 0;
};

class IDrawable {
 public:
  virtual ~IDrawable() = default;
  virtual const inn::DrawableData& DrawableData() const = 0;
  virtual engine::Event<const inn::DrawableData&>& DrawableChanged() = 0;
};

class IReputationIncreaser {
 public:
  virtual ~IReputationIncreaser() = default;
  virtual inn::ReputationData ReputationData() const = 0;
};

class IUnlockable {
 public:
  virtual ~IUnlockable() = default;
  virtual inn::UnlockData& UnlockData() = 0;
  virtual void SetUnlocked() = 0;
};

class IUpgradeable {
 public:
  virtual ~IUpgradeable() = default;
  virtual inn::UpgradeData& UpgradeData() = 0;
};

class IUsable {
 public:
  virtual ~IUsable() = default;
  virtual inn::UseData& UseData() = 0;
  virtual void SetUsing(bool isUsing, bool shouldNotify) = 0;
};

class IRewardable {
 public:
  virtual ~IRewardable() = default;
  virtual const inn::RewardableData& RewardableData() const = 0;
};

// Has a record in the save, in the collection's variable named by the unlock data.
class ISaveable {
 public:
  virtual ~ISaveable() = default;
  virtual const std::string& Collection() const = 0;
  virtual IUnlockable* Unlockable() = 0;
};

// An ordered set of catalogs, one tab each.
class IProductCatalogGroup {
 public:
  virtual ~IProductCatalogGroup() = default;
  virtual std::vector<ProductsCatalogData*> Catalogs() const = 0;
};

}  // namespace inn
