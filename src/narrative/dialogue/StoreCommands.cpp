#include "narrative/dialogue/StoreCommands.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "framework/texts/Localization.h"
#include "framework/time/NTimeManager.h"
#include "narrative/dialogue/SubstituteText.h"
#include "narrative/dialogue/TovraSay.h"

namespace narrative {

using engine::ReplaceAll;
using framework::Localization;

namespace {
struct MultiMenu {
  engine::Event<> enabled;
};
}  // namespace

engine::Event<>& TovraStoreMenu::OnEnableMultiMenu() {
  return engine::State<MultiMenu>().enabled;
}

int MasterList::getIndex(int id) const {
  for (int i = static_cast<int>(arrayOptions.size()) - 1; i >= 0; --i) {
    if (arrayOptions[static_cast<size_t>(i)].itemIds == id) return i;
  }
  return -1;
}

void TovraStoreMenu::OnEnter() {
  for (const ListContainer& option : itemIds.arrayOptions) Offer(option, true);
  for (const ListContainer& option : servicesIds.arrayOptions) Offer(option, false);
  for (const ListContainer& option : genericOptions.arrayOptions) {
    std::string text = SubstituteText::SubstituteVariables(option.text, GetFlowchart());
    Add(option, ReplaceAll(text, "<Name>", option.text), TemplateOf(option, genericDialogPrefab));
    OnEnableMultiMenu().Invoke();
  }
  Continue();
}

int TovraStoreMenu::TemplateOf(const ListContainer& option, int otherwise) const {
  if (option.dialogPrefab > 0) return option.dialogPrefab - 1;
  return otherwise > 0 ? otherwise - 1 : 0;
}

void TovraStoreMenu::Offer(const ListContainer& option, bool isProduct) {
  auto goods =
      Store ? Store->FindGoods(option.itemIds, isProduct, framework::NTimeManager::CurrentTime())
            : std::nullopt;
  if (!goods) return Report("the store sells no " + engine::ToText(option.itemIds));
  std::string text = SubstituteText::SubstituteVariables(option.text, GetFlowchart());
  text = ReplaceAll(text, "<Name>", Localization::Get(goods->nameKey));
  text = ReplaceAll(text, "<Description>", Localization::Get(goods->descriptionKey));
  bool hasRoom = goods->amount < goods->topAmount;
  if (!isProduct || hasRoom) text += "<price>" + goods->price + "</price>";
  // The menu stands open even when nothing in it can be had.
  TovraMenu::Prepare(setMenuDialog, selectedDialog, menuTitle, GetFlowchart());
  if (!goods->isAvailable || (isProduct && !hasRoom && !option.showIfUnlocked)) return;
  engine::Log::Info("{} is available", Localization::Get(goods->nameKey));
  int menuTemplate = TemplateOf(option, premiumDialogPrefab);
  if (isProduct && option.showIfUnlocked && (!adBehave || goods->isUnlocked)) {
    menuTemplate = genericDialogPrefab > 0 ? genericDialogPrefab - 1 : 0;
  }
  Add(option, std::move(text), menuTemplate);
}

void TovraStoreMenu::Add(const ListContainer& option, std::string text, int menuTemplate) {
  auto* menu = TovraMenu::Prepare(setMenuDialog, selectedDialog, menuTitle, GetFlowchart());
  if (!menu) return;
  flowkit::Block* block = option.block.empty() ? nullptr : GetFlowchart()->FindBlock(option.block);
  bool hides = (option.hideIfVisited && block && block->ExecutionCount() > 0) ||
               option.hideThisOption.Get(GetFlowchart());
  menu->AddOption(text, option.interactable.Get(GetFlowchart()), hides, block, menuTemplate,
                  ParentBlock());
}

void TovraStoreMenu::GetConnectedBlocks(std::vector<flowkit::Block*>& blocks) const {
  for (const MasterList* list : {&itemIds, &servicesIds, &genericOptions}) {
    for (const ListContainer& option : list->arrayOptions) {
      flowkit::Block* block = GetFlowchart()->FindBlock(option.block);
      if (block) blocks.push_back(block);
    }
  }
}

std::string TovraStoreMenu::GetStringId() const {
  return "MENU." + GetFlowchart()->LocalizationId() + "." + engine::ToText(ItemId());
}

std::string TovraStoreMenu::GetSummary() const {
  if (!Store) return "Error: No store selected";
  std::string summary = "Store: \"" + Store->StoreName() + "\" ";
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
  auto goods = Store->FindGoods(itemIds, product, framework::NTimeManager::CurrentTime());
  const char* kind = product ? "Product" : "Service";
  if (!goods) return Store->StoreName() + "(Invalid " + kind + " ID)";
  return "Store: \"" + Store->StoreName() + "\" " + kind + ": \"" +
         Localization::Get(goods->nameKey) + "\"";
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
