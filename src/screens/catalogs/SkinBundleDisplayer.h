#pragma once

#include <vector>

#include "screens/catalogs/ItemPropertyDisplayer.h"
#include "toolkit/core/EventBus.h"

namespace engine {
class Label;
}
namespace inn {
class FurnitureSkinBundle;
}

namespace screens {

// The skin bundle that a package of the shop holds, shown through displayers of its own. Bind the
// button that opens it to `OpenBundle`.
class SkinBundleDisplayer : public ItemPropertyDisplayer, public toolkit::IEventPublisher {
 public:
  void DisplayProperty(inn::ICatalogable* product) override;
  void OpenBundle();

 private:
  ENGINE_DESCRIBED(SkinBundleDisplayer);
  void OnUnlockedCountChanged(int count);

  std::vector<engine::Ref<ItemPropertyDisplayer>> _propertyDisplayers;
  engine::Ref<engine::Label> _txtUnlockedCount;
  engine::Ref<inn::IapProduct> _currentProduct;
  engine::Ref<inn::FurnitureSkinBundle> _currentBundle;
};

}  // namespace screens
