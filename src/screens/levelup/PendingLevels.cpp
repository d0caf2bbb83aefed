/*
 * Keeps two values in the save: the list of levels still to be paid and the highest level ever
 * added. Each operation reads the list anew and writes changes back at once, so nothing is held in
 * memory between calls. Taking a level leaves the highest value alone, which keeps CatchUp from
 * adding a paid level again.
 */
#include "screens/levelup/PendingLevels.h"

#include <algorithm>
#include <string>

#include "engine/platform/TextForm.h"
#include "framework/save/SaveManager.h"
#include "inn/economy/EconomyManager.h"

namespace screens {

namespace {
constexpr const char* kLevels = "Economy:PendingLevelRewards";  // "3,4"
constexpr const char* kHighest = "Economy:HighestLevelReward";

int Highest() {
  return framework::SaveManager::GetPersistentVariable<int>(kHighest);
}
}  // namespace

std::vector<int> PendingLevels::Get() {
  std::vector<int> levels;
  std::string text = framework::SaveManager::GetPersistentVariable<std::string>(kLevels);
  for (size_t begin = 0; begin < text.size();) {
    // The last entry has no comma after it, so its end is the end of the text. In "3,4" the
    // entries begin at 0 and 2, and the next beginning, 4, ends the loop.
    size_t end = std::min(text.find(',', begin), text.size());
    auto level = engine::ParseInt(text.substr(begin, end - begin));
    // Unreadable, zero, negative and repeated entries are dropped, so no level is listed twice.
    if (level && *level > 0 && std::ranges::find(levels, *level) == levels.end()) {
      levels.push_back(*level);
    }
    begin = end + 1;
  }
  return levels;
}

std::vector<int> PendingLevels::Due() {
  std::vector<int> levels = Get();
  int reached = inn::EconomyManager::Instance()->Progression().CurrentLevel();
  std::erase_if(levels, [reached](int level) { return level > reached; });
  return levels;
}

void PendingLevels::Add(int level) {
  if (level > Highest()) framework::SaveManager::SetPersistentVariable(kHighest, level);
  std::vector<int> levels = Get();
  if (std::ranges::find(levels, level) != levels.end()) return;
  levels.push_back(level);
  Store(levels);
}

void PendingLevels::CatchUp(int reached) {
  // With 3 as the highest and 5 reached, this adds 4 and 5.
  for (int level = Highest() + 1; level <= reached; ++level) Add(level);
}

bool PendingLevels::Take(int level) {
  std::vector<int> levels = Get();
  if (std::erase(levels, level) == 0) return false;
  Store(levels);
  return true;
}

void PendingLevels::Store(const std::vector<int>& levels) {
  std::string text;
  for (int level : levels) text += (text.empty() ? "" : ",") + engine::ToText(level);
  framework::SaveManager::SetPersistentVariable(kLevels, text);
}

}  // namespace screens
