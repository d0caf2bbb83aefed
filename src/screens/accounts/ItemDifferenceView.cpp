/*
 * Turns tracked items of a save into rows of icon, amount and localized name. `Add` copies a
 * template and fills the copy through `Show`; `Clear` empties the parent before a new list.
 */
#include "screens/accounts/ItemDifferenceView.h"

#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "framework/texts/Localization.h"

namespace screens {

using engine::SceneObject;
using online::CloudItemsData;

ENGINE_TYPE(ItemDifferenceView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_icon, _differenceValue);
}

void ItemDifferenceView::Show(const std::string& value, const CloudItemsData& item) {
  _icon->sprite = item.icon;
  _differenceValue->SetText("x" + value + " " + framework::Localization::Get(item.lexoraID));
}

void ItemDifferenceView::Add(const SceneObject& itemTemplate, SceneObject* parent,
                             const std::string& value, const CloudItemsData& item) {
  SceneObject* row = engine::Instantiate(&itemTemplate, parent);
  // `Clear` destroys active rows only, so this also marks the copy for removal.
  row->SetActive(true);
  row->Get<ItemDifferenceView>()->Show(value, item);
}

void ItemDifferenceView::Clear(SceneObject* parent) {
  // Walks a copy of the child list, since destroying rows may change the original. An inactive
  // template kept here survives.
  for (SceneObject* row : std::vector(parent->Children().begin(), parent->Children().end())) {
    if (row->IsActiveSelf()) engine::Destroy(row);
  }
}

}  // namespace screens
