/*
 * Plays the device's games service on top of the cloud folder. SignIn settles whether the player
 * is known, from an agreement kept in the preferences or from a dialog, and the saved games need
 * that sign-in. Each operation on them packs its SQL into a function and gives it to Ask, which
 * refuses early or runs it on the service thread and brings the answer back to the main thread.
 */
#include "services/PlayGamesService.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"
#include "framework/texts/Localization.h"
#include "services/CloudStore.h"
#include "services/DevelopmentToken.h"
#include "services/ServiceThread.h"

namespace services {

using framework::Localization;

namespace {

constexpr const char* kAgreedKey = "PlayGamesAgreed";

// Asks the cloud folder, unless the service doesn't answer.
template <class Result>
void Ask(const PlayGamesService& service, std::function<Result(CloudStore&)> work,
         std::function<void(SavedGameStatus, const Result&)> answer) {
  auto& thread = engine::State<ServiceThread>();
  if (service.answers == Answers::Never) return;
  // The first obstacle wins: a player who is offline and signed out hears NetworkError, not
  // NotSignedIn.
  SavedGameStatus refusal = !HasNetwork()                          ? SavedGameStatus::NetworkError
                            : !service.IsAuthenticated()           ? SavedGameStatus::NotSignedIn
                            : service.answers != Answers::Normally ? SavedGameStatus::InternalError
                                                                   : SavedGameStatus::Success;
  if (refusal != SavedGameStatus::Success) {
    // Refusals go through the queue as well, so an answer never comes before the call has
    // returned. The result is then an empty one.
    return thread.Reply([refusal, answer] {
      if (answer) answer(refusal, {});
    });
  }
  // Everything is captured by value, as the work runs on another thread. The folder is read here,
  // while still on the main thread.
  thread.Do([work = std::move(work), answer = std::move(answer),
             folder = engine::Platform::Current().cloudFolder]() -> ServiceThread::Answer {
    Result result;
    SavedGameStatus status = SavedGameStatus::Success;
    try {
      CloudStore store(folder);
      result = work(store);
      // Reached only when the work didn't throw, so a failed work commits nothing.
      store.Commit();
    } catch (const std::runtime_error& e) {
      engine::Log::Error("Saved games: {}", e.what());
      status = SavedGameStatus::InternalError;
    }
    return [answer, status, result] {
      // An answer that was cut off is as good as none.
      if (answer) answer(HasNetwork() ? status : SavedGameStatus::NetworkError, result);
    };
  });
}

}  // namespace

void PlayGamesService::SignIn(bool silent, std::function<void(bool)> answer) {
  if (answers == Answers::Never) return;
  // Both ways out of SignIn end here. `_authenticated` changes only when the answer is delivered,
  // and the network is looked at once more then.
  auto tell = [this, answer](bool signedIn) {
    engine::State<ServiceThread>().Reply([this, answer, signedIn] {
      _authenticated = signedIn && HasNetwork();
      if (answer) answer(_authenticated);
    });
  };
  engine::Preferences& stored = engine::Platform::Current().preferences;
  bool agreed = stored.GetInt(kAgreedKey) != 0;
  // The dialog is only for a player who can be asked and hasn't agreed yet. A silent sign-in
  // without the agreement ends here with false, one with it succeeds without a dialog.
  if (answers != Answers::Normally || !HasNetwork() || agreed || silent) {
    return tell(answers == Answers::Normally && agreed);
  }
  engine::Platform::Current().device.dialogs->Show(
      {.title = Localization::Get("PLAY_GAMES_TITLE"),
       .message = Localization::GetFormat("PLAY_GAMES_MESSAGE", player.name),
       .accept = Localization::Get("PLAY_GAMES_ACCEPT"),
       .cancel = Localization::Get("PLAY_GAMES_CANCEL"),
       .closed = [tell](bool accepted) {
         // Stored only on acceptance, so a player who declines is asked again at the next sign-in
         // that isn't silent.
         if (accepted) engine::Platform::Current().preferences.SetInt(kAgreedKey, 1);
         tell(accepted);
       }});
}

// The agreement goes too: silent sign-ins fail from now on, and the next other one asks again.
void PlayGamesService::SignOut() {
  _authenticated = false;
  engine::Platform::Current().preferences.Delete(kAgreedKey);
}

// The configuration and the sign-in must both allow it. Both proofs are the same kind of token,
// made from the player's id, email and name.
std::string PlayGamesService::Proof(bool wanted) const {
  if (!wanted || !_authenticated) return "";
  return DevelopmentToken{player.id, player.email, player.name}.ToText();
}
std::string PlayGamesService::IdToken() const {
  return Proof(_configuration.idToken);
}
std::string PlayGamesService::ServerAuthCode() const {
  return Proof(_configuration.serverAuthCode);
}

void PlayGamesService::OpenSavedGame(const std::string& name, SavedGameSource, SavedGameConflict,
                                     Opened answer) {
  // Every version goes straight to the cloud folder, so the newest is the only one.
  auto open = [name, id = player.id](CloudStore& store) {
    SavedGame game{.fileName = name, .isOpen = true};
    auto rows = store.Run(
        "SELECT description, modified FROM saved_games WHERE player = ? AND name = ?", {id, name});
    // A name without a row is no error: it opens with Success, an empty description and the
    // minimum date. A date that can't be parsed becomes tick 0 as well.
    if (!rows.empty()) {
      game.description = rows[0][0];
      game.modified = engine::DateTime(engine::ParseInt64(rows[0][1]).value_or(0));
    }
    return game;
  };
  Ask<SavedGame>(*this, open, std::move(answer));
}

void PlayGamesService::ReadSavedGame(const SavedGame& game, Read answer) {
  auto read = [name = game.fileName, id = player.id](CloudStore& store) {
    auto rows = store.Run("SELECT data FROM saved_games WHERE player = ? AND name = ?", {id, name});
    // A game never written reads as "" with Success, just like one written with empty data.
    return rows.empty() ? std::string() : rows[0][0];
  };
  Ask<std::string>(*this, read, std::move(answer));
}

void PlayGamesService::CommitSavedGame(const SavedGame& game, const std::string& description,
                                       const std::string& data, Opened answer) {
  // The date is taken at the call, not when the thread gets to the work. The caller's `game` stays
  // as it is; the closed copy comes with the answer.
  SavedGame written = game;
  written.description = description;
  written.modified = engine::Platform::Current().clock->UtcNow();
  written.isOpen = false;
  auto write = [written, data, id = player.id](CloudStore& store) {
    // The date is stored as ticks in text, the form that OpenSavedGame parses.
    store.Run("INSERT OR REPLACE INTO saved_games VALUES(?, ?, ?, ?, ?)",
              {id, written.fileName, written.description, engine::ToText(written.modified.Ticks()),
               data});
    return written;
  };
  Ask<SavedGame>(*this, write, std::move(answer));
}

void PlayGamesService::DeleteSavedGame(const SavedGame& game) {
  auto remove = [name = game.fileName, id = player.id](CloudStore& store) {
    store.Run("DELETE FROM saved_games WHERE player = ? AND name = ?", {id, name});
    // Ask needs some result to hand on; with no answer to call, nobody sees it.
    return SavedGame();
  };
  Ask<SavedGame>(*this, remove, {});
}

ENGINE_ENUM(SavedGameStatus, Success, NetworkError, NotSignedIn, InternalError);

}  // namespace services
