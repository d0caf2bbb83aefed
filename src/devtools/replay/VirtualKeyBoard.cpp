/*
 * Types into a display field that stands in for the focused one: showing copies the text and
 * settings over, hiding copies the text back. ShowKeys builds each of the three layouts from lines
 * of letters, and a click on a key adds its letter to the display field.
 */
#include "devtools/replay/VirtualKeyBoard.h"

#include "devtools/menu/CheatsUISection.h"
#include "engine/platform/SoftKeyboard.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"

namespace devtools {

ENGINE_TYPE(VirtualKeyBoard) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(InputFieldDisplay, AlphabeticLines, NumericLines, SymbolsLines, _rows, _key);
  ENGINE_METHODS(HideKeyBoard, AddCharToInput, RemoveChar, ToogleMayusMinusAllKeys,
                 EnableAlphabetic, EnableNumeric, EnableSymbols);
}

ENGINE_TYPE(KeyBoardOpener) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_keyboard);
}

void VirtualKeyBoard::ShowKeyBoard() {
  engine::InputField* field = engine::InputField::Focused();
  if (!field) return;
  // Kept now, because the display field takes the focus further down.
  InputFieldSelected = field;
  engine::SoftKeyboard::Allow(false);
  Owner()->SetActive(true);
  InputFieldDisplay->SetContent(field->Content());
  InputFieldDisplay->SetLimit(field->Limit());
  if (field->Placeholder()) {
    InputFieldDisplay->Placeholder()->SetText(field->Placeholder()->Text());
  }
  InputFieldDisplay->SetText(field->Text());
  InputFieldDisplay->Focus();
  // Set before the keys are built, since ShowKeys reads it.
  _isUpper = false;
  field->Content() == engine::ContentType::Whole ? EnableNumeric() : EnableAlphabetic();
}

void VirtualKeyBoard::HideKeyBoard() {
  if (InputFieldSelected) InputFieldSelected->SetText(InputFieldDisplay->Text());
  engine::SoftKeyboard::Allow(true);
  Owner()->SetActive(false);
}

void VirtualKeyBoard::AddCharToInput(std::string letter) {
  InputFieldDisplay->SetText(InputFieldDisplay->Text() + letter);
  InputFieldDisplay->Focus();
}

void VirtualKeyBoard::RemoveChar() {
  // Works on whole code points: an "é" of two bytes goes at once, where dropping a byte would
  // leave broken UTF-8.
  std::u32string text = engine::CodePoints(InputFieldDisplay->Text());
  if (!text.empty()) text.pop_back();
  std::string left;
  for (char32_t letter : text) engine::AppendCodePoint(left, letter);
  InputFieldDisplay->SetText(left);
  InputFieldDisplay->Focus();
}

// Leads to the letters, whichever layout was shown.
void VirtualKeyBoard::ToogleMayusMinusAllKeys() {
  _isUpper = !_isUpper;
  EnableAlphabetic();
}

void VirtualKeyBoard::ShowKeys(const std::vector<std::string>& lines) {
  for (size_t i = 0; i < _rows.size(); ++i) {
    RowList row(_rows[i]);
    row.Clear();
    // Rows without a line stay empty: with four rows and three lines, the fourth is only cleared.
    if (i >= lines.size()) continue;
    for (char32_t letter : engine::CodePoints(_isUpper ? engine::ToUpper(lines[i]) : lines[i])) {
      std::string text;
      engine::AppendCodePoint(text, letter);
      engine::SceneObject* key = row.Add(_key);
      key->GetInChildren<engine::Label>()->SetText(text);
      // The letter is captured by value, so each key keeps its own after the loop.
      key->Get<engine::Button>()->onClick.Add(this, [this, text] { AddCharToInput(text); });
    }
  }
}

}  // namespace devtools
