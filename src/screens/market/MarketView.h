#pragma once

#include "monetisation/store_objects/NStoreController.h"
#include "monetisation/store_objects/OnTrade.h"
#include "screens/market/MarketItemView.h"

namespace screens {

// The pedlar's market: a few things for the player's house, and others some hours later, or at once
// for a price.
class MarketView final : public monetisation::NStoreController, public toolkit::IEventPublisher {
 public:
  void OnRestockClicked();

  void SetUp() override;
  std::vector<Place> ConfigureEconomyModifiers(const std::vector<Place>& storeItems,
                                               bool refreshSerializedData) override;
  Place OnBuyItem(Place item) override;
  void OnTimeUp() override;
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(MarketView);
  void ShowRestock();
  bool IsOnCart(int product) const;

  engine::Ref<engine::Label> _txtRestock, _txtRestockPrice;
  engine::Ref<engine::Picture> _restockCurrency;
  engine::Ref<engine::SceneObject> _restockButton, _nothingLeft;
  int _restockService = 0;
  std::string _timeLeft;
};

// What the restock service does.
class MarketRestock final : public monetisation::OnTrade {
 public:
  void OnBuyService(const monetisation::ServiceObject&, const monetisation::NStoreObject& store,
                    std::span<const double> costs,
                    std::span<const monetisation::NCurrency>) override;
};

}  // namespace screens
