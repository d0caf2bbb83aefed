#pragma once

#include <functional>
#include <string>

namespace online {

enum class ProvidersID { Email, Google, Apple };

// The ways to sign in that the player's account knows.
class AuthProvidersManager {
 public:
  bool CheckIfProviderIsLogged(ProvidersID provider) const;
  void UnlinkAccountWithProviderId(ProvidersID provider, std::function<void()> onSuccessfulUnlink);
  int GetAllProviders() const;
};

}  // namespace online
