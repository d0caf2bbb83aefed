#pragma once

#include <optional>
#include <utility>
#include <vector>

namespace atlas {

/// Packs boxes into one page from the top down, each where its lower edge ends highest.
class Packer {
 public:
  Packer(int width, int height) : _width(width), _height(height), _skyline{{0, 0}} {}

  /// The box's upper left corner, or none if it no longer fits.
  std::optional<std::pair<int, int>> Add(int width, int height);

  int UsedWidth() const { return _usedWidth; }
  int UsedHeight() const { return _usedHeight; }

 private:
  /// From `x` to the next step's x, everything above `y` is taken.
  struct Step {
    int x, y;
  };

  int EndOf(size_t step) const {
    return step + 1 < _skyline.size() ? _skyline[step + 1].x : _width;
  }

  int _width, _height;
  int _usedWidth = 0, _usedHeight = 0;
  std::vector<Step> _skyline;
};

}  // namespace atlas
