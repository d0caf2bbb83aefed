#pragma once

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/LocalDevice.h"
#include "online/FirebaseManager.h"
#include "online/accounts/TovraAuthenticationManager.h"
#include "online/cloud/CloudManager.h"
#include "services/SignInService.h"

namespace online {

// A game with its online services and nothing else.
class OnlineGame : public engine::TestGame {
 protected:
  static constexpr const char* kEmail = "rosie@burrowell.example";
  static constexpr const char* kPassword = "sunflower seeds";

  void Start(int age = 30) {
    platform->preferences.SetInt("PlayerAge", age);
    engine::Instantiate(engine::Assets::Load<engine::SceneObject>("online/Online"));
    Settle();
  }
  // Long enough for every answer.
  void Settle() { Play(0.3); }
  // The game is closed and opened, here or on another device that shares the cloud.
  void StartOn(const std::string& data) {
    std::string cloud = platform->cloudFolder;
    run.reset();
    platform.reset();
    platform.emplace(engine::Platform::Options{.dataFolder = data, .cloudFolder = cloud});
    run.emplace();
    Start();
  }
  void CreateAccount(const std::string& email = kEmail) {
    Email().CreateUserWithEmailAndPasswordAsync(email, kPassword, "Rosie", "");
    Settle();
  }
  void SignIn(const std::string& email = kEmail, const std::string& password = kPassword) {
    Email().SignInWithEmailAndPasswordAsync(email, password, "");
    Settle();
  }
  void SetNetwork(engine::NetworkReach network) {
    dynamic_cast<engine::LocalDeviceInfo&>(*platform->device.info).facts.network = network;
  }

  FirebaseManager& Manager() { return *FirebaseManager::Instance(); }
  EmailAuthenticationManager& Email() {
    return TovraAuthenticationManager::Instance()->EmailAuthenticationManager();
  }
  GoogleAuthenticationManager& Google() {
    return TovraAuthenticationManager::Instance()->GoogleAuthenticationManager();
  }
  services::SignInService& Service() { return engine::State<services::SignInService>(); }
  std::string UserName() {
    auto user = FirebaseManager::firebaseUser();
    return user ? user->displayName : "nobody";
  }

  // "saved", "failed" or "" for no answer.
  std::string Upload(ICloudSave& to, const std::string& save) {
    std::string result;
    to.UploadData(
        save, [&] { result = "saved"; }, [&] { result = "failed"; });
    Settle();
    return result;
  }
  // What is stored, "failed" or "" for no answer.
  std::string Download(ICloudSave& from) {
    std::string result;
    from.DownloadData([&] { result = CloudManager::Instance()->currentUser->raw; },
                      [&] { result = "failed"; });
    Settle();
    return result;
  }
};

}  // namespace online
