/*
 * Decides which badges of the home screen and the catalog tabs show. A badge names the products it
 * depends on and follows them with a ProductWatch, whose reports run CheckNotify to decide again.
 * Badges of the home screen wait until their data is ready; those of tabs start once they know
 * their tab. The free functions above the classes' methods gather products and test them for a
 * reason.
 */
#include "screens/badges/ProductBadges.h"

#include <algorithm>

#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/economy/EconomyManager.h"
#include "screens/badges/BadgeRules.h"
#include "screens/catalogs/CatalogTabController.h"
#include "screens/catalogs/CatalogTabHeader.h"
#include "sim/guests/GuestsController.h"
#include "sim/staff/WorkersController.h"

namespace screens {

using inn::HotelController;
using Products = ProductWatch::Products;

ENGINE_TYPE(GuestsNotificationListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_guests);
}
ENGINE_TYPE(GuestsTabNotifier) {
  type.Base<CatalogTabNotifier>();
}
ENGINE_TYPE(WorkersNotificationListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_workersCatalog);
}
ENGINE_TYPE(WorkersTabNotifier) {
  type.Base<CatalogTabNotifier>();
}
ENGINE_TYPE(BuyStaffNotificationListener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_staffCatalog);
}
ENGINE_TYPE(FoodNotificationListener) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(FoodTabNotifier) {
  type.Base<CatalogTabNotifier>();
}
ENGINE_TYPE(FurnitureNotificationsListener) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(FurnitureTabNotifier) {
  type.Base<CatalogTabNotifier>();
}

namespace {

constexpr double kSecondsBetweenGuestChecks = 0.1;

bool IsHotelReady() {
  // The instance can exist before it is initialized, so both are asked, and the first test guards
  // the second.
  return HotelController::IsInstanceAvailable() && HotelController::Instance()->IsInitialized();
}

Products AllOf(const inn::CatalogGroup& group) {
  Products all;
  for (const inn::ProductsCatalogData* catalog : group.Catalogs()) {
    std::ranges::copy(catalog->Products(), std::back_inserter(all));
  }
  return all;
}

// A purchase or an upgrade that the player can pay.
template <class Item>
bool CanImprove(Item& item) {
  // The two exclude each other: the first wants an item that isn't unlocked, the second one that
  // is.
  return BadgeRules::CanUnlock(item.UnlockData(), item.PurchaseData()) ||
         BadgeRules::CanUpgrade(item.UnlockData(), item.UpgradeData());
}

// Becoming a regular costs nothing.
bool IsGuestWaiting(inn::CharacterData& guest) {
  inn::UnlockData& unlock = guest.UnlockData();
  // An upgrade counts here without a look at its price, unlike in CanImprove; an unlock still has
  // to be affordable.
  return BadgeRules::IsNew(unlock) ||
         (unlock.IsUnlocked() && guest.UpgradeData().HasUpgradeAvailable()) ||
         BadgeRules::CanUnlock(unlock, guest.PurchaseData());
}

template <class Item>
bool AnyOf(const Products& products, bool (*isReason)(Item&)) {
  return std::ranges::any_of(products, [isReason](inn::ICatalogable* product) {
    // The list may mix kinds; a product of another kind casts to null and gives no reason.
    auto* item = dynamic_cast<Item*>(product);
    return item && isReason(*item);
  });
}

sim::WorkersController* Workers() {
  return HotelController::IsInstanceAvailable() ? HotelController::Instance()->WorkersController()
                                                : nullptr;
}

bool CanRecruit() {
  sim::WorkersController* workers = Workers();
  // No hotel yet means no recruit. The price is put together from the controller's cost, not read
  // from a product.
  return workers && workers->HasAvailableLockedStaff() &&
         BadgeRules::IsAffordable({workers->StaffCost(), inn::CurrencyType::HardCurrency});
}

std::vector<inn::ZoneData*> AllZones() {
  std::vector<inn::ZoneData*> zones;
  for (const auto& zone : HotelController::Instance()->Zones()->Zones()) {
    if (zone) zones.push_back(zone);
  }
  return zones;
}

// What a zone's badge depends on: its recipes or its skins, and the zone itself.
Products RecipesOf(inn::ZoneData* zone) {
  Products recipes;
  if (zone && zone->FoodServiceCatalog()) recipes = zone->FoodServiceCatalog()->Products();
  // Unlocking the zone can turn recipes that were passed over into a reason, so the zone is
  // watched too. Three recipes give a list of four; a zone without a food catalog gives just
  // itself.
  if (zone) recipes.push_back(zone);
  return recipes;
}

Products SkinsOf(inn::ZoneData* zone) {
  Products skins;
  if (!zone) return skins;
  for (inn::FurnitureData* item : zone->Furniture()) {
    std::ranges::copy(item->Skins(), std::back_inserter(skins));
  }
  // Two items with 3 and 2 skins make a list of 6, the zone being the last.
  skins.push_back(zone);
  return skins;
}

Products OfAllZones(Products (*of)(inn::ZoneData*)) {
  Products all;
  for (inn::ZoneData* zone : AllZones()) std::ranges::copy(of(zone), std::back_inserter(all));
  return all;
}

bool HasRecipeReason(inn::ZoneData* zone) {
  // In a locked zone no recipe counts, however cheap.
  if (!zone || !zone->UnlockData().IsUnlocked() || !zone->FoodServiceCatalog()) return false;
  auto recipes = zone->FoodServiceCatalog()->ProductsOf<inn::RecipeData>();
  return std::ranges::any_of(recipes, [](inn::RecipeData* recipe) { return CanImprove(*recipe); });
}

bool HasFurnitureReason(inn::ZoneData* zone) {
  return zone && zone->UnlockData().IsUnlocked() &&
         std::ranges::any_of(zone->Furniture(), &BadgeRules::HasSkinToShow);
}

}  // namespace

// --- Home screen ---------------------------------------------------------------------------------

void ProductBadge::OnEnable() {
  StartRoutine(Begin());
}

void ProductBadge::OnDisable() {
  // Changes go unheard from here on; the next enabling follows the products anew and checks again.
  _watch.reset();
}

engine::Routine ProductBadge::Begin() {
  while (!IsReady()) co_await engine::NextFrame();
  _watch = std::make_unique<ProductWatch>([this] { CheckNotify(); });
  _watch->Follow(Products());
  // Checked at once, so that the badge needn't wait for a first change to be right.
  CheckNotify();
}

// --- Tabs ----------------------------------------------------------------------------------------

void ProductTabBadge::Initialize(CatalogTabHeader* tab, int index) {
  // Comes first, since Follow asks for the products by _tab and _index.
  CatalogTabNotifier::Initialize(tab, index);
  Follow();
}

void ProductTabBadge::OnEnable() {
  // Enabling can come before Initialize, when there is no tab to ask; Initialize then does the
  // following itself.
  if (_tab) Follow();
}

void ProductTabBadge::OnDisable() {
  _watch.reset();
}

void ProductTabBadge::Follow() {
  _watch = std::make_unique<ProductWatch>([this] { CheckNotify(); });
  _watch->Follow(Products());
  CheckNotify();
}

void ProductTabBadge::Raise(bool shouldNotify) {
  // Notify takes no argument, so the state has to be stored before it.
  _shouldNotify = shouldNotify;
  Notify();
}

Products ProductTabBadge::Products() const {
  // The food and furniture tabs override this and use _index to find a zone instead.
  return _tab->TabsController()->GetTabProducts(_index);
}

// --- Guests --------------------------------------------------------------------------------------

bool GuestsNotificationListener::IsReady() const {
  if (!IsHotelReady()) return false;
  auto* guests = HotelController::Instance()->GuestsController();
  return guests && guests->IsInitialized();
}

Products GuestsNotificationListener::Products() const {
  return AllOf(*_guests);
}

bool GuestsNotificationListener::HasReason() const {
  return AnyOf(Products(), &IsGuestWaiting);
}

// A purchase brings several changes at once; they are answered together.
void GuestsNotificationListener::CheckNotify() {
  double now = engine::Time::SinceStartup();
  // After a check at 10.00 seconds, a change at 10.03 is too early and starts CheckSoon; one at
  // 10.06 finds a check due and adds none; at about 10.13 a single check covers both. A negative
  // time switches the limit off.
  if (_lastCheckTime >= 0 && now - _lastCheckTime < kSecondsBetweenGuestChecks) {
    if (!_isCheckDue) StartRoutine(CheckSoon());
    return;
  }
  _lastCheckTime = now;
  Raise(HasReason());
}

engine::Routine GuestsNotificationListener::CheckSoon() {
  _isCheckDue = true;
  // Real seconds, since CheckNotify measures by the time since startup.
  co_await engine::RealSeconds(kSecondsBetweenGuestChecks);
  // Cleared before the check, so that CheckNotify can start another wait if it is still too early.
  _isCheckDue = false;
  CheckNotify();
}

bool GuestsTabNotifier::HasReason() const {
  return AnyOf(Products(), &IsGuestWaiting);
}

void GuestsTabNotifier::CheckNotify() {
  // A reason lights the badge at any time, but a lost one puts it out only while the tab is
  // selected. Until then the badge stays, even if the guest no longer waits.
  if (HasReason()) {
    Raise(true);
  } else if (_isSelected) {
    Raise(false);
  }
}

void GuestsTabNotifier::OnTabSelected() {
  ProductTabBadge::OnTabSelected();
  // Selecting a tab changes no product, so the check that may put the badge out is run by hand.
  CheckNotify();
}

// --- Workers -------------------------------------------------------------------------------------

Products WorkersNotificationListener::Products() const {
  return AllOf(*_workersCatalog);
}

bool WorkersNotificationListener::HasReason() const {
  // Recruiting hangs on no single product, so it is asked apart from the list.
  return CanRecruit() || AnyOf(Products(), &CanImprove<inn::CharacterData>);
}

bool WorkersTabNotifier::HasReason() const {
  // Leaves recruiting out, so the badge of the home screen can show while this one doesn't.
  return AnyOf(Products(), &CanImprove<inn::CharacterData>);
}

Products BuyStaffNotificationListener::Products() const {
  return _staffCatalog->Products();
}

bool BuyStaffNotificationListener::HasReason() const {
  // The products are watched just as a sign to ask again; the answer comes from the workers
  // controller and the balance.
  return CanRecruit();
}

// --- Recipes and furniture -----------------------------------------------------------------------

bool FoodNotificationListener::IsReady() const {
  // AllZones reads the zones from the hotel, so they can't be gathered any earlier.
  return IsHotelReady();
}

Products FoodNotificationListener::Products() const {
  return OfAllZones(&RecipesOf);
}

bool FoodNotificationListener::HasReason() const {
  return std::ranges::any_of(AllZones(), &HasRecipeReason);
}

Products FoodTabNotifier::Products() const {
  // An index without a zone gives an empty list, as RecipesOf accepts null.
  return RecipesOf(HotelController::Instance()->GetZoneData(_index));
}

bool FoodTabNotifier::HasReason() const {
  return HasRecipeReason(HotelController::Instance()->GetZoneData(_index));
}

bool FurnitureNotificationsListener::IsReady() const {
  return IsHotelReady();
}

Products FurnitureNotificationsListener::Products() const {
  // Skins and zones are followed here, not the furniture items that hold the skins.
  return OfAllZones(&SkinsOf);
}

bool FurnitureNotificationsListener::HasReason() const {
  return std::ranges::any_of(AllZones(), &HasFurnitureReason);
}

Products FurnitureTabNotifier::Products() const {
  return SkinsOf(HotelController::Instance()->GetZoneData(_index));
}

bool FurnitureTabNotifier::HasReason() const {
  // Without a zone, or with a locked one, the answer is no.
  return HasFurnitureReason(HotelController::Instance()->GetZoneData(_index));
}

}  // namespace screens
