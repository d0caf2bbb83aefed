/*
 * Tells which ways to sign in the current account has and removes one of them, through the
 * SignInService held in engine::State. IdOf turns a ProvidersID into the service's own id for both
 * the lookup and the unlinking. No user is cached here: each method asks the service again.
 */
#include "online/accounts/AuthProvidersManager.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "services/SignInService.h"

namespace online {

namespace provider = services::provider;
using services::SignInService;

namespace {

const char* IdOf(ProvidersID provider) {
  switch (provider) {
    case ProvidersID::Google:
      return provider::kGoogle;
    case ProvidersID::Apple:
      return provider::kApple;
    // Email lands here, and so would an enum value added later without its own case.
    default:
      return provider::kPassword;
  }
}

}  // namespace

bool AuthProvidersManager::CheckIfProviderIsLogged(ProvidersID provider) const {
  auto user = engine::State<SignInService>().CurrentUser();
  if (!user) return false;
  std::string id = IdOf(provider);
  bool found = std::ranges::count(user->providers, id, &services::ProviderRecord::providerId) > 0;
  if (found) engine::Log::Error("ProviderId: {}", id);
  return found;
}

// The callback runs after a success alone: with nobody signed in, a cancel or an error, the caller
// hears nothing.
void AuthProvidersManager::UnlinkAccountWithProviderId(ProvidersID provider,
                                                       std::function<void()> onSuccessfulUnlink) {
  auto& service = engine::State<SignInService>();
  if (!service.CurrentUser()) return engine::Log::Error("UnlinkAsync: nobody is signed in");
  service.Unlink(IdOf(provider), [onSuccessfulUnlink](const services::SignInResult& result) {
    if (result.cancelled) return engine::Log::Error("UnlinkAsync was canceled: {}", result.message);
    if (!result.Succeeded()) {
      return engine::Log::Error("UnlinkAsync encountered an error: {}", result.message);
    }
    // Read afresh, because the user may be gone when the answer comes; the callback below runs
    // even then.
    if (auto user = engine::State<SignInService>().CurrentUser()) {
      engine::Log::Info("Credentials successfully unlinked from user: {} ({})", user->displayName,
                        user->id);
    }
    if (onSuccessfulUnlink) onSuccessfulUnlink();
  });
}

int AuthProvidersManager::GetAllProviders() const {
  auto user = engine::State<SignInService>().CurrentUser();
  return user ? static_cast<int>(user->providers.size()) : 0;
}

}  // namespace online
