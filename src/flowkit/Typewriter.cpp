/*
 * Reveals a label's text by raising its count of visible characters. Advance turns elapsed time
 * into letters owed and pays them out, going into debt at punctuation to make a rest. The text
 * itself stays untouched, so the caller sets it before constructing this.
 */
#include "flowkit/Typewriter.h"

#include <algorithm>
#include <string_view>

#include "engine/platform/Utf8.h"

namespace flowkit {

namespace {

bool EndsSentence(char32_t c) {
  constexpr std::u32string_view kEnds = U".!?…。！？";
  return kEnds.find(c) != kEnds.npos;
}
bool IsSign(char32_t c) {
  constexpr std::u32string_view kSigns = U" \n,;:-–—()\"'“”„«»、「」・";
  return EndsSentence(c) || kSigns.find(c) != kSigns.npos;
}

}  // namespace

Typewriter::Typewriter(engine::Label& label, int shown, float speed, float pause)
    : _label(&label), _speed(speed), _pause(pause) {
  label.visibleCharacters = shown;
}

bool Typewriter::IsDone() const {
  // A label that is gone counts as done, which ends the callers' loops. A negative count means
  // that all is visible, as ShowAll sets it.
  return !_label || _label->visibleCharacters < 0 ||
         _label->visibleCharacters >= _label->CharacterCount();
}

bool Typewriter::Advance(float seconds, bool& isVoiced) {
  if (IsDone()) return false;
  // Fractions carry over: 45 letters a second over 0.1 s owe 4.5, so four appear and 0.5 stays for
  // the next call.
  _due += seconds * _speed;
  bool added = false;
  while (_due >= 1 && !IsDone()) {
    _due -= 1;
    added = true;
    char32_t c = CharacterAt(_label->visibleCharacters++);
    isVoiced |= !IsSign(c);
    if (IsDone()) break;
    // "Wait..." rests once, at its last dot.
    bool rests = EndsSentence(c) && !EndsSentence(CharacterAt(_label->visibleCharacters));
    if (rests) {
      // The debt must be earned back before another letter comes: 0.18 s at 45 letters a second is
      // 8.1 letters. Commas cost half.
      _due -= _pause * _speed;
    } else if (c == U',' || c == U'、') {
      _due -= _pause * _speed * 0.5f;
    }
  }
  return added;
}

void Typewriter::ShowAll() {
  if (_label) _label->visibleCharacters = -1;
}

char32_t Typewriter::CharacterAt(int index) const {
  const std::string& text = _label->Text();
  // The index counts visible characters, while the text has tags and multi-byte letters, so the
  // layout translates it into a byte offset.
  size_t at = _label->Layout().SourceOffset(static_cast<uint32_t>(index));
  if (at >= text.size()) return 0;
  std::string_view rest = std::string_view(text).substr(at);
  return engine::TakeCodePoint(rest);
}

}  // namespace flowkit
