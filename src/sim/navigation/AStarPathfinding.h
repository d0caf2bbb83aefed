#pragma once

#include <vector>

namespace sim {

class Area;

// Finds the way from area to area.
class AStarPathfinding {
 public:
  // Both ends included; empty when an end is missing or there is no way.
  static std::vector<Area*> FindPath(Area* start, Area* target);
  // Areas came, went or were joined anew.
  static void ForgetPaths();
  // Between the areas' own places: diagonal steps count 1.4.
  static float GetDistance(const Area* a, const Area* b);

 private:
  static std::vector<Area*> Search(Area* start, Area* target);
};

}  // namespace sim
