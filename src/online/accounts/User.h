#pragma once

#include <string>

namespace online {

// An account as its service keeps it. `raw` is the saved game: see CloudDictionary.
struct User {
  std::string uid, name, email, deviceId, raw, avatar, export_;

  // Without the saved game, which has no place in a log.
  std::string ToString() const;
};

}  // namespace online
