#pragma once

#include <array>
#include <filesystem>
#include <string>
#include <vector>

namespace atlas {

/// One picture to draw: its SVG with every colour in place, and how the game uses it.
struct Picture {
  std::string name;
  /// The drawing's own name: for a character, its template's.
  std::string source;
  std::string svg;
  std::string stylesheet;
  std::filesystem::path file;
  /// Pictures that are shown together and lie on one page; empty for one that stands alone.
  std::string group;
  double scale = 1;
  double pixelsPerUnit = 100;
  std::array<double, 2> pivot{0.5, 0.5};
  /// Left, bottom, right, top, in drawing units.
  std::array<double, 4> border{};
};

/// Reads the drawings of an atlas folder and its `atlas.json`, and makes the characters and colour
/// variants that it describes. Throws std::runtime_error naming the file and the entry at fault.
std::vector<Picture> ReadPictures(const std::filesystem::path& folder);

}  // namespace atlas
