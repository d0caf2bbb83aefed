/*
 * Turns a group's catalogs into tabs. The filtered list from `CatalogDatas` sets the numbering: a
 * position in it is the index that headers, selection and product lookups share. Headers are
 * spawned, or authored ones filled in, before a tab can be selected. A click on a header comes
 * back through its callback to `SelectTab`, which fills a grid, shows its container and moves the
 * lit state to the chosen header. Headers that are taken down wait in a pool for `SpawnTab`.
 */
#include "screens/catalogs/CatalogTabController.h"

#include <algorithm>

#include "engine/core/SceneObject.h"
#include "inn/HotelController.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "screens/catalogs/CatalogTabHeader.h"
#include "screens/catalogs/ProductsCatalogView.h"

namespace screens {

ENGINE_TYPE(ICatalogTabEnableAction) {}
ENGINE_TYPE(FurnitureShopEnableAction) {}

ENGINE_TYPE_AS(CatalogTabController::TabData, CatalogTabDataType) {
  ENGINE_FIELDS(Index, Catalog, TabContainer);
}

ENGINE_TYPE(CatalogTabController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(TabChanged, _catalogsGroup, _tabDatas, _autoInitialize, _autoPopulate,
                _headersParent, _headerTemplate, _onEnableAction, _tabHeaders, _resetOnEnable);
  ENGINE_METHODS(SelectTab);
}

// The result is the current zone's position in the hotel's list of zones. The group isn't
// consulted, so its UI catalogs must follow the order of the zones. Without zones, or with a
// current zone that isn't listed, the -1 makes `SelectTab` open tab 0.
int FurnitureShopEnableAction::GetIndex(inn::IProductCatalogGroup*) {
  auto* hotel = inn::HotelController::Instance();
  if (!hotel->Zones()) return -1;
  const auto& zones = hotel->Zones()->Zones();
  auto found = std::ranges::find(zones, hotel->CurrentZone(), &engine::Ref<inn::ZoneData>::Get);
  return found == zones.end() ? -1 : static_cast<int>(found - zones.begin());
}

// Filters a copy, so the group keeps its own list. Dropped catalogs don't use up an index: of A, a
// non-UI B and C, C is tab 1.
std::vector<inn::ProductsCatalogData*> CatalogTabController::CatalogDatas() const {
  if (!_catalogsGroup) return {};
  std::vector<inn::ProductsCatalogData*> catalogs = _catalogsGroup->Catalogs();
  std::erase_if(catalogs, [](const auto* catalog) { return !catalog || !catalog->IsForUI(); });
  return catalogs;
}

void CatalogTabController::OnEnable() {
  if (!_resetOnEnable || CatalogDatas().empty()) return;
  // This may initialise the tabs on demand, in which case `OnStart` finds the flag set and does
  // nothing.
  SelectTab(_onEnableAction ? _onEnableAction->GetIndex(_catalogsGroup) : 0);
}

void CatalogTabController::OnStart() {
  if (!_isInitialized && _autoInitialize) Initialize();
}

void CatalogTabController::Initialize() {
  if (_autoPopulate) {
    AutoPopulateTabs();
    return;
  }
  auto catalogs = CatalogDatas();
  // Authored headers pair with catalogs by position, and the surplus of the longer list is left
  // alone: with 5 headers and 3 catalogs, headers 0 to 2 are set up.
  for (size_t i = 0; i < std::min(_tabHeaders.size(), catalogs.size()); ++i) {
    InitializeHeader(_tabHeaders[i], static_cast<int>(i), catalogs[i]);
  }
  _isInitialized = true;
}

void CatalogTabController::AutoPopulateTabs() {
  ClearTabs();
  for (inn::ProductsCatalogData* catalog : CatalogDatas()) {
    CatalogTabHeader* header = SpawnTab();
    // The header isn't in the list yet, so the list's size is its index: 0 for the first, 1 for
    // the next.
    InitializeHeader(header, static_cast<int>(_tabHeaders.size()), catalog);
    _tabHeaders.push_back(header);
  }
  _isInitialized = true;
}

void CatalogTabController::InitializeHeader(CatalogTabHeader* header, int index,
                                            inn::ProductsCatalogData* catalog) {
  header->Owner()->SetName(catalog->Name());
  // The header keeps this callback until a later `Initialize` replaces it, so the callback tests
  // its reference to the controller before use.
  header->Initialize(this, index, catalog->CatalogName(), catalog->ShouldLocalize(),
                     catalog->IconOn(), catalog->IconOff(),
                     [controller = engine::Ref(this)](int clicked) {
                       if (controller) controller->SelectTab(clicked);
                     });
  header->SetOn(false);
}

// Spawns headers whatever `_autoPopulate` says. No tab is opened here; that takes a call of
// `SelectTab` afterwards.
void CatalogTabController::ExternalInitialization(inn::IProductCatalogGroup* group) {
  _catalogsGroup = group;
  AutoPopulateTabs();
}

void CatalogTabController::ClearTabs() {
  while (!_tabHeaders.empty()) RecycleTab(_tabHeaders.front());
}

void CatalogTabController::RecycleTab(CatalogTabHeader* header) {
  _recycledTabs.push_back(header);
  // Comes before the null check, so that an empty entry leaves the list too and the loop in
  // `ClearTabs` can end.
  std::erase(_tabHeaders, header);
  if (!header) return;
  header->Owner()->SetActive(false);
  header->Owner()->SetParent(Owner(), engine::KeepPlace::Local);
}

CatalogTabHeader* CatalogTabController::SpawnTab() {
  std::erase_if(_recycledTabs, [](CatalogTabHeader* header) { return !header; });
  if (_recycledTabs.empty()) {
    return engine::Instantiate(_headerTemplate, _headersParent)->Get<CatalogTabHeader>();
  }
  CatalogTabHeader* header = _recycledTabs.back();
  _recycledTabs.pop_back();
  header->Owner()->SetParent(_headersParent, engine::KeepPlace::Local);
  // A reused header still has its old place among its siblings; moving it last keeps the headers
  // in the order of the catalogs.
  header->Owner()->MoveLast();
  header->Owner()->SetActive(true);
  return header;
}

void CatalogTabController::SelectTab(int tabIndex) {
  if (!_isInitialized) {
    if (!_autoInitialize) return;
    Initialize();
  }
  auto catalogs = CatalogDatas();
  if (catalogs.empty()) return;
  if (tabIndex < 0 || tabIndex >= static_cast<int>(catalogs.size())) tabIndex = 0;
  auto index = static_cast<size_t>(tabIndex);

  // Hidden before one is shown, because several tabs may share a container.
  for (const TabData& data : _tabDatas) {
    if (data.TabContainer) data.TabContainer->SetActive(false);
  }
  if (!_tabDatas.empty()) {
    // With entries for tabs 0 and 2, in that order, tab 1 shows its products in the entry for tab
    // 0.
    auto own = std::ranges::find(_tabDatas, tabIndex, &TabData::Index);
    const TabData& shown = own == _tabDatas.end() ? _tabDatas.front() : *own;
    if (shown.Catalog) shown.Catalog->SetCatalog(catalogs[index]->Products(), catalogs[index]);
    if (shown.TabContainer) shown.TabContainer->SetActive(true);
  }

  if (_currentTab) _currentTab->SetOn(false);
  // With fewer headers than catalogs a tab can open without a header, and then none is lit.
  _currentTab = index < _tabHeaders.size() ? _tabHeaders[index].Get() : nullptr;
  if (_currentTab) _currentTab->SetOn(true);
  TabChanged.Invoke(tabIndex);
}

// Where several tabs hold the product, the first one wins.
int CatalogTabController::GetTabByProduct(inn::ICatalogable* product) const {
  auto catalogs = CatalogDatas();
  auto found = std::ranges::find_if(catalogs, [product](const auto* catalog) {
    auto products = catalog->Products();
    return std::ranges::find(products, product) != products.end();
  });
  return found == catalogs.end() ? -1 : static_cast<int>(found - catalogs.begin());
}

std::vector<inn::ICatalogable*> CatalogTabController::GetTabProducts(int tabIndex) const {
  auto catalogs = CatalogDatas();
  auto index = static_cast<size_t>(tabIndex);
  if (tabIndex < 0 || index >= catalogs.size()) return {};
  return catalogs[index]->Products();
}

}  // namespace screens
