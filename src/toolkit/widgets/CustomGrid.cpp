/*
 * Builds a grid by nesting: rows lie under `_rowsParent` and each takes items until it has
 * `_columns` children. AddItemToGrid looks for a row with room, then for a recycled one, and
 * instantiates a row only when both fail. ClearGrid parks items and rows, inactive, under the
 * grid's own object. It goes by `_currentRows`, so only rows that came through GetNewRow are
 * recycled.
 */
#include "toolkit/widgets/CustomGrid.h"

#include <ranges>

#include "engine/ui/Layout.h"

namespace toolkit {

using engine::KeepPlace;
using engine::Ref;
using engine::SceneObject;

void CustomGrid::OnCreate() {
  // A message shown or hidden before this call stays as it was set.
  if (!_changed) ShowMessage(false);
}

void CustomGrid::ScrollToTop() {
  if (_scrollRect) _scrollRect->SetVerticalPosition(1);
}

SceneObject* CustomGrid::AddItemToGrid() {
  SceneObject* row = FindRow();
  if (!row) row = GetNewRow();
  SceneObject* item = GetNewItem();
  item->SetParent(row, KeepPlace::Local);
  return item;
}

bool CustomGrid::HasRoom(const SceneObject* row) const {
  return row->ChildCount() < _columns;
}

SceneObject* CustomGrid::FindRow() const {
  const std::vector<SceneObject*>& rows = _rowsParent->Children();
  if (rows.empty()) return nullptr;
  // When the last child is a row, only that one is tried. Otherwise the search runs backwards past
  // the message: with 3 columns and rows of 3, 3 and 1 items, the next item joins the third row.
  if (rows.back()->Get<engine::HorizontalLayoutGroup>()) {
    return HasRoom(rows.back()) ? rows.back() : nullptr;
  }
  // The message lies last.
  for (SceneObject* row : rows | std::views::reverse) {
    if (row->Get<engine::HorizontalLayoutGroup>() && row->IsActive() && HasRoom(row)) return row;
  }
  return nullptr;
}

// Hands out the object parked longest and drops empty references on the way. Null tells the caller
// to instantiate.
static SceneObject* TakeFirst(std::deque<Ref<SceneObject>>& queue) {
  while (!queue.empty()) {
    Ref<SceneObject> first = queue.front();
    queue.pop_front();
    if (first) return first;
  }
  return nullptr;
}

SceneObject* CustomGrid::GetNewRow() {
  SceneObject* row = TakeFirst(_recycledRows);
  if (row) {
    row->SetParent(_rowsParent, KeepPlace::Local);
    row->SetActive(true);
  } else {
    row = engine::Instantiate(_rowPrefab.Get(), _rowsParent);
  }
  _currentRows.push_back(row);
  return row;
}

SceneObject* CustomGrid::GetNewItem() {
  SceneObject* item = TakeFirst(_recycledItems);
  if (!item) return engine::Instantiate(_itemPrefab.Get());
  item->SetActive(true);
  return item;
}

void CustomGrid::Store(SceneObject* object, std::deque<Ref<SceneObject>>& queue) {
  object->SetActive(false);
  queue.push_back(object);
  // Leaving its parent matters as much as being hidden: a parked item no longer counts in HasRoom,
  // and the loop in ClearGrid ends only because each child moves out.
  object->SetParent(Owner(), KeepPlace::Local);
}

void CustomGrid::RecycleItem(SceneObject* item) {
  Store(item, _recycledItems);
}

void CustomGrid::ClearGrid() {
  ScrollToTop();
  for (SceneObject* row : std::exchange(_currentRows, {})) {
    if (!row) continue;
    while (row->ChildCount() > 0) RecycleItem(row->Child(0));
    // Stored after its items have left, so a row taken up again starts empty.
    Store(row, _recycledRows);
  }
}

void CustomGrid::ShowMessage(bool show) {
  if (_messageRow) _messageRow->SetActive(show);
  _changed = true;
}

void CustomGrid::SetMessageAfterColumn(int column) {
  // With no columns the division is avoided and the message goes first.
  if (_messageRow) _messageRow->SetSiblingIndex(_columns == 0 ? 0 : column / _columns);
  ShowMessage(true);
}

void CustomGrid::SetMessageText(const std::string& key) {
  if (_txtMessage) _txtMessage->SetKey(key);
}

void CustomGrid::SetMessageIcon(engine::Sprite* icon) {
  if (_messageIcon) _messageIcon->sprite = icon;
}

ENGINE_TYPE(CustomGrid) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_columns, _rowsParent, _itemPrefab, _rowPrefab, _messageRow, _txtMessage,
                _messageIcon, _scrollRect);
  ENGINE_METHODS(ClearGrid, ShowMessage);
}

}  // namespace toolkit
