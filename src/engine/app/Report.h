#pragma once

#include <functional>
#include <string>
#include <vector>

namespace engine {

// Figures that the game adds to the report of a played session. They are asked at its end.
struct Report {
  std::vector<std::pair<std::string, std::function<double()>>> figures;

  static void Add(std::string name, std::function<double()> figure);
};

}  // namespace engine
