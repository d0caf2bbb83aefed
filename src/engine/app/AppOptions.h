#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/platform/DateTime.h"

namespace engine {

struct AppOptions {
  bool help = false;  // is asked for, and nothing else
  bool offscreen = false;
  std::string dataFolder;
  std::string cloudFolder;   // of the online services' stand-ins; several games may share it
  std::string makersServer;  // see Platform::Options
  double seconds = 0;        // offscreen: game time to play; a walk plays to its end
  std::optional<DateTime> clock;
  std::optional<uint64_t> seed;
  std::string language;  // of the device, as in "de"
  std::string macroFile;
  std::string walkFile;
  std::string pictureFolder;  // for those that the walk takes
  std::string soundFile;      // of what is heard
  std::string reportFile;
  std::vector<std::pair<double, std::string>> shots;  // game second and PNG file
  int width = 540, height = 960;
};

std::string OptionsHelp();
// Throws std::invalid_argument with one clear line that says what to write instead.
AppOptions ParseOptions(const std::vector<std::string>& arguments);

}  // namespace engine
