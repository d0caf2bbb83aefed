#pragma once

#include "engine/core/Component.h"

namespace screens {

// Answers what the inn asks of the screens above it: tutorials and pop-ups.
class InnAnswers final : public engine::Component {
 public:
  void OnCreate() override;
};

}  // namespace screens
