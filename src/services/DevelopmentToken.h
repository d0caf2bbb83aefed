#pragma once

#include <optional>
#include <string>
#include <string_view>

namespace services {

// What the stand-ins give out as proof of who a player is: unsigned, so only they and the test
// server believe it. "dev." and the base64url of {"uid", "email", "name"}.
struct DevelopmentToken {
  std::string uid, email, name;

  std::string ToText() const;
  // None for a text that is no such token.
  static std::optional<DevelopmentToken> Read(std::string_view text);
};

}  // namespace services
