/*
 * Replaces variable tokens in a text, in place, by searching the flowcharts for each key.
 * SubstituteStrings finds the tokens and FindValue supplies their values, asking the given
 * flowchart first and then the others; that first flowchart may be null.
 */
#include "flowkit/StringSubstituter.h"

#include <optional>

#include "engine/core/GameRun.h"
#include "flowkit/Flowchart.h"

namespace flowkit {

static std::optional<std::string> FindValue(const std::string& key, const Flowchart* own) {
  auto find = [&](const Flowchart* flowchart, bool all) -> std::optional<std::string> {
    for (const Variable& variable : flowchart->Variables()) {
      if (variable.key == key && (all || variable.scope != VariableScope::Private)) {
        return flowchart->ValueOf(variable);
      }
    }
    return std::nullopt;
  };
  if (own) {
    if (auto value = find(own, true)) return value;
  }
  for (Flowchart* other : engine::FindAll<Flowchart>()) {
    if (auto value = find(other, false)) return value;
  }
  return std::nullopt;
}

bool StringSubstituter::SubstituteStrings(std::string& text, const Flowchart* flowchart) const {
  bool any = false;
  // Values may hold tokens themselves. If a is "{$b}" and b is "7", "{$a}" becomes "{$b}" in the
  // first pass and "7" in the second; the limit stops variables that name each other.
  for (int pass = 0; pass < _recursionLimit; ++pass) {
    bool changed = false;
    for (size_t open = 0; (open = text.find("{$", open)) != std::string::npos;) {
      size_t close = text.find('}', open);
      if (close == std::string::npos) break;
      auto value = FindValue(text.substr(open + 2, close - open - 2), flowchart);
      if (!value) {
        open = close;
        continue;
      }
      text.replace(open, close + 1 - open, *value);
      // Steps over the inserted value, so its tokens wait for the next pass instead of growing
      // this one without end.
      open += value->size();
      changed = any = true;
    }
    if (!changed) break;
  }
  return any;
}

}  // namespace flowkit
