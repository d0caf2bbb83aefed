/*
 * Checks how stores, products and services are looked up in the trading catalogue, and that buying
 * a service runs the class it names. The services are all asked to run theirs, and a test class
 * adds the cost it receives to a counter, which shows how often it was reached.
 */
#include <gtest/gtest.h>

#include "framework/AuthoredGame.h"
#include "monetisation/store_objects/OnTrade.h"
#include "monetisation/store_objects/TradingManager.h"

namespace monetisation {
namespace {

int s_bought = 0;

}  // namespace

class TestOffer final : public OnTrade {
 public:
  void OnBuyService(const ServiceObject&, const NStoreObject&, std::span<const double> costs,
                    std::span<const NCurrency>) override {
    // Adds the cost and not 1, so the sum also proves that the right amount arrived.
    s_bought += static_cast<int>(costs[0]);
  }
};
ENGINE_TYPE(TestOffer) {}

namespace {

class TradingTest : public framework::AuthoredGame {};

TEST_F(TradingTest, FindsStoresAndServices) {
  Author("Stores/Trading", R"({"$type": "TradingObject",
    "Products": [{}], "indexProducts": [10],
    "Services": [{"name": "Offer", "classToExcecute": "TestOffer", "assemblyOfClass": "monetisation"},
                 {"name": "Odd", "classToExcecute": "TradingManager", "assemblyOfClass": "nowhere"},
                 {"name": "Wrong", "classToExcecute": "Tovra", "assemblyOfClass": "framework"}],
    "indexServices": [7, 8, 9]})");
  // Two stores share a name, and the lookup by name must give the first.
  for (auto [file, name] :
       {std::pair("A", "Corner"), std::pair("B", "Harbour"), std::pair("C", "Corner")}) {
    Author(std::string("Stores/") + file,
           R"({"$type": "NStoreObject", "storeName": ")" + std::string(name) + "\"}");
  }
  EXPECT_EQ(TradingManager::GetStoreIndex("Corner"), 0);
  EXPECT_EQ(TradingManager::GetStore("Harbour"), TradingManager::GetStore(1));
  EXPECT_EQ(TradingManager::GetStore(3), nullptr);
  EXPECT_EQ(TradingManager::GetStore(-1), nullptr);
  EXPECT_EQ(TradingManager::GetStore("corner"), nullptr);

  auto* catalog = TradingManager::tradingObject();
  ASSERT_TRUE(catalog);
  EXPECT_EQ(TradingManager::GetProductIndex(catalog->Products[0]), 10);
  // An empty product is not mistaken for the catalogue's first, though that was authored empty
  // too.
  EXPECT_EQ(TradingManager::GetProductIndex({}), -1);
  EXPECT_EQ(TradingManager::GetServiceIndex(catalog->Services[1]), 8);

  s_bought = 0;
  double cost = 25;
  // Only the first service names a usable class. The others must do nothing, without failing.
  for (const auto& service : catalog->Services) {
    service.excecuteBuyClass(*TradingManager::GetStore(0), {&cost, 1}, {});
  }
  EXPECT_EQ(s_bought, 25);
}

}  // namespace
}  // namespace monetisation
