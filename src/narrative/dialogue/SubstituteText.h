#pragma once

#include <string>

namespace flowkit {
class Flowchart;
}

namespace narrative {

// Fills what is shown of a dialogue:
//   {%KEY} or {%KEY%}  a text in the player's language
//   {$name}            a private variable of the flowchart; or, by its GUID, one of the save
// What names nothing stays visible as [%KEY] or [$name]. Replacements may hold tokens themselves.
struct SubstituteText {
  static std::string SubstituteVariables(const std::string& input,
                                         const flowkit::Flowchart* flowchart);
};

}  // namespace narrative
