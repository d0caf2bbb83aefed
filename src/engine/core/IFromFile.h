#pragma once

#include <string>

namespace engine {

// Implement it on a component that has to name the template or scene it was authored in, to tell
// its faults.
class IFromFile {
 public:
  virtual ~IFromFile() = default;
  virtual void SetFile(const std::string& file) = 0;
};

}  // namespace engine
