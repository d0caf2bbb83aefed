/*
 * Two holders, one for products and one for services, that pair common fields with multiple_
 * flags. Build one from a list, or fill the list and call Init, then read the fields and send
 * edits through the Apply methods. Assigning a field directly changes nothing in the objects. The
 * lists hold plain pointers that are not deleted here, so the objects must live as long as the
 * holder uses them.
 */
#pragma once

#include "monetisation/store_objects/TradingObject.h"

// For authoring many goods at once: what they have in common, and changes to all of them.
namespace monetisation {

class MultipleProductObjects {
 public:
  MultipleProductObjects() = default;
  explicit MultipleProductObjects(std::vector<ProductObject*> list) : products(std::move(list)) {
    Init();
  }
  // Call it again after replacing the list. With an empty list it leaves the fields as they were
  // and resets nothing.
  void Init();

  void ApplyIsRenewableChanges(bool value);
  void ApplyAvailableChanges(bool value);
  void ApplyDefaultCostCurrencyChanges(bool value);
  void ApplyDefaultSellCurrencyChanges(bool value);
  void ApplyNameKeyChanges(const std::string& value);
  void ApplyDescriptionKeyChanges(const std::string& value);

  std::vector<ProductObject*> products;
  // What the first one has, cleared where the others differ.
  int inventory = -1;
  std::vector<double> sellAmmounts, costAmmounts;
  bool isRenewable = false, available = false;
  bool defaultCostCurrency = false, defaultSellCurrency = false;
  std::string nameKey, descriptionKey;
  // Where they differ.
  bool multiple_inventory = false, multiple_sellAmmount = false, multiple_isRenewable = false;
  bool multiple_available = false;
  bool multiple_defaultCostCurrency = false, multiple_defaultSellCurrency = false;
  bool multiple_nameKey = false, multiple_descriptionKey = false;
  bool hasError = false;  // one names no item
};

// Works like the product holder, without the inventory, selling and renewal fields.
class MultipleServiceObjects {
 public:
  MultipleServiceObjects() = default;
  explicit MultipleServiceObjects(std::vector<ServiceObject*> list) : services(std::move(list)) {
    Init();
  }
  void Init();

  void ApplyAvailableChanges(bool value);
  void ApplyDefaultCostCurrencyChanges(bool value);
  void ApplyNameKeyChanges(const std::string& value);
  void ApplyDescriptionKeyChanges(const std::string& value);

  std::vector<ServiceObject*> services;
  std::vector<double> costAmmounts;
  bool available = false, defaultCostCurrency = false;
  std::string nameKey, descriptionKey;
  bool multiple_available = false, multiple_defaultCostCurrency = false;
  bool multiple_nameKey = false, multiple_descriptionKey = false;
};

}  // namespace monetisation
