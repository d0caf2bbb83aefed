/*
 * Signs the player in to the device's games service and reads, writes or deletes one saved game
 * there, each by a request that is answered in a callback. Either component may start the service
 * first, and InitPlayGames sets it up once. A successful AuthenticatePlayGames ends in
 * OnPlayGamesSignIn, which leaves a mark in the preferences, tells the listeners and then turns to
 * the linking with Firebase. A saved game has to be opened before it can be read, committed or
 * deleted, so those calls are chained.
 */
#include "online/accounts/PlayGamesManager.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "online/FirebaseManager.h"
#include "online/accounts/GoogleAuthenticationManager.h"
#include "services/SignInService.h"

namespace online {

using engine::Log::Error;
using engine::Log::Info;
using engine::Log::Warning;
using services::PlayGamesService;
using services::SavedGame;
using services::SavedGameStatus;

namespace {

constexpr int kAdultAge = 16;
// Written by OnPlayGamesSignIn and looked for by PlayGamesSetup at a later start, so a new name
// would make earlier sign-ins go unnoticed.
constexpr const char* kSignedInKey = "IsAlreadyLoggedWithGoogle";

// Kept through engine::State and not in a component, because the methods that use it are static
// and PlayGamesSetup calls them without an instance.
struct State {
  bool isInitialized = false;
  engine::Event<> signedIn;
};

PlayGamesService& Service() {
  return engine::State<PlayGamesService>();
}

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

void Call(const std::function<void()>& done) {
  if (done) done();
}

// Asks for the save from the network and passes it on when the status is Success; every other
// status ends in `onError`. `opened` is called without a check, so it must not be empty. Both
// callbacks are copied into the request, which outlives this call.
void OpenSave(const std::function<void()>& onError, std::function<void(const SavedGame&)> opened) {
  auto check = [=](SavedGameStatus status, const SavedGame& game) {
    if (status == SavedGameStatus::Success) return opened(game);
    Info("CloudSave. OpenWithAutomaticConflictResolution error, status: {}",
         engine::EnumName(status));
    Call(onError);
  };
  Service().OpenSavedGame(PlayGamesManager::SAVE_FILE_NAME, services::SavedGameSource::NetworkOnly,
                          services::SavedGameConflict::UseMostRecentlySaved, check);
}

}  // namespace

engine::Event<>& PlayGamesManager::OnPlayGamesSignInEvent() {
  return engine::State<State>().signedIn;
}
bool PlayGamesManager::IsInitialized() {
  return engine::State<State>().isInitialized;
}
bool PlayGamesManager::IsAuthenticated() {
  return Service().IsAuthenticated();
}

void PlayGamesManager::OnCreate() {
  // A stored age of 15 stops here, 16 goes on.
  if (Stored().GetInt("PlayerAge") < kAdultAge) return;
  if (!FirebaseManager::IsEnabled()) return Error("CloudSave. PlayGamesPlatform disabled");
  InitPlayGames();
}

void PlayGamesManager::InitPlayGames() {
  // The flag is set and its former value read in one step: the first call gets false and goes on,
  // the second gets true and returns.
  if (std::exchange(engine::State<State>().isInitialized, true)) return;
  // LinkFirebase depends on the server auth code, and the save methods on saved games, so both
  // have to be requested here.
  Service().Initialize({.savedGames = true, .serverAuthCode = true, .idToken = true});
}

// The answer is only logged. It bypasses OnPlayGamesSignIn, so no event fires and no mark is
// stored.
void PlayGamesManager::AuthenticatePlayGamesOnStart() {
  if (IsAuthenticated()) return;
  Service().SignIn(
      false, [](bool success) { Info("CloudSave. PlayGames sign in at start: {}", success); });
}

// A player who is already signed in passes through the same handler at once, so the event and the
// linking follow on that path too.
void PlayGamesManager::AuthenticatePlayGames(bool silent) {
  if (IsAuthenticated()) return OnPlayGamesSignIn(true);
  Service().SignIn(silent, &OnPlayGamesSignIn);
}

void PlayGamesManager::OnPlayGamesSignIn(bool success) {
  if (!success) return Info("CloudSave. PlayGames sign in failed");
  // The mark depends on the service naming a player; the event below fires either way.
  if (auto* player = Service().LocalPlayer()) {
    Info("CloudSave. Play Games Service sign In. Hello, {} ({})", player->name, player->id);
    Stored().SetInt(kSignedInKey, 1);
  }
  OnPlayGamesSignInEvent().Invoke();
  if (FirebaseManager::Existing()) {
    GoogleAuthenticationManager::CheckLinkWithPlayGames();
  } else {
    Info("CloudSave. Play Games Service can't link with firebase yet, manager is null");
  }
}

// Exchanges the server auth code for a Firebase sign-in, so it needs an authenticated player and a
// code that isn't empty. The outcome goes to the log; the caller gets no result.
void PlayGamesManager::LinkFirebase() {
  if (!IsAuthenticated()) {
    return Info("CloudSave. Play Games isn't authenticated yet, can't link it with Firebase");
  }
  std::string code = Service().ServerAuthCode();
  if (code.empty()) {
    return Error("CloudSave. Play Games server auth code is null. Can't link with Firebase");
  }
  engine::State<services::SignInService>().SignIn(
      {.providerId = services::provider::kPlayGames, .secret = code},
      [](const services::SignInResult& result) {
        if (result.cancelled) return Error("CloudSave. Firebase PlayGames auth was canceled.");
        if (!result.Succeeded()) {
          return Error("CloudSave. Firebase PlayGames auth got error: {}", result.message);
        }
        if (auto user = engine::State<services::SignInService>().CurrentUser()) {
          Info("CloudSave. Firebase user sign in: {0} ({1})", user->displayName, user->id);
        }
      });
}

// Two answers must come in turn, the opened save and then its bytes, and a failure of either calls
// `onError`. The lambdas capture by copy because the parameters are gone when they run.
void PlayGamesManager::ReadPlayGamesSave(std::function<void(const std::string&)> onSuccess,
                                         Done onError) {
  if (!Service().HasSavedGames()) {
    Info("CloudSave. ReadPlayGamesSave savedGameClient is null");
    return Call(onError);
  }
  OpenSave(onError, [=](const SavedGame& game) {
    Info("CloudSave. Game opened: filename is {}, last modified is {}", game.fileName,
         game.modified);
    Service().ReadSavedGame(game, [=](SavedGameStatus status, const std::string& data) {
      if (status != SavedGameStatus::Success) {
        Warning("CloudSave. ReadBinaryData error, status: {}", engine::EnumName(status));
        return Call(onError);
      }
      Info("CloudSave. ReadGameProgress success, data is {} bytes", data.size());
      if (onSuccess) onSuccess(data);
    });
  });
}

void PlayGamesManager::SaveDataToPlayGamesCloud(const std::string& rawGameProgressJson,
                                                Done onSuccess, Done onError) {
  if (!Service().HasSavedGames()) {
    Info("CloudSave. SaveDataToPlayGamesCloud savedGameClient is null");
    return Call(onError);
  }
  OpenSave(onError, [=](const SavedGame& game) {
    // An opening can succeed and still give a save that isn't open; that is refused before
    // anything is written.
    if (!game.isOpen) {
      Info("CloudSave. SaveDataToPlayGamesCloud rejected, game is not open");
      return Call(onError);
    }
    // The device's local time, used just for the description stored beside the save.
    std::string date =
        engine::FormatDate(engine::Platform::Current().clock->LocalNow(), "MM/dd/yyyy h:mm tt");
    Info("CloudSave. SaveDataToPlayGamesCloud, date: {}", date);
    Service().CommitSavedGame(game, "Saved game at " + date, rawGameProgressJson,
                              [=](SavedGameStatus status, const SavedGame& written) {
                                if (status != SavedGameStatus::Success) {
                                  Warning("CloudSave. Failed to write play games data");
                                  return Call(onError);
                                }
                                Info("CloudSave. Play games data has been written to {}",
                                     written.fileName);
                                Call(onSuccess);
                              });
  });
}

// Opens the save without OpenSave because the request differs: a cached copy will do, and a
// conflict goes to the longest playtime. The status of the opening picks the callback.
void PlayGamesManager::DeleteGameData(Done onSuccess, Done onError) {
  auto remove = [=](SavedGameStatus status, const SavedGame& game) {
    DeleteSavedGame(status, game);
    Call(status == SavedGameStatus::Success ? onSuccess : onError);
  };
  Service().OpenSavedGame(SAVE_FILE_NAME, services::SavedGameSource::CacheOrNetwork,
                          services::SavedGameConflict::UseLongestPlaytime, remove);
}

// Also called after a failed opening, so the status has to be tested before the metadata is used.
void PlayGamesManager::DeleteSavedGame(SavedGameStatus status, const SavedGame& gameMetadata) {
  if (status != SavedGameStatus::Success) {
    return Error("There's an error while trying to delete this saved game");
  }
  Service().DeleteSavedGame(gameMetadata);
}

void PlayGamesSetup::OnCreate() {
  PlayGamesManager::InitPlayGames();
  // The service must be set up before it is asked to sign in. Here the keys only have to exist;
  // their values aren't read.
  if (Stored().Has(kSignedInKey) && Stored().Has("PlayerAge") && FirebaseManager::IsEnabled()) {
    PlayGamesManager::AuthenticatePlayGamesOnStart();
  }
}

ENGINE_TYPE(PlayGamesManager) {
  type.Base<engine::Component>();
}
ENGINE_TYPE(PlayGamesSetup) {
  type.Base<engine::Component>();
}

}  // namespace online
