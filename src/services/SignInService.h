#pragma once

#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "services/Answers.h"

namespace services {

// What a request to the sign-in service can fail with. The numbers are the service's own.
enum class SignInError {
  None = 0,
  Failure = 1,
  AccountExistsWithDifferentCredentials = 6,
  EmailAlreadyInUse = 8,
  RequiresRecentLogin = 9,
  InvalidEmail = 11,
  WrongPassword = 12,
  UserNotFound = 14,
  ProviderAlreadyLinked = 15,
  NetworkRequestFailed = 19,
  WeakPassword = 23,
  MissingEmail = 37,
  MissingPassword = 38,
  Cancelled = 58,
};

struct SignInResult {
  bool cancelled = false;
  SignInError error = SignInError::None;
  std::string message;  // of the error, for the log

  bool Succeeded() const { return !cancelled && error == SignInError::None; }
};

struct ProviderRecord {
  std::string providerId;  // "password", "google.com", "playgames.google.com"...
  std::string displayName;
  std::string email;
};

struct SignedInUser {
  std::string id;
  std::string displayName;  // "" for guests
  std::string email;
  std::vector<ProviderRecord> providers;
};

// What proves who the player is: an e-mail address with its password, or another service's token.
struct Credential {
  std::string providerId;
  std::string email;
  std::string secret;
};

// The ids of the ways to sign in.
namespace provider {
inline constexpr const char* kPassword = "password";
inline constexpr const char* kGoogle = "google.com";
inline constexpr const char* kApple = "apple.com";
inline constexpr const char* kPlayGames = "playgames.google.com";
}  // namespace provider

// Knows the players' accounts; `State<SignInService>()`. This stand-in keeps them in the cloud
// folder, passwords only as salted hashes. Who is signed in is remembered across starts. Every
// answer comes in a later frame, on the main thread, after `stateChanged`.
class SignInService {
 public:
  Answers answers = Answers::Normally;
  SignInError failure = SignInError::Failure;  // of the answers with one
  std::vector<std::string> mailedTo;           // for new passwords; nothing is really sent

  using Answer = std::function<void(const SignInResult&)>;
  using TokenAnswer = std::function<void(const SignInResult&, const std::string& token)>;

  SignInService();
  ~SignInService();

  // The same object as long as the same user stays signed in.
  std::shared_ptr<const SignedInUser> CurrentUser() const;
  engine::Event<> stateChanged;

  void CreateUser(const std::string& email, const std::string& password, Answer answer);
  void SignIn(const Credential& credential, Answer answer);
  void SignInAnonymously(Answer answer);
  void SignOut();

  // Of the user signed in.
  void Link(const Credential& credential, Answer answer);
  void Unlink(const std::string& providerId, Answer answer);
  void ReAuthenticate(const Credential& credential, Answer answer);
  void SetDisplayName(const std::string& name, Answer answer);
  void DeleteUser(Answer answer);
  // Proves to other services who it is. A user whose account is gone is signed out.
  void GetToken(TokenAnswer answer);

  void SendPasswordReset(const std::string& email, Answer answer);

 private:
  struct Impl;
  std::shared_ptr<Impl> _impl;
};

}  // namespace services
