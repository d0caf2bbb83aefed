/*
 * Loads the signed-in user's account into CloudManager's currentUser, creates it when it is
 * missing, and uploads the save. The requests are made by GraphqlServices; here they are chained,
 * so that "no such user" leads to a creation and one more try. The lambdas hold this, so the
 * manager must outlive the requests.
 */
#include "online/accounts/GraphQLAuthenticationManager.h"

#include "engine/platform/Log.h"
#include "online/FirebaseManager.h"
#include "online/accounts/GraphqlServices.h"
#include "online/cloud/CloudManager.h"

namespace online {

using engine::Log::Info;
using Done = ICloudSave::Done;

namespace {
void Call(const Done& done) {
  if (done) done();
}
}  // namespace

void GraphQLAuthenticationManager::GetCurrentUser(bool createIfNotFound, Done onSuccess,
                                                  Done onFailed) {
  auto* service = GraphqlServices::Instance();
  if (!service) return Call(onFailed);
  if (GraphqlServices::AuthToken().empty()) {
    // The sign-in that follows the token asks again.
    auto* manager = FirebaseManager::Existing();
    // This request is not resumed here: GetToken receives onFailed, and success is left to the
    // later request.
    return manager ? manager->GetToken(onFailed) : Call(onFailed);
  }
  auto take = [=](const User& user) {
    Info(" -- Cloud Data DOWNLOADED --: {}", user.uid);
    // Replaced before raw is looked at, so an account without a save still becomes the current
    // one.
    CloudManager::Instance()->currentUser = user;
    if (user.raw.empty()) {
      Call(onFailed);
      return Info("GetCurrentUser, RAW IS EMPTY ");
    }
    Info("GetCurrentUser, RAW IS {} bytes", user.raw.size());
    Call(onSuccess);
  };
  auto create = [=, this] {
    if (!createIfNotFound) {
      Info("user not found, but skipping multiple create attempts");
      return Call(onFailed);
    }
    Info("user not found, need to create");
    // Asking again with false limits this to one creation: true, not found, create, false, and if
    // still not found, onFailed.
    CreateGraphqlUser([=, this] { GetCurrentUser(false, onSuccess, onFailed); }, onFailed);
  };
  service->CurrentUserQuery(take, create, onFailed);
}

void GraphQLAuthenticationManager::CreateGraphqlUser(Done onSuccess, Done onFailed) {
  auto* service = GraphqlServices::Instance();
  auto user = FirebaseManager::firebaseUser();
  if (!service || !user) return Call(onFailed);
  service->CreateUserMutation(user->displayName, user->email, onSuccess, onFailed);
}

void GraphQLAuthenticationManager::UploadWithGraphQL(const std::string& avatar,
                                                     const std::string& raw, Done onUploadSuccess,
                                                     Done onUploadFailed) {
  auto* service = GraphqlServices::Instance();
  auto user = FirebaseManager::firebaseUser();
  if (!service || !user) return Call(onUploadFailed);
  // What to do without an account is a parameter, as that differs between the first and second
  // try.
  auto upload = [=](const Done& onNoUser) {
    service->ChangeUser(user->displayName, user->email, avatar, raw, onUploadSuccess, onNoUser,
                        onUploadFailed);
  };
  // The first try creates a missing account and uploads again; the second ends in onUploadFailed,
  // so it can't loop.
  upload([=, this] { CreateGraphqlUser([=] { upload(onUploadFailed); }, onUploadFailed); });
}

}  // namespace online
