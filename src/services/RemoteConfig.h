#pragma once

#include <functional>
#include <string>
#include <utility>
#include <variant>
#include <vector>

#include "engine/core/GameRun.h"
#include "services/Answers.h"
#include "services/ServiceThread.h"

namespace services {

// Settings that the makers can change from afar; `State<RemoteConfig>()`. This stand-in knows only
// the values that the game starts with.
class RemoteConfig {
 public:
  using Value = std::variant<std::string, int, double, bool>;
  using Defaults = std::vector<std::pair<std::string, Value>>;

  Answers answers = Answers::Normally;

  // Answers in a later frame.
  void SetDefaults(Defaults defaults, std::function<void()> answer) {
    if (answers == Answers::Never) return;
    if (answers == Answers::Normally) _defaults = std::move(defaults);
    engine::State<ServiceThread>().Reply(std::move(answer));
  }
  const Defaults& Values() const { return _defaults; }

 private:
  Defaults _defaults;
};

}  // namespace services
