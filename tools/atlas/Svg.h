#pragma once

#include <filesystem>
#include <map>
#include <string>
#include <string_view>
#include <vector>

namespace atlas {

/// Lower-case "#rrggbb" to "#rrggbb".
using Colors = std::map<std::string, std::string>;

/// `*` stands for any text, also an empty one.
bool Matches(std::string_view pattern, std::string_view text);

std::string ReadText(const std::filesystem::path& file);

/// Reads an SVG file and puts the inside of each `<?include file?>` (relative to `root`) in place.
std::string ReadSvg(const std::filesystem::path& file, const std::filesystem::path& root);

/// All colours change in one go, so two of them may be swapped.
std::string Recolor(std::string_view svg, const Colors& colors);

std::vector<std::string> ElementIds(std::string_view svg);

}  // namespace atlas
