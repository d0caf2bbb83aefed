/*
 * Finds the skin bundle inside a shop package, passes it to a list of nested displayers and keeps
 * an unlocked count such as "3/8" up to date. DisplayProperty resets the state, then resolves
 * product and bundle in turn and stops at the first that is missing. OpenBundle publishes the
 * package, not the bundle.
 */
#include "screens/catalogs/SkinBundleDisplayer.h"

#include "engine/core/SceneObject.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"
#include "inn/messages/GameplayMessages.h"

namespace screens {

ENGINE_TYPE(SkinBundleDisplayer) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_propertyDisplayers, _txtUnlockedCount);
  ENGINE_METHODS(OpenBundle);
}

void SkinBundleDisplayer::DisplayProperty(inn::ICatalogable* product) {
  // The count handler reads the current bundle, so the old subscription ends before that is
  // cleared.
  EndListening();
  _currentBundle = nullptr;
  _currentProduct = dynamic_cast<inn::IapProduct*>(product);
  if (!_currentProduct) return;
  _currentBundle = _currentProduct->RewardableData().RewardData().SkinBundle();
  if (!_currentBundle) return;
  _currentBundle->UnlockedCountChanged.Add(WhileEnabled(this),
                                           &SkinBundleDisplayer::OnUnlockedCountChanged);
  for (ItemPropertyDisplayer* displayer : _propertyDisplayers) {
    if (displayer) displayer->DisplayProperty(_currentBundle);
  }
  // The event reports later changes only, so the first count is pushed by hand.
  OnUnlockedCountChanged(_currentBundle->GetUnlockedCount());
}

void SkinBundleDisplayer::OnUnlockedCountChanged(int count) {
  if (!_txtUnlockedCount) return;
  _txtUnlockedCount->SetText(engine::ToText(count) + "/" +
                             engine::ToText(_currentBundle->GetBundleCount()));
}

void SkinBundleDisplayer::OpenBundle() {
  toolkit::EventBus::Instance().PublishEvent(
      this, inn::OpenFurnitureBundleTriggered{.Product = _currentProduct});
}

}  // namespace screens
