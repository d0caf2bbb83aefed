/*
 * Splits CSV text in a single pass with one character of look-ahead. Characters gather in a field,
 * fields in a row and rows in the result, while a flag tells whether commas and line breaks are
 * text or separators at that point.
 */
#include "devtools/cheats/CsvReader.h"

#include <cctype>
#include <utility>

namespace devtools {

std::vector<std::vector<std::string>> CsvReader::Parse(std::string_view text) {
  std::vector<std::vector<std::string>> rows;
  std::vector<std::string> row;
  std::string field;
  bool isQuoted = false, skipsBlanks = false;
  auto endField = [&] { row.push_back(std::exchange(field, {})); };
  auto endRow = [&] {
    endField();
    rows.push_back(std::exchange(row, {}));
  };

  for (size_t i = 0; i < text.size(); ++i) {
    char c = text[i];
    bool isBlank = std::isspace(static_cast<unsigned char>(c));
    if (skipsBlanks && isBlank) continue;
    skipsBlanks = false;
    // The last character has no next one to look at, so it is handled apart. A comma in this place
    // leaves an empty last field: "a," gives "a" and "".
    if (i + 1 == text.size()) {
      if (isQuoted) {
        if (c != '"') field += c;
      } else if (c == ',') {
        endField();
      } else if (row.empty() && isBlank) {
        return rows;
      } else {
        field += c;
      }
      endRow();
      return rows;
    }
    char next = text[i + 1];
    if (isQuoted) {
      if (c != '"') {
        field += c;
      } else if (next == '"') {
        // A doubled quote gives one and skips the second, so "a""b" in quotes becomes a"b.
        field += c;
        ++i;
      } else {
        isQuoted = false;
      }
    } else if (c == '"') {
      isQuoted = true;
    } else if (c == ',') {
      endField();
    } else if (c == '\r' || c == '\n') {
      if (c == '\r' && next == '\n') ++i;
      endRow();
      skipsBlanks = true;
    } else {
      field += c;
    }
  }
  return rows;
}

}  // namespace devtools
