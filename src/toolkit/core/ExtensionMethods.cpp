/*
 * Rewrites names from one letter style to another, clones described records and resets transforms.
 * The text functions share Rewrite, which decodes the text into code points and shows each letter
 * with its neighbours from the input, not from the output written so far. Clone relies on the type
 * descriptions to create and fill an object whose class is known only at run time.
 */
#include "toolkit/core/ExtensionMethods.h"

#include <unicode/uchar.h>

#include "engine/core/Copying.h"
#include "engine/core/SceneObject.h"
#include "engine/platform/Utf8.h"

namespace toolkit {

namespace {

UChar32 Code(char32_t c) {
  return static_cast<UChar32>(c);
}
bool IsUpper(char32_t c) {
  // Title case letters such as U+01C5 are a category of their own, neither upper nor lower here.
  return u_charType(Code(c)) == U_UPPERCASE_LETTER;
}
bool IsLower(char32_t c) {
  return u_charType(Code(c)) == U_LOWERCASE_LETTER;
}
bool IsDigit(char32_t c) {
  // The mask takes in all number categories, so superscripts and Roman numeral characters count as
  // well as decimal digits.
  return (U_GET_GC_MASK(Code(c)) & U_GC_N_MASK) != 0;
}
char32_t Upper(char32_t c) {
  return static_cast<char32_t>(u_toupper(Code(c)));
}
char32_t Lower(char32_t c) {
  return static_cast<char32_t>(u_tolower(Code(c)));
}

// Builds a text from what `write` makes of each letter, given the one before (0 at first) and the
// one after (0 at the end).
template <class F>
std::string Rewrite(std::string_view text, F write) {
  std::u32string letters = engine::CodePoints(text);
  std::string result;
  for (size_t i = 0; i < letters.size(); ++i) {
    write(result, i > 0 ? letters[i - 1] : U'\0', letters[i],
          i + 1 < letters.size() ? letters[i + 1] : U'\0');
  }
  return result;
}

}  // namespace

std::string SplitByCapital(std::string_view text) {
  return Rewrite(text, [](std::string& out, char32_t before, char32_t c, char32_t) {
    // Capitals in a row are split too: "HTTPServer" becomes "H T T P Server".
    if (before && IsUpper(c)) out += ' ';
    engine::AppendCodePoint(out, c);
  });
}

std::string ToTitleCase(std::string_view text) {
  return Rewrite(text, [](std::string& out, char32_t before, char32_t c, char32_t after) {
    engine::AppendCodePoint(out, before ? c : Upper(c));
    if (!before || !after) return;
    // Blanks go between digit and capital, small letter and capital, and small letter and digit.
    // "level2b" becomes "Level 2b", since a small letter after a digit doesn't split.
    bool split = IsDigit(c) ? IsUpper(after) : IsLower(c) && (IsUpper(after) || IsDigit(after));
    if (split) out += ' ';
  });
}

std::string ToCamelCase(std::string_view text) {
  return Rewrite(text, [](std::string& out, char32_t before, char32_t c, char32_t) {
    engine::AppendCodePoint(out, before ? c : Lower(c));
  });
}

std::string ToTitleLowerCase(std::string_view text) {
  return Rewrite(engine::ToLower(ToTitleCase(text)),
                 [](std::string& out, char32_t, char32_t c, char32_t) {
                   // ToTitleCase may have put a blank here already, so "level2" ends up with two:
                   // "level  2".
                   if (IsDigit(c)) out += ' ';
                   engine::AppendCodePoint(out, c);
                 });
}

std::string ToPascalCase(std::string_view text) {
  return Rewrite(text, [](std::string& out, char32_t before, char32_t c, char32_t) {
    // A second blank in a row lands in this branch and is written unchanged, which is why only the
    // first is dropped.
    if (!before || before == ' ') {
      engine::AppendCodePoint(out, Upper(c));
    } else if (c != ' ') {
      engine::AppendCodePoint(out, c);
    }
  });
}

engine::Tracked* detail::Clone(const engine::Tracked* record) {
  const engine::TypeInfo* type = record ? engine::types::Find(typeid(*record)) : nullptr;
  if (!type || !type->create || !type->toTracked) return nullptr;
  void* copy = type->create();
  // The cast to void yields the start of the whole object, where the field layout begins; the
  // Tracked base may lie further in. For the same reason toTracked converts the copy back.
  engine::CopyFields(*type, dynamic_cast<const void*>(record), copy, {});
  return type->toTracked(copy);
}

void GlobalReset(engine::SceneObject& object) {
  object.SetPosition({});
  object.SetRotation({});
  object.SetLocalScale({1, 1, 1});
}

void LocalReset(engine::SceneObject& object) {
  object.SetLocalPosition({});
  object.SetLocalRotation({});
  object.SetLocalScale({1, 1, 1});
}

}  // namespace toolkit
