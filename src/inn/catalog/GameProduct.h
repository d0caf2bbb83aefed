/*
 * Holds the data that sellable items share: names, look, price, reputation and their links to an
 * owner and a shop product. Most of it is authored and loaded with the asset, and the setters
 * replace it at run time. Replacing the look raises an event, while the other setters change their
 * value silently, so whoever shows a price or name has to read it again.
 */
#pragma once

#include "engine/core/Asset.h"
#include "inn/catalog/Capabilities.h"

namespace inn {

// Base of what the player buys.
class GameProduct : public engine::DataAsset,
                    public INameable,
                    public IPurchaseable,
                    public IDrawable,
                    public IReputationIncreaser,
                    public ICatalogable,
                    public IBundleable {
 public:
  const inn::NameData& NameData() const override { return _nameData; }
  void SetNameData(const inn::NameData& names) { _nameData = names; }
  // Returned by value, so changing the result doesn't change the product; that takes
  // SetPurchaseData().
  inn::PurchaseData PurchaseData() const override { return _purchaseData; }
  virtual void SetPurchaseData(const inn::PurchaseData& price) { _purchaseData = price; }
  const inn::DrawableData& DrawableData() const override { return _drawableData; }
  virtual void SetDrawableData(const inn::DrawableData& drawable);
  engine::Event<const inn::DrawableData&>& DrawableChanged() override { return _drawableChanged; }
  inn::ReputationData ReputationData() const override { return _reputationData; }
  void SetReputationData(const inn::ReputationData& data) { _reputationData = data; }
  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }
  // The product of the shop that sells or gives this one; none for ordinary content.
  IapProduct* Bundle() const override;
  void SetBundle(IapProduct* product) override;

 private:
  ENGINE_DESCRIBED(GameProduct);

  engine::Event<const inn::DrawableData&> _drawableChanged;
  // Not among the described fields, so it has to be set through SetOwner().
  engine::Ref<engine::Object> _owner;
  inn::NameData _nameData;
  inn::DrawableData _drawableData;
  inn::PurchaseData _purchaseData;
  inn::ReputationData _reputationData;
  engine::Ref<IapProduct> _bundle;
};

}  // namespace inn
