#include "screens/levelup/PendingLevels.h"

#include <algorithm>
#include <string>

#include "engine/app/Platform.h"
#include "engine/platform/TextForm.h"

namespace screens {

namespace {
constexpr const char* kKey = "PendingLevelRewards";  // "3,4"
}

std::vector<int> PendingLevels::Get() {
  std::vector<int> levels;
  std::string text = engine::Platform::Current().preferences.GetText(kKey);
  for (size_t begin = 0; begin < text.size();) {
    size_t end = std::min(text.find(',', begin), text.size());
    auto level = engine::ParseInt(text.substr(begin, end - begin));
    if (level && *level > 0 && std::ranges::find(levels, *level) == levels.end()) {
      levels.push_back(*level);
    }
    begin = end + 1;
  }
  return levels;
}

void PendingLevels::Add(int level) {
  std::vector<int> levels = Get();
  if (std::ranges::find(levels, level) != levels.end()) return;
  levels.push_back(level);
  Store(levels);
}

bool PendingLevels::Take(int level) {
  std::vector<int> levels = Get();
  if (std::erase(levels, level) == 0) return false;
  Store(levels);
  return true;
}

void PendingLevels::Store(const std::vector<int>& levels) {
  engine::Preferences& preferences = engine::Platform::Current().preferences;
  std::string text;
  for (int level : levels) text += (text.empty() ? "" : ",") + engine::ToText(level);
  if (text.empty()) {
    preferences.Delete(kKey);
  } else {
    preferences.SetText(kKey, text);
  }
}

}  // namespace screens
