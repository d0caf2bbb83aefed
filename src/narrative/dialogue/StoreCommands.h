#pragma once

#include <string>
#include <vector>

#include "flowkit/FlowCommands.h"
#include "flowkit/MenuDialog.h"
#include "monetisation/store_objects/NStoreObject.h"

namespace narrative {

// One choice of a store menu; goods by their ids in the trading catalog. Templates count from 1; 0
// is the menu's own.
struct ListContainer {
  int itemIds = -1;
  std::string text = "<Name> - <Description>";
  std::string block;
  bool hideIfVisited = false;
  flowkit::BooleanData interactable{true};
  flowkit::BooleanData hideThisOption;
  int dialogPrefab = 0;
  bool showIfUnlocked = false;
};

struct MasterList {
  std::vector<ListContainer> arrayOptions;

  // The last one of that id, or -1.
  int getIndex(int id) const;
  bool containsId(int id) const { return getIndex(id) >= 0; }
};

// Offers the goods of a store as choices, with their prices.
class TovraStoreMenu final : public flowkit::Command {
 public:
  void OnEnter() override;
  std::string GetSummary() const override;
  void GetConnectedBlocks(std::vector<flowkit::Block*>& blocks) const override;
  std::string GetStandardText() const { return menuTitle; }
  void SetStandardText(std::string text) { menuTitle = std::move(text); }
  std::string GetStringId() const;
  // After each choice that is no product or service.
  static engine::Event<>& OnEnableMultiMenu();

 private:
  ENGINE_DESCRIBED(TovraStoreMenu);
  void Offer(const ListContainer& option, bool isProduct);
  void Add(const ListContainer& option, std::string text, int menuTemplate);
  int TemplateOf(const ListContainer& option, int otherwise) const;

  engine::Ref<monetisation::NStoreObject> Store;
  std::string menuTitle;
  MasterList itemIds, servicesIds, genericOptions;
  std::string selectedDialog;
  bool adBehave = false;
  int genericDialogPrefab = 0, premiumDialogPrefab = 0;
  engine::Ref<flowkit::MenuDialog> setMenuDialog;
};

// Holds when the purchase succeeds, which happens as it is asked.
class TryBuy final : public flowkit::Condition {
 public:
  bool HasNeededProperties() const override { return Store && itemIds >= 0; }
  std::string GetSummary() const override;

 protected:
  bool EvaluateCondition() override;

 private:
  ENGINE_DESCRIBED(TryBuy);
  engine::Ref<monetisation::NStoreObject> Store;
  int itemIds = -1;
  bool product = true;
};

}  // namespace narrative
