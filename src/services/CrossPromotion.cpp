/*
 * Shows a promotion card from the assets and tells through onClose when the player is done with
 * it. Both buttons end in Close, so the listeners hear of it whether or not the link was followed.
 */
#include "services/CrossPromotion.h"

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"

namespace services {

ENGINE_TYPE(CrossPromotionCard) {
  ENGINE_FIELDS(_url);
  ENGINE_METHODS(Look, Close);
}

bool CrossPromotion::ShowFullscreen(engine::SceneObject* parent) {
  auto* card =
      available ? engine::Assets::Load<engine::SceneObject>("services/CrossPromotion") : nullptr;
  if (!card) return false;
  engine::Instantiate(card, parent);
  return true;
}

void CrossPromotionCard::Look() {
  engine::Platform::Current().device.urls->Open(_url);
  Close();
}

void CrossPromotionCard::Close() {
  // Inactive before the event, so listeners find the card already gone from view. It is not
  // destroyed here.
  Owner()->SetActive(false);
  engine::State<CrossPromotion>().onClose.Invoke();
}

}  // namespace services
