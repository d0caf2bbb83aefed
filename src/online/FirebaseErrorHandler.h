#pragma once

#include <string>

#include "engine/core/Event.h"
#include "services/SignInService.h"

namespace online {

// Turns what the sign-in service refused into words for the player, and tells
// `FirebaseManager`'s listeners how a request ended.
class FirebaseErrorHandler {
 public:
  // After a sign-in, a link or a re-authentication. `methodName` is for the log.
  void HandleServerCommunicationErrors(const services::SignInResult& task,
                                       const std::string& methodName, std::string msg);
  // An error without a text of its own leaves `msg` as it was.
  void FirebaseErrorMSG(services::SignInError error, std::string& msg);

  static engine::Event<>& OnSecondLogin();
  // With the error's name.
  static engine::Event<const std::string&>& OnDeleteError();
  // The text of the last error.
  static const std::string& errorMessage();
};

}  // namespace online
