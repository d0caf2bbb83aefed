#pragma once

#include <string>

namespace online {

class CloudUtils {
 public:
  static bool IsValidEmail(const std::string& email);
  // The device reports a network; whether a service answers is another matter.
  static bool InternetAvailable();
  static bool IsUserAdult();
  static bool IsUserAlreadyLogged();

  // Throws std::invalid_argument for a length of 0 or less.
  static std::string GenerateRandomString(int length);
  static std::string GenerateSHA256NonceFromRawNonce(const std::string& rawNonce);
};

}  // namespace online
