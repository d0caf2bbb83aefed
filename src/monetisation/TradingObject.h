#pragma once

#include <span>
#include <string>
#include <vector>

#include "engine/core/Asset.h"

namespace monetisation {

class NStoreObject;

// Where a balance lies: in a variable of the save or in an inventory item.
struct NCurrency {
  bool variableSelected = false;
  std::string guid;
};

// An inventory item that is sold.
struct ProductObject {
  std::string itemGUID;
};

// Something done for the player once it is paid, by a class derived from framework::OnTrade that
// the data names with its part of the game: "FeverOffer" of "inn".
struct ServiceObject {
  std::string name;
  std::string classToExcecute;
  std::string assemblyOfClass;

  // Nothing happens when there is no such class.
  void excecuteBuyClass(const NStoreObject& store, std::span<const double> costs,
                        std::span<const NCurrency> currencies) const;
};

// All that the stores can sell. Stores name it by the ids that stand at the same position.
class TradingObject : public engine::DataAsset {
 public:
  // -1 for one that is not of this catalog.
  int GetProductIndex(const ProductObject& product) const;
  int GetServiceIndex(const ServiceObject& service) const;

  std::vector<ProductObject> Products;
  std::vector<int> indexProducts;
  std::vector<ServiceObject> Services;
  std::vector<int> indexServices;
  std::vector<NCurrency> defualtCurrencies;
};

class NStoreObject : public engine::DataAsset {
 public:
  std::string storeName = "NewStore";
};

}  // namespace monetisation
