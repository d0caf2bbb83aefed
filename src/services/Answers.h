#pragma once

#include <string>

namespace services {

// How a stand-in for an outside service behaves. The game leaves it; tests set it.
enum class Answers { Normally, WithFailure, Never, Cancelled };

// How something asked of an outside service ended.
struct TaskResult {
  bool cancelled = false;
  std::string error;  // "" when there was none

  bool Succeeded() const { return !cancelled && error.empty(); }
};

}  // namespace services
