#pragma once

#include <string>

#include "framework/tools/TovraToolManager.h"

namespace devtools {

// Knows which cheats testers have used on this device, and how often; `Tovra::CheatsManager()`.
class CheatsManager final : public framework::TovraToolManager {
 public:
  static int GetCheatUses(const std::string& cheat);
  void AddCheatUses(const std::string& cheat);

  void Init() override;
};

}  // namespace devtools
