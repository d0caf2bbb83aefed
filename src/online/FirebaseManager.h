#pragma once

#include <memory>
#include <optional>
#include <string>
#include <utility>
#include <vector>

#include "engine/core/Event.h"
#include "engine/platform/DateTime.h"
#include "online/AccountEventArgs.h"
#include "online/FirebaseErrorHandler.h"
#include "online/Singleton.h"
#include "online/accounts/AuthProvidersManager.h"
#include "services/AnalyticsService.h"
#include "services/CloudMessaging.h"
#include "services/OnlineDependencies.h"
#include "services/RealtimeDatabase.h"
#include "services/SignInService.h"

namespace online {

// The one gateway to the online services: analytics, accounts, push messages, the device's remote
// settings. Nothing is started, and nothing told, for a minor.
class FirebaseManager : public Singleton<FirebaseManager> {
 public:
  using Parameters = decltype(services::AnalyticsEvent::parameters);

  static bool IsEnabled();
  static bool AnalyticsInitialized();
  static bool MessagingInitialized();
  static bool DatabaseInitialized();
  static bool RemoteConfigInitialized();
  // The device's own id, and the one that the engine's analytics know it by; "" before the start.
  static const std::string& sysDeviceId();
  static const std::string& analyticsSesionInfo();

  online::AuthProvidersManager& AuthProvidersManager() { return _authProvidersManager; }
  online::FirebaseErrorHandler& FirebaseErrorHandler() { return _firebaseErrorHandler; }

  // Analytics. What is told before they run waits for them.
  static void SendEvents(const std::string& eventName, Parameters parameters = {});
  static void SetUserProperty(const std::string& property, const std::string& value);
  // At once, and without what `SendEvents` adds to every event.
  void SendEvent(const std::string& eventName, const std::string& subName, float value);
  void EventLogin();
  void GroupJoin(const std::string& groupName);
  // How long the start took, and how long the player was away.
  void AppStartEvent();
  // How far the player has got in the tutorial: the order of the last finished block, if any.
  static void SetTutorialStep(std::optional<int> order) { ThisRun().tutorialStep = order; }

  // The account signed in, or none.
  static std::shared_ptr<const services::SignedInUser> firebaseUser();
  bool IsLoggedIn() const { return firebaseUser() != nullptr; }
  void SignInAnonymously();
  // Has a mail sent, with which the player can choose a new password.
  void ChangePass(const std::string& emailAddress, const std::string& msg);
  void SignOut();
  void DeleteAccount();
  // Fetches the proof of who is signed in for `GraphqlServices`, and then tells `AuthOnSignIn`;
  // without a proof, `onFailure`.
  void GetToken(const std::function<void()>& onFailure = {});
  void CallSignInCloud();
  // Whether accounts can be used: not by a minor, nor before the services run. If not, `failure`
  // and `OnFailedMSG` are raised in a later frame.
  bool CanUseAccounts(engine::Event<> FirebaseManager::* failure);

  // After the token has arrived, and after a sign-out.
  static engine::Event<>& AuthOnSignIn();
  static engine::Event<>& AuthOnSignOut();
  // `CloudManager` missed a sign-in and is to have it told again.
  static bool& waitingCloud();
  engine::Event<> OnLoginSuccess, OnLoginError, OnFailedMSG;
  engine::Event<> AuthOnSignInCancel, AuthOnSignInFailure;
  engine::Event<> AuthOnCreateCancel, AuthOnCreateFailure;
  engine::Event<> OnDeleteCancel, OnDeleteFailure;
  engine::Event<> OnMailSent, OnMailSentError;
  engine::Event<const AccountEventArgs&> retrieve;

  // Push messages. The token is "" until the first has arrived; it is never to be logged.
  static const std::string& tokenCM();
  void GetCMToken(bool showToast);
  static void SubscribeNotification(const std::string& topic);
  static void UnsubscribeNotification(const std::string& topic);
  void ToggleTokenOnInit();
  // A message brought cheats as JSON, and the name that their use is counted under.
  static engine::Event<const std::string&, const std::string&>& OnCheatsReceived();

  // The latest of these lines are kept for testers.
  void DebugLog(const std::string& s);
  const std::string& LogText() const { return _logText; }
  // Whether it succeeded.
  bool LogTaskCompletion(const services::TaskResult& task, const std::string& operation);

  void OnStart() override;
  void OnFocus(bool hasFocus) override;
  void OnQuit() override;
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(FirebaseManager);
  friend class FirebaseAnalyticsManager;

  struct State {
    std::string deviceId, analyticsId;
    std::shared_ptr<const services::SignedInUser> user;
    bool authRuns = false;
    bool waitingCloud = false;
    bool messagingInitialized = false, analyticsInitialized = false;
    bool databaseInitialized = false, remoteConfigInitialized = false;
    std::vector<services::AnalyticsEvent> events;  // that wait for the analytics
    std::vector<std::pair<std::string, std::string>> properties;
    std::string tokenCM;
    engine::Event<> signedIn, signedOut;
    engine::Event<const std::string&, const std::string&> cheatsReceived;
    std::optional<int> tutorialStep;
  };
  static State& ThisRun() { return engine::State<State>(); }

  void InitFirebase();
  void StartServices(services::DependencyStatus status);
  void InitializeRemoteConfig();
  void InitializeMessaging();
  void InitializeDatabase();
  void InitializeAuth();

  void AuthStateChanged();
  void onRetrieveSendPasswordResetEmail(const AccountEventArgs& args);

  void FTUE();
  void TellFtue(bool complete);

  engine::Routine RerequestToken();
  void OnTokenReceived(const std::string& token);
  void OnMessageReceived(const services::PushMessage& message);
  void HandleValueChanged(const services::DatabaseChange& change);

  online::AuthProvidersManager _authProvidersManager;
  online::FirebaseErrorHandler _firebaseErrorHandler;
  bool usesMessaging = false, usesAnalytics = true, usesDatabase = false, usesRemoteConfig = false;
  std::string topic = "TestTopic";
  std::string _logText;
  engine::DateTime _startingAppTime;
  engine::RoutineHandle _tokenRequest;
  bool _runsAuth = false;
};

}  // namespace online
