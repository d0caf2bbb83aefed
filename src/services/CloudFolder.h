#pragma once

#include <string>

namespace services {

// Where the stand-ins of the online services keep the players' accounts and saved games: the folder
// "cloud" of the game's data, or the one given by `--cloud`, which several devices may share.
std::string CloudFolder();

}  // namespace services
