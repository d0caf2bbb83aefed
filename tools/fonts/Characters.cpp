/*
 * Gathers sets of Unicode characters from three sources: strings in JSON files, the fixed ranges
 * and encoding tables of a script, and plain lists of hexadecimal codes. CharactersOf walks a
 * folder and hands each string to AddText, which decodes UTF-8; Typed expands ranges itself or
 * lets AddTable run two-byte codes through iconv. ReadCharacters and WriteCharacters share one
 * format, a code per line, and the writer reads the old file first to compare.
 */
#include "fonts/Characters.h"

#include <iconv.h>

#include <fstream>
#include <functional>
#include <nlohmann/json.hpp>
#include <sstream>
#include <stdexcept>

namespace fonts {
namespace {

struct Range {
  char32_t first, last;
};
constexpr Range kLetters[] = {
    {0x20, 0x7e},     {0xa0, 0x24f},    {0x2b0, 0x2ff},    // Latin
    {0x300, 0x36f},   {0x370, 0x3ff},   {0x400, 0x4ff},    // accents, Greek, Cyrillic
    {0x1e00, 0x1eff}, {0x2000, 0x206f}, {0x20a0, 0x20bf},  // more Latin, punctuation, currencies
    {0x2100, 0x214f}, {0x2190, 0x21ff}, {0x2200, 0x22ff},  // signs, arrows, mathematics
    {0x25a0, 0x26ff}};                                     // shapes
constexpr Range kThai[] = {{0x0e00, 0x0e7f}, {0x200b, 0x200d}, {0x25cc, 0x25cc}};

/// Codes of two bytes whose first counts the rows of a table; the everyday characters come first.
struct Table {
  const char* script;
  const char* encoding;
  int firstRow, lastRow;
};
constexpr Table kTables[] = {{"japanese", "EUC-JP", 0xa1, 0xcf},
                             {"korean", "EUC-KR", 0xa1, 0xc8},
                             {"simplified", "GB2312", 0xa1, 0xd7},
                             {"traditional", "BIG5", 0xa1, 0xc6}};

void AddTable(const Table& table, Characters& out) {
  iconv_t converter = iconv_open("UTF-32LE", table.encoding);
  if (converter == iconv_t(-1)) {
    throw std::runtime_error(std::string("no encoding ") + table.encoding);
  }
  for (int row = table.firstRow; row <= table.lastRow; ++row) {
    // The second byte of BIG5 begins at 0x40 and that of the EUC encodings at 0xa1, so the widest
    // span is tried and iconv refuses the gaps.
    for (int column = 0x40; column <= 0xfe; ++column) {
      char code[] = {char(row), char(column)};
      char32_t character = 0;
      char *from = code, *to = reinterpret_cast<char*>(&character);
      size_t fromLeft = sizeof code, toLeft = sizeof character;
      // Only a code that gives exactly one character fills all four bytes and leaves toLeft at 0;
      // unassigned codes make iconv return -1 and are passed over.
      if (iconv(converter, &from, &fromLeft, &to, &toLeft) == 0 && toLeft == 0) {
        out.insert(character);
      }
      // Called without buffers, iconv returns to its initial state, so a refused code cannot
      // affect the next one.
      iconv(converter, nullptr, nullptr, nullptr, nullptr);
    }
  }
  iconv_close(converter);
}

void AddText(const std::string& text, Characters& out) {
  for (size_t i = 0; i < text.size();) {
    auto byte = static_cast<unsigned char>(text[i++]);
    int more = byte >= 0xf0 ? 3 : byte >= 0xe0 ? 2 : byte >= 0xc0 ? 1 : 0;
    // The mask drops the length bits of the first byte: for C3 A9, more is 1, C3 & 1F gives 3, and
    // 3 << 6 | 29 gives E9, which is é.
    char32_t character = more ? byte & (0x3f >> more) : byte;
    for (; more > 0 && i < text.size(); --more) character = character << 6 | (text[i++] & 0x3f);
    if (character >= 0x20) out.insert(character);
  }
}

}  // namespace

Characters CharactersOf(const std::filesystem::path& folder) {
  Characters found;
  std::function<void(const nlohmann::json&)> visit = [&](const nlohmann::json& json) {
    if (json.is_string()) AddText(json.get_ref<const std::string&>(), found);
    // Iterating a JSON object yields its values, so its keys are not collected.
    if (json.is_structured()) {
      for (const auto& part : json) visit(part);
    }
  };
  for (const auto& entry : std::filesystem::recursive_directory_iterator(folder)) {
    if (entry.path().extension() != ".json") continue;
    try {
      visit(nlohmann::json::parse(std::ifstream(entry.path()), nullptr, true, true));
    } catch (const nlohmann::json::exception& e) {
      throw std::runtime_error(entry.path().string() + ": " + e.what());
    }
  }
  return found;
}

Characters Typed(const std::string& script) {
  Characters typed;
  auto add = [&](const auto& ranges) {
    for (const Range& range : ranges) {
      for (char32_t c = range.first; c <= range.last; ++c) typed.insert(c);
    }
  };
  if (script == "letters") {
    add(kLetters);
  } else if (script == "thai") {
    add(kThai);
  } else {
    for (const Table& table : kTables) {
      if (script == table.script) AddTable(table, typed);
    }
  }
  if (typed.empty()) throw std::runtime_error("no script \"" + script + "\"");
  return typed;
}

Characters ReadCharacters(const std::filesystem::path& file) {
  std::ifstream in(file);
  if (!in) throw std::runtime_error(file.string() + ": cannot be read");
  Characters characters;
  // Reading ends at the first word that is not a hexadecimal number, or at the end of the file.
  for (uint32_t code; in >> std::hex >> code;) characters.insert(code);
  return characters;
}

void WriteCharacters(const Characters& characters, const std::filesystem::path& file) {
  if (std::filesystem::exists(file) && ReadCharacters(file) == characters) return;
  std::ofstream out(file);
  for (char32_t c : characters) out << std::hex << uint32_t(c) << '\n';
  // The flush brings out errors that buffering would hide, and a file that failed to open ends
  // here too.
  if (!out.flush()) throw std::runtime_error(file.string() + ": cannot be written");
}

}  // namespace fonts
