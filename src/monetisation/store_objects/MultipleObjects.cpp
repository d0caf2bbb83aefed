/*
 * Gathers what several goods have in common into one editable set, and writes an edit back to all
 * of them. Init compares the listed objects through Share, which leaves a value and a flag telling
 * whether they disagree. The Apply methods overwrite one field in the objects and then bring the
 * shared value and its flag in line. Objects are changed in place through the stored pointers, so
 * an edit takes effect at once. Nothing watches them: after a change made elsewhere, Init has to
 * run again.
 */
#include "monetisation/store_objects/MultipleObjects.h"

#include <algorithm>

#include "framework/inventory/InventoryData.h"

namespace monetisation {

namespace {

// The list must not be empty, since front() is read unchecked; both Init methods return early for
// that reason. For the values true, true, false the result is false with differ set, so look at
// the flag before using the value: a cleared value can equal a real one.
template <class Object, class Owner, class Value>
void Share(const std::vector<Object*>& objects, Value Owner::* field, Value& shared,
           bool& differ) {
  shared = objects.front()->*field;
  differ = std::ranges::any_of(objects, [&](Object* each) { return each->*field != shared; });
  if (differ) shared = Value();
}

// An empty list is fine here: no object is touched, yet the shared value still takes the new
// value. After a call the objects agree by construction, so the flag is dropped without comparing
// them again.
template <class Object, class Owner, class Value>
void Apply(const std::vector<Object*>& objects, Value Owner::* field, const Value& value,
           Value& shared, bool& differ) {
  for (Object* each : objects) each->*field = value;
  shared = value;
  differ = false;
}

// -1 stands for a product without an inventory, so two such products count as having the same one.
int InventoryOf(const ProductObject* product) {
  const framework::InventoryData* inventory = product->inventoryType();
  return inventory ? inventory->ID() : -1;
}

}  // namespace

void MultipleProductObjects::Init() {
  if (products.empty()) return;
  // This keeps the first product's id even when multiple_inventory is set, unlike the fields that
  // go through Share.
  inventory = InventoryOf(products.front());
  multiple_inventory = std::ranges::any_of(
      products, [&](ProductObject* each) { return InventoryOf(each) != inventory; });
  hasError =
      std::ranges::any_of(products, [](ProductObject* each) { return !each->GetInventoryItem(); });
  // Costs are taken from the first product without a comparison, so no flag tells whether the
  // others differ.
  costAmmounts = products.front()->costAmmounts;
  Share(products, &ProductObject::sellAmmounts, sellAmmounts, multiple_sellAmmount);
  Share(products, &ProductObject::isRenewable, isRenewable, multiple_isRenewable);
  Share(products, &GenericObject::available, available, multiple_available);
  Share(products, &GenericObject::defaultCurrency, defaultCostCurrency,
        multiple_defaultCostCurrency);
  Share(products, &ProductObject::defaultSellCurrency, defaultSellCurrency,
        multiple_defaultSellCurrency);
  Share(products, &GenericObject::nameKey, nameKey, multiple_nameKey);
  Share(products, &GenericObject::descriptionKey, descriptionKey, multiple_descriptionKey);
}

void MultipleProductObjects::ApplyIsRenewableChanges(bool value) {
  Apply(products, &ProductObject::isRenewable, value, isRenewable, multiple_isRenewable);
}
void MultipleProductObjects::ApplyAvailableChanges(bool value) {
  Apply(products, &GenericObject::available, value, available, multiple_available);
}
void MultipleProductObjects::ApplyDefaultCostCurrencyChanges(bool value) {
  Apply(products, &GenericObject::defaultCurrency, value, defaultCostCurrency,
        multiple_defaultCostCurrency);
}
void MultipleProductObjects::ApplyDefaultSellCurrencyChanges(bool value) {
  Apply(products, &ProductObject::defaultSellCurrency, value, defaultSellCurrency,
        multiple_defaultSellCurrency);
}
void MultipleProductObjects::ApplyNameKeyChanges(const std::string& value) {
  Apply(products, &GenericObject::nameKey, value, nameKey, multiple_nameKey);
}
void MultipleProductObjects::ApplyDescriptionKeyChanges(const std::string& value) {
  Apply(products, &GenericObject::descriptionKey, value, descriptionKey, multiple_descriptionKey);
}

void MultipleServiceObjects::Init() {
  if (services.empty()) return;
  costAmmounts = services.front()->costAmmounts;
  Share(services, &GenericObject::available, available, multiple_available);
  Share(services, &GenericObject::defaultCurrency, defaultCostCurrency,
        multiple_defaultCostCurrency);
  Share(services, &GenericObject::nameKey, nameKey, multiple_nameKey);
  Share(services, &GenericObject::descriptionKey, descriptionKey, multiple_descriptionKey);
}

void MultipleServiceObjects::ApplyAvailableChanges(bool value) {
  Apply(services, &GenericObject::available, value, available, multiple_available);
}
void MultipleServiceObjects::ApplyDefaultCostCurrencyChanges(bool value) {
  Apply(services, &GenericObject::defaultCurrency, value, defaultCostCurrency,
        multiple_defaultCostCurrency);
}
void MultipleServiceObjects::ApplyNameKeyChanges(const std::string& value) {
  Apply(services, &GenericObject::nameKey, value, nameKey, multiple_nameKey);
}
void MultipleServiceObjects::ApplyDescriptionKeyChanges(const std::string& value) {
  Apply(services, &GenericObject::descriptionKey, value, descriptionKey, multiple_descriptionKey);
}

}  // namespace monetisation
