/*
 * Sends GraphQL operations for the signed-in user and turns the replies into callbacks. The public
 * requests build their variables and go through Ask, which looks up the document in config and
 * starts Send as a routine; Send waits frame by frame and hands the "data" object, or null for a
 * failure, to the request's answer. The token is shared through engine::State and renewed once
 * when the service refuses it. A reply that arrives after the user has changed is treated as a
 * failure.
 */
#include "online/accounts/GraphqlServices.h"

#include <optional>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/core/OutsideJson.h"
#include "engine/platform/Base64.h"
#include "engine/platform/Crypto.h"
#include "engine/platform/Log.h"
#include "online/FirebaseManager.h"
#include "services/AccountService.h"

namespace online {

using engine::Log::Error;
using engine::Log::Info;
using Json = nlohmann::ordered_json;

namespace {

constexpr int kUnauthorized = 401;
constexpr const char* kDeviceIdKey = "CloudDeviceId";

struct State {
  engine::Ref<GraphqlServices> instance;
  std::string token;
};

void Call(const std::function<void()>& done) {
  if (done) done();
}

// A nameless user at Unix second 1700000000 becomes "guest1700000000". The name is made anew for
// each request, so it can differ from one upload to the next.
std::string NameOrGuest(const std::string& name) {
  if (!name.empty()) return name;
  return "guest" + engine::ToText(engine::Platform::Current().clock->UtcNow().UnixSeconds());
}

// A field that is missing, null or not a text reads as "". Where that difference matters, ask
// IsTextOrNull first.
std::string TextOf(const Json& record, const char* name) {
  auto found = record.find(name);
  return found != record.end() && found->is_string() ? found->get<std::string>() : "";
}

bool IsTextOrNull(const Json& record, const char* name) {
  auto found = record.find(name);
  return found != record.end() && (found->is_string() || found->is_null());
}

// Wants a JSON true: 1 or "true" doesn't count, and neither does a failed request's null data.
bool IsTrue(const Json* data, const char* name) {
  return data && data->contains(name) && (*data)[name] == true;
}

}  // namespace

// Null until a component has run OnCreate, so callers must test it.
GraphqlServices* GraphqlServices::Instance() {
  return engine::State<State>().instance.Get();
}

// A reference, so the token can be replaced from outside. Empty means that there is none yet.
std::string& GraphqlServices::AuthToken() {
  return engine::State<State>().token;
}

void GraphqlServices::OnCreate() {
  engine::State<State>().instance = this;
}

std::string GraphqlServices::GetCloudDeviceId() {
  engine::Preferences& stored = engine::Platform::Current().preferences;
  std::string id = stored.GetText(kDeviceIdKey);
  if (!id.empty()) return id;
  // 16 bytes give 24 Base64 characters, two of them '=' at the end. Without those 22 remain, fewer
  // for each '+' removed. The id is stored at once, so later calls return the same one.
  id = engine::ToBase64(engine::RandomBytes(16));
  std::erase_if(id, [](char c) { return c == '=' || c == '+'; });
  stored.SetText(kDeviceIdKey, id);
  return id;
}

void GraphqlServices::Ask(const std::string& operation, GraphqlKind kind, const Json& variables,
                          Answer answer) {
  Info("graphql: User.{}.{}", operation, engine::EnumName(kind));
  const GraphqlOperation* found = config ? config->Find("User", operation, kind) : nullptr;
  // A routine needs an active component, so this is tested before one is started. The answer then
  // comes with null before Ask returns; callers must be ready for both an immediate and a late
  // answer.
  if (!found || !FirebaseManager::IsEnabled() || !IsActiveAndEnabled()) {
    Error("graphql: {} can't be sent", operation);
    return answer(nullptr);
  }
  Json body{{"operationName", operation}, {"query", found->document}, {"variables", variables}};
  StartRoutine(Send(operation, body.dump(), std::move(answer)));
}

// Takes its parameters by value because a coroutine lives on after its caller: references would
// dangle at the first co_await.
engine::Routine GraphqlServices::Send(std::string operation, std::string body, Answer answer) {
  // The user who asks, to be compared after each wait that matters.
  auto user = FirebaseManager::firebaseUser();
  auto& service = engine::State<services::AccountService>();
  auto call = service.Send(AuthToken(), body);
  while (!call->Done()) co_await engine::NextFrame();
  if (call->Reply().status == kUnauthorized && user) {
    // Tokens end after a while.
    auto token = std::make_shared<std::optional<std::string>>();
    // An unset optional means no answer yet, while an empty text means that no token could be had;
    // so the wait below ends in both cases. The shared pointer keeps the place valid for the
    // callback.
    engine::State<services::SignInService>().GetToken(
        [token](const services::SignInResult&, const std::string& text) { *token = text; });
    while (!*token) co_await engine::NextFrame();
    // A token fetched for a user who has since left must not replace the new user's. The request
    // is sent again once: a second 401 falls through as a failure.
    if (user == FirebaseManager::firebaseUser() && !(*token)->empty()) {
      AuthToken() = **token;
      call = service.Send(AuthToken(), body);
      while (!call->Done()) co_await engine::NextFrame();
    }
  }

  // Taken after the retry, since call may by now be the second request.
  const engine::HttpReply& reply = call->Reply();
  Json read = engine::json::ParseOutside(reply.body);
  // GraphQL can send "errors" along with partial data; such a reply counts as failed.
  bool isGood = reply.result == engine::HttpResult::Success && read.is_object() &&
                read.contains("data") && read["data"].is_object() && !read.contains("errors");
  if (user != FirebaseManager::firebaseUser()) {
    Info("graphql: {} was for another user", operation);
    isGood = false;
  } else if (!isGood) {
    Error("graphql: {} failed: {} {}", operation, reply.status, reply.error);
  }
  // The pointer leads into the local read, so an answer must copy what it wants to keep.
  answer(isGood ? &read["data"] : nullptr);
}

void GraphqlServices::CurrentUserQuery(UserFound onUserFound, Done onNoUser, Done onFailure) {
  if (AuthToken().empty()) {
    // Starts fetching a token for later, but this request fails now and isn't repeated here.
    if (auto* manager = FirebaseManager::Existing()) manager->GetToken();
    return Call(onFailure);
  }
  Ask("CurrentUser", GraphqlKind::Query, Json::object(), [=](const Json* data) {
    if (!data || !data->contains("me")) return Call(onFailure);
    const Json& me = (*data)["me"];
    // An explicit null means that the account doesn't exist, and leads to its creation. A missing
    // "me" is a failure instead, so a faulty reply creates nothing.
    if (me.is_null()) return Call(onNoUser);
    if (!me.is_object() || !IsTextOrNull(me, "raw")) {
      // Taken for empty, it would be written over.
      Error("graphql: the account's record can't be read");
      return Call(onFailure);
    }
    // Filled by position, so the order must follow the fields of User.
    User user{TextOf(me, "uid"), TextOf(me, "name"),   TextOf(me, "email"), TextOf(me, "deviceId"),
              TextOf(me, "raw"), TextOf(me, "avatar"), TextOf(me, "export")};
    if (onUserFound) onUserFound(user);
  });
}

// Reads the account first and writes only if it exists; otherwise onNoUser decides. Despite its
// name, onUserFound runs after the update has gone through, not when the user is found.
void GraphqlServices::ChangeUser(const std::string& userName, const std::string& userEmail,
                                 const std::string& avatarData, const std::string& rawData,
                                 Done onUserFound, Done onNoUser, Done onFailure) {
  auto update = [=, this](const User& user) {
    Info("loaded user with uid: {}", user.uid);
    Json payload{{"name", NameOrGuest(userName)},
                 {"email", userEmail},
                 {"deviceId", GetCloudDeviceId()},
                 {"avatar", avatarData},
                 {"raw", rawData}};
    Ask("UpdateUser", GraphqlKind::Mutation, {{"payload", payload}},
        [=](const Json* data) { Call(data ? onUserFound : onFailure); });
  };
  CurrentUserQuery(update, onNoUser, onFailure);
}

void GraphqlServices::CreateUserMutation(const std::string& userName, const std::string& userEmail,
                                         Done onCreateSuccess, Done onCreateFailure) {
  // Sends no avatar or save: those follow with ChangeUser.
  Json payload{
      {"name", NameOrGuest(userName)}, {"email", userEmail}, {"deviceId", GetCloudDeviceId()}};
  Ask("CreateUser", GraphqlKind::Mutation, {{"payload", payload}}, [=](const Json* data) {
    bool created = IsTrue(data, "createUser");
    Error(engine::ToText(created));
    Call(created ? onCreateSuccess : onCreateFailure);
  });
}

void GraphqlServices::ScheduleUserDelete(std::function<void(bool)> onDone) {
  Ask("ScheduleUserDelete", GraphqlKind::Mutation, {{"days", 0}}, [onDone](const Json* data) {
    if (!data) Error("there were an issue with deleting user");
    // True needs the service's own true, so a reply without errors that says false is still told
    // as not deleted.
    if (onDone) onDone(IsTrue(data, "scheduleUserDelete"));
  });
}

ENGINE_TYPE(GraphqlServices) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(config);
}

}  // namespace online
