#pragma once

#include <vector>

namespace screens {

// The levels whose rewards the player has yet to claim. They are kept on the device.
class PendingLevels {
 public:
  static std::vector<int> Get();
  // Once for each level.
  static void Add(int level);
  // False when it isn't pending: someone was paid for it already.
  static bool Take(int level);

 private:
  static void Store(const std::vector<int>& levels);
};

}  // namespace screens
