#pragma once

#include <optional>
#include <string>

#include "services/SignInService.h"

namespace online {

// What a notice about accounts tells.
struct AccountEventArgs {
  int value = 0;
  std::string msg;
  std::string msgLabel;
  std::optional<services::Credential> credential;
};

}  // namespace online
