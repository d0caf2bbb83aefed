#pragma once

#include <memory>
#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "online/Singleton.h"
#include "services/AnalyticsService.h"
#include "services/SignInService.h"

namespace online {

// The one gateway to the online services: analytics, accounts, push messages, the device's remote
// settings. Nothing is started, and nothing told, for a minor.
class FirebaseManager : public Singleton<FirebaseManager> {
 public:
  using Parameters = decltype(services::AnalyticsEvent::parameters);

  static bool IsEnabled();

  // Analytics.
  static void SendEvents(const std::string& eventName, Parameters parameters = {});
  static void SetUserProperty(const std::string& property, const std::string& value);

  // The account signed in, or none.
  static std::shared_ptr<const services::SignedInUser> firebaseUser();
  bool IsLoggedIn() const { return firebaseUser() != nullptr; }
  void SignInAnonymously();
  void ChangePass(const std::string& emailAddress, const std::string& msg);
  void SignOut();
  void DeleteAccount();
  void GetToken();
  void CallSignInCloud();

  // After the token has arrived, and after a sign-out.
  static engine::Event<>& AuthOnSignIn();
  static engine::Event<>& AuthOnSignOut();
  engine::Event<> OnLoginSuccess, OnLoginError, OnFailedMSG;
  engine::Event<> AuthOnSignInCancel, AuthOnSignInFailure;
  engine::Event<> AuthOnCreateCancel, AuthOnCreateFailure;
  engine::Event<> OnDeleteCancel, OnDeleteFailure;
  engine::Event<> OnMailSent, OnMailSentError;

  // Push messages. None until the first token has arrived; never to be logged.
  static const std::string& tokenCM();
  void GetCMToken(bool showToast);
  static void SubscribeNotification(const std::string& topic);
  static void UnsubscribeNotification(const std::string& topic);

 private:
  ENGINE_DESCRIBED(FirebaseManager);
};

}  // namespace online
