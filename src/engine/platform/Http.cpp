/*
 * Runs web requests on one worker thread over libcurl's multi interface. `Send` queues a
 * `Transfer` under the mutex, wakes the worker and returns at once; the worker prepares it, drives
 * it together with the others, and completes the `HttpCall` that both sides share. A caller
 * cancels by letting go of that call. While the worker runs, it alone uses the multi handle, apart
 * from the wake-up. The request builders put the whole body together beforehand, and
 * `ScriptedHttpClient` answers within its own `Send`.
 */
#include "engine/platform/Http.h"

#include <curl/curl.h>

#include <algorithm>
#include <mutex>
#include <thread>

#include "engine/platform/TextForm.h"
#include "engine/platform/Utf8.h"

namespace engine {

namespace {

constexpr size_t kLargestBody = 64 << 20;
// About how long a dropped call may go unnoticed, since letting go of it wakes nobody.
constexpr int kPollMilliseconds = 200;
constexpr long kMostRedirects = 10;
constexpr const char* kProtocols = "http,https";

std::string Escape(std::string_view text, std::string_view plain) {
  constexpr char kHex[] = "0123456789ABCDEF";
  std::string out;
  for (char c : text) {
    bool letter = (c >= 'a' && c <= 'z') || (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9');
    if (letter || plain.find(c) != std::string_view::npos) {
      out += c;
    } else {
      unsigned char byte = static_cast<unsigned char>(c);
      out += {'%', kHex[byte >> 4], kHex[byte & 15]};
    }
  }
  return out;
}

std::string FormEncode(std::string_view text) {
  // A real plus sign is %2B by now, so the pluses put in stand for spaces alone: "a b+c" gives
  // "a+b%2Bc".
  return ReplaceAll(Escape(text, "-_.* "), " ", "+");
}

HttpRequest WithBody(std::string method, std::string url, std::string type, std::string body) {
  return {std::move(url), std::move(method), {{"Content-Type", std::move(type)}}, std::move(body)};
}

std::string InQuotes(std::string_view name) {
  // A line break or a quote would end the name early and spoil the part's header.
  std::string safe = ReplaceAll(ReplaceAll(name, "\r", "%0D"), "\n", "%0A");
  return "\"" + ReplaceAll(safe, "\"", "%22") + "\"";
}

// Text that none of the parts contains.
std::string MakeBoundary(const std::vector<HttpPart>& parts) {
  for (int i = 0;; i++) {
    std::string boundary = "----part-" + ToText(i);
    if (std::none_of(parts.begin(), parts.end(), [&](const HttpPart& part) {
          return part.data.find(boundary) != std::string::npos;
        }))
      return boundary;
  }
}

// One request in libcurl's hands. It must not move while it is there.
struct Transfer {
  HttpRequest request;
  std::shared_ptr<HttpCall> call;
  HttpReply reply;
  std::string statusLine;
  bool tooLarge = false;
  char error[CURL_ERROR_SIZE] = "";
  curl_slist* headers = nullptr;
  CURL* easy = nullptr;

  Transfer(HttpRequest r, std::shared_ptr<HttpCall> c)
      : request(std::move(r)), call(std::move(c)) {}
  Transfer(const Transfer&) = delete;
  ~Transfer() {
    // The handle refers to the header list, so it goes first.
    curl_easy_cleanup(easy);
    curl_slist_free_all(headers);
  }

  bool IsDropped() const { return call.use_count() == 1; }

  void AddHeader(const std::string& line) {
    // A line break would start a header of its own, so such a line is left out whole.
    if (line.find_first_of("\r\n") == std::string::npos)
      headers = curl_slist_append(headers, line.c_str());
  }

  void Prepare() {
    easy = curl_easy_init();
    // Lets `FinishReady` get from a finished handle back to its transfer.
    curl_easy_setopt(easy, CURLOPT_PRIVATE, this);
    curl_easy_setopt(easy, CURLOPT_URL, request.url.c_str());
    curl_easy_setopt(easy, CURLOPT_PROTOCOLS_STR, kProtocols);
    curl_easy_setopt(easy, CURLOPT_REDIR_PROTOCOLS_STR, kProtocols);
    curl_easy_setopt(easy, CURLOPT_FOLLOWLOCATION, 1L);
    curl_easy_setopt(easy, CURLOPT_MAXREDIRS, kMostRedirects);
    curl_easy_setopt(easy, CURLOPT_NOSIGNAL, 1L);
    curl_easy_setopt(easy, CURLOPT_ACCEPT_ENCODING, "");
    curl_easy_setopt(easy, CURLOPT_TIMEOUT_MS, static_cast<long>(request.timeoutSeconds * 1000));
    curl_easy_setopt(easy, CURLOPT_ERRORBUFFER, error);
    curl_easy_setopt(easy, CURLOPT_WRITEFUNCTION, &Transfer::TakeBody);
    curl_easy_setopt(easy, CURLOPT_WRITEDATA, this);
    curl_easy_setopt(easy, CURLOPT_HEADERFUNCTION, &Transfer::TakeHeader);
    curl_easy_setopt(easy, CURLOPT_HEADERDATA, this);

    if (request.method != "GET") {
      // The size comes along because a body may hold zero bytes. libcurl keeps only a pointer to
      // the body, so `request` must last as long as the transfer. Setting a body makes it a POST;
      // other methods replace the word below.
      curl_easy_setopt(easy, CURLOPT_POSTFIELDSIZE_LARGE, curl_off_t(request.body.size()));
      curl_easy_setopt(easy, CURLOPT_POSTFIELDS, request.body.c_str());
      if (request.method != "POST")
        curl_easy_setopt(easy, CURLOPT_CUSTOMREQUEST, request.method.c_str());
      // A name with nothing after the colon removes libcurl's own header, and with it the wait for
      // a go-ahead before a large body.
      AddHeader("Expect:");
    }
    // libcurl sends an empty header only when it is written "Name;", as "Name:" would remove it.
    for (const auto& [name, value] : request.headers)
      AddHeader(value.empty() ? name + ";" : name + ": " + value);
    curl_easy_setopt(easy, CURLOPT_HTTPHEADER, headers);
  }

  static size_t TakeBody(char* data, size_t, size_t size, void* self) {
    auto* t = static_cast<Transfer*>(self);
    // Returning another number than `size` makes libcurl abort with a write error; the flag lets
    // `Finish` tell that from a lost connection.
    t->tooLarge = t->reply.body.size() + size > kLargestBody;
    if (t->tooLarge) return 0;
    t->reply.body.append(data, size);
    return size;
  }

  static size_t TakeHeader(char* data, size_t, size_t size, void* self) {
    auto* t = static_cast<Transfer*>(self);
    std::string_view line(data, size);
    // A redirect brings a status line for each answer on the way; starting afresh leaves the text
    // and body of the last.
    if (line.starts_with("HTTP/")) {
      t->statusLine = Trim(line);
      t->reply.body.clear();
    }
    return size;
  }

  void Finish(CURLcode code) {
    long status = 0;
    char* url = nullptr;
    curl_easy_getinfo(easy, CURLINFO_RESPONSE_CODE, &status);
    curl_easy_getinfo(easy, CURLINFO_EFFECTIVE_URL, &url);
    reply.status = static_cast<int>(status);
    reply.url = url ? url : request.url;
    // Tested before the other codes, because both would otherwise pass for connection errors. A
    // status of 400 or more still keeps its body.
    if (tooLarge || code == CURLE_BAD_CONTENT_ENCODING) {
      reply.result = HttpResult::DataProcessingError;
      reply.error = tooLarge ? "The answer is too large" : "The answer can't be decoded";
    } else if (code != CURLE_OK) {
      reply.result = HttpResult::ConnectionError;
      reply.error = error[0] ? error : curl_easy_strerror(code);
    } else if (status >= 400) {
      reply.result = HttpResult::ProtocolError;
      reply.error = statusLine;
    } else {
      reply.result = HttpResult::Success;
    }
    call->Complete(std::move(reply));
  }
};

}  // namespace

const HttpReply HttpCall::kPending;

HttpRequest HttpRequest::Get(std::string url) {
  return {std::move(url)};
}

HttpRequest HttpRequest::PostForm(std::string url, const HttpFields& fields) {
  std::string body;
  for (const auto& [name, value] : fields)
    body += (body.empty() ? "" : "&") + FormEncode(name) + "=" + FormEncode(value);
  return WithBody("POST", std::move(url), "application/x-www-form-urlencoded", std::move(body));
}

HttpRequest HttpRequest::PostMultipart(std::string url, const std::vector<HttpPart>& parts) {
  std::string boundary = MakeBoundary(parts);
  std::string body;
  for (const HttpPart& part : parts) {
    body += "--" + boundary + "\r\nContent-Disposition: form-data; name=" + InQuotes(part.name);
    if (!part.fileName.empty()) body += "; filename=" + InQuotes(part.fileName);
    if (!part.contentType.empty()) body += "\r\nContent-Type: " + part.contentType;
    body += "\r\n\r\n" + part.data + "\r\n";
  }
  body += "--" + boundary + "--\r\n";
  return WithBody("POST", std::move(url), "multipart/form-data; boundary=" + boundary,
                  std::move(body));
}

HttpRequest HttpRequest::PostJson(std::string url, std::string json) {
  return WithBody("POST", std::move(url), "application/json", std::move(json));
}

HttpRequest HttpRequest::PatchJson(std::string url, std::string json) {
  return WithBody("PATCH", std::move(url), "application/json", std::move(json));
}

std::string PercentEncode(std::string_view text) {
  return Escape(text, "-_.~");
}

struct WebClient::Impl {
  CURLM* multi = nullptr;
  std::mutex mutex;  // guards the two below
  std::vector<std::unique_ptr<Transfer>> arriving;
  bool ending = false;
  std::vector<std::unique_ptr<Transfer>> running;
  std::thread worker;

  // False when the client ends.
  bool TakeArriving() {
    std::lock_guard lock(mutex);
    for (auto& transfer : arriving) {
      transfer->Prepare();
      curl_multi_add_handle(multi, transfer->easy);
      // Only the pointer moves. The transfer stays where it is, as libcurl holds its address.
      running.push_back(std::move(transfer));
    }
    arriving.clear();
    // Late arrivals join `running` even at the end, so `Work` still answers them.
    return !ending;
  }

  void Remove(Transfer* transfer) {
    // Taken out of the multi handle before `erase_if` destroys the transfer and its easy handle.
    curl_multi_remove_handle(multi, transfer->easy);
    std::erase_if(running, [&](const auto& t) { return t.get() == transfer; });
  }

  void FinishReady() {
    int left;
    while (CURLMsg* message = curl_multi_info_read(multi, &left)) {
      if (message->msg != CURLMSG_DONE) continue;
      // Copied first: the message is no longer valid once the handle is removed.
      CURLcode code = message->data.result;
      Transfer* transfer = nullptr;
      curl_easy_getinfo(message->easy_handle, CURLINFO_PRIVATE, &transfer);
      transfer->Finish(code);
      Remove(transfer);
    }
  }

  void DropCancelled() {
    // Backwards, because `Remove` shortens the list. A dropped call gets no reply, as nobody is
    // left to read it.
    for (size_t i = running.size(); i-- > 0;)
      if (running[i]->IsDropped()) Remove(running[i].get());
  }

  void Work() {
    while (TakeArriving()) {
      int active = 0;
      curl_multi_perform(multi, &active);
      FinishReady();
      DropCancelled();
      // Idle it sleeps until a request wakes it.
      curl_multi_poll(multi, nullptr, 0, running.empty() ? 60'000 : kPollMilliseconds, nullptr);
    }
    // Whoever still waits gets a connection error instead of waiting for ever.
    while (!running.empty()) {
      running.back()->Finish(CURLE_ABORTED_BY_CALLBACK);
      Remove(running.back().get());
    }
  }
};

WebClient::WebClient() : _impl(std::make_unique<Impl>()) {
  static std::once_flag once;
  std::call_once(once, [] { curl_global_init(CURL_GLOBAL_DEFAULT); });
  _impl->multi = curl_multi_init();
  _impl->worker = std::thread([impl = _impl.get()] { impl->Work(); });
}

WebClient::~WebClient() {
  {
    // The lock is let go before the join, or a worker waiting for it could never end. The wake-up
    // cuts a sleep of up to 60 seconds short.
    std::lock_guard lock(_impl->mutex);
    _impl->ending = true;
  }
  curl_multi_wakeup(_impl->multi);
  _impl->worker.join();
  curl_multi_cleanup(_impl->multi);
}

std::shared_ptr<HttpCall> WebClient::Send(HttpRequest request) {
  auto call = std::make_shared<HttpCall>();
  {
    std::lock_guard lock(_impl->mutex);
    _impl->arriving.push_back(std::make_unique<Transfer>(std::move(request), call));
  }
  curl_multi_wakeup(_impl->multi);
  return call;
}

std::shared_ptr<HttpCall> ScriptedHttpClient::Send(HttpRequest request) {
  auto call = std::make_shared<HttpCall>();
  // The call is complete before it is returned, so callers must cope with an answer that is there
  // at once. With no `answer` set it acts as if offline.
  HttpReply reply =
      answer ? answer(request) : HttpReply{HttpResult::ConnectionError, 0, "No network", "", ""};
  if (reply.url.empty()) reply.url = request.url;
  call->Complete(std::move(reply));
  return call;
}

}  // namespace engine
