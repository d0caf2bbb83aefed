#include "inn/catalog/GameProduct.h"

#include "inn/catalog/FurnitureSkinBundle.h"
#include "inn/catalog/IapProduct.h"

namespace inn {

ENGINE_TYPE(IapProduct) {
  type.Base<engine::DataAsset>();
}
ENGINE_TYPE(FurnitureSkinBundle) {
  type.Base<engine::DataAsset>();
}

ENGINE_TYPE(GameProduct) {
  type.Base<engine::DataAsset>();
  type.Field("_nameData", &GameProduct::_nameData);
  type.Field("_drawableData", &GameProduct::_drawableData);
  type.Field("_purchaseData", &GameProduct::_purchaseData);
  type.Field("_reputationData", &GameProduct::_reputationData);
  type.Field("_bundle", &GameProduct::_bundle);
}

void GameProduct::SetDrawableData(const inn::DrawableData& drawable) {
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
