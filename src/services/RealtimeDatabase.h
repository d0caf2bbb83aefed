#pragma once

#include <map>
#include <optional>
#include <string>

#include "engine/core/Event.h"
#include "services/Answers.h"

namespace services {

struct DatabaseChange {
  std::string error;                // "" when all is well
  std::optional<std::string> json;  // none for a node without a value
};

// JSON by path, told to every game that listens; `State<RealtimeDatabase>()`. This stand-in keeps
// it in the cloud folder, and tells of changes made by this game only.
class RealtimeDatabase {
 public:
  Answers answers = Answers::Normally;

  // After adding a handler call `Listen`, which has the node's present value told once.
  engine::Event<const DatabaseChange&>& ValueChanged(const std::string& path) {
    return _changed[path];
  }
  void Listen(const std::string& path);
  void Set(const std::string& path, const std::string& json);

 private:
  void Tell(const std::string& path, DatabaseChange change);

  std::map<std::string, engine::Event<const DatabaseChange&>> _changed;
};

}  // namespace services
