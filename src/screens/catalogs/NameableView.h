/*
 * Casts a product to its nameable side and passes that on, so a null product and one that has no
 * name both arrive as null.
 */
#pragma once

#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace framework {
class LocalizedTextComponent;
}

namespace screens {

// A product's name and description.
class NameableView : public ItemPropertyDisplayer {
 public:
  void DisplayProperty(inn::ICatalogable* product) override {
    SetNameable(dynamic_cast<inn::INameable*>(product));
  }
  void SetNameable(const inn::INameable* nameable);

 private:
  ENGINE_DESCRIBED(NameableView);
  engine::Ref<framework::LocalizedTextComponent> _localizedTitle, _txtDescription;
};

}  // namespace screens
