#include "devtools/CheatsManager.h"

#include <map>
#include <nlohmann/json.hpp>

namespace devtools {

ENGINE_TYPE(CheatsManager) {
  type.Base<framework::TovraToolManager>();
}

namespace {

constexpr const char* kKey = "CEMS";

struct Uses {
  std::map<std::string, int> byCheat;
};

}  // namespace

void CheatsManager::Init() {
  engine::Preferences& stored = engine::Platform::Current().preferences;
  if (!stored.Has(kKey)) return;
  try {
    engine::State<Uses>().byCheat = nlohmann::json::parse(stored.GetText(kKey));
  } catch (const nlohmann::json::exception& e) {
    engine::Log::Error("The counts of used cheats can't be read: {}", e.what());
  }
}

int CheatsManager::GetCheatUses(const std::string& cheat) {
  const auto& uses = engine::State<Uses>().byCheat;
  auto found = uses.find(cheat);
  return found == uses.end() ? 0 : found->second;
}

void CheatsManager::AddCheatUses(const std::string& cheat) {
  auto& uses = engine::State<Uses>().byCheat;
  ++uses[cheat];
  engine::Platform::Current().preferences.SetText(kKey, nlohmann::json(uses).dump());
}

}  // namespace devtools
