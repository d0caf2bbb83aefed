/*
 * Runs WebClient against a real HTTP server that listens on a local port in its own thread. Most
 * tests go through Fetch, which sends a request and polls until the call is done; the handlers
 * redirect, stall, mislabel or echo so that each outcome and body format can be compared. At the
 * end the handlers are released first, then the client goes, and the server is stopped before its
 * thread is joined.
 */
#include "engine/platform/Http.h"

#include <gtest/gtest.h>
#include <httplib.h>

#include <atomic>
#include <chrono>
#include <memory>
#include <thread>

namespace engine {
namespace {

class HttpTest : public testing::Test {
 protected:
  HttpTest() {
    _server.Get("/hello", [](const auto&, auto& reply) { reply.set_content("hi", "text/plain"); });
    _server.Get("/moved", [](const auto&, auto& reply) { reply.set_redirect("/hello"); });
    _server.Get("/to-file",
                [](const auto&, auto& reply) { reply.set_redirect("file:///etc/hostname"); });
    // The header promises gzip but the body is plain text, so unpacking fails after a successful
    // transfer.
    _server.Get("/garbled", [](const auto&, auto& reply) {
      reply.set_content("not packed", "text/plain");
      reply.set_header("Content-Encoding", "gzip");
    });
    // This handler returns only when the fixture ends, so a request to it has to be ended from the
    // client's side.
    _server.Get("/slow", [this](const auto&, auto&) {
      while (!_ending) std::this_thread::sleep_for(std::chrono::milliseconds(5));
    });
    auto echo = [](const httplib::Request& request, httplib::Response& reply) {
      reply.set_content(request.method + " " + request.get_header_value("Content-Type") + " " +
                            request.get_header_value("X-Key") + " " + request.body,
                        "text/plain");
    };
    _server.Post("/echo", echo);
    _server.Patch("/echo", echo);
    _server.Post("/upload", [](const httplib::Request& request, httplib::Response& reply) {
      auto picture = request.get_file_value("picture");
      reply.set_content(request.get_file_value("note").content + "|" + picture.filename + "|" +
                            picture.content_type + "|" + picture.content,
                        "text/plain");
    });
    // Binding before the thread starts makes the port known here. The constructor then waits until
    // the server runs, so that no test can reach the stop in the destructor too early.
    int port = _server.bind_to_any_port("127.0.0.1");
    base = "http://127.0.0.1:" + std::to_string(port);
    _thread = std::thread([this] { _server.listen_after_bind(); });
    while (!_server.is_running()) std::this_thread::yield();
  }

  ~HttpTest() override {
    _ending = true;
    client.reset();  // the server waits for open connections
    _server.stop();
    _thread.join();
  }

  HttpReply Fetch(HttpRequest request) {
    auto call = client->Send(std::move(request));
    while (!call->Done()) std::this_thread::sleep_for(std::chrono::milliseconds(1));
    return call->Reply();
  }

  std::string base;
  // Held by pointer so that the destructor can end it ahead of the server.
  std::unique_ptr<WebClient> client = std::make_unique<WebClient>();

 private:
  // Written by the test's thread and read by the server's handlers, hence atomic.
  std::atomic<bool> _ending = false;
  httplib::Server _server;
  std::thread _thread;
};

TEST_F(HttpTest, TellsHowARequestEnded) {
  HttpReply hello = Fetch(HttpRequest::Get(base + "/moved"));
  EXPECT_EQ(hello.result, HttpResult::Success);
  EXPECT_EQ(hello.body, "hi");
  EXPECT_EQ(hello.url, base + "/hello");

  HttpReply missing = Fetch(HttpRequest::Get(base + "/none"));
  EXPECT_EQ(missing.result, HttpResult::ProtocolError);
  EXPECT_EQ(missing.status, 404);
  EXPECT_EQ(missing.error, "HTTP/1.1 404 Not Found");

  EXPECT_EQ(Fetch(HttpRequest::Get(base + "/garbled")).result, HttpResult::DataProcessingError);
  HttpRequest slow = HttpRequest::Get(base + "/slow");
  slow.timeoutSeconds = 0.05;
  EXPECT_EQ(Fetch(slow).result, HttpResult::ConnectionError);
  // A file address must be refused both when asked for directly and when a redirect leads to it,
  // and an empty one ends the same way.
  for (std::string url : {base + "/to-file", std::string("file:///etc/hostname"), std::string()}) {
    HttpReply refused = Fetch(HttpRequest::Get(url));
    EXPECT_EQ(refused.result, HttpResult::ConnectionError) << url;
    EXPECT_EQ(refused.body, "");
  }
}

TEST_F(HttpTest, SendsEveryKindOfBody) {
  // Repeated names keep their order, a space becomes "+", and "ñ" is sent as its two UTF-8 bytes.
  // The double space in the reply is the absent X-Key.
  EXPECT_EQ(Fetch(HttpRequest::PostForm(base + "/echo",
                                        {{"version", "1"}, {"a b", "ñ&="}, {"version", "2"}}))
                .body,
            "POST application/x-www-form-urlencoded  version=1&a+b=%C3%B1%26%3D&version=2");
  HttpRequest patch = HttpRequest::PatchJson(base + "/echo", "{}");
  patch.headers.push_back({"X-Key", "k"});
  // The line break would begin a second X-Key header if it were sent as it stands; the echo must
  // still show "k".
  patch.headers.push_back({"X-Bad", "a\r\nX-Key: forged"});
  EXPECT_EQ(Fetch(patch).body, "PATCH application/json k {}");
  // The explicit length is needed because the data begins with a zero byte. The line break and
  // dashes resemble a multipart boundary, yet must arrive unchanged.
  std::string data("\0\r\n--x", 6);
  EXPECT_EQ(
      Fetch(HttpRequest::PostMultipart(
                base + "/upload", {{"note", "hello"}, {"picture", data, "inn.png", "image/png"}}))
          .body,
      "hello|inn.png|image/png|" + data);
}

TEST_F(HttpTest, DroppedRequestsAndAnEndingClientHoldNothingUp) {
  client->Send(HttpRequest::Get(base + "/slow"));
  std::shared_ptr<HttpCall> orphan;
  {
    WebClient shortLived;
    orphan = shortLived.Send(HttpRequest::Get(base + "/slow"));
  }
  // The reply is read without waiting, so the client's destructor must already have ended the
  // call, and the call must outlive the client.
  EXPECT_EQ(orphan->Reply().result, HttpResult::ConnectionError);
  EXPECT_EQ(Fetch(HttpRequest::Get(base + "/hello")).body, "hi");
}

}  // namespace
}  // namespace engine
