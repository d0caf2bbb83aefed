/*
 * Answers account requests, over HTTP when url is set and otherwise from a CloudStore in the
 * platform's cloud folder. In the second case Send passes the work to the ServiceThread, where
 * ReplyTo reads the token, Answer picks the operation by name, and a returned closure completes
 * the call. Either way the caller gets an HttpCall at once and the result through it later.
 * Replies have the shape of GraphQL, with the result under "data" or messages under "errors".
 */
#include "services/AccountService.h"

#include <map>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/core/OutsideJson.h"
#include "services/CloudStore.h"
#include "services/DevelopmentToken.h"
#include "services/MakersServices.h"
#include "services/ServiceThread.h"

namespace services {

using engine::HttpReply;
using engine::HttpResult;
using Json = nlohmann::ordered_json;

namespace {

Json CurrentUser(CloudStore& store, const std::string& uid) {
  auto rows = store.Run(
      "SELECT uid, name, email, deviceId, raw, avatar, export FROM users WHERE uid = ?", {uid});
  // A user without a row is a normal answer, "me" with null, and not an error.
  if (rows.empty()) return {{"me", nullptr}};
  const auto& row = rows[0];
  return {{"me",
           {{"uid", row[0]},
            {"name", row[1]},
            {"email", row[2]},
            {"deviceId", row[3]},
            {"raw", row[4]},
            {"avatar", row[5]},
            {"export", row[6]}}}};
}

Json CreateUser(CloudStore& store, const std::string& uid, const Json& payload) {
  // OR IGNORE skips a row that breaks a uniqueness rule of the table, and RETURNING then gives no
  // row, so createUser is false where a plain INSERT would fail.
  auto created = store.Run(
      "INSERT OR IGNORE INTO users(uid, name, email, deviceId) VALUES(?, ?, ?, ?) RETURNING uid",
      {uid, payload.at("name"), payload.at("email"), payload.at("deviceId")});
  return {{"createUser", !created.empty()}};
}

Json UpdateUser(CloudStore& store, const std::string& uid, const Json& payload) {
  // All five fields must be in the payload, even to change one, because at() throws on a missing
  // key before the statement runs. A uid without a row gives false.
  auto updated = store.Run(
      "UPDATE users SET name = ?, email = ?, deviceId = ?, avatar = ?, raw = ? WHERE uid = ? "
      "RETURNING uid",
      {payload.at("name"), payload.at("email"), payload.at("deviceId"), payload.at("avatar"),
       payload.at("raw"), uid});
  return {{"updateUser", !updated.empty()}};
}

// The stand-in deletes at once, whatever the number of days.
Json ScheduleUserDelete(CloudStore& store, const std::string& uid) {
  auto deleted = store.Run("DELETE FROM users WHERE uid = ? RETURNING uid", {uid});
  return {{"scheduleUserDelete", !deleted.empty()}};
}

// The uid comes from the token and not from the request, so each operation works on the asker's
// own row.
Json Answer(CloudStore& store, const std::string& uid, const Json& request) {
  std::string operation = request.at("operationName");
  const Json& variables = request.at("variables");
  if (operation == "CurrentUser") return CurrentUser(store, uid);
  if (operation == "CreateUser") return CreateUser(store, uid, variables.at("payload"));
  if (operation == "UpdateUser") return UpdateUser(store, uid, variables.at("payload"));
  if (operation == "ScheduleUserDelete") return ScheduleUserDelete(store, uid);
  throw std::runtime_error("unknown operation " + operation);
}

HttpReply ReplyTo(const std::string& folder, const std::string& token, const std::string& body) {
  auto asker = DevelopmentToken::Read(token);
  if (!asker) {
    return {.result = HttpResult::ProtocolError, .status = 401, .error = "Unauthorized"};
  }
  Json reply;
  try {
    CloudStore store(folder);
    // Commit is reached only if parsing and the operation didn't throw. A failure replaces the
    // whole reply with "errors" but still goes out with status 200, so a caller has to look into
    // the body to tell success from failure.
    reply["data"] = Answer(store, asker->uid, engine::json::ParseOutside(body));
    store.Commit();
  } catch (const std::exception& e) {
    reply = {{"errors", {{{"message", e.what()}}}}};
  }
  return {.result = HttpResult::Success, .status = 200, .body = reply.dump()};
}

const HttpReply kNoAnswer{.result = HttpResult::ConnectionError, .error = "No network"};

}  // namespace

AccountService::AccountService() : url(engine::State<MakersServices>().accountsUrl) {}

std::shared_ptr<engine::HttpCall> AccountService::Send(const std::string& token,
                                                       const std::string& body) const {
  if (!url.empty()) {
    auto request = engine::HttpRequest::PostJson(url, body);
    request.headers.emplace_back("Authorization", "Bearer " + token);
    return engine::Platform::Current().http->Send(std::move(request));
  }
  auto call = std::make_shared<engine::HttpCall>();
  auto& thread = engine::State<ServiceThread>();
  // Never leaves the call uncompleted, like a server that stays silent. The other special answers,
  // and a missing network, complete it with kNoAnswer.
  if (answers == Answers::Never) return call;
  if (answers != Answers::Normally || !HasNetwork()) {
    thread.Reply([call] { call->Complete(kNoAnswer); });
    return call;
  }
  // Token, body and folder are copied into the closure, since the references end with this method
  // while the work may still be waiting.
  thread.Do([call, token, body, folder = engine::Platform::Current().cloudFolder] {
    HttpReply reply = ReplyTo(folder, token, body);
    // The network is asked for again after the work. If it was lost meanwhile, the caller gets
    // kNoAnswer though the store may already have changed, so a connection error doesn't prove
    // that nothing was done.
    return [call, reply] { call->Complete(HasNetwork() ? reply : kNoAnswer); };
  });
  return call;
}

}  // namespace services
