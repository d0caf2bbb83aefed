/*
 * Places a box on the skyline, the stepped lower edge of what is taken, at the step where it ends
 * up highest, then replaces the steps it covers with its own lower edge.
 */
#include "atlas/Packer.h"

#include <algorithm>

namespace atlas {

std::optional<std::pair<int, int>> Packer::Add(int width, int height) {
  size_t best = _skyline.size();
  // One past the lowest y that fits: a page of 100 and a box of 30 start at 71, so 70 is still
  // taken.
  int bestY = _height - height + 1;
  for (size_t i = 0; i < _skyline.size() && _skyline[i].x + width <= _width; ++i) {
    int y = 0;
    for (size_t j = i; j < _skyline.size() && _skyline[j].x < _skyline[i].x + width; ++j) {
      y = std::max(y, _skyline[j].y);
    }
    if (y < bestY) {
      best = i;
      bestY = y;
    }
  }
  if (best == _skyline.size()) return std::nullopt;

  const int x = _skyline[best].x, end = x + width;
  size_t last = best;
  while (EndOf(last) < end) ++last;
  const Step rest{end, _skyline[last].y};
  const bool hasRest = EndOf(last) > end;
  _skyline.erase(_skyline.begin() + best, _skyline.begin() + last + 1);
  if (hasRest) _skyline.insert(_skyline.begin() + best, rest);
  _skyline.insert(_skyline.begin() + best, {x, bestY + height});
  _usedWidth = std::max(_usedWidth, end);
  _usedHeight = std::max(_usedHeight, bestY + height);
  return std::pair{x, bestY};
}

}  // namespace atlas
