/*
 * Stores a product's look and its link to the shop, and tells listeners when the look is replaced.
 */
#include "inn/catalog/GameProduct.h"

#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"

namespace inn {

ENGINE_TYPE(GameProduct) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(_nameData, _drawableData, _purchaseData, _reputationData, _bundle);
}

void GameProduct::SetDrawableData(const inn::DrawableData& drawable) {
  // Stored before the event, so listeners reading DrawableData() get the new look.
  _drawableData = drawable;
  _drawableChanged.Invoke(_drawableData);
}

void GameProduct::SetBundle(IapProduct* product) {
  _bundle = product;
}

IapProduct* GameProduct::Bundle() const {
  return _bundle;
}

}  // namespace inn
