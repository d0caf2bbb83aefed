#pragma once

#include "engine/core/Asset.h"
#include "inn/catalog/Capabilities.h"

namespace inn {

// Skins of several furniture items, bought and equipped as one.
class FurnitureSkinGroup : public engine::DataAsset,
                           public ICatalogable,
                           public IPurchaseable,
                           public IUnlockable,
                           public IUsable {
 public:
  // What the skins that aren't owned yet will add.
  virtual double GetRemainingReputation() = 0;

  engine::Object* Owner() const override { return _owner; }
  void SetOwner(engine::Object* owner) override { _owner = owner; }

 protected:
  engine::Ref<engine::Object> _owner;
};

}  // namespace inn
