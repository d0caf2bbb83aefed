/*
 * Signs in to Firebase with the token of the device's games service, and keeps the saved game in
 * that service. A sign-in takes two steps: PlayGamesManager authenticates the player, and its
 * event then starts ConnectGooglePlayGamesWithFirebase, which trades the token for a Firebase user
 * and raises GoogleAuthenticationEvent. Upload, download and deletion go through WhenSignedIn, so
 * their work may start at once or after a late sign-in. Their lambdas therefore hold copies of
 * what they need.
 */
#include "online/accounts/GoogleAuthenticationManager.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "online/FirebaseManager.h"
#include "online/accounts/PlayGamesManager.h"
#include "online/cloud/CloudManager.h"
#include "services/PlayGamesService.h"

namespace online {

using engine::Log::Error;
using engine::Log::Info;
using services::SignInResult;
using services::SignInService;
namespace provider = services::provider;

namespace {

// Lies in engine::State because the event is reached from static methods, which have no object to
// keep it in.
struct State {
  engine::Event<> signedIn;
};

SignInService& Service() {
  return engine::State<SignInService>();
}

// The token is read at the moment of the call, so the games service must have signed the player in
// before this is used.
services::Credential GoogleCredential() {
  return {.providerId = provider::kGoogle,
          .secret = engine::State<services::PlayGamesService>().IdToken()};
}

void Handle(const SignInResult& result, const std::string& method, const std::string& msg) {
  FirebaseManager::Instance()->FirebaseErrorHandler().HandleServerCommunicationErrors(result,
                                                                                      method, msg);
}

}  // namespace

engine::Event<>& GoogleAuthenticationManager::GoogleAuthenticationEvent() {
  return engine::State<State>().signedIn;
}

void GoogleAuthenticationManager::SignInWithGoogle(const std::string&, Done) {
  if (!FirebaseManager::Instance()->CanUseAccounts(&FirebaseManager::AuthOnSignInFailure)) return;
  auto& signedIn = PlayGamesManager::OnPlayGamesSignInEvent();
  // Takes away the handler of an earlier call. Without this, two calls would leave two handlers,
  // and one games sign-in would start two Firebase sign-ins. On the first call the id is still 0.
  signedIn.Remove(_connecting);
  // Added before the authentication starts, so that an immediate answer isn't missed.
  _connecting = signedIn.Add(nullptr, &ConnectGooglePlayGamesWithFirebase);
  PlayGamesManager::AuthenticatePlayGames(false);
}

// Static and without parameters, so it can serve as the event's handler without tying it to an
// object's lifetime.
void GoogleAuthenticationManager::ConnectGooglePlayGamesWithFirebase() {
  Service().SignIn(GoogleCredential(), [](const SignInResult& result) {
    if (!result.Succeeded()) {
      Error("Error al iniciar sesión con Google: {}", result.message);
      FirebaseManager* manager = FirebaseManager::Instance();
      // A cancel and a real failure go to different events; neither touches the stored provider
      // nor raises GoogleAuthenticationEvent.
      return result.cancelled ? manager->AuthOnSignInCancel.Invoke()
                              : manager->AuthOnSignInFailure.Invoke();
    }
    // Stored before the event below, so its listeners already read the new provider.
    engine::Platform::Current().preferences.SetText("AuthProvider", provider::kGoogle);
    if (auto user = Service().CurrentUser()) Error("Usuario autenticado: {}", user->displayName);
    GoogleAuthenticationEvent().Invoke();
  });
}

// Looks for kPlayGames, not kGoogle. An account with the records kGoogle and kPlayGames stops at
// the second one; an account with kGoogle alone goes on to LinkFirebase.
void GoogleAuthenticationManager::CheckLinkWithPlayGames() {
  auto user = Service().CurrentUser();
  if (user) {
    for (const services::ProviderRecord& record : user->providers) {
      if (record.providerId != provider::kPlayGames) continue;
      return Info("CloudSave. Already linked: {}", record.displayName);
    }
  }
  PlayGamesManager::LinkFirebase();
}

void GoogleAuthenticationManager::LinkGoogleAccount(const std::string& errorText,
                                                    Done onLinkCompleted) {
  // GoogleCredential needs a token from a signed-in player. Without one the method returns without
  // a word to the caller.
  if (!PlayGamesManager::IsAuthenticated()) return;
  if (!FirebaseManager::Instance()->CanUseAccounts(&FirebaseManager::AuthOnSignInFailure)) return;
  Service().Link(GoogleCredential(), [errorText, onLinkCompleted](const SignInResult& result) {
    // Failures are told here, as onLinkCompleted is run for a success alone.
    Handle(result, "LinkGoogleAccount", errorText);
    auto user = Service().CurrentUser();
    if (!result.Succeeded() || !user) return;
    Info("Credentials successfully linked to Firebase user: {} {}", user->displayName, user->id);
    if (onLinkCompleted) onLinkCompleted();
  });
}

void GoogleAuthenticationManager::ReAuthenticateAsync(const std::string& msg, Done) {
  if (!FirebaseManager::Instance()->CanUseAccounts(&FirebaseManager::AuthOnSignInFailure)) return;
  // Re-authentication confirms an existing user, so without one there is nothing to send.
  if (!Service().CurrentUser()) return;
  Service().ReAuthenticate(GoogleCredential(), [msg](const SignInResult& result) {
    if (result.cancelled) return Error("ReauthenticateAsync was canceled.");
    if (!result.Succeeded()) {
      return Error("ReauthenticateAsync encountered an error: {}", result.message);
    }
    Handle(result, "ReauthenticateWithGoogle", msg);
    Info("User reauthenticated successfully.");
  });
}

void GoogleAuthenticationManager::UploadData(const std::string& rawData, Done onSuccess,
                                             Done onFailed) {
  // Copies rawData and both callbacks: the sign-in may answer long after the caller's string is
  // gone.
  auto upload = [=](bool signedIn) {
    // Shared by the two ways to fail, a refused sign-in and a save that couldn't be written, so
    // the caller hears the same for both.
    auto fail = [onFailed] {
      Error("Error Saving");
      if (onFailed) onFailed();
    };
    if (!signedIn) return fail();
    PlayGamesManager::SaveDataToPlayGamesCloud(
        rawData,
        [onSuccess, size = rawData.size()] {
          Error("Success Saving in Cloud: {} bytes", size);
          if (onSuccess) onSuccess();
        },
        fail);
  };
  WhenSignedIn(upload);
}

void GoogleAuthenticationManager::DownloadData(Done onSuccess, Done onFailed) {
  // Remembered before asking. If another user is signed in when the save arrives, take drops it:
  // currentUser stays as it was and neither callback runs.
  auto user = FirebaseManager::firebaseUser();
  auto take = [=](const std::string& raw) {
    // The answer is of no use to who signed in meanwhile.
    auto* player = engine::State<services::PlayGamesService>().LocalPlayer();
    if (user != FirebaseManager::firebaseUser() || !player) return;
    Info("- DownloadPlayGamesData");
    // Set before the callbacks, which can then read the save from it. It is replaced even when raw
    // is empty, so the player's id and name are known without a save.
    CloudManager::Instance()->currentUser =
        User{.uid = player->id, .name = player->name, .email = player->email, .raw = raw};
    // An empty save counts as a failure, as on the GraphQL side.
    if (raw.empty()) {
      if (onFailed) onFailed();
      return Error("DownloadPlayGamesData, RAW IS EMPTY ");
    }
    if (onSuccess) onSuccess();
  };
  auto fail = [onFailed] {
    Error("Error Trying to Read Play Games Saved Data");
    if (onFailed) onFailed();
  };
  WhenSignedIn([=](bool signedIn) {
    if (signedIn) PlayGamesManager::ReadPlayGamesSave(take, fail);
  });
}

// Both callbacks go on to PlayGamesManager when signed in; a refused sign-in is told through
// onFailed here.
void GoogleAuthenticationManager::DeleteData(Done onSuccess, Done onFailed) {
  WhenSignedIn([=](bool signedIn) {
    if (signedIn) return PlayGamesManager::DeleteGameData(onSuccess, onFailed);
    if (onFailed) onFailed();
  });
}

// Runs then with false if Firebase is off and with true if the player is already authenticated,
// both before returning. Otherwise the games service signs in and gives the answer itself, perhaps
// later.
void GoogleAuthenticationManager::WhenSignedIn(std::function<void(bool)> then) {
  if (!FirebaseManager::IsEnabled()) return then(false);
  if (PlayGamesManager::IsAuthenticated()) return then(true);
  engine::State<services::PlayGamesService>().SignIn(true, std::move(then));
}

}  // namespace online
