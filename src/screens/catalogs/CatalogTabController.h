#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/core/Type.h"
#include "inn/catalog/Capabilities.h"

namespace screens {

class CatalogTabHeader;
class ProductsCatalogView;

// Chooses the tab that a screen opens on. A record, authored by its class.
class ICatalogTabEnableAction {
 public:
  virtual ~ICatalogTabEnableAction() = default;
  virtual int GetIndex(inn::IProductCatalogGroup* group) = 0;
};

// Opens the tab of the zone that the player looks at.
class FurnitureShopEnableAction : public engine::Tracked, public ICatalogTabEnableAction {
 public:
  int GetIndex(inn::IProductCatalogGroup* group) override;
};

// Shows a group of catalogs as tabs, one grid of products at a time.
class CatalogTabController : public engine::Component {
 public:
  // Where a tab's products are shown. The first one serves the tabs that have none of their own.
  struct TabData {
    int Index = -1;
    engine::Ref<ProductsCatalogView> Catalog;
    engine::Ref<engine::SceneObject> TabContainer;
  };

  engine::BoundEvent<int> TabChanged;

  void Initialize();
  // Makes a header for each catalog.
  void AutoPopulateTabs();
  void ExternalInitialization(inn::IProductCatalogGroup* group);

  // An index that no tab has opens the first one. Locked tabs open too: only clicks are refused.
  void SelectTab(int tabIndex);
  // -1 when no tab has the product.
  int GetTabByProduct(inn::ICatalogable* product) const;
  std::vector<inn::ICatalogable*> GetTabProducts(int tabIndex) const;
  // The tabs' catalogs, in order.
  std::vector<inn::ProductsCatalogData*> CatalogDatas() const;
  const std::vector<engine::Ref<CatalogTabHeader>>& TabHeaders() const { return _tabHeaders; }

  void ClearTabs();
  CatalogTabHeader* SpawnTab();
  void RecycleTab(CatalogTabHeader* header);

  void OnEnable() override;
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(CatalogTabController);
  void InitializeHeader(CatalogTabHeader* header, int index, inn::ProductsCatalogData* catalog);

  engine::Ref<inn::IProductCatalogGroup> _catalogsGroup;
  std::vector<TabData> _tabDatas;
  bool _autoInitialize = true;
  bool _autoPopulate = false;  // otherwise the headers are authored
  engine::Ref<engine::SceneObject> _headersParent;
  engine::Ref<engine::SceneObject> _headerTemplate;
  engine::Owned<ICatalogTabEnableAction> _onEnableAction;
  std::vector<engine::Ref<CatalogTabHeader>> _tabHeaders;
  bool _resetOnEnable = true;
  engine::Ref<CatalogTabHeader> _currentTab;
  bool _isInitialized = false;
  std::vector<engine::Ref<CatalogTabHeader>> _recycledTabs;
};

}  // namespace screens
