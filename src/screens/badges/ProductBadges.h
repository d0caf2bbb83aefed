#pragma once

#include <memory>

#include "inn/catalog/ProductsCatalogData.h"
#include "inn/catalog/ZoneData.h"
#include "screens/badges/BadgeSource.h"
#include "screens/badges/ProductWatch.h"
#include "screens/catalogs/CatalogTabNotifier.h"

// Badges that tell of products to buy, to upgrade or to look at.
namespace screens {

// On a button of the home screen.
class ProductBadge : public BadgeSource {
 public:
  virtual void CheckNotify() { Raise(HasReason()); }

  void OnEnable() override;
  void OnDisable() override;

 protected:
  // Whether the inn can be asked yet.
  virtual bool IsReady() const { return true; }
  virtual ProductWatch::Products Products() const = 0;
  virtual bool HasReason() const = 0;

 private:
  engine::Routine Begin();
  std::unique_ptr<ProductWatch> _watch;
};

// On a tab of a catalog.
class ProductTabBadge : public CatalogTabNotifier {
 public:
  void Initialize(CatalogTabHeader* tab, int index) override;
  virtual void CheckNotify() { Raise(HasReason()); }

  void OnEnable() override;
  void OnDisable() override;

 protected:
  void Raise(bool shouldNotify);
  // By default those of the tab.
  virtual ProductWatch::Products Products() const;
  virtual bool HasReason() const = 0;

 private:
  void Follow();
  std::unique_ptr<ProductWatch> _watch;
};

// --- Guests: new ones, those for sale, and those who would become regulars.

class GuestsNotificationListener final : public ProductBadge {
 public:
  void CheckNotify() override;

 private:
  ENGINE_DESCRIBED(GuestsNotificationListener);
  bool IsReady() const override;
  ProductWatch::Products Products() const override;
  bool HasReason() const override;
  engine::Routine CheckSoon();

  engine::Ref<inn::CatalogGroup> _guests;
  double _lastCheckTime = -1;
  bool _isCheckDue = false;
};

// Stays until the player looks at the tab.
class GuestsTabNotifier final : public ProductTabBadge {
 public:
  void CheckNotify() override;
  void OnTabSelected() override;

 private:
  bool HasReason() const override;
};

// --- Managers and staff: those to hire or to upgrade.

class WorkersNotificationListener final : public ProductBadge {
 private:
  ENGINE_DESCRIBED(WorkersNotificationListener);
  ProductWatch::Products Products() const override;
  bool HasReason() const override;
  engine::Ref<inn::CatalogGroup> _workersCatalog;
};

class WorkersTabNotifier final : public ProductTabBadge {
 private:
  bool HasReason() const override;
};

// The player can pay for the next staff member.
class BuyStaffNotificationListener final : public ProductBadge {
 private:
  ENGINE_DESCRIBED(BuyStaffNotificationListener);
  ProductWatch::Products Products() const override;
  bool HasReason() const override;
  engine::Ref<inn::ProductsCatalogData> _staffCatalog;
};

// --- Recipes and furniture, in zones that are open.

class FoodNotificationListener final : public ProductBadge {
 private:
  bool IsReady() const override;
  ProductWatch::Products Products() const override;
  bool HasReason() const override;
};

// These two stand on tabs whose index is that of the zone.
class FoodTabNotifier final : public ProductTabBadge {
 private:
  ProductWatch::Products Products() const override;
  bool HasReason() const override;
};

class FurnitureNotificationsListener final : public ProductBadge {
 private:
  bool IsReady() const override;
  ProductWatch::Products Products() const override;
  bool HasReason() const override;
};

class FurnitureTabNotifier final : public ProductTabBadge {
 private:
  ProductWatch::Products Products() const override;
  bool HasReason() const override;
};

}  // namespace screens
