#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "engine/core/Event.h"
#include "services/PlayGamesService.h"

namespace online {

// The device's games service: who plays, and the one saved game that it keeps for all devices.
// Callbacks may be empty; they are called in a later frame, or at once when nothing could be asked.
class PlayGamesManager : public engine::Component {
 public:
  using Done = std::function<void()>;
  static constexpr const char* SAVE_FILE_NAME = "mossy-lodge-save";

  // After every successful sign-in.
  static engine::Event<>& OnPlayGamesSignInEvent();
  static bool IsInitialized();
  static void InitPlayGames();
  static bool IsAuthenticated();

  // As the player was signed in before. Leads to no account of the game.
  static void AuthenticatePlayGamesOnStart();
  static void AuthenticatePlayGames(bool silent);
  static void OnPlayGamesSignIn(bool success);
  // Signs in to the game's account with what the games service knows.
  static void LinkFirebase();

  static void ReadPlayGamesSave(std::function<void(const std::string&)> onSuccess, Done onError);
  static void SaveDataToPlayGamesCloud(const std::string& rawGameProgressJson, Done onSuccess,
                                       Done onError);
  static void DeleteGameData(Done onSuccess, Done onError);

  void OnCreate() override;

 private:
  static void DeleteSavedGame(services::SavedGameStatus status,
                              const services::SavedGame& gameMetadata);
};

// Starts the games service with the scene, and signs in again who was signed in.
class PlayGamesSetup : public engine::Component {
 public:
  void OnCreate() override;
};

}  // namespace online
