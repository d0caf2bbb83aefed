#pragma once

namespace framework {

// A dialogue's menu. While its object is active, the back key closes nothing.
class IMenuDialog {
 public:
  virtual ~IMenuDialog() = default;
};

}  // namespace framework
