#pragma once

#include <functional>
#include <string>

#include "engine/core/Component.h"
#include "online/accounts/User.h"

namespace online {

// The client of the account service. Every operation needs the token of the user signed in. An
// answer that never comes, or can't be read, calls `onFailure` where there is one.
class GraphqlServices : public engine::Component {
 public:
  using Done = std::function<void()>;
  using UserFound = std::function<void(const User&)>;

  // None in a scene without one.
  static GraphqlServices* Instance();
  // Kept in memory only, and dropped when the player signs out.
  static std::string& AuthToken();
  // Names this install to the account service until the account is removed.
  static std::string GetCloudDeviceId();

  void CurrentUserQuery(UserFound onUserFound, Done onNoUser, Done onFailure = {});
  void ChangeUser(const std::string& userName, const std::string& userEmail,
                  const std::string& avatarData, const std::string& rawData, Done onUserFound,
                  Done onNoUser, Done onFailure = {});
  void CreateUserMutation(const std::string& userName, const std::string& userEmail,
                          Done onCreateSuccess, Done onCreateFailure);
  void ScheduleUserDelete(std::function<void(bool)> onDone);

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(GraphqlServices);
};

}  // namespace online
