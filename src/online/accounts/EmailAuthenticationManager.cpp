/*
 * Creates, signs in, links and re-authenticates password accounts through SignInService, and
 * passes their saved game on to the GraphQL side. The account methods first ask FirebaseManager
 * whether accounts can be used, then hand the service a callback that takes the outcome to the
 * manager's events, its error handler or the log. Service() is looked up again inside those
 * callbacks, as the signed-in user may have changed by then. Upload and download go through
 * GraphQLManager, while deletion goes straight to GraphqlServices.
 */
#include "online/accounts/EmailAuthenticationManager.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "online/FirebaseManager.h"
#include "online/accounts/GraphqlServices.h"
#include "online/accounts/TovraAuthenticationManager.h"
#include "online/cloud/CloudRecords.h"

namespace online {

using engine::Log::Error;
using engine::Log::Info;
using engine::Log::Warning;
using services::SignInResult;
using services::SignInService;
namespace provider = services::provider;

namespace {

SignInService& Service() {
  return engine::State<SignInService>();
}

// Written under the same "AuthProvider" key as the Google sign-in uses, so the later of the two
// wins.
void StoreProvider() {
  engine::Platform::Current().preferences.SetText("AuthProvider", provider::kPassword);
}

services::Credential MakeCredential(const std::string& email, const std::string& password) {
  return {provider::kPassword, email, password};
}

// The part of the saved game that shows the player to others; "" when there is none.
std::string AvatarIn(const std::string& save) {
  // A save that isn't readable JSON must not stop the upload: it gives an empty avatar, and the
  // raw text is still sent as it is.
  try {
    CloudDictionary parts = CloudDictionary::FromJson(save);
    const std::string* avatar = parts.Find("CloudAvatarData");
    return avatar ? *avatar : "";
  } catch (const engine::json::Error&) {
    return "";
  }
}

void Handle(const SignInResult& result, const std::string& method, const std::string& msg) {
  FirebaseManager::Instance()->FirebaseErrorHandler().HandleServerCommunicationErrors(result,
                                                                                      method, msg);
}

}  // namespace

// One failure can raise two events. An error that isn't a cancel invokes OnLoginError and then
// AuthOnCreateFailure; a cancel that carries an error invokes OnLoginError and then
// AuthOnCreateCancel. Listeners to both must bear being told twice.
void EmailAuthenticationManager::CreateUserWithEmailAndPasswordAsync(const std::string& email,
                                                                     const std::string& password,
                                                                     const std::string& displayName,
                                                                     const std::string& msg) {
  FirebaseManager* manager = FirebaseManager::Instance();
  // When accounts can't be used, the service is never asked and the callback below doesn't exist
  // yet.
  if (!manager->CanUseAccounts(&FirebaseManager::AuthOnCreateFailure)) return;
  Info("CreateUserWithEmailAndPasswordAsync");
  Service().CreateUser(email, password, [displayName, msg](const SignInResult& result) {
    FirebaseManager* manager = FirebaseManager::Instance();
    Info("CreateUserWithEmailAndPasswordAsync IN");
    if (result.error != services::SignInError::None) {
      // The captured msg is const in this lambda, so the handler gets a copy that can be changed.
      std::string text = msg;
      manager->FirebaseErrorHandler().FirebaseErrorMSG(result.error, text);
      manager->OnLoginError.Invoke();
    }
    if (result.cancelled) {
      Warning("CreateUserWithEmailAndPasswordAsync was canceled.");
      return manager->AuthOnCreateCancel.Invoke();
    }
    if (!result.Succeeded()) {
      Warning("CreateUserWithEmailAndPasswordAsync encountered an error: {}", result.message);
      return manager->AuthOnCreateFailure.Invoke();
    }
    if (auto user = Service().CurrentUser()) {
      Info("Firebase user created successfully: {0} ({1})", user->displayName, user->id);
      // The service takes the name in a second request, after the account exists. The provider is
      // stored without waiting for it, so the account counts as created even if the name can't be
      // set.
      Service().SetDisplayName(
          displayName, [](const SignInResult&) { Info("Done adding display name to user"); });
      StoreProvider();
    }
    Info("CreateUserWithEmailAndPasswordAsync OUT");
  });
}

void EmailAuthenticationManager::SignInWithEmailAndPasswordAsync(const std::string& email,
                                                                 const std::string& password,
                                                                 const std::string& msg) {
  if (!FirebaseManager::Instance()->CanUseAccounts(&FirebaseManager::AuthOnSignInFailure)) return;
  // A failed attempt stores the password provider too, as long as nobody is signed in. The
  // preference is written before the result is handled, so whatever reacts to the result already
  // finds it.
  Service().SignIn(MakeCredential(email, password), [msg](const SignInResult& result) {
    // Whoever has signed in another way meanwhile keeps it.
    if (result.Succeeded() || !Service().CurrentUser()) StoreProvider();
    Handle(result, "SignInWithEmailAndPasswordAsync", msg);
  });
}

// Adds the password to the account already signed in. Unlike a sign-in, it leaves the
// "AuthProvider" preference alone.
void EmailAuthenticationManager::LinkWithEmailAndPassword(const std::string& email,
                                                          const std::string& password,
                                                          const std::string& msg,
                                                          Done onLinkCompleted) {
  if (!FirebaseManager::Instance()->CanUseAccounts(&FirebaseManager::AuthOnSignInFailure)) return;
  Service().Link(MakeCredential(email, password),
                 [msg, onLinkCompleted](const SignInResult& result) {
                   // Runs for good and bad results alike, before the check below. A failed link is
                   // told here and nowhere else, since onLinkCompleted is kept for a success with
                   // a user still present.
                   Handle(result, "LinkWithEmailAndPassword", msg);
                   auto user = Service().CurrentUser();
                   if (!result.Succeeded() || !user) return;
                   Info("Credentials successfully linked to Firebase user: {0} ({1})",
                        user->displayName, user->id);
                   if (onLinkCompleted) onLinkCompleted();
                 });
}

void EmailAuthenticationManager::ReAuthenticateAsync(const std::string& email,
                                                     const std::string& password,
                                                     const std::string& msg) {
  if (!FirebaseManager::Instance()->CanUseAccounts(&FirebaseManager::AuthOnSignInFailure)) return;
  // There is no account to confirm, so the request ends without an event or a log entry.
  if (!Service().CurrentUser()) return;
  Service().ReAuthenticate(MakeCredential(email, password), [msg](const SignInResult& result) {
    if (result.cancelled) return Error("ReauthenticateAsync was canceled.");
    if (!result.Succeeded()) {
      return Error("ReauthenticateAsync encountered an error: {}", result.message);
    }
    Info("User reauthenticated successfully.");
    Handle(result, "ReAuthWithEmailAndPasswordAsync", msg);
  });
}

// The avatar is cut out of the save and sent beside it as its own value, while rawData goes up
// whole.
void EmailAuthenticationManager::UploadData(const std::string& rawData, Done onSuccess,
                                            Done onFailed) {
  TovraAuthenticationManager::Instance()->GraphQLManager().UploadWithGraphQL(
      AvatarIn(rawData), rawData, std::move(onSuccess), std::move(onFailed));
}

void EmailAuthenticationManager::DownloadData(Done onSuccess, Done onFailed) {
  // With true, a missing account is created on the way. The new one holds no save, so a first
  // download still ends in onFailed.
  TovraAuthenticationManager::Instance()->GraphQLManager().GetCurrentUser(
      true, std::move(onSuccess), std::move(onFailed));
}

void EmailAuthenticationManager::DeleteData(Done onSuccess, Done onFailed) {
  // Holds copies of both callbacks, because the service answers after this method has returned.
  auto tell = [onSuccess, onFailed](bool deleted) {
    // Picks one callback and tests whether it is set: a caller may leave either of them empty.
    if (const Done& done = deleted ? onSuccess : onFailed) done();
  };
  if (auto* service = GraphqlServices::Instance()) {
    service->ScheduleUserDelete(tell);
  } else {
    // With no GraphqlServices component there is nobody to ask, so the failure is told at once,
    // before this method returns.
    tell(false);
  }
}

}  // namespace online
