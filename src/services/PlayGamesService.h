#pragma once

#include <functional>
#include <optional>
#include <string>

#include "engine/platform/DateTime.h"
#include "services/Answers.h"

namespace services {

struct GamesPlayer {
  std::string id, name, email;
};

struct SavedGame {
  std::string fileName;
  std::string description;
  engine::DateTime modified;  // UTC; the minimum date for one never written
  bool isOpen = false;
};

enum class SavedGameStatus { Success, NetworkError, NotSignedIn, InternalError };
enum class SavedGameSource { CacheOrNetwork, NetworkOnly };
// Which of two versions of a saved game remains.
enum class SavedGameConflict { UseLongestPlaytime, UseMostRecentlySaved };

// The device's games service: it knows the player, and keeps saved games for all devices;
// `State<PlayGamesService>()`. This stand-in keeps them in the cloud folder, where there is one
// player, whom it asks once on each device. Answers come in a later frame, on the main thread.
class PlayGamesService {
 public:
  struct Configuration {
    bool savedGames = false, serverAuthCode = false, idToken = false;
  };
  using Opened = std::function<void(SavedGameStatus, const SavedGame&)>;
  using Read = std::function<void(SavedGameStatus, const std::string& data)>;

  Answers answers = Answers::Normally;
  GamesPlayer player{"g10042", "Player", "player@games.example"};

  void Initialize(const Configuration& configuration) { _configuration = configuration; }

  // A silent sign-in never asks the player, and so fails for one who never agreed.
  void SignIn(bool silent, std::function<void(bool)> answer);
  void SignOut();
  bool IsAuthenticated() const { return _authenticated; }
  // None while signed out.
  const GamesPlayer* LocalPlayer() const { return _authenticated ? &player : nullptr; }
  // Proofs for the sign-in service; "" while signed out, or when they were not asked for.
  std::string IdToken() const;
  std::string ServerAuthCode() const;

  // Before the configuration asks for them there are none.
  bool HasSavedGames() const { return _configuration.savedGames; }
  void OpenSavedGame(const std::string& name, SavedGameSource source, SavedGameConflict conflict,
                     Opened answer);
  void ReadSavedGame(const SavedGame& game, Read answer);
  void CommitSavedGame(const SavedGame& game, const std::string& description,
                       const std::string& data, Opened answer);
  void DeleteSavedGame(const SavedGame& game);

 private:
  std::string Proof(bool wanted) const;

  Configuration _configuration;
  bool _authenticated = false;
};

}  // namespace services
