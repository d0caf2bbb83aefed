#pragma once

#include <string>

// What the cheats' server answers. Names are those of the JSON members.
namespace devtools {

struct Response {
  int success = 0;
  int code = 0;
  std::string message;
  int insertId = 0;  // of what was stored
};

struct TesterDevice {
  std::string email, description, OS, resH, resW;
  float framerate = 0;
};

struct Snapshot {
  int idSnapshot = -1;
  std::string name, description;
  TesterDevice device;
  std::string version, creationTime;
  std::string json;  // the save
};
struct SnapshotData : Response {
  Snapshot bundle;
};

struct Macro {
  int idMacro = 0;
  std::string name, description;
  TesterDevice device;
  std::string version, creationTime;
  std::string macro;
};
struct MacroData {
  int success = 0;
  int code = 0;
  Macro message;
  int insertId = 0;
};

// To a typed command.
struct CheatResponse : Response {
  struct jsonMSG {
    std::string json;  // for `CheatsManager::RedeemJSONCheats`
  };
  jsonMSG bundle;
};

}  // namespace devtools
