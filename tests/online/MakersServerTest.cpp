#include "server/MakersServer.h"

#include <gtest/gtest.h>

#include <nlohmann/json.hpp>
#include <thread>

#include "engine/platform/Http.h"

namespace server {
namespace {

using engine::HttpReply;
using engine::HttpRequest;
using engine::HttpResult;
using nlohmann::json;

class MakersServerTest : public testing::Test {
 protected:
  HttpReply Fetch(HttpRequest request) {
    auto call = client.Send(std::move(request));
    while (!call->Done()) std::this_thread::yield();
    return call->Reply();
  }
  json Ask(const std::string& operation, const json& variables = json::object()) {
    HttpRequest request = HttpRequest::PostJson(
        server.AccountUrl(),
        json{{"operationName", operation}, {"query", ""}, {"variables", variables}}.dump());
    request.headers.push_back(
        {"Authorization", "Bearer dev.eyJ1aWQiOiJoMSIsImVtYWlsIjoiYUBiLmMiLCJuYW1lIjoiSGFtIn0"});
    return json::parse(Fetch(request).body);
  }

  MakersServer server;
  engine::WebClient client;
};

TEST_F(MakersServerTest, KeepsAnAccount) {
  EXPECT_EQ(Fetch(HttpRequest::PostJson(server.AccountUrl(), "{}")).status, 401);
  EXPECT_EQ(Ask("CurrentUser"), (json{{"data", {{"me", nullptr}}}}));
  json user = {{"payload", {{"name", "Ham"}, {"email", "a@b.c"}, {"deviceId", "d"}}}};
  EXPECT_EQ(Ask("CreateUser", user)["data"]["createUser"], true);
  EXPECT_EQ(Ask("CreateUser", user)["data"]["createUser"], false);
  std::string save(20'000, '"');
  Ask("UpdateUser", {{"payload", {{"raw", save}}}});
  json me = Ask("CurrentUser")["data"]["me"];
  EXPECT_EQ(me["uid"], "h1");
  EXPECT_EQ(me["name"], "Ham");
  EXPECT_EQ(me["raw"], save);
  EXPECT_EQ(Ask("ScheduleUserDelete", {{"days", 0}})["data"]["scheduleUserDelete"], true);
  EXPECT_FALSE(server.FindUser("h1"));
}

TEST_F(MakersServerTest, FailsInEveryWayAsked) {
  server.AddReward("ÑAM", "Enjoy!", {{"GEMS", 5}});
  HttpRequest claim =
      HttpRequest::PostForm(server.RewardsUrl(), {{"uuid", "d"}, {"reward", "ñam"}});
  const std::string sound = Fetch(claim).body;
  EXPECT_EQ(json::parse(sound)["bundles"][0]["quantity"], 5);

  using Kind = Trouble::Kind;
  const struct {
    Trouble trouble;
    HttpResult result;
    std::string body;
  } cases[] = {
      {{Kind::Status, 503}, HttpResult::ProtocolError, "trouble"},
      {{Kind::Cut}, HttpResult::ConnectionError, ""},
      {{Kind::LostReply}, HttpResult::ConnectionError, ""},
      {{Kind::BrokenJson}, HttpResult::Success, sound.substr(0, sound.size() / 2)},
      {{Kind::EmptyBody}, HttpResult::Success, ""},
  };
  for (const auto& c : cases) {
    Trouble once = c.trouble;
    once.times = 1;
    server.Fail("/api/claim", once);
    HttpReply reply = Fetch(claim);
    EXPECT_EQ(reply.result, c.result) << int(c.trouble.kind);
    EXPECT_EQ(reply.body, c.body) << int(c.trouble.kind);
    EXPECT_EQ(Fetch(claim).body, sound);
  }
  server.Fail("/api/claim", {Kind::Slow});
  auto waiting = client.Send(claim);
  while (server.Received().size() < 12) std::this_thread::yield();
  EXPECT_FALSE(waiting->Done());
  server.Heal();
  while (!waiting->Done()) std::this_thread::yield();
  EXPECT_EQ(waiting->Reply().body, sound);
}

}  // namespace
}  // namespace server
