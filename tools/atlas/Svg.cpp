/*
 * Reads SVG files and works on them as plain text, without an XML parser. ReadSvg pastes included
 * files in place of their instructions, going down into each before it is inserted. Recolor,
 * ElementIds and Matches search strings for colours, ids or a wildcard pattern. Unreadable files
 * and broken includes throw std::runtime_error with a file's name.
 */
#include "atlas/Svg.h"

#include <algorithm>
#include <cctype>
#include <fstream>
#include <iterator>
#include <stdexcept>

namespace atlas {
namespace {

constexpr size_t kColorLength = 7;
constexpr int kMaxIncludeDepth = 8;

std::string InsideOfRoot(const std::string& svg, const std::string& file) {
  size_t root = svg.find("<svg");
  size_t begin = svg.find('>', root);
  size_t end = svg.rfind("</svg>");
  if (root == svg.npos || begin == svg.npos || end == svg.npos || end < begin) {
    throw std::runtime_error(file + ": holds no <svg>...</svg>");
  }
  return svg.substr(begin + 1, end - begin - 1);
}

std::string ReadSvg(const std::filesystem::path& file, const std::filesystem::path& root,
                    int depth) {
  static constexpr std::string_view kOpen = "<?include ";
  // Files that include each other would recurse without end; a chain of eight includes below the
  // first file still passes.
  if (depth > kMaxIncludeDepth) throw std::runtime_error(file.string() + ": includes itself");
  std::string text = ReadText(file);
  for (size_t at = 0; (at = text.find(kOpen, at)) != text.npos;) {
    size_t end = text.find("?>", at);
    if (end == text.npos) throw std::runtime_error(file.string() + ": <?include without ?>");
    std::string name = text.substr(at + kOpen.size(), end - at - kOpen.size());
    name.erase(name.find_last_not_of(' ') + 1);
    std::string part = InsideOfRoot(ReadSvg(root / name, root, depth + 1), name);
    text.replace(at, end + 2 - at, part);
    // Goes on behind the inserted text, whose own includes are already resolved.
    at += part.size();
  }
  return text;
}

}  // namespace

bool Matches(std::string_view pattern, std::string_view text) {
  size_t star = pattern.find('*');
  if (star == pattern.npos) return pattern == text;
  if (text.substr(0, star) != pattern.substr(0, star)) return false;
  std::string_view rest = pattern.substr(star + 1);
  // Tries each length for the star, up to the whole rest of the text: for `a*c` and `abc` it fails
  // at `bc` and succeeds at `c`.
  for (size_t at = star; at <= text.size(); ++at) {
    if (Matches(rest, text.substr(at))) return true;
  }
  return false;
}

std::string ReadText(const std::filesystem::path& file) {
  std::ifstream in(file, std::ios::binary);
  if (!in) throw std::runtime_error(file.string() + ": cannot be read");
  return {std::istreambuf_iterator<char>(in), {}};
}

std::string ReadSvg(const std::filesystem::path& file, const std::filesystem::path& root) {
  return ReadSvg(file, root, 0);
}

std::string Recolor(std::string_view svg, const Colors& colors) {
  std::string out(svg);
  if (colors.empty()) return out;
  // Moves on past the `#` just written, so a new colour isn't looked up again and a swap isn't
  // undone.
  for (size_t at = 0; (at = out.find('#', at)) != out.npos; ++at) {
    std::string color = out.substr(at, kColorLength);
    std::transform(color.begin(), color.end(), color.begin(),
                   [](unsigned char c) { return char(std::tolower(c)); });
    auto it = colors.find(color);
    if (it == colors.end()) continue;
    out.replace(at, kColorLength, it->second);
  }
  return out;
}

std::vector<std::string> ElementIds(std::string_view svg) {
  static constexpr std::string_view kId = " id=";
  std::vector<std::string> ids;
  for (size_t at = 0; (at = svg.find(kId, at)) != svg.npos;) {
    at += kId.size();
    if (at >= svg.size()) break;
    // The character after `=` is the quote, single or double, and the same one ends the id.
    size_t end = svg.find(svg[at], at + 1);
    if (end == svg.npos) break;
    ids.emplace_back(svg.substr(at + 1, end - at - 1));
    at = end;
  }
  return ids;
}

}  // namespace atlas
