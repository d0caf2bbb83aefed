#pragma once

#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/PointerEvent.h"

namespace engine {
class InputField;
class Label;
}  // namespace engine

namespace devtools {

// A keyboard of the game's own, which no macro has to wait for. It types into a field above its
// keys; hiding it hands the text to the field that it was opened for.
class VirtualKeyBoard : public engine::Component {
 public:
  // For the field that has the focus.
  void ShowKeyBoard();
  void HideKeyBoard();
  void AddCharToInput(std::string letter);
  void RemoveChar();
  void ToogleMayusMinusAllKeys();
  void EnableAlphabetic() { ShowKeys(AlphabeticLines); }
  void EnableNumeric() { ShowKeys(NumericLines); }
  void EnableSymbols() { ShowKeys(SymbolsLines); }

 private:
  ENGINE_DESCRIBED(VirtualKeyBoard);
  void ShowKeys(const std::vector<std::string>& lines);

  engine::Ref<engine::InputField> InputFieldSelected, InputFieldDisplay;
  // A line of letters for each row.
  std::vector<std::string> AlphabeticLines, NumericLines, SymbolsLines;
  std::vector<engine::Ref<engine::SceneObject>> _rows;
  engine::Ref<engine::SceneObject> _key;
  bool _isUpper = false;
};

// On input fields that want it.
class KeyBoardOpener : public engine::Component, public engine::IPointerClick {
 public:
  void OnPointerClick(engine::PointerEvent&) override { _keyboard->ShowKeyBoard(); }

 private:
  ENGINE_DESCRIBED(KeyBoardOpener);
  engine::Ref<VirtualKeyBoard> _keyboard;
};

}  // namespace devtools
