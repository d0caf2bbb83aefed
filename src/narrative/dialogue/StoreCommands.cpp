/*
 * Builds a menu of choices from a store's products and services and from free options, and offers
 * a purchase as a condition. OnEnter walks the three lists in order: goods pass through Offer,
 * which looks them up, writes their text and price and decides whether they show, while free
 * options go straight on. Both ways end in Add, which gets the menu and attaches the block to run.
 * TryBuy shares the lookup FindGoods, but only for its summary.
 */
#include "narrative/dialogue/StoreCommands.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "framework/inventory/InventoryItemData.h"
#include "framework/texts/Localization.h"
#include "framework/time/NTimeManager.h"
#include "narrative/dialogue/SubstituteText.h"
#include "narrative/dialogue/TovraSay.h"
#include "toolkit/core/Extensions.h"

namespace narrative {

using engine::ReplaceAll;
using framework::Localization;

using monetisation::GenericObject;
using monetisation::NStoreObject;

namespace {

// The event belongs to the engine's state and not to a menu, so all store menus share it.
struct MultiMenu {
  engine::Event<> enabled;
};

// None for what the store doesn't sell.
const GenericObject* FindGoods(const NStoreObject* store, int id, bool isProduct) {
  // Goods count only if the store also gives them an index of 0 or more. A null store leads to
  // null, so callers that got goods may use the store.
  const GenericObject* goods = nullptr;
  if (store && isProduct) goods = store->GetProduct(id);
  if (store && !isProduct) goods = store->GetService(id);
  return goods && store->GetInternalIndex(*goods) >= 0 ? goods : nullptr;
}

// The first amount that isn't nothing: goods cost one currency.
std::string PriceText(const NStoreObject& store, const GenericObject& goods) {
  // Prices come as a list of amounts for the current time. From {0, 250, 0} the 250 is shown; if
  // no amount is above 0 the text is "0".
  std::vector<double> prices = store.GetPrice(goods, framework::NTimeManager::CurrentTime());
  auto price = std::ranges::find_if(prices, [](double amount) { return amount > 0; });
  return price == prices.end() ? "0" : toolkit::Extensions::DisplayNumber(*price);
}

}  // namespace

engine::Event<>& TovraStoreMenu::OnEnableMultiMenu() {
  return engine::State<MultiMenu>().enabled;
}

int MasterList::getIndex(int id) const {
  // Counting down makes the last match win. The size is made signed first, so an empty list starts
  // at -1 and skips the loop.
  for (int i = static_cast<int>(arrayOptions.size()) - 1; i >= 0; --i) {
    if (arrayOptions[static_cast<size_t>(i)].itemIds == id) return i;
  }
  return -1;
}

void TovraStoreMenu::OnEnter() {
  // Products come first, then services, then free options, which is the order in which choices are
  // added.
  for (const ListContainer& option : itemIds.arrayOptions) Offer(option, true);
  for (const ListContainer& option : servicesIds.arrayOptions) Offer(option, false);
  for (const ListContainer& option : genericOptions.arrayOptions) {
    std::string text = SubstituteText::SubstituteVariables(option.text, GetFlowchart());
    // The option's text stands in for <Name>, as a free option has no goods to take a name from.
    Add(option, ReplaceAll(text, "<Name>", option.text), TemplateOf(option, genericDialogPrefab));
    OnEnableMultiMenu().Invoke();
  }
  Continue();
}

int TovraStoreMenu::TemplateOf(const ListContainer& option, int otherwise) const {
  // Turns a count from 1 into an index from 0, with the option's own template first. A
  // dialogPrefab of 3 gives 2; 0 with a menu template of 2 gives 1; two zeros give 0.
  if (option.dialogPrefab > 0) return option.dialogPrefab - 1;
  return otherwise > 0 ? otherwise - 1 : 0;
}

void TovraStoreMenu::Offer(const ListContainer& option, bool isProduct) {
  // A failure here ends this option alone; OnEnter goes on with the next.
  const GenericObject* goods = FindGoods(Store, option.itemIds, isProduct);
  if (!goods) return Report("the store sells no " + engine::ToText(option.itemIds));
  framework::InventoryItemData* item =
      isProduct ? Store->GetInventoryItem(option.itemIds) : nullptr;
  if (isProduct && !item) return Report(goods->Name() + " has no item");
  // Services have no item and so always have room. A product with 3 of at most 3 has none: it gets
  // no price and shows only with showIfUnlocked.
  bool hasRoom = !item || item->HasUnlimitedAmount() || item->GetAmount() < item->TopAmount();
  // Tokens are filled before the localized name and description go in, so this call doesn't search
  // those two for tokens.
  std::string text = SubstituteText::SubstituteVariables(option.text, GetFlowchart());
  text = ReplaceAll(text, "<Name>", Localization::Get(goods->nameKey));
  text = ReplaceAll(text, "<Description>", Localization::Get(goods->descriptionKey));
  if (hasRoom) text += "<price>" + PriceText(*Store, *goods) + "</price>";
  // The menu stands open even when nothing in it can be had.
  TovraMenu::Prepare(setMenuDialog, selectedDialog, menuTitle, GetFlowchart());
  // From here on a return leaves the option out, though the menu has already been prepared.
  if (!Store->IsAvailable(*goods, framework::NTimeManager::CurrentTime())) return;
  if (!hasRoom && !option.showIfUnlocked) return;
  engine::Log::Info("{} is available", goods->Name());
  int menuTemplate = TemplateOf(option, premiumDialogPrefab);
  // This choice goes over the option's own dialogPrefab. With adBehave set, the item must also be
  // unlocked to get the generic template.
  if (item && option.showIfUnlocked && (!adBehave || item->IsUnlocked())) {
    menuTemplate = genericDialogPrefab > 0 ? genericDialogPrefab - 1 : 0;
  }
  Add(option, std::move(text), menuTemplate);
}

void TovraStoreMenu::Add(const ListContainer& option, std::string text, int menuTemplate) {
  auto* menu = TovraMenu::Prepare(setMenuDialog, selectedDialog, menuTitle, GetFlowchart());
  if (!menu) return;
  // An option without a block is still added, with a null block, and hideIfVisited then has no
  // effect on it.
  flowkit::Block* block = option.block.empty() ? nullptr : GetFlowchart()->FindBlock(option.block);
  bool hides = (option.hideIfVisited && block && block->ExecutionCount() > 0) ||
               option.hideThisOption.Get(GetFlowchart());
  menu->AddOption(text, option.interactable.Get(GetFlowchart()), hides, block, menuTemplate,
                  ParentBlock());
}

// Adds one entry per option, so a block that several options lead to appears several times. Names
// that find no block are left out.
void TovraStoreMenu::GetConnectedBlocks(std::vector<flowkit::Block*>& blocks) const {
  for (const MasterList* list : {&itemIds, &servicesIds, &genericOptions}) {
    for (const ListContainer& option : list->arrayOptions) {
      flowkit::Block* block = GetFlowchart()->FindBlock(option.block);
      if (block) blocks.push_back(block);
    }
  }
}

std::string TovraStoreMenu::GetStringId() const {
  // Joins the flowchart's localization id and the command's item id, as in "MENU.intro.12".
  return "MENU." + GetFlowchart()->LocalizationId() + "." + engine::ToText(ItemId());
}

std::string TovraStoreMenu::GetSummary() const {
  if (!Store) return "Error: No store selected";
  std::string summary = "Store: \"" + Store->storeName + "\" ";
  // Empty lists are left out: two items and one free option read "(2 Items)(1 Generic options)".
  auto add = [&](const MasterList& list, const char* what) {
    if (list.arrayOptions.empty()) return;
    summary += "(" + engine::ToText(list.arrayOptions.size()) + " " + what + ")";
  };
  add(itemIds, "Items");
  add(servicesIds, "Services");
  add(genericOptions, "Generic options");
  return summary;
}

std::string TryBuy::GetSummary() const {
  if (!Store) return "Error: No store selected";
  if (itemIds < 0) return "Error: No product/service selected";
  // The store and the id are tested before this lookup, so that each kind of wrong setting gets
  // its own message.
  const GenericObject* goods = FindGoods(Store, itemIds, product);
  const char* kind = product ? "Product" : "Service";
  if (!goods) return Store->storeName + "(Invalid " + kind + " ID)";
  return "Store: \"" + Store->storeName + "\" " + kind + ": \"" + goods->Name() + "\"";
}

bool TryBuy::EvaluateCondition() {
  // Asking is buying: each evaluation tries to buy one piece, so don't call this just to look.
  // Store must be set, which HasNeededProperties asks for.
  return product ? Store->buyProduct(itemIds, 1) : Store->buyService(itemIds, 1);
}

ENGINE_TYPE(ListContainer) {
  ENGINE_FIELDS(itemIds, text, block, hideIfVisited, interactable, hideThisOption, dialogPrefab,
                showIfUnlocked);
}
ENGINE_TYPE(MasterList) {
  ENGINE_FIELDS(arrayOptions);
  type.FromList();
}
ENGINE_TYPE(TovraStoreMenu) {
  type.Base<flowkit::Command>();
  ENGINE_FIELDS(Store, menuTitle, itemIds, servicesIds, genericOptions, selectedDialog, adBehave,
                genericDialogPrefab, premiumDialogPrefab, setMenuDialog);
}
ENGINE_TYPE(TryBuy) {
  type.Base<flowkit::Condition>();
  ENGINE_FIELDS(Store, itemIds, product);
}

}  // namespace narrative
