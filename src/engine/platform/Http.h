#pragma once

#include <atomic>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <utility>
#include <vector>

namespace engine {

using HttpFields = std::vector<std::pair<std::string, std::string>>;

struct HttpPart {
  std::string name;
  std::string data;
  std::string fileName;  // "" for a plain field
  std::string contentType;
};

struct HttpRequest {
  std::string url;
  std::string method = "GET";
  HttpFields headers;
  std::string body;
  double timeoutSeconds = 60;  // 0 waits for ever

  static HttpRequest Get(std::string url);
  // The fields keep their order, and a name may come twice.
  static HttpRequest PostForm(std::string url, const HttpFields& fields);
  static HttpRequest PostMultipart(std::string url, const std::vector<HttpPart>& parts);
  static HttpRequest PostJson(std::string url, std::string json);
  static HttpRequest PatchJson(std::string url, std::string json);
};

// For a value inside a path or query: all but letters, digits and "-_.~" becomes %XX.
std::string PercentEncode(std::string_view text);

enum class HttpResult {
  InProgress,
  Success,
  ConnectionError,      // no answer
  ProtocolError,        // an answer with status 400 or above
  DataProcessingError,  // an answer that can't be decoded or is too large
};

struct HttpReply {
  HttpResult result = HttpResult::InProgress;
  int status = 0;
  std::string error;
  std::string body;
  std::string url;  // where the redirects ended
};

// One request on its way. Poll `Done` on the main thread; dropping the last pointer cancels it.
class HttpCall {
 public:
  bool Done() const { return _done.load(std::memory_order_acquire); }
  // In progress and empty until done.
  const HttpReply& Reply() const { return Done() ? _reply : kPending; }

  // For whoever carries the request out; once.
  void Complete(HttpReply reply) {
    _reply = std::move(reply);
    _done.store(true, std::memory_order_release);
  }

 private:
  static const HttpReply kPending;
  HttpReply _reply;
  std::atomic<bool> _done = false;
};

class HttpClient {
 public:
  virtual ~HttpClient() = default;
  virtual std::shared_ptr<HttpCall> Send(HttpRequest request) = 0;
};

// Talks to the network on one thread of its own. Only http and https, redirects included.
class WebClient : public HttpClient {
 public:
  WebClient();
  // Ends what is under way with a connection error.
  ~WebClient() override;
  std::shared_ptr<HttpCall> Send(HttpRequest request) override;

 private:
  struct Impl;
  std::unique_ptr<Impl> _impl;
};

// Answers at once from a function; without one it is a device with no network.
class ScriptedHttpClient : public HttpClient {
 public:
  std::function<HttpReply(const HttpRequest&)> answer;

  std::shared_ptr<HttpCall> Send(HttpRequest request) override;
};

}  // namespace engine
