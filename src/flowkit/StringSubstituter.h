#pragma once

#include <string>

namespace flowkit {

class Flowchart;

// Puts the values of variables in place of "{$name}": the flowchart's own, then the public and
// global ones of all others. What names nothing stays as it is.
class StringSubstituter {
 public:
  explicit StringSubstituter(int recursionLimit = 5) : _recursionLimit(recursionLimit) {}

  // Whether anything was replaced.
  bool SubstituteStrings(std::string& text, const Flowchart* flowchart) const;

 private:
  int _recursionLimit;
};

}  // namespace flowkit
