#include "online/http/HttpRequestCore.h"

#include "TestGame.h"
#include "engine/core/SceneObject.h"

namespace online {
namespace {

class HttpRequestCoreTest : public engine::TestGame {};

TEST_F(HttpRequestCoreTest, SendsWhatItIsGivenAndAnswersOnce) {
  EXPECT_FALSE(HttpRequestCore::Instance());
  (new engine::SceneObject("Web"))->Add<HttpRequestCore>();
  HttpRequestCore* web = HttpRequestCore::Instance();
  ASSERT_TRUE(web);

  std::vector<std::string> sent;
  auto* http = static_cast<engine::ScriptedHttpClient*>(platform->http.get());
  http->answer = [&](const engine::HttpRequest& request) {
    sent.push_back(request.method + " " + request.url.substr(8) + " " + request.body.substr(0, 8));
    return engine::HttpReply{.result = engine::HttpResult::ProtocolError, .status = 404};
  };
  int answers = 0;
  auto count = [&](const engine::HttpReply& reply) { answers += reply.status == 404; };
  const HttpRequestCore::Fields fields{{"b", "1"}, {"a", "x y"}};
  const HttpRequestCore::Sections sections{{"note", "hello"}};
  web->HTTPGET("https://m.example", {}, count);
  web->HTTPGET("https://m.example", fields, count);
  web->HTTPPOST("https://m.example", fields, count);
  web->HTTPPOST("https://m.example", sections, count);
  web->HTTPPATCH("https://m.example", fields, count);
  web->HTTPPATCH("https://m.example", sections, count);
  web->HTTPGET("https://m.example", fields, nullptr);
  Play(0.1);
  EXPECT_THAT(sent, testing::ElementsAre("GET m.example ", "GET m.example?b=1&a=x y ",
                                         "POST m.example b=1&a=x+", "POST m.example ------pa",
                                         "PATCH m.example b=1&a=x+", "PATCH m.example ------pa"));
  EXPECT_EQ(answers, 6);
}

}  // namespace
}  // namespace online
