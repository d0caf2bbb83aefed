/*
 * Keeps a use count for each cheat name, in memory and as a JSON object in the preferences. `Init`
 * loads the stored counts into the shared `Uses`, where `GetCheatUses` looks them up.
 * `AddCheatUses` must come after `Init`, because it writes the whole map back over what is stored.
 * `CheckSubscribeMe` reads the preferences itself and so doesn't depend on that order.
 */
#include "devtools/CheatsManager.h"

#include <nlohmann/json.hpp>

namespace devtools {

ENGINE_TYPE(CheatsManager) {
  type.Base<framework::TovraToolManager>();
}

namespace {

constexpr const char* kKey = "CEMS";
// The cheat that lets this device keep snapshots.
constexpr const char* kSnapshotCheat = "ñwarmpebble";

struct Uses {
  std::map<std::string, int> byCheat;
};

std::map<std::string, int> Read() {
  engine::Preferences& stored = engine::Platform::Current().preferences;
  if (!stored.Has(kKey)) return {};
  try {
    return nlohmann::json::parse(stored.GetText(kKey));
  } catch (const nlohmann::json::exception& e) {
    engine::Log::Error("The counts of used cheats can't be read: {}", e.what());
    return {};
  }
}

}  // namespace

void CheatsManager::Init() {
  engine::State<Uses>().byCheat = Read();
}

bool CheatsManager::CheckSubscribeMe(std::map<std::string, int>& cheats) {
  cheats = Read();
  return cheats.contains(kSnapshotCheat) &&
         engine::Platform::Current().preferences.GetInt("dUIToServer") == 1;
}

int CheatsManager::GetCheatUses(const std::string& cheat) {
  const auto& uses = engine::State<Uses>().byCheat;
  auto found = uses.find(cheat);
  return found == uses.end() ? 0 : found->second;
}

void CheatsManager::AddCheatUses(const std::string& cheat) {
  auto& uses = engine::State<Uses>().byCheat;
  // A name not yet in the map starts at 0, so its first use is stored as 1.
  ++uses[cheat];
  engine::Platform::Current().preferences.SetText(kKey, nlohmann::json(uses).dump());
}

}  // namespace devtools
