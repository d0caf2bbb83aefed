#pragma once

#include <functional>
#include <nlohmann/json_fwd.hpp>
#include <string>

#include "engine/core/Component.h"
#include "online/accounts/GraphqlConfiguration.h"
#include "online/accounts/User.h"

namespace online {

// The client of the account service. Every operation needs the token of the user signed in, and
// ends as a failure when another user signs in meanwhile. An answer that never comes, or can't be
// read, calls `onFailure` where there is one.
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

  // Without a token it is fetched, and this call fails.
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
  // The reply's data; none for a failure.
  using Answer = std::function<void(const nlohmann::ordered_json*)>;
  void Ask(const std::string& operation, GraphqlKind kind, const nlohmann::ordered_json& variables,
           Answer answer);
  engine::Routine Send(std::string operation, std::string body, Answer answer);

  engine::Ref<GraphqlConfiguration> config;
};

}  // namespace online
