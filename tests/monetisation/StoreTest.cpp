// Stores that sell for the game's currencies.
#include "framework/AuthoredGame.h"
#include "framework/inventory/InventoryDatabase.h"
#include "framework/save/SaveManager.h"
#include "framework/time/NTimeManager.h"
#include "monetisation/store_objects/MultipleObjects.h"
#include "monetisation/store_objects/NStoreController.h"
#include "monetisation/store_objects/TradingManager.h"

namespace monetisation {

namespace {

using engine::DateTime;
using framework::SaveManager;

// The constructor's authored data spells out these same three ids as text, so a change here has to
// be made there too.
constexpr const char* kCoins = "00000000-0000-0000-0000-0000000000c1";
constexpr const char* kGems = "00000000-0000-0000-0000-0000000000c2";
constexpr const char* kDate = "00000000-0000-0000-0000-0000000000c3";

// Each test gets a small game of its own: two currencies, two items, a catalogue of products and
// services, and one store that sells them. The catalogue and the store also hold entries that lead
// nowhere, so that refusals can be tested beside sales.
class StoreTest : public framework::AuthoredGame {
 protected:
  StoreTest() {
    Author("SaveManager/CollectionsNew", R"({"$type": "SaveController", "collections": [
      {"name": "Money", "variables": [
        {"name": "Coins", "type": "Double", "id": "00000000-0000-0000-0000-0000000000c1"},
        {"name": "Gems", "type": "Int", "id": "00000000-0000-0000-0000-0000000000c2"},
        {"name": "Date", "type": "DateTime", "id": "00000000-0000-0000-0000-0000000000c3"}]}]})");
    Author("Inventory/InventoryDatabase",
           R"({"$type": "InventoryDatabase", "inventories": ["Inventory/Inventories/Theme"]})");
    Author("Inventory/Inventories", R"({"$each": {"$type": "InventoryData"}, "$assets": {
      "Theme": {"id": 17, "inventoryType": "Theme",
                "uniqueID": "00000000-0000-0000-0000-000000000017"}}})");
    Author("Inventory/Items/Theme", R"({"$each": {"$type": "InventoryItemData"}, "$assets": {
      "Lamp": {"localID": 1, "id": 1700001, "topAmount": 3,
               "uniqueID": "00000000-0000-0000-0000-0000000000a1",
               "storedJsonSmVariableID": "00000000-0000-0000-0000-0000000000b1"},
      "Bed": {"localID": 2, "id": 1700002,
              "uniqueID": "00000000-0000-0000-0000-0000000000a2",
              "storedJsonSmVariableID": "00000000-0000-0000-0000-0000000000b2"}}})");
    // Amounts pair with defualtCurrencies by position, coins first and gems second, and
    // indexProducts gives the products their ids in the same way. So 10 is the lamp, which costs
    // 10 coins and sells for 5 coins and 2 gems, 20 is the bed for 4 coins and a gem, and 30
    // points at an item that no inventory has.
    Author("Stores/Trading", R"({"$type": "TradingObject",
      "defualtCurrencies": [
        {"variableSelected": true, "guid": "00000000-0000-0000-0000-0000000000c1"},
        {"variableSelected": true, "guid": "00000000-0000-0000-0000-0000000000c2"}],
      "Products": [
        {"itemGUID": "00000000-0000-0000-0000-0000000000a1", "costAmmounts": [10, 0],
         "sellAmmounts": [5, 2], "isRenewable": true},
        {"itemGUID": "00000000-0000-0000-0000-0000000000a2", "costAmmounts": [4, 1]},
        {"itemGUID": "00000000-0000-0000-0000-0000000000ff", "costAmmounts": [1, 0]}],
      "indexProducts": [10, 20, 30],
      "Services": [
        {"name": "Good", "costAmmounts": [3, 0], "classToExcecute": "testTradeScript",
         "assemblyOfClass": "Glimmerdell"},
        {"name": "Lost", "costAmmounts": [3, 0], "classToExcecute": "Nobody",
         "assemblyOfClass": "monetisation"},
        {"name": "Gift", "costAmmounts": [3, 0], "classToExcecute": "<none>"}],
      "indexServices": [1, 2, 3]})");
    // Id 99 has no product in the catalogue. The modifiers hold one list for each item id, in the
    // same order. The restock time of 5 seconds is what the screen test below plays against.
    Author("Stores/Corner", R"({"$type": "NStoreObject", "idStore": 4, "storeName": "Corner",
      "itemIds": [10, 20, 30, 99], "servicesIds": [1, 2, 3], "modifiers": [[], [], [], []],
      "restockTimeInSeconds": 5})");
    // The lookup comes after all the authoring, since it needs the store's data to be in place.
    store = monetisation::TradingManager::GetStore("Corner");
    Pay(15, 0);
  }
  // Sets both balances outright and adds nothing to what was there, so a test can call it halfway
  // to start from known sums.
  static void Pay(double coins, double gems) {
    SaveManager::SetPersistentVariable(*framework::Guid::Parse(kCoins), coins);
    SaveManager::SetPersistentVariable(*framework::Guid::Parse(kGems), gems);
  }
  // Reads by collection and name where Pay writes by id, so the two agree only while the authored
  // names and ids belong together. NCurrency gives both as double, although Gems is saved as an
  // Int.
  static std::pair<double, double> Money() {
    return {NCurrency(SaveManager::GetPersistentVariableBase("Money:Coins")).GetValue(),
            NCurrency(SaveManager::GetPersistentVariableBase("Money:Gems")).GetValue()};
  }
  // Looks the lamp up anew at each call and does not check for null, so it works only while
  // product 10 is in the catalogue.
  const ProductObject& Lamp() { return *store->GetProduct(10); }
  int Lamps() { return Lamp().GetInventoryItem()->GetAmount(); }

  NStoreObject* store = nullptr;
};

using MoneyPair = std::pair<double, double>;

// A purchase needs enough of every currency in the price. The bed is refused at 5 coins and no
// gems although the coins alone would do, and it is sold at exactly 4 coins and 1 gem, which
// leaves nothing.
TEST_F(StoreTest, TakesThePriceAndDelivers) {
  EXPECT_FALSE(store->buyProduct(10, 2)) << "20 of 15 coins";
  EXPECT_EQ(Money(), MoneyPair(15, 0));
  EXPECT_TRUE(store->buyProduct(10, 1));
  EXPECT_EQ(Money(), MoneyPair(5, 0));
  EXPECT_EQ(Lamps(), 1);
  EXPECT_FALSE(store->buyProduct(20, 1)) << "a gem is missing";
  Pay(4, 1);
  EXPECT_TRUE(store->buyProduct(20, 1));
  EXPECT_EQ(Money(), MoneyPair(0, 0));
}

// With 100 of each currency no refusal in the first half can come from a lack of money. Four lamps
// would cost only 40 coins but exceed the topAmount of 3, and the balances are compared once after
// all the refusals, so a single coin taken by any of them would show.
TEST_F(StoreTest, NeverTakesMoneyForNothingNorPaysForBuying) {
  Pay(100, 100);
  EXPECT_FALSE(store->buyProduct(10, 4)) << "there is room for three";
  EXPECT_FALSE(store->buyProduct(10, 0));
  EXPECT_FALSE(store->buyProduct(10, -1));
  EXPECT_FALSE(store->buyProduct(30, 1)) << "its item is missing";
  EXPECT_FALSE(store->buyProduct(99, 1));
  EXPECT_FALSE(store->buyService(2, 1)) << "nobody carries it out";
  EXPECT_EQ(Money(), MoneyPair(100, 100));

  // 10 - 50 would make a price of -40. The purchase goes through, but the balance stays at 100, so
  // a negative price is free and pays nothing out.
  store->storeModifier.push_back({.costAdditive = true, .costAdditiveAmount = -50});
  EXPECT_TRUE(store->buyProduct(10, 1));
  EXPECT_EQ(Money(), MoneyPair(100, 100));
  // The whole modifier is replaced, so the additive part is gone too. The price is now far beyond
  // 100 coins, and the store has to refuse it without the huge number turning into something
  // affordable.
  store->storeModifier.back() = {.costPriceMultiplier = 1e30f};
  EXPECT_FALSE(store->buyProduct(10, 1));

  // Without the modifiers both services cost their authored 3 coins, which gives the 100 - 2 * 3 =
  // 94 at the end.
  store->storeModifier.clear();
  engine::LogCapture log;
  EXPECT_TRUE(store->buyService(1, 1));
  EXPECT_EQ(std::ranges::count(log.Texts(engine::LogLevel::Info), "Buy"), 1);
  EXPECT_TRUE(store->buyService(3, 1)) << "a service that only costs";
  EXPECT_EQ(Money(), MoneyPair(94, 100));
}

// Selling pays the sell amounts and not the cost: 3 lamps bring 3 * 5 = 15 coins and 3 * 2 = 6
// gems. Asking for more than the player holds sells none of them, not the three that are there.
TEST_F(StoreTest, SellsBackWhatThePlayerHas) {
  Pay(0, 0);
  Lamp().GetInventoryItem()->SetAmount(3);
  EXPECT_FALSE(Lamp().SellItem(4));
  EXPECT_TRUE(Lamp().SellItem(3));
  EXPECT_EQ(Money(), MoneyPair(15, 6));
  // With the three lamps sold, selling once more through a store place must leave the money as it
  // is.
  NStoreItemBase place(Lamp());
  place.OnSell();
  EXPECT_EQ(Money(), MoneyPair(15, 6));
}

TEST_F(StoreTest, RulesSetPricesAndWithholdGoods) {
  DateTime now = framework::NTimeManager::CurrentTime();
  // Only the coins are looked at, the first entry of the price list.
  auto price = [&] { return store->GetPrice(Lamp(), now)[0]; };
  EXPECT_EQ(price(), 10);
  // The factors do not add up or multiply: 10 * 1.55 = 15.5 is cut to 15, whereas 0.7 alone would
  // give 7 and both together 10.
  store->storeModifier = {{.costPriceMultiplier = 0.7f}, {.costPriceMultiplier = 1.55f}};
  EXPECT_EQ(price(), 15) << "the last one counts, in whole numbers";
  // List 0 belongs to the first of the store's itemIds, the lamp. As its rule makes the lamp
  // unavailable, the price falls back to the authored 10, neither the rule's 20 nor the 15 of the
  // store's own modifiers.
  store->modifiers.arrayModifiers[0].modifiers = {{.available = false, .costPriceMultiplier = 2}};
  EXPECT_EQ(price(), 10) << "the rule about the lamp comes first, and withholds it";
  EXPECT_FALSE(store->IsAvailable(Lamp(), now));
  EXPECT_TRUE(store->IsAvailable(20, now, true));
  // The store now has fewer modifier lists than item ids, and a product without a list must simply
  // count as one without rules.
  store->modifiers.arrayModifiers.clear();
  EXPECT_TRUE(store->IsAvailable(Lamp(), now));
  EXPECT_FALSE(store->IsAvailable(99, now, true));
  // Fractions are cut towards zero, so 10 - 2.5 = 7.5 becomes 7 and 1 - 2.5 = -1.5 becomes -1. The
  // modifier itself lets a price go below zero; that nobody is paid for buying is settled later,
  // in the purchase.
  EXPECT_EQ(
      NEconomyModifier({.costAdditive = true, .costAdditiveAmount = -2.5f}).GetPrices({10, 1}),
      std::vector<double>({7, -1}));
}

TEST_F(StoreTest, GoodsCanBeAuthoredTogether) {
  // Copies, so that the edit below does not reach the catalogue. The editor object gets pointers
  // to them, and they have to outlive it.
  ProductObject lamp = Lamp(), bed = *store->GetProduct(20);
  MultipleProductObjects both({&lamp, &bed});
  // A multiple_ flag says that the chosen objects differ in that field. The lamp is renewable and
  // the bed is not; applying one value writes it to both and clears the flag.
  EXPECT_TRUE(both.multiple_isRenewable);
  EXPECT_FALSE(both.multiple_available || both.multiple_inventory || both.hasError);
  both.ApplyIsRenewableChanges(true);
  EXPECT_TRUE(bed.isRenewable && !both.multiple_isRenewable);
}

TEST_F(StoreTest, WindowsInTime) {
  struct Case {
    Modifier type;
    int from, to;
    DateTime date;
    bool inside;
    int left;
  };
  // A window whose start is greater than its end runs over the turn: 22 to 2 holds 23:30 with 3
  // hours left, day 6 to 0 is Saturday to Sunday, and date 360 to 5 spans New Year. Dates are
  // numbered as in a leap year, so 60 is 29 February even when there is none, and 1 March 2026
  // counts as 61, one day past the end.
  for (const Case& c : {Case{Modifier::hour, 22, 2, {2026, 1, 1, 23, 30}, true, 3},
                        Case{Modifier::hour, 22, 2, {2026, 1, 1, 3}, false, -5},
                        Case{Modifier::day, 6, 0, {2026, 1, 4}, true, 0},  // a Sunday
                        Case{Modifier::date, 60, 60, {2024, 2, 29}, true, 0},
                        Case{Modifier::date, 60, 60, {2026, 3, 1}, false, -1},
                        Case{Modifier::date, 360, 5, {2026, 1, 5}, true, 0},
                        Case{Modifier::year, 2030, 2032, {2031, 5, 5}, true, 1},
                        Case{Modifier::none, 0, 9, {2031, 5, 5}, false, 0}}) {
    // No case expects 77, so the check below also proves that Evaluate sets the number when the
    // answer is no.
    int left = 77;
    EXPECT_EQ(NewGenericTimeInfo(c.type, c.from, c.to).Evaluate(c.date, left), c.inside)
        << engine::ToText(c.date);
    EXPECT_EQ(left, c.left) << engine::ToText(c.date);
  }
}

// The window remembers an answer and the moment until which it holds, so a new lapse may take
// effect only later.
TEST_F(StoreTest, AWindowKeepsItsAnswerForAWhile) {
  platform->Manual()->SetUtcNow({2026, 1, 1, 10, 20});
  auto now = [] { return framework::NTimeManager::CurrentTime(); };
  NTimeModifier window;
  EXPECT_TRUE(window.Evaluate(now())) << "always open without a lapse";
  window.AddHours(11, 12);
  EXPECT_FALSE(window.Evaluate(now()));
  platform->Manual()->SetUtcNow({2026, 1, 1, 11, 0, 1});
  EXPECT_TRUE(window.Evaluate(now()));
  // The closing hour counts in full, so the window ends at 12:59:59, which is 1:59:58 after
  // 11:00:01.
  EXPECT_EQ(window.TicksToConclude(now()), engine::TimeSpan(0, 1, 59, 58));
  // 1 January 2026 is a Thursday and day 0 is Sunday, so a fresh answer would be no. The old yes
  // still stands because it was given to last until the window's end; at 13:00 that has passed and
  // the rules are asked again.
  window.AddDays(0, 0);  // not on a Thursday
  EXPECT_TRUE(window.Evaluate(now()));
  platform->Manual()->SetUtcNow({2026, 1, 1, 13});
  EXPECT_FALSE(window.Evaluate(now()));
}

// The constructor left 15 coins and no gems. Ordering compares numbers and fails on an operand
// that is empty or no number, while equal and different compare text, which is why 15 is not equal
// to "15.0".
TEST_F(StoreTest, ConditionsOnTheSave) {
  using enum operation;
  framework::Guid coins = *framework::Guid::Parse(kCoins), gems = *framework::Guid::Parse(kGems);
  for (auto [comparison, operand, holds] :
       {std::tuple(greater, "14", true), std::tuple(greater, "", false),
        std::tuple(less, "15", false), std::tuple(less, "many", false),
        std::tuple(lessEqual, "15", true), std::tuple(lessEqual, "", false),
        std::tuple(greaterEqual, "15", true), std::tuple(equal, "15", true),
        std::tuple(equal, "15.0", false), std::tuple(different, "15.0", true)}) {
    EXPECT_EQ(NewGenericVarInfo(coins, comparison, operand).Evaluate(), holds)
        << engine::EnumName(comparison) << " " << operand;
  }
  EXPECT_TRUE(NewGenericVarInfo(coins, greater, gems).Evaluate());
  // Without a variable no condition holds, not even one that asks for a difference.
  EXPECT_FALSE(NewGenericVarInfo(framework::Guid(), different, "1").Evaluate());
  framework::Guid date = *framework::Guid::Parse(kDate);
  // Against the operand "0" a saved date counts as greater while it still lies ahead. It is set
  // 3600 seconds from now, and playing 3601 seconds brings the clock just past it.
  SaveManager::SetPersistentVariable(date, platform->clock->LocalNow().AddHours(1));
  EXPECT_TRUE(NewGenericVarInfo(date, greater, "0").Evaluate());
  Play(3601, 60);
  EXPECT_FALSE(NewGenericVarInfo(date, greater, "0").Evaluate());
}

class StoreScreenTest : public StoreTest {
 protected:
  StoreScreenTest() {
    Author("../templates/Shop", R"({"NStoreController": {"store": "Stores/Corner",
      "itemsHolder": "Goods"}, "children": [{"name": "Goods"}]})");
  }
  // Every call builds a new screen, so whatever a later one still knows of an earlier one must
  // have been stored outside of it.
  static NStoreController* Open() {
    return engine::Instantiate(engine::Assets::LoadTemplate("Shop"))->Get<NStoreController>();
  }
  // By their items' names; "-" for what is sold.
  static std::vector<std::string> Places(NStoreController* screen) {
    std::vector<std::string> names;
    for (const auto& place : screen->ItemsOnStore()) {
      if (place) names.push_back(place->IsSold() ? "-" : place->InventoryItem()->DataName());
    }
    // Sorted so that the tests do not depend on which place a product landed in; "-" comes before
    // the letters.
    std::ranges::sort(names);
    return names;
  }
};

TEST_F(StoreScreenTest, KeepsItsGoodsUntilTheRestock) {
  // Asking for more cheap goods than exist must neither fail nor fill places twice. Of the four
  // ids only the lamp and the bed can be shown, as 30 has no item and 99 no product.
  store->minNumberOfCheapItems = 9;  // more than there are
  NStoreController* screen = Open();
  EXPECT_EQ(Places(screen), std::vector<std::string>({"Bed", "Lamp"}));
  auto lamp = std::ranges::find_if(screen->ItemsOnStore(), [](const auto& place) {
    return place && place->InventoryItem()->DataName() == "Lamp";
  });
  EXPECT_TRUE((*lamp)->OnBuy(*screen, 1));
  screen->OnBuyItem(*lamp);
  EXPECT_FALSE((*lamp)->OnBuy(*screen, 1)) << "sold";
  EXPECT_EQ(Lamps(), 1);

  // 3 of the 5 seconds have passed, so the new screen shows the old stock with the lamp still
  // sold. After 3 more the restock is due, and the lamp returns because it is renewable.
  Play(3);
  screen = Open();
  EXPECT_EQ(Places(screen), std::vector<std::string>({"-", "Bed"}));
  EXPECT_FALSE(screen->IsStoreSoldOut());
  Play(3);
  EXPECT_EQ(Places(Open()), std::vector<std::string>({"Bed", "Lamp"})) << "lamps come again";

  // The keys start with 0 and not with the store's idStore, 4. A place whose text cannot be read,
  // or whose item id is unknown, is left empty, while an unreadable reload time makes the store
  // stock up afresh.
  platform->preferences.SetText("0_Item_0", "{broken");
  platform->preferences.SetText("0_Item_1", R"({"itemId": 77})");
  EXPECT_TRUE(Places(Open()).empty());
  platform->preferences.SetText("StoreReload_0", "soon");
  EXPECT_EQ(Places(Open()).size(), 2u);
}

}  // namespace
}  // namespace monetisation
