#pragma once

#include <string>

#include "engine/core/Event.h"
#include "online/accounts/ICloudSave.h"

namespace online {

// Accounts by the device's games service, which keeps their saved game too.
class GoogleAuthenticationManager : public ICloudSave {
 public:
  void SignInWithGoogle(const std::string& msg, Done onCancelOrError);
  // With the player that the games service has just signed in.
  static void ConnectGooglePlayGamesWithFirebase();
  void LinkGoogleAccount(const std::string& errorText, Done onLinkCompleted);
  static void CheckLinkWithPlayGames();
  void ReAuthenticateAsync(const std::string& msg, Done onCancelOrError);
  static engine::Event<>& GoogleAuthenticationEvent();

  void UploadData(const std::string& rawData, Done onSuccess, Done onFailed) override;
  void DownloadData(Done onSuccess, Done onFailed) override;
  void DeleteData(Done onSuccess, Done onFailed) override;

 private:
  // The device may have been offline when the game began: then the service signs in now.
  static void WhenSignedIn(std::function<void(bool)> then);

  engine::HandlerId _connecting = 0;
};

}  // namespace online
