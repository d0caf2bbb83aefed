#pragma once

#include <string>
#include <string_view>
#include <vector>

namespace devtools {

struct CsvReader {
  // Rows of fields. Fields may stand in quotes, in which commas and line breaks count as text and
  // two quotes as one. Empty lines, and blanks at the start of later lines, are left out.
  static std::vector<std::vector<std::string>> Parse(std::string_view text);
};

}  // namespace devtools
