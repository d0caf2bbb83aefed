#pragma once

#include "screens/tutorial/BWTutorialStep.h"

namespace engine {
class Button;
}
namespace inn {
class ICatalogable;
}

// Steps that ask for a tap on something of the interface.
namespace screens {

class ProductCatalogViewItem;
class PurchasableView;

// A button. It may also count as tapped after a time, or when it goes away.
class TSClickButton final : public BWTutorialStep {
 public:
  bool PreConditionCompleted() override { return true; }
  void ExecuteAction() override;
  bool CanAct() const override;

 protected:
  void StopActing() override;

 private:
  ENGINE_DESCRIBED(TSClickButton);
  engine::Routine Await();
  engine::Routine Expire();
  void OnClick() { Done(); }

  SceneTarget _targetButton;
  bool _highlightButton = true;
  bool _tappyHandButton = true;
  bool _expireAfterTime = false;
  float _expirationTime = 3;
  engine::Ref<engine::Button> _button;
};

// Base of the steps about a card of a catalog: the one of a product, or by its place.
class CatalogStep : public BWTutorialStep {
 public:
  bool PreConditionCompleted() override { return true; }
  void ExecuteAction() override;
  bool CanAct() const override { return FindItem() != nullptr; }

 protected:
  ENGINE_DESCRIBED(CatalogStep);
  void StopActing() override { StopAllRoutines(); }
  ProductCatalogViewItem* FindItem() const;
  // The card is there.
  virtual void Begin(ProductCatalogViewItem& item) = 0;

 private:
  engine::Routine Await();

  SceneTarget _targetCatalog;
  bool _useIndex = false;
  engine::Ref<inn::ICatalogable> _targetItem;
  int _index = 0;
};

class TSClickCatalogItem final : public CatalogStep {
 protected:
  void Begin(ProductCatalogViewItem& item) override;

 private:
  ENGINE_DESCRIBED(TSClickCatalogItem);
  void OnClick() { Done(); }

  bool _highlightItem = true;
  bool _tappyHandItem = true;
};

// The price button of a card.
class TSClickCatalogPurchasable final : public CatalogStep {
 public:
  enum class ItemHighlight { None, HighlightItem, HighlightPurchaseable };

 protected:
  void Begin(ProductCatalogViewItem& item) override;

 private:
  ENGINE_DESCRIBED(TSClickCatalogPurchasable);
  void OnSuccess() { Done(); }

  ItemHighlight _highlightType = ItemHighlight::HighlightPurchaseable;
  bool _tappyHandPurchaseable = true;
};

// A price button by itself, such as that of a confirmation.
class TSClickPurchaseable final : public BWTutorialStep {
 public:
  bool PreConditionCompleted() override { return true; }
  void ExecuteAction() override;
  bool CanAct() const override;

 protected:
  void StopActing() override { StopAllRoutines(); }

 private:
  ENGINE_DESCRIBED(TSClickPurchaseable);
  engine::Routine Await();
  void OnSuccess() { Done(); }

  SceneTarget _purchasable;
};

}  // namespace screens
