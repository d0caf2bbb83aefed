#pragma once

#include <map>
#include <string>

#include "framework/tools/TovraToolManager.h"

namespace devtools {

// Knows which cheats testers have used on this device, and how often; `Tovra::CheatsManager()`.
class CheatsManager final : public framework::TovraToolManager {
 public:
  static int GetCheatUses(const std::string& cheat);
  // Whether testers keep snapshots on this device and the cheats' server knows it. May be asked
  // before `Init`; tells how often each cheat was used.
  static bool CheckSubscribeMe(std::map<std::string, int>& cheats);
  void AddCheatUses(const std::string& cheat);

  void Init() override;
};

}  // namespace devtools
