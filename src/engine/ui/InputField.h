#pragma once

#include <string>

#include "engine/ui/Label.h"
#include "engine/ui/Selectable.h"

namespace engine {

enum class ContentType { Standard, Whole, Decimal, Password };

// A line of text that the player types. While one is selected, the program opens the keyboard.
class InputField final : public Selectable, public IPointerClick, public IKeyboard {
 public:
  BoundEvent<std::string> onChanged;
  // Typing ended, by the return key or by leaving the field.
  BoundEvent<std::string> onEndEdit;

  const std::string& Text() const { return _text; }
  // Cut to what the field takes.
  void SetText(const std::string& text) { Set(text, true); }
  void SetTextWithoutNotice(const std::string& text) { Set(text, false); }
  ContentType Content() const { return _content; }
  void SetContent(ContentType content) { _content = content; }
  // In characters; 0: any number.
  int Limit() const { return _limit; }
  void SetLimit(int characters) { _limit = characters; }
  Label* Placeholder() const { return _placeholder; }

  // The field that the keyboard goes to, if any.
  static InputField* Focused();
  void Focus();
  void EndEdit();

  void OnEnable() override;
  void OnPointerClick(PointerEvent& event) override;
  void OnSelect() override;
  void OnDeselect() override;
  void OnKey(Key key) override;
  void OnText(const std::string& utf8) override;
  void EndDraw(CanvasPainter& painter) override;

 private:
  ENGINE_DESCRIBED(InputField);
  void Set(const std::string& text, bool notice);
  void Replace(std::u32string text);
  bool Accepts(char32_t c, const std::u32string& text, size_t at) const;
  InputField* Next() const;
  void Show();

  std::string _text;
  ContentType _content = ContentType::Standard;
  int _limit = 0;
  // The label lies left-aligned in a rectangle with a RectMask, and slides in it.
  Ref<Label> _label, _placeholder;
  Color _caretColor{0.35f, 0.2f, 0.15f, 1};

  size_t _caret = 0;  // in characters
  bool _editing = false;
  double _shownSince = 0;
};

}  // namespace engine
