/*
 * Translates the outcome of a sign-in request into a stored message and into events. An error is
 * first turned into text and announced, then the request ends in one of three ways: cancelled,
 * failed or succeeded. The message and two of the events live in state that all handlers share,
 * which is why static accessors can reach them; the other events belong to FirebaseManager.
 */
#include "online/FirebaseErrorHandler.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "framework/texts/Localization.h"
#include "online/FirebaseManager.h"

namespace online {

using services::SignInError;

namespace {

struct State {
  engine::Event<> secondLogin;
  engine::Event<const std::string&> deleteError;
  std::string message;
};

State& ThisRun() {
  return engine::State<State>();
}

// Gives the localization key of an error, or null for one without a text. FirebaseErrorMSG()
// relies on the null to tell the two apart.
const char* TextKey(SignInError error) {
  switch (error) {
    case SignInError::Failure:
      return "on_login_failed";
    case SignInError::AccountExistsWithDifferentCredentials:
      return "on_other_credentials";
    case SignInError::EmailAlreadyInUse:
      return "on_email_in_use";
    case SignInError::RequiresRecentLogin:
      return "on_recent_login_needed";
    case SignInError::InvalidEmail:
      return "on_create_account_invalid_mail";
    case SignInError::WrongPassword:
      return "on_wrong_password";
    case SignInError::UserNotFound:
      return "on_account_dont_exist";
    case SignInError::ProviderAlreadyLinked:
      return "on_already_linked";
    case SignInError::WeakPassword:
      return "on_weak_password";
    case SignInError::MissingEmail:
      return "on_create_account_mail_empty";
    case SignInError::MissingPassword:
      return "on_create_account_empty_pass";
    case SignInError::Cancelled:
      return "on_login_canceled";
    default:
      return nullptr;
  }
}

}  // namespace

engine::Event<>& FirebaseErrorHandler::OnSecondLogin() {
  return ThisRun().secondLogin;
}
engine::Event<const std::string&>& FirebaseErrorHandler::OnDeleteError() {
  return ThisRun().deleteError;
}
const std::string& FirebaseErrorHandler::errorMessage() {
  return ThisRun().message;
}

void FirebaseErrorHandler::HandleServerCommunicationErrors(const services::SignInResult& task,
                                                           const std::string& methodName,
                                                           std::string msg) {
  FirebaseManager* manager = FirebaseManager::Instance();
  // Comes before the endings below, so errorMessage() already holds the new text when listeners
  // hear of a cancel or failure. `msg` is a copy: the caller gets the text through errorMessage(),
  // not through its argument.
  if (task.error != SignInError::None) {
    FirebaseErrorMSG(task.error, msg);
    engine::Log::Error("AuthError.{}: ", engine::EnumName(task.error));
  }
  // Tested before success, so a cancelled request is reported as such and not as a failure as
  // well. If it also carries the error Cancelled, its text has been set above.
  if (task.cancelled) {
    engine::Log::Warning("{} was canceled.", methodName);
    return manager->AuthOnSignInCancel.Invoke();
  }
  if (!task.Succeeded()) {
    engine::Log::Warning("{} encountered an error: {}", methodName, task.message);
    return manager->AuthOnSignInFailure.Invoke();
  }
  engine::Log::Info(" --- task.IsCompleted ---");
  // Reached only without a cancel or failure.
  OnSecondLogin().Invoke();
  engine::Log::Info("{} will continue in AuthStateChanged()", methodName);
}

void FirebaseErrorHandler::FirebaseErrorMSG(SignInError error, std::string& msg) {
  std::string name = engine::EnumName(error);
  engine::Log::Error(name);
  // WeakPassword, for example, replaces `msg` with the text for on_weak_password. An error without
  // a key is sent as an event under its name instead, and the text passed in is what gets stored.
  if (const char* key = TextKey(error)) {
    msg = framework::Localization::Get(key);
  } else {
    FirebaseManager::SendEvents("CloudException", {{"Exception", name}});
  }
  // Stored before the two events, so a listener that reads errorMessage() finds the text of this
  // error and not of the one before.
  ThisRun().message = msg;
  OnDeleteError().Invoke(name);
  FirebaseManager::Instance()->OnFailedMSG.Invoke();
}

}  // namespace online
