/*
 * Turns a GET, POST or PATCH into a request and runs it as a routine on this component. The public
 * methods only choose how the parameters or the body are packed; Send then sets the method name
 * and starts Call, which waits for the reply and hands it to the action.
 */
#include "online/http/HttpRequestCore.h"

#include "engine/core/GameRun.h"
#include "services/MakersServices.h"

namespace online {

using engine::HttpRequest;

ENGINE_TYPE(HttpRequestCore) {
  type.Base<engine::Component>();
}

HttpRequestCore* HttpRequestCore::Instance() {
  struct Live {
    engine::Ref<HttpRequestCore> instance;
  };
  auto& instance = engine::State<Live>().instance;
  // The object that was found is kept between calls and searched for again once it is gone or
  // doomed.
  if (!instance || instance->IsDoomed()) instance = engine::FindFirst<HttpRequestCore>();
  return instance;
}

std::string HttpRequestCore::ProcessParameters(const Fields& parameters) {
  std::string query;
  for (const auto& [name, value] : parameters) {
    // The first pair gets the "?" because the query is still empty; without parameters the URL
    // stays as it was.
    query += (query.empty() ? "?" : "&") + name + "=" + value;
  }
  return query;
}

void HttpRequestCore::HTTPGET(const std::string& URL, const Fields& parameters, Action action) {
  Send(HttpRequest::Get(URL + ProcessParameters(parameters)), std::move(action), "GET");
}
void HttpRequestCore::HTTPPOST(const std::string& URL, const Fields& formData, Action action) {
  Send(HttpRequest::PostForm(URL, formData), std::move(action), "POST");
}
void HttpRequestCore::HTTPPOST(const std::string& URL, const Sections& formData, Action action) {
  Send(HttpRequest::PostMultipart(URL, formData), std::move(action), "POST");
}
void HttpRequestCore::HTTPPATCH(const std::string& URL, const Fields& formData, Action action) {
  Send(HttpRequest::PostForm(URL, formData), std::move(action), "PATCH");
}
void HttpRequestCore::HTTPPATCH(const std::string& URL, const Sections& formData, Action action) {
  Send(HttpRequest::PostMultipart(URL, formData), std::move(action), "PATCH");
}

void HttpRequestCore::Send(HttpRequest request, Action action, const char* method) {
  if (!action) return;
  // A PATCH is built by the same helpers as a POST, so its method has to be set after the request
  // is made.
  request.method = method;
  StartRoutine(Call(std::move(request), std::move(action)));
}

engine::Routine HttpRequestCore::Call(HttpRequest request, Action action) {
  engine::HttpReply reply;
  co_await services::Fetch(std::move(request), &reply);
  action(reply);
}

}  // namespace online
