/*
 * Owns one manager for each way to sign in and lends them out by reference. CloudManager keeps a
 * pointer to the one in use, which stays valid as long as this object lives.
 */
#pragma once

#include <memory>

#include "online/Singleton.h"
#include "online/accounts/EmailAuthenticationManager.h"
#include "online/accounts/GoogleAuthenticationManager.h"
#include "online/accounts/GraphQLAuthenticationManager.h"

namespace online {

// Holds the ways to sign in.
class TovraAuthenticationManager : public Singleton<TovraAuthenticationManager> {
 public:
  // The return types are qualified because inside the class these names mean the methods.
  online::GoogleAuthenticationManager& GoogleAuthenticationManager() { return _google; }
  online::EmailAuthenticationManager& EmailAuthenticationManager() { return _email; }
  online::GraphQLAuthenticationManager& GraphQLManager() { return _graphQL; }

 private:
  ENGINE_DESCRIBED(TovraAuthenticationManager);
  online::GoogleAuthenticationManager _google;
  online::EmailAuthenticationManager _email;
  online::GraphQLAuthenticationManager _graphQL;
};

}  // namespace online
