#pragma once

#include <functional>

#include "services/Answers.h"

namespace services {

// Whether the device can run the online services. The numbers are the platform's own.
enum class DependencyStatus {
  Available = 0,
  UnavailableDisabled = 1,
  UnavailableInvalid = 2,
  UnavailableMissing = 3,
  UnavailablePermission = 4,
  UnavailableUpdateRequired = 5,
  UnavailableUpdating = 6,
  UnavailableOther = 7,
};

// `State<OnlineDependencies>()`.
class OnlineDependencies {
 public:
  DependencyStatus status = DependencyStatus::Available;
  Answers answers = Answers::Normally;

  // Puts right what it can. Answers in a later frame.
  void CheckAndFix(std::function<void(DependencyStatus)> answer) const;
};

}  // namespace services
