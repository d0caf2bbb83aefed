/*
 * Starts the online services after a dependency check and carries analytics, sign-ins, push
 * messages and remote settings between them and the game. OnStart leads through InitFirebase to
 * StartServices, which sets up the services chosen by the component's switches, and the accounts.
 * What must outlast a scene lies in ThisRun(), so a later manager finds the user, the tokens and
 * the waiting events as they were. A change of user passes through AuthStateChanged, then
 * GetToken, then CallSignInCloud, which tells the rest of the game. Many answers arrive late and
 * are wrapped in Later, so that none reaches a destroyed manager.
 */
#include "online/FirebaseManager.h"

#include <map>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/core/OutsideJson.h"
#include "engine/platform/Log.h"
#include "framework/save/ProgressPreferences.h"
#include "framework/save/SaveManager.h"
#include "framework/save/TesterPreferences.h"
#include "framework/texts/Localization.h"
#include "online/CloudUtils.h"
#include "online/FirebaseAnalyticsManager.h"
#include "online/accounts/GraphqlServices.h"
#include "online/cloud/CloudManager.h"
#include "services/CCPA.h"
#include "services/PlayGamesService.h"
#include "services/RemoteConfig.h"
#include "services/ServiceThread.h"

namespace online {

using engine::Log::Error;
using engine::Log::Info;
using engine::Log::Warning;
using framework::SaveManager;
using services::AnalyticsService;
using services::CloudMessaging;
using services::SignInResult;
using services::SignInService;
using services::TaskResult;

namespace {

// In bytes, line breaks included. DebugLog drops whole lines from the front until the text fits.
constexpr size_t kMaxLogSize = 16382;
constexpr double kTokenPatience = 5;  // seconds until a token that doesn't come is asked for
// TellFtue writes a local time as text under this key, and AppStartEvent reads it back.
constexpr const char* kLastLeftKey = "ApplicationQuitPause";

engine::Platform& Device() {
  return engine::Platform::Current();
}

engine::Preferences& Stored() {
  return Device().preferences;
}

std::string Now() {
  return engine::ToText(Device().clock->LocalNow());
}

// Calls a method of the manager, unless it is gone by then.
template <class Method>
auto Later(FirebaseManager* manager, Method method) {
  // The generic lambda fits services that answer with different arguments. The method gets the
  // manager first and then the answer; when the manager is gone, the answer is dropped without a
  // word.
  return [self = engine::Ref<FirebaseManager>(manager), method](const auto&... answer) {
    if (self) method(*self, answer...);
  };
}

// OnStart must have set the device id before this path is used. An id "a1" gives "Users/a1".
std::string DeviceNode() {
  return "Users/" + FirebaseManager::sysDeviceId();
}

// For the log, which mustn't tell typed codes.
std::string ToJson(const FirebaseManager::Parameters& parameters) {
  // An ordered object, so that the log shows parameters in the order they are sent. Of two with
  // the same name it shows only the later value, though the event itself carries both.
  nlohmann::ordered_json json = nlohmann::ordered_json::object();
  for (const auto& [name, value] : parameters) {
    // Only the logged copy is masked; the event's parameters stay as they are.
    if (name == "Code") {
      json[name] = "***";
      continue;
    }
    std::visit([&, key = name](const auto& v) { json[key] = v; }, value);
  }
  // One line without indentation. Invalid UTF-8 is replaced, because by default dump would throw
  // on it and a mere log line would stop the event from being sent.
  return json.dump(-1, ' ', false, nlohmann::ordered_json::error_handler_t::replace);
}

bool IsTutorialFinished() {
  return SaveManager::GetPersistentVariable<bool>("Tutorial:Finished");
}

}  // namespace

// --- Start ---------------------------------------------------------------------------------------

bool FirebaseManager::IsEnabled() {
  return !services::CCPA::isMinor();
}
bool FirebaseManager::AnalyticsInitialized() {
  return ThisRun().analyticsInitialized;
}
bool FirebaseManager::MessagingInitialized() {
  return ThisRun().messagingInitialized;
}
bool FirebaseManager::DatabaseInitialized() {
  return ThisRun().databaseInitialized;
}
bool FirebaseManager::RemoteConfigInitialized() {
  return ThisRun().remoteConfigInitialized;
}

const std::string& FirebaseManager::sysDeviceId() {
  return ThisRun().deviceId;
}
const std::string& FirebaseManager::analyticsSesionInfo() {
  return ThisRun().analyticsId;
}

// The ids are set before InitFirebase, since InitializeDatabase builds its path from the device
// id. The time noted here is what AppStartEvent measures the loading from.
void FirebaseManager::OnStart() {
  ThisRun().deviceId = Device().device.info->Facts().id;
  ThisRun().analyticsId = AnalyticsService::EngineUserId();
  _startingAppTime = Device().clock->LocalNow();
  FirebaseAnalyticsManager::SendVantorAnalitics("AppStart");
  InitFirebase();
}

void FirebaseManager::InitFirebase() {
  // For a minor not even the dependency check is made, so none of the steps that follow from it
  // run.
  if (!IsEnabled()) return;
  engine::State<services::OnlineDependencies>().CheckAndFix(Later(
      this, [](auto& self, services::DependencyStatus status) { self.StartServices(status); }));
}

void FirebaseManager::StartServices(services::DependencyStatus status) {
  // The player may have turned out to be a minor meanwhile.
  if (!IsEnabled()) return;
  // Without the dependencies no service is set up here. InitializeAuth isn't reached either, so
  // this manager doesn't make CanUseAccounts say yes.
  if (status != services::DependencyStatus::Available) {
    return Error("Could not resolve all Firebase dependencies: {}", engine::EnumName(status));
  }
  if (usesRemoteConfig) InitializeRemoteConfig();
  if (usesMessaging) InitializeMessaging();
  if (usesAnalytics) {
    FirebaseAnalyticsManager().InitializeAnalytics(ThisRun().analyticsInitialized);
  }
  if (usesDatabase) InitializeDatabase();
  // Accounts have no switch. This can raise OnLoginSuccess at once for a user who is already
  // signed in, so it follows the set-up of the other services.
  InitializeAuth();
  Info("its ok: {}", AnalyticsInitialized());
}

// The flag is set only once the defaults are in place, so RemoteConfigInitialized stays false
// until that answer, and also if this manager is gone by then.
void FirebaseManager::InitializeRemoteConfig() {
  engine::State<services::RemoteConfig>().SetDefaults(
      {{"config_test_string", std::string("default local string")},
       {"config_test_int", 1},
       {"config_test_float", 1.0},
       {"config_test_bool", false}},
      Later(this, [](auto& self) {
        self.DebugLog("RemoteConfig configured and ready!");
        ThisRun().remoteConfigInitialized = true;
      }));
}

// A duplicate that Singleton destroys has not run InitializeAuth, so its _runsAuth is false and it
// leaves the accounts of the living manager usable.
void FirebaseManager::OnDestroy() {
  // The services' events know that this listener is gone.
  if (_runsAuth) ThisRun().authRuns = false;
}

void FirebaseManager::DebugLog(const std::string& s) {
  Info(s);
  // Each pass removes the oldest line with its break. With 16380 bytes kept, adding
  // "SubscribeAsync completed" and its break makes 16405, so lines go until at least 23 bytes are
  // freed. A single line longer than the limit removes itself too and leaves the log empty.
  _logText += s + "\n";
  while (_logText.size() > kMaxLogSize) _logText.erase(0, _logText.find('\n') + 1);
}

bool FirebaseManager::LogTaskCompletion(const TaskResult& task, const std::string& operation) {
  // Cancellation is looked at first, so a cancelled task is logged as such even if it also carries
  // an error text.
  if (task.cancelled) {
    DebugLog(operation + " canceled.");
  } else if (!task.error.empty()) {
    DebugLog(operation + " encounted an error.");
    DebugLog(task.error);
  } else {
    DebugLog(operation + " completed");
  }
  return task.Succeeded();
}

// --- Analytics -----------------------------------------------------------------------------------

void FirebaseManager::SendEvents(const std::string& eventName, Parameters parameters) {
  // Asked before queuing, so that a refused event isn't kept and sent later.
  if (!CloudUtils::IsUserAdult()) return;
  // Time and level are taken now. An event that has to wait therefore tells when it happened, not
  // when it was sent.
  services::AnalyticsEvent event{
      eventName,
      {{"timeStamp", Now()},
       {"Level", engine::ToText(SaveManager::GetPersistentVariable<int>("System", "Level", 0))},
       {"userID", std::string()}}};
  // The caller's parameters follow the common ones. Names aren't compared, so a second "Level"
  // would be sent beside the first.
  std::ranges::move(parameters, std::back_inserter(event.parameters));
  // The queue belongs to the run, not to the manager, so events told in one scene can wait into
  // the next.
  if (!AnalyticsInitialized()) {
    ThisRun().events.push_back(std::move(event));
    return Info("analyticsInitialized = false");
  }
  // Logged before the sending, because the move empties the event.
  Info("Analytic: {} Data: {}", eventName, ToJson(event.parameters));
  engine::State<AnalyticsService>().Send(std::move(event));
}

void FirebaseManager::SetUserProperty(const std::string& property, const std::string& value) {
  if (!CloudUtils::IsUserAdult()) return;
  if (AnalyticsInitialized()) {
    engine::State<AnalyticsService>().SetUserProperty(property, value);
  } else {
    // Kept in the order of the calls, repeats included, so that the latest value of a property
    // stays last.
    ThisRun().properties.emplace_back(property, value);
  }
}

void FirebaseManager::SendEvent(const std::string& eventName, const std::string& subName,
                                float value) {
  if (!CloudUtils::IsUserAdult()) return;
  // Doesn't ask AnalyticsInitialized, so nothing is queued on this path. Widening the float to
  // double loses nothing.
  engine::State<AnalyticsService>().Send({eventName, {{subName, double{value}}}});
}

void FirebaseManager::EventLogin() {
  if (CloudUtils::IsUserAdult()) engine::State<AnalyticsService>().Send({"login", {}});
}

void FirebaseManager::GroupJoin(const std::string& groupName) {
  if (!CloudUtils::IsUserAdult()) return;
  engine::State<AnalyticsService>().Send({"join_group", {{"group_id", groupName}}});
}

void FirebaseManager::AppStartEvent() {
  engine::DateTime now = Device().clock->LocalNow();
  // With no time stored, the present one stands in and the absence comes out as about zero. A
  // stored text that isn't a date ends the method, and no event is sent at all.
  auto last = engine::ParseDate(Stored().GetText(kLastLeftKey, engine::ToText(now)));
  if (!last) return;
  // Both spans are in seconds and end at the same moment. Started at 10:00:00, now 10:00:08 and
  // last left at 9:00:08 gives a loadingTime of 8 and an absence of 3600.
  SendEvents("appStart", {{"loadingTime", (now - _startingAppTime).TotalSeconds()},
                          {"time_since_last_session", (now - *last).TotalSeconds()}});
  Info("appStart");
}

// Leaving is told only while the tutorial is unfinished, as the step at which the player left.
// Coming back is told at any time.
void FirebaseManager::OnFocus(bool hasFocus) {
  if (hasFocus) {
    SendEvents("OnFocusApp");
  } else if (!IsTutorialFinished()) {
    TellFtue(false);
  }
}

void FirebaseManager::OnQuit() {
  if (!IsTutorialFinished()) TellFtue(false);
}

void FirebaseManager::FTUE() {
  TellFtue(true);
}

void FirebaseManager::TellFtue(bool complete) {
  std::optional<int> step = ThisRun().tutorialStep;
  // Without a finished tutorial block nothing is told, and the stored time of leaving isn't
  // touched either. The step isn't cleared afterwards, so leaving twice at the same step tells it
  // twice.
  if (!step) return;
  Stored().SetText(kLastLeftKey, Now());
  Stored().SetText("tutorialTracking", "true");
  SendEvents("FTUE", {{"complete", complete ? "true" : "false"}, {"stepTutorial", int64_t{*step}}});
}

// --- Accounts ------------------------------------------------------------------------------------

std::shared_ptr<const services::SignedInUser> FirebaseManager::firebaseUser() {
  return ThisRun().user;
}
engine::Event<>& FirebaseManager::AuthOnSignIn() {
  return ThisRun().signedIn;
}
engine::Event<>& FirebaseManager::AuthOnSignOut() {
  return ThisRun().signedOut;
}
engine::Event<const std::string&, const std::string&>& FirebaseManager::OnCheatsReceived() {
  return ThisRun().cheatsReceived;
}
bool& FirebaseManager::waitingCloud() {
  return ThisRun().waitingCloud;
}

void FirebaseManager::InitializeAuth() {
  // The run's flag opens the accounts to every caller; the manager's own remembers that it was
  // this one that opened them, for OnDestroy.
  _runsAuth = ThisRun().authRuns = true;
  engine::State<SignInService>().stateChanged.Add(this, &FirebaseManager::AuthStateChanged);
  // A user who was signed in before the listener was added causes no change to hear of, so the
  // state is looked at once by hand. If a former manager already made that user known, nothing is
  // raised again.
  AuthStateChanged();
}

bool FirebaseManager::CanUseAccounts(engine::Event<> FirebaseManager::* failure) {
  if (IsEnabled() && ThisRun().authRuns) return true;
  Warning("Accounts can't be used now");
  // Sent through the service thread, so the refusal reaches the caller as a late answer, like one
  // from the service itself. The caller's own event comes first, then the general one.
  engine::State<services::ServiceThread>().Reply(Later(this, [failure](auto& self) {
    (self.*failure).Invoke();
    self.OnFailedMSG.Invoke();
  }));
  return false;
}

void FirebaseManager::AuthStateChanged() {
  auto current = engine::State<SignInService>().CurrentUser();
  auto& known = ThisRun().user;
  // Compares the pointers, not the ids. A repeated notice about the same user stops here and
  // neither clears the token nor asks for a new one.
  if (current == known) return;
  // The token was the former user's.
  GraphqlServices::AuthToken().clear();
  if (!current) {
    // The former user can't be null here: the current one is, and the two differ.
    Info("Signed out {}", known->id);
    CloudManager* cloud = CloudManager::Instance();
    cloud->currentUser.reset();
    cloud->canUpload = false;
    // Raised after the cloud has let go of the user, but before the known user is replaced, so
    // firebaseUser() still gives the former one to these listeners. A direct change from one user
    // to another doesn't raise it.
    AuthOnSignOut().Invoke();
  }
  // Must come before GetToken, which asks firebaseUser() for whom to fetch the token.
  known = current;
  if (!current) return;
  Error("Firebase: user signed in successfully: {0} ({1})", current->displayName, current->id);
  // The token is still missing at this point. Listeners that need it wait for AuthOnSignIn
  // instead.
  OnLoginSuccess.Invoke();
  GetToken();
}

void FirebaseManager::GetToken(const std::function<void()>& onFailure) {
  Info("GetToken");
  // Holds a copy of the callback, since the caller's may be gone when the answer comes. An empty
  // one is allowed.
  auto fail = [onFailure] {
    if (onFailure) onFailure();
  };
  auto user = firebaseUser();
  // This failure is told within the call itself, unlike those of the service, and raises no event.
  if (!user || !IsEnabled()) {
    Warning("Nobody is signed in");
    return fail();
  }
  auto take = [user, fail](FirebaseManager& self, const SignInResult& result,
                           const std::string& token) {
    // The user changed while the token was on its way. Storing it would give the new user the
    // former one's token, so the answer is dropped, with neither an event nor onFailure.
    if (user != firebaseUser()) return;
    if (result.cancelled) {
      Warning("TokenAsync was canceled.");
      self.AuthOnSignInCancel.Invoke();
      return fail();
    }
    if (!result.Succeeded()) {
      Warning("TokenAsync encountered an error: {}", result.message);
      self.AuthOnSignInFailure.Invoke();
      return fail();
    }
    // Stored before AuthOnSignIn is raised, so that its listeners can already make requests with
    // it.
    GraphqlServices::AuthToken() = token;
    CloudManager::Instance();
    Info("{} - GetToken, CallSignInCloud()", self.Name());
    self.CallSignInCloud();
  };
  engine::State<SignInService>().GetToken(Later(this, take));
}

void FirebaseManager::CallSignInCloud() {
  Info("{} - CallSignInCloud", Name());
  Info("{} - CallSignInCloud, AuthOnSignIn.Invoke()", Name());
  AuthOnSignIn().Invoke();
}

// Success raises nothing here. The service's change of state leads to AuthStateChanged, which
// tells the login and fetches the token.
void FirebaseManager::SignInAnonymously() {
  if (!CanUseAccounts(&FirebaseManager::AuthOnSignInFailure)) return;
  auto tell = [](FirebaseManager& self, const SignInResult& result) {
    if (result.cancelled) {
      Error("SignInAnonymouslyAsync was canceled.");
      return self.AuthOnSignInCancel.Invoke();
    }
    if (!result.Succeeded()) {
      Error("SignInAnonymouslyAsync encountered an error: {}", result.message);
      return self.AuthOnSignInFailure.Invoke();
    }
    Info("SignInAnonymously will continue in AuthStateChanged()");
  };
  engine::State<SignInService>().SignInAnonymously(Later(this, tell));
}

void FirebaseManager::ChangePass(const std::string& emailAddress, const std::string& msg) {
  // The handler is added for this one request and removes itself when called. Left in place, it
  // would run twice on the next request and have two mails sent.
  retrieve.Add(this, &FirebaseManager::onRetrieveSendPasswordResetEmail);
  retrieve.Invoke({0, emailAddress, msg, std::nullopt});
}

void FirebaseManager::onRetrieveSendPasswordResetEmail(const AccountEventArgs& args) {
  // Removed before the accounts are checked, so that a refusal doesn't leave it behind.
  retrieve.Remove(this, &FirebaseManager::onRetrieveSendPasswordResetEmail);
  if (!CanUseAccounts(&FirebaseManager::OnMailSentError)) return;
  // args.msg holds the mail address, while args.msgLabel is the text handed to the error handler.
  // A cancelled request raises neither of the mail events.
  auto tell = [msg = args.msgLabel](FirebaseManager& self, const SignInResult& result) {
    if (result.Succeeded()) {
      Info("Password reset email sent successfully.");
      return self.OnMailSent.Invoke();
    }
    if (result.cancelled) return;
    std::string text = msg;
    self._firebaseErrorHandler.FirebaseErrorMSG(result.error, text);
    self.OnMailSentError.Invoke();
  };
  engine::State<SignInService>().SendPasswordReset(args.msg, Later(this, tell));
}

void FirebaseManager::SignOut() {
  engine::State<SignInService>().SignOut();
  // The key marks a login with Google, so Play Games is signed out only if one was made. Deleting
  // it keeps the next sign-out from doing so again.
  if (!Stored().Has("IsAlreadyLoggedWithGoogle")) return;
  engine::State<services::PlayGamesService>().SignOut();
  Stored().Delete("IsAlreadyLoggedWithGoogle");
}

void FirebaseManager::DeleteAccount() {
  Info("DeleteAccount");
  if (!CanUseAccounts(&FirebaseManager::OnDeleteFailure)) return;
  // A cancelled or failed deletion raises the general sign-in event first and then the one for
  // deletions, so listeners of either kind hear of it.
  auto tell = [](FirebaseManager& self, const SignInResult& result) {
    Info("DeleteAccount, DeleteAsync");
    if (result.cancelled) {
      Info("User deleted canceled.");
      self.AuthOnSignInCancel.Invoke();
      return self.OnDeleteCancel.Invoke();
    }
    if (!result.Succeeded()) {
      Info("User deleted encountered an error: {}", result.message);
      self.AuthOnSignInFailure.Invoke();
      return self.OnDeleteFailure.Invoke();
    }
    CloudManager::Instance()->AfterUserRemoved();
    Stored().Delete("CloudDeviceId");
    Info("User deleted successfully.");
  };
  engine::State<SignInService>().DeleteUser(Later(this, tell));
}

// --- Push messages and the device's remote settings ----------------------------------------------

const std::string& FirebaseManager::tokenCM() {
  return ThisRun().tokenCM;
}

void FirebaseManager::InitializeMessaging() {
  auto& messaging = engine::State<CloudMessaging>();
  // Both listeners are in place before the service starts, so that a message or token that comes
  // at once isn't missed.
  messaging.messageReceived.Add(this, &FirebaseManager::OnMessageReceived);
  messaging.tokenReceived.Add(this, &FirebaseManager::OnTokenReceived);
  // Started before the service too, because OnTokenReceived stops this routine by its handle.
  _tokenRequest = StartRoutine(RerequestToken());
  messaging.Start();
  SubscribeNotification(topic);
  Info("Firebase Messaging Initialized");
  messaging.RequestPermission(Later(this, [](auto& self, const TaskResult& result) {
    self.LogTaskCompletion(result, "RequestPermissionAsync");
  }));
  // Says that messaging was started. The answers about the topic and the permission may still be
  // on their way, and are only logged.
  ThisRun().messagingInitialized = true;
}

// A token that comes after 3 seconds stops this routine; if none has come after 5, it is asked
// for, without a toast.
engine::Routine FirebaseManager::RerequestToken() {
  co_await engine::Seconds(kTokenPatience);
  GetCMToken(false);
}

void FirebaseManager::OnTokenReceived(const std::string& token) {
  StopRoutine(_tokenRequest);
  Info("Received Registration Token: ***");
  ThisRun().tokenCM = token;
}

void FirebaseManager::GetCMToken(bool showToast) {
  Info("GetCMToken");
  if (!IsEnabled()) return;
  // The answer captures no manager and writes to the run's state, so the token is kept even if the
  // scene has changed. After a failure the former token stays.
  engine::State<CloudMessaging>().GetToken(
      [showToast](const TaskResult& result, const std::string& token) {
        if (result.cancelled) return Warning("TokenAsync was canceled.");
        if (!result.Succeeded())
          return Warning("TokenAsync encountered an error: {}", result.error);
        Info("Firebase Cloud Messaging token generated: ***");
        if (showToast) Device().device.toasts->Show("Firebase Cloud Messaging token generated.");
        ThisRun().tokenCM = token;
      });
}

void FirebaseManager::SubscribeNotification(const std::string& topic) {
  engine::State<CloudMessaging>().Subscribe(topic, [](const TaskResult& result) {
    // The manager is looked up when the answer comes, so the line goes to the one that exists
    // then; if there is none, Instance() makes one.
    Instance()->LogTaskCompletion(result, "SubscribeAsync");
  });
}

void FirebaseManager::UnsubscribeNotification(const std::string& topic) {
  engine::State<CloudMessaging>().Unsubscribe(topic, [](const TaskResult& result) {
    Instance()->LogTaskCompletion(result, "UnsubscribeAsync");
  });
}

void FirebaseManager::ToggleTokenOnInit() {
  auto& messaging = engine::State<CloudMessaging>();
  messaging.registersTokenOnInit = !messaging.registersTokenOnInit;
}

void FirebaseManager::OnMessageReceived(const services::PushMessage& message) {
  Info("Received a new message");
  if (const auto& notification = message.notification) {
    Info("title: {}", notification->title);
    Info("body: {}", notification->body);
    if (!notification->channel.empty()) Info("android channel_id: {}", notification->channel);
  }
  if (!message.from.empty()) Info("from: {}", message.from);
  if (!message.link.empty()) Info("link: {}", message.link);
  if (message.data.empty()) return;
  Info("data:");
  // Looked up before the loop, because the counter may stand after the cheats in the data. Without
  // one, listeners get an empty name.
  auto counter =
      std::ranges::find(message.data, "cheatCounter", &std::pair<std::string, std::string>::first);
  for (const auto& [key, value] : message.data) {
    if (key == "cheats") {
      // A listener that throws on a malformed cheat mustn't keep the remaining pairs from being
      // read.
      try {
        OnCheatsReceived().Invoke(value, counter == message.data.end() ? "" : counter->second);
      } catch (const std::exception& e) {
        Error("The message's cheat failed: {}", e.what());
      }
    }
    Info("  {}: {}", key, value);
  }
}

void FirebaseManager::InitializeDatabase() {
  auto& database = engine::State<services::RealtimeDatabase>();
  // The listener is added before listening starts, so that the first value isn't missed.
  database.ValueChanged(DeviceNode()).Add(this, &FirebaseManager::HandleValueChanged);
  database.Listen(DeviceNode());
  ThisRun().databaseInitialized = true;
}

// What belongs to the player, or to the device's testers, is no setting; nor is a number, which a
// text would erase.
static bool IsSetting(const std::string& key) {
  // Kept in a local variable, since the iterator found next points into it. A key that isn't
  // stored yet may be set; one that holds a number is refused.
  auto stored = Stored().All();
  auto value = stored.find(key);
  return !framework::ProgressPreferences::IsProgress(key) && !services::CCPA::OwnsPreference(key) &&
         !framework::TesterPreferences::Owns(key) &&
         (value == stored.end() || std::holds_alternative<std::string>(value->second));
}

void FirebaseManager::HandleValueChanged(const services::DatabaseChange& change) {
  if (!change.error.empty()) return Error(change.error);
  if (!change.json) return;
  using Sections = std::map<std::string, nlohmann::ordered_map<std::string, std::string>>;
  Sections sections;
  // Everything is read before anything is stored. A value that isn't text throws, so {"Firebase":
  // {"a": "1", "b": 2}} changes nothing, not even a.
  try {
    auto node = engine::json::ParseOutside(*change.json);
    for (const auto& [name, section] : node.items()) {
      auto& values = sections[name];
      for (const auto& [key, value] : section.items()) values[key] = value.get<std::string>();
    }
  } catch (const nlohmann::json::exception& e) {
    return Error("The device's remote settings can't be read: {}", e.what());
  }
  // Only this section is applied, though the others must be readable too. If it is absent, the
  // lookup makes an empty one and the loop does nothing.
  for (const auto& [name, value] : sections["Firebase"]) {
    if (!IsSetting(name)) {
      Error("The makers can't change the preference {} from afar", name);
      continue;
    }
    // Each change brings the whole node again, so values already stored are skipped and not told
    // to the analytics anew. A missing preference reads as one blank, which differs from an empty
    // value, so that one is still stored.
    if (Stored().GetText(name, " ") == value) continue;
    Stored().SetText(name, value);
    engine::State<AnalyticsService>().SetUserProperty(name, value);
  }
}

ENGINE_TYPE(FirebaseManager) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(usesMessaging, usesAnalytics, usesDatabase, usesRemoteConfig, topic);
  ENGINE_METHODS(AppStartEvent, EventLogin, DeleteAccount, SignOut, SignInAnonymously);
}

}  // namespace online
