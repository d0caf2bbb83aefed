/*
 * Fills one place's picture, price and button, and turns it to the sold look when it is empty,
 * sold or just bought. Setup wires the button to OnBuy, which hands the place to the store's
 * screen to be marked.
 */
#include "monetisation/store_objects/NItemStoreController.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/inventory/InventoryItemData.h"
#include "framework/texts/FontMaterialPack.h"
#include "framework/texts/Localization.h"

namespace monetisation {

using framework::Localization;

ENGINE_TYPE(NItemStoreController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(itemImage, price, buyButton);
}

void NItemStoreControllerBase::Setup(Place data, NStoreControllerBase* store) {
  model = std::move(data);
  controller = store;
}

void NItemStoreController::Setup(Place data, NStoreControllerBase* store) {
  NItemStoreControllerBase::Setup(std::move(data), store);
  bool isOffered = model && model->InventoryItem() && !model->IsSold();
  itemImage->SetEnabled(isOffered);
  // Setup can run again on the same button; without this, old handlers would stay and one click
  // would call OnBuy several times.
  buyButton->onClick.RemoveAll();
  if (!isOffered) return ShowSold();
  price->SetText(engine::PlainNumber(model->Cost()));
  itemImage->sprite = model->InventoryItem()->Icon();
  buyButton->onClick.Add(this, &NItemStoreController::OnBuy);
}

void NItemStoreController::OnBuy() {
  // The handler stays attached after a purchase, so this check keeps a second click from reporting
  // and saving the sale again.
  if (!model->IsSold()) model = controller->OnBuyItem(model);
  ShowSold();
}

void NItemStoreController::ShowSold() {
  auto* materials = Localization::Instance()->CurrentFontMaterial();
  if (auto* material = materials ? materials->GetMaterial(0) : nullptr) material->ApplyTo(*price);
  price->SetText(Localization::Get("Store_Sold"));
}

}  // namespace monetisation
