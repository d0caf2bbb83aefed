#pragma once

#include <vector>

namespace screens {

// The levels whose rewards the player has yet to claim. The save keeps them
// beside the money.
class PendingLevels {
 public:
  static std::vector<int> Get();
  // Those that the inn has reached. Not all have to be: what it is known for is counted anew at
  // each start.
  static std::vector<int> Due();
  // Once for each level.
  static void Add(int level);
  // Adds the levels up to the one reached that were never added: a game that ends between a
  // purchase and its reputation notices the new level only at the next start.
  static void CatchUp(int reached);
  // False when it isn't pending: someone was paid for it already.
  static bool Take(int level);

 private:
  static void Store(const std::vector<int>& levels);
};

}  // namespace screens
