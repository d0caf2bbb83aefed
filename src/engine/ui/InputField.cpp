/*
 * Edits one line of text, stored as UTF-8, at a caret that counts code points. OnText and OnKey
 * decode the text, move the caret, change the text and pass it to Replace, while SetText goes
 * through Set. Both end in Show, which refreshes the label, slides it to keep the caret in view
 * and restarts the blinking that EndDraw draws. Input counts only while `_editing` is on, from
 * Focus or OnSelect until EndEdit.
 */
#include "engine/ui/InputField.h"

#include <cmath>

#include "engine/core/GameRun.h"
#include "engine/graphics/Shapes.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/Pointer.h"

namespace engine {

namespace {

constexpr char32_t kDot = 0x2022;
constexpr float kCaretWidth = 4;
constexpr double kBlinkSeconds = 1;

std::string Utf8(const std::u32string& text) {
  std::string utf8;
  for (char32_t c : text) AppendCodePoint(utf8, c);
  return utf8;
}

}  // namespace

ENGINE_ENUM(ContentType, Standard, Whole, Decimal, Password);

ENGINE_TYPE(InputField) {
  type.Base<Selectable>();
  ENGINE_FIELDS(onChanged, onEndEdit, _text, _content, _limit, _label, _placeholder, _caretColor);
  ENGINE_METHODS(SetText);
}

InputField* InputField::Focused() {
  SceneObject* selected = Pointer::Selected();
  auto* field = selected ? selected->Get<InputField>() : nullptr;
  // A field can stay selected after EndEdit, so selection alone is not enough.
  return field && field->_editing ? field : nullptr;
}

void InputField::OnEnable() {
  Selectable::OnEnable();
  // Typed tags must appear as plain characters, and a single line that slides sideways must not
  // wrap.
  if (_label) _label->richText = _label->wrap = false;
  Show();
}

void InputField::Focus() {
  if (!IsActiveAndEnabled() || !IsInteractable()) return;
  Pointer::Select(Owner());
  _editing = true;
  _caret = CodePointCount(_text);
  Show();
}

void InputField::EndEdit() {
  if (!_editing) return;
  // Cleared before the listeners run, so that a further EndEdit from one of them returns at once
  // instead of reporting twice.
  _editing = false;
  Show();
  onEndEdit.Invoke(_text);
}

void InputField::OnSelect() {
  if (IsInteractable()) _editing = true;
}
void InputField::OnDeselect() {
  EndEdit();
}

void InputField::OnPointerClick(PointerEvent& event) {
  if (!IsInteractable()) return;
  Focus();
  // Focus has put the caret at the end, which is the only place in an empty text.
  if (!_label || _text.empty()) return;
  auto local = _label->Rect()->ScreenToLocal(event.position, event.PressCamera());
  Rect r = _label->Rect()->Rect();
  // The layout counts from the rectangle's lower left corner, hence the subtraction.
  if (local) _caret = _label->Layout().CaretAt(*local - Vec2{r.x, r.y});
  Show();
}

// Judges one character against the text so far, so refused ones are dropped and the rest kept: in
// a Whole field "1-2" becomes "12" and "3.7" becomes "37".
bool InputField::Accepts(char32_t c, const std::u32string& text, size_t at) const {
  // Control characters, line breaks among them, would spoil the single line.
  if (c < 32 || c == 127) return false;
  if (_content != ContentType::Whole && _content != ContentType::Decimal) return true;
  if (c == '-') return at == 0 && text.find(U'-') == std::u32string::npos;
  if (c == '.') return _content == ContentType::Decimal && text.find(U'.') == std::u32string::npos;
  return c >= '0' && c <= '9';
}

void InputField::Set(const std::string& utf8, bool notice) {
  std::u32string text;
  for (char32_t c : CodePoints(utf8)) {
    // Only accepted characters count towards the limit.
    if (_limit > 0 && static_cast<int>(text.size()) >= _limit) break;
    if (Accepts(c, text, text.size())) text += c;
  }
  // A shorter text could leave the caret past its end, and Show reads it.
  _caret = std::min(_caret, text.size());
  std::string before = std::exchange(_text, Utf8(text));
  Show();
  // Compares the filtered text, so input that comes down to the same text raises no event.
  if (notice && _text != before) onChanged.Invoke(_text);
}

// Callers move the caret first, since Show uses it, and call this only for a real change, since it
// always notifies.
void InputField::Replace(std::u32string text) {
  _text = Utf8(text);
  Show();
  onChanged.Invoke(_text);
}

void InputField::OnText(const std::string& utf8) {
  if (!_editing || !IsInteractable()) return;
  std::u32string text = CodePoints(_text);
  size_t before = text.size();
  for (char32_t c : CodePoints(utf8)) {
    if (_limit > 0 && static_cast<int>(text.size()) >= _limit) break;
    if (!Accepts(c, text, _caret)) continue;
    // The caret moves along with each insertion: "bc" typed at 1 in "ad" gives "abcd" with the
    // caret at 3.
    text.insert(_caret++, 1, c);
  }
  // Text only grows here, so an equal length means that nothing was accepted.
  if (text.size() != before) Replace(text);
}

void InputField::OnKey(Key key) {
  if (!_editing || !IsInteractable()) return;
  std::u32string text = CodePoints(_text);
  switch (key) {
    case Key::Backspace:
      if (_caret > 0) Replace(text.erase(--_caret, 1));
      break;
    case Key::Delete:
      if (_caret < text.size()) Replace(text.erase(_caret, 1));
      break;
    case Key::Left:
      if (_caret > 0) --_caret;
      break;
    case Key::Right:
      if (_caret < text.size()) ++_caret;
      break;
    case Key::Home:
      _caret = 0;
      break;
    case Key::End:
      _caret = text.size();
      break;
    case Key::Tab:
      if (InputField* next = Next()) next->Focus();
      // Returns without Show, as the focus has moved to another field.
      return;
    case Key::Return:
    case Key::KeypadEnter:
    case Key::Escape:
    case Key::Back:
      // Losing the selection ends the edit through OnDeselect.
      Pointer::Select(nullptr);
      return;
    default:
      return;
  }
  Show();
}

// The one after it among those nearest to it; the first again after the last.
InputField* InputField::Next() const {
  for (SceneObject* group = Owner()->Parent(); group; group = group->Parent()) {
    std::vector<InputField*> fields = group->GetAllInChildren<InputField>();
    std::erase_if(fields,
                  [](InputField* f) { return !f->IsActiveAndEnabled() || !f->IsInteractable(); });
    // A group with fewer than two usable fields offers no other one, so the search widens to its
    // parent.
    if (fields.size() < 2) continue;
    auto next = std::ranges::find(fields, this) + 1;
    return next == fields.end() ? fields.front() : *next;
  }
  return nullptr;
}

void InputField::Show() {
  // Restarts the blink, so the caret is visible right after each keystroke or move.
  _shownSince = Time::UnscaledNow();
  if (_placeholder) _placeholder->Owner()->SetActive(_text.empty());
  if (!_label) return;
  bool hidden = _content == ContentType::Password;
  // One dot per code point keeps caret positions the same as in the real text.
  _label->SetText(hidden ? Utf8(std::u32string(CodePointCount(_text), kDot)) : _text);
  RectTransform* rect = _label->Rect();
  if (!rect || !rect->ParentRect()) return;
  // The caret stays in sight.
  float caret = _text.empty() ? 0 : _label->Layout().CaretRect(static_cast<uint32_t>(_caret)).x;
  float room = rect->ParentRect()->Width() - kCaretWidth;
  Vec2 min = rect->OffsetMin(), max = rect->OffsetMax();
  // Moves the label only as far as needed. With room 196 and the caret at 250 the shift is -54; a
  // caret back at 100 leaves it there, and one at 30 makes it -30. Outside editing the text
  // returns to its start.
  float shift = _editing ? std::clamp(min.x, -caret, std::min(0.0f, room - caret)) : 0;
  // Both offsets move by the same amount, which keeps the label's width.
  if (shift != min.x) rect->SetOffsets({shift, min.y}, {max.x + shift - min.x, max.y});
}

void InputField::EndDraw(CanvasPainter& painter) {
  if (!_editing || !_label) return;
  if (std::fmod(Time::UnscaledNow() - _shownSince, kBlinkSeconds) > kBlinkSeconds / 2) return;
  Rect box = _label->Rect()->Rect();
  Rect caret = _label->Layout().CaretRect(static_cast<uint32_t>(_caret));
  // Without text the caret gets the height of the font size, centred: in a box 60 high with size
  // 40 it starts at 10.
  if (_text.empty()) caret = {0, box.height / 2 - _label->size / 2, 0, _label->size};
  DrawRect(painter.list, {box.x + caret.x, box.y + caret.y, kCaretWidth, caret.height},
           painter.Place(*_label->Owner()), {.color = painter.Tint(_caretColor)});
}

}  // namespace engine
