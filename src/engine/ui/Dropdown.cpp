/*
 * Shows the chosen option as a caption and opens a list to choose another. Set clamps the value,
 * refreshes the caption and tells listeners if asked. Open lays a blocker over the canvas and puts
 * a copy of the list in it, with one copied row per option. A tap on a row goes through Pick, a
 * tap on the blocker to Close. The blocker in `_shown` is also what marks the list as open.
 */
#include "engine/ui/Dropdown.h"

#include <algorithm>

#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"

namespace engine {

ENGINE_TYPE(Dropdown) {
  type.Base<Selectable>();
  ENGINE_FIELDS(onChanged, _options, _value, _caption, _list, _row);
  ENGINE_METHODS(SetValue);
}

void Dropdown::SetOptions(std::vector<std::string> options) {
  _options = std::move(options);
  // The index is kept, not the text; a value that had to be clamped is not announced.
  Set(_value, false);
}

void Dropdown::Set(int value, bool notice) {
  // With three options 7 becomes 2. Without options the upper bound is held at 0, as size minus
  // one would be -1.
  value = std::clamp(value, 0, std::max(0, static_cast<int>(_options.size()) - 1));
  bool changed = value != _value;
  _value = value;
  if (_caption) _caption->SetText(_options.empty() ? "" : _options[static_cast<size_t>(value)]);
  if (changed && notice) onChanged.Invoke(value);
}

void Dropdown::OnEnable() {
  Selectable::OnEnable();
  Set(_value, false);
}

void Dropdown::OnDisable() {
  Selectable::OnDisable();
  Close();
}

void Dropdown::OnPointerClick(PointerEvent&) {
  if (IsInteractable()) IsOpen() ? Close() : Open();
}

void Dropdown::Open() {
  // Climbs past canvases that do not sort themselves; if none does, nothing opens.
  Canvas* canvas = Canvas::Of(Owner());
  while (canvas && !canvas->SortsItself()) canvas = Canvas::Of(canvas->Owner()->Parent());
  if (IsOpen() || !canvas || !_list || !_row) return;

  auto* blocker = new SceneObject("DropdownList", canvas->Owner());
  auto* rect = blocker->Add<RectTransform>();
  rect->SetAnchors({0, 0}, {1, 1});
  rect->SetOffsets({}, {});
  blocker->Add<Picture>()->color.a = 0;
  blocker->Add<Button>()->onClick.Add(this, &Dropdown::Close);
  _shown = blocker;

  // Made in place, so that it lies where it was authored.
  SceneObject* list = Instantiate(_list.Get(), Owner());
  // Its size must not depend on what it lies in.
  Vec2 size = list->Rect()->Size();
  Vec3 place = list->LocalPosition();
  // With all anchors in one point the size no longer follows the parent. Size and place are read
  // before this and set again after it.
  list->Rect()->SetAnchors({0.5f, 0.5f}, {0.5f, 0.5f});
  list->Rect()->SetSize(size);
  list->SetLocalPosition(place);
  std::string rowName = _row->Name();
  list->SetParent(blocker, KeepPlace::World);
  list->SetActive(true);
  auto find = [&](auto& self, SceneObject* o) -> SceneObject* {
    if (o->Name() == rowName) return o;
    for (SceneObject* child : o->Children()) {
      if (SceneObject* found = self(self, child)) return found;
    }
    return nullptr;
  };
  // `_row` is the authored row, so its counterpart in the copy is found by name.
  SceneObject* row = find(find, list);
  if (!row) return;
  for (int i = 0; i < static_cast<int>(_options.size()); ++i) {
    SceneObject* entry = Instantiate(row, row->Parent());
    const std::string& option = _options[static_cast<size_t>(i)];
    entry->SetName(option);
    entry->SetActive(true);
    if (auto* label = entry->GetInChildren<Label>()) label->SetText(option);
    if (auto* button = entry->GetInChildren<Button>()) {
      button->onClick.Add(this, [this, i] { Pick(i); });
    }
  }
  RebuildLayout(list);
}

void Dropdown::Close() {
  if (!_shown) return;
  _shown->SetActive(false);
  Destroy(_shown);
  _shown = nullptr;
}

void Dropdown::Pick(int value) {
  // Closed first, so that listeners of onChanged find the list shut.
  Close();
  SetValue(value);
}

}  // namespace engine
