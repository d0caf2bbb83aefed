#pragma once

#include "engine/core/Component.h"

namespace monetisation {

// Opens the address that a button passes.
class GoToWebsite final : public engine::Component {
 public:
  void Go_to_website(std::string url);
};

}  // namespace monetisation
