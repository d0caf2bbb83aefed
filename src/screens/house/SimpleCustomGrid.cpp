/*
 * Puts new items straight under RowsParent, and empties it by recycling the first child until none
 * is left.
 */
#include "screens/house/SimpleCustomGrid.h"

namespace screens {

ENGINE_TYPE(SimpleCustomGrid) {
  type.Base<toolkit::CustomGrid>();
}

void SimpleCustomGrid::ClearGrid() {
  // RecycleItem has to take the child off RowsParent, or the loop below would not end.
  ScrollToTop();
  while (RowsParent()->ChildCount() > 0) RecycleItem(RowsParent()->Child(0));
}

engine::SceneObject* SimpleCustomGrid::AddItemToGrid() {
  engine::SceneObject* item = GetNewItem();
  item->SetParent(RowsParent(), engine::KeepPlace::Local);
  return item;
}

}  // namespace screens
