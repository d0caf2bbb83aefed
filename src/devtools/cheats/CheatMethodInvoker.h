#pragma once

#include <optional>
#include <string>
#include <vector>

#include "devtools/cheats/CheatDefinition.h"

namespace devtools {

// One call of a cheat, all in text: how it travels.
struct CheatMethodInvokeInfo {
  struct ParameterInfo {
    ParameterInfo() = default;
    explicit ParameterInfo(const CheatValue& value);

    // None, with an error in the log, for a text that is no such value.
    std::optional<CheatValue> GetValue() const;

    std::string type;  // its full name
    std::string value;
  };

  CheatMethodInvokeInfo() = default;
  CheatMethodInvokeInfo(std::string classGuid, std::string methodGuid,
                        const std::vector<CheatValue>& arguments);

  std::string classGUID, methodGUID;
  std::vector<ParameterInfo> parameters;
};

struct CheatMethodInvoker {
  // Nothing happens for unknown GUIDs. An argument that can't be read counts as empty or 0;
  // whatever the cheat throws reaches the caller.
  static void Invoke(const CheatMethodInvokeInfo& call);
  // All cheats with their parameters, as readable JSON.
  static std::string ExportMethods();
};

}  // namespace devtools
