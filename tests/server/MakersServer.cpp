/*
 * Serves rewards, cheats, uploads and user accounts over HTTP on the local machine, with an SQLite
 * database behind them. A route registered in `Start` passes its request to `Respond`, which reads
 * the fields, records the request, applies a trouble set by `Fail` and calls the handler that
 * makes the answer. Handlers run on the library's threads and the public methods on the caller's;
 * one mutex guards the state they share. `Heal` ends the troubles and wakes the requests that wait
 * in a slow one, and the destructor relies on this before it stops the server.
 */
#include "server/MakersServer.h"

#include <httplib.h>

#include <algorithm>
#include <chrono>
#include <condition_variable>
#include <mutex>
#include <nlohmann/json.hpp>
#include <stdexcept>
#include <thread>

#include "engine/platform/Utf8.h"
#include "server/Database.h"

namespace server {

using engine::ToLower;
using nlohmann::json;

namespace {

// The constructor from JSON alone is implicit, so a handler can return Success(...) or
// Failure(...) as it is. Such an answer has the HTTP status 200 even when it reports a failure;
// the failure's code stands in the body.
struct Answer {
  int status = 200;
  std::string body;

  Answer(const json& value) : body(value.dump()) {}
  Answer(int code, const json& value) : status(code), body(value.dump()) {}
};

// Turns "%41" into "A". A percent sign without two hex digits after it is kept as it stands, so
// "5%" stays "5%". Only form text has '+' for a space.
std::string Unescape(std::string_view text, bool isForm) {
  std::string out;
  for (size_t i = 0; i < text.size(); i++) {
    if (text[i] == '%' && i + 2 < text.size() && std::isxdigit(text[i + 1]) &&
        std::isxdigit(text[i + 2])) {
      out += static_cast<char>(std::stoi(std::string(text.substr(i + 1, 2)), nullptr, 16));
      i += 2;
    } else {
      out += isForm && text[i] == '+' ? ' ' : text[i];
    }
  }
  return out;
}

// Splits first and unescapes afterwards, so that an escaped '&' or '=' stays part of its value.
// "a=1&b" gives ("a", "1") and ("b", "").
std::vector<std::pair<std::string, std::string>> ReadForm(std::string_view text) {
  std::vector<std::pair<std::string, std::string>> fields;
  while (!text.empty()) {
    std::string_view field = text.substr(0, text.find('&'));
    // Takes the '&' along too; the last field has none, hence the minimum.
    text.remove_prefix(std::min(text.size(), field.size() + 1));
    size_t sign = std::min(field.find('='), field.size());
    std::string_view value = sign < field.size() ? field.substr(sign + 1) : "";
    fields.emplace_back(Unescape(field.substr(0, sign), true), Unescape(value, true));
  }
  return fields;
}

// Gathers six bits per digit and puts out a byte whenever eight are there. For "TWFu", T and W (19
// and 22) make 1238 with 12 bits; shifted right by the 4 left over, that is 77, "M". F and u then
// complete "an". Bits that don't fill a byte at the end are dropped, and one foreign character
// makes the whole result "".
std::string DecodeBase64Url(std::string_view text) {
  constexpr std::string_view kDigits =
      "ABCDEFGHIJKLMNOPQRSTUVWXYZabcdefghijklmnopqrstuvwxyz0123456789-_";
  std::string out;
  unsigned bits = 0;
  int count = 0;
  for (char c : text.substr(0, text.find('='))) {
    size_t digit = kDigits.find(c);
    if (digit == std::string_view::npos) return "";
    bits = bits << 6 | static_cast<unsigned>(digit);
    count += 6;
    if (count < 8) continue;
    count -= 8;
    // Older bits are still above the wanted eight; the cast cuts them off.
    out += static_cast<char>(bits >> count);
  }
  return out;
}

// Gives "" for a missing member, for one that isn't a string and for a value that isn't an object,
// such as null or a failed parse, so callers need no checks of their own.
std::string TextOf(const json& object, const char* member) {
  auto found = object.is_object() ? object.find(member) : object.end();
  return found != object.end() && found->is_string() ? found->get<std::string>() : "";
}

json Success(const std::string& message, int insertId = 0) {
  return {{"success", 1}, {"code", 200}, {"message", message}, {"insertId", insertId}};
}
json Failure(const std::string& message, int code = 404) {
  return {{"success", 0}, {"code", code}, {"message", message}, {"insertId", 0}};
}

// A text inside the quotes of a JSON text.
std::string Quoted(const std::string& text) {
  // Writes the text as JSON and strips the outer quotes: a"b becomes a\"b.
  std::string quoted = json(text).dump();
  return quoted.substr(1, quoted.size() - 2);
}

// Most columns have no type, so SQLite keeps the text that is bound to them. Several inserts below
// give their values by position, so a change to the columns here has to be made there too. IF NOT
// EXISTS lets a database file be opened again with its data.
constexpr const char* kTables[] = {
    "CREATE TABLE IF NOT EXISTS rewards(code PRIMARY KEY, reply, bundles, game)",
    "CREATE TABLE IF NOT EXISTS claims(code, device, PRIMARY KEY(code, device))",
    "CREATE TABLE IF NOT EXISTS cheats(command PRIMARY KEY, json, isForAll)",
    "CREATE TABLE IF NOT EXISTS devices(id PRIMARY KEY, mail, description, os, resH, resW,"
    " framerate, key, isVerified)",
    "CREATE TABLE IF NOT EXISTS items(id INTEGER PRIMARY KEY, kind, device, name, description,"
    " version, creationTime, content, UNIQUE(kind, device, name, creationTime))",
    "CREATE TABLE IF NOT EXISTS users(uid PRIMARY KEY, name, email, deviceId, raw, avatar, export)",
};

}  // namespace

std::string Request::Field(const std::string& name) const {
  auto found = std::ranges::find(fields, name, [](const auto& field) { return field.first; });
  return found == fields.end() ? "" : found->second;
}

// The state and the handlers behind MakersServer. The mutex isn't recursive: the functions under
// "Answers" expect it to be held already, and the public methods take it before they call them, so
// nothing in here may call those public methods.
struct MakersServer::Impl {
  explicit Impl(Options o) : options(std::move(o)), data(options.database) {}

  const Options options;
  int port = 0;
  mutable std::mutex mutex;  // guards all up to the next gap
  Database data;
  std::vector<std::pair<std::string, Trouble>> troubles;
  std::vector<Request> received;
  // Counts the calls of `Heal`. A waiting request compares it with the value it saw at first, so
  // it notices a heal even if new troubles have been set since.
  int healed = 0;

  std::condition_variable wake;
  httplib::Server http;
  std::thread thread;

  // --- Answers; with `mutex` held ---

  json Claim(const std::string& code, const std::string& device) {
    auto found =
        data.Run("SELECT reply, bundles, game FROM rewards WHERE code = ?", {ToLower(code)});
    if (found.empty()) return Failure("unknown code");
    // A repeated claim by the same device changes nothing here and gets the same answer as the
    // first.
    data.Run("INSERT OR IGNORE INTO claims VALUES(?, ?)", {ToLower(code), device});
    return {{"success", 1},
            {"reply", found[0][0]},
            {"message", ""},
            {"game", found[0][2]},
            {"bundles", json::parse(found[0][1])}};
  }

  // The code is unescaped a second time, after ReadForm: "a%2520b" in the body is "a%20b" as a
  // field and "a b" here. A '+' that is left by then stands for itself.
  Answer ClaimReward(const Request& request) {
    return Claim(Unescape(request.Field("reward"), false), request.Field("uuid"));
  }

  // The same claim with a "status" added in words; here the code is taken as ReadForm gives it.
  Answer ClaimPromo(const Request& request) {
    json answer = Claim(request.Field("reward"), request.Field("uuid"));
    answer["status"] = answer["success"] == 1 ? "claimed" : "unknown";
    return answer;
  }

  Answer Register(const Request& request) {
    std::string id = request.Field("deviceUniqueIdentifier");
    std::string mail = request.Field("mailAddress");
    if (id.empty() || mail.find('@') == std::string::npos) return Failure("incomplete", 400);
    // The key has six digits: random() % 900000 lies between -899999 and 899999, its absolute
    // value between 0 and 899999, and 100000 more makes 100000 to 999999. Registering again
    // replaces the row, so the device gets a new key and counts as unverified.
    data.Run(
        "INSERT OR REPLACE INTO devices"
        " VALUES(?, ?, ?, ?, ?, ?, ?, abs(random() % 900000) + 100000, '')",
        {id, mail, request.Field("deviceDescription"), request.Field("OS"), request.Field("resH"),
         request.Field("resW"), request.Field("framerate")});
    // This runs with the mutex held, so the callback must not call back into the server: it would
    // wait for itself.
    if (options.mail) options.mail(mail, "Your key: " + KeyOf(id));
    return Success("The key is in your mail");
  }

  std::string KeyOf(const std::string& device) {
    auto found = data.Run("SELECT key FROM devices WHERE id = ?", {device});
    return found.empty() ? "" : found[0][0];
  }

  Answer Verify(const Request& request) {
    std::string id = request.Field("deviceUniqueIdentifier");
    std::string key = KeyOf(id);
    // An unknown device has the key "", which must not match a request that brings no key.
    if (key.empty() || key != request.Field("key")) return Failure("wrong key", 403);
    data.Run("UPDATE devices SET isVerified = '1' WHERE id = ?", {id});
    return Success("verified");
  }

  Answer Redeem(const Request& request, const std::string& command) {
    auto found =
        data.Run("SELECT json, isForAll FROM cheats WHERE command = ?", {ToLower(command)});
    if (found.empty()) return Failure("unknown cheat");
    // An empty isForAll means registered devices only; a device without a key isn't registered.
    if (found[0][1].empty() && KeyOf(request.Field("dui")).empty())
      return Failure("unknown device", 403);
    std::string cheat = found[0][0];
    std::string typed = request.Field("params");
    // Fills the places with the typed values, which are separated by commas. With "5,7", %%1%%
    // becomes 5 and %%2%% becomes 7. Places beyond the last typed value stay in the text.
    for (int i = 1; i <= 9 && !typed.empty(); i++) {
      std::string field = typed.substr(0, typed.find(','));
      typed.erase(0, field.size() + 1);
      std::string place = "%%" + std::to_string(i) + "%%";
      for (size_t at = 0; (at = cheat.find(place, at)) != std::string::npos;) {
        // The place stands inside JSON, so quotes and backslashes in the typed text have to be
        // escaped.
        std::string value = Quoted(field);
        cheat.replace(at, place.size(), value);
        // Goes on behind the inserted value; a value that contains its own place would otherwise
        // be replaced without end.
        at += value.size();
      }
    }
    json answer = Success("");
    answer["bundle"] = {{"json", cheat}};
    return answer;
  }

  // Stores a snapshot or a macro; `field` names the form field with its content. The same kind,
  // device, name and creation time mean the same item, so sending it again updates it and returns
  // its old id, where a second insert would break the UNIQUE rule of the table.
  Answer Upload(const Request& request, const char* kind, const char* field) {
    std::string device = request.Field("deviceUniqueIdentifier");
    if (request.Field(field).empty()) return Failure("nothing to store", 400);
    std::string time = request.Field("creationTime");
    auto known = data.Run(
        "SELECT id FROM items WHERE kind = ? AND device = ? AND name = ? AND creationTime = ?",
        {kind, device, request.Field("name"), time});
    if (!known.empty()) {
      data.Run("UPDATE items SET content = ?, description = ?, version = ? WHERE id = ?",
               {request.Field(field), request.Field("description"), request.Field("version"),
                known[0][0]});
      return Success("Updated", std::stoi(known[0][0]));
    }
    data.Run(
        "INSERT INTO items(kind, device, name, description, version, creationTime, content)"
        " VALUES(?, ?, ?, ?, ?, ?, ?)",
        {kind, device, request.Field("name"), request.Field("description"),
         request.Field("version"), time, request.Field(field)});
    // The mutex is still held, so the last id is that of the insert above.
    return Success("Stored", std::stoi(data.LastId()));
  }

  // None when there is no such item.
  std::optional<json> FindItem(const char* kind, const std::string& id, const char* idField,
                               const char* contentField) {
    // The LEFT JOIN also finds items from devices that were not registered; their device texts are
    // then "" and the framerate is 0.
    auto found = data.Run(
        "SELECT items.name, items.description, version, creationTime, content, mail,"
        " devices.description, os, resH, resW, framerate"
        " FROM items LEFT JOIN devices ON devices.id = device WHERE kind = ? AND items.id = ?",
        {kind, id});
    if (found.empty()) return std::nullopt;
    const Database::Row& row = found[0];
    // The routes let through at most nine digits, so the id fits an int.
    return json{{idField, std::stoi(id)},
                {"name", row[0]},
                {"description", row[1]},
                {"version", row[2]},
                {"creationTime", row[3]},
                {contentField, row[4]},
                {"device",
                 {{"email", row[5]},
                  {"description", row[6]},
                  {"OS", row[7]},
                  {"resH", row[8]},
                  {"resW", row[9]},
                  {"framerate", std::atof(row[10].c_str())}}}};
  }

  Answer DownloadSnapshot(const std::string& id) {
    std::optional<json> item = FindItem("snapshot", id, "idSnapshot", "json");
    if (!item) return Failure("unknown snapshot");
    json answer = Success("");
    answer["bundle"] = *item;
    return answer;
  }

  // Unlike a snapshot, which goes into "bundle", the macro takes the place of the message text.
  Answer DownloadMacro(const std::string& id) {
    std::optional<json> item = FindItem("macro", id, "idMacro", "macro");
    if (!item) return Failure("unknown macro");
    json answer = Success("");
    answer["message"] = *item;
    return answer;
  }

  std::optional<User> FindUser(const std::string& uid) {
    auto found = data.Run("SELECT * FROM users WHERE uid = ?", {uid});
    if (found.empty()) return std::nullopt;
    // SELECT * gives the columns in table order, which has to match the order of the members of
    // User and of the values in `Put`.
    const Database::Row& row = found[0];
    return User{row[0], row[1], row[2], row[3], row[4], row[5], row[6]};
  }

  void Put(const User& user) {
    data.Run(
        "INSERT OR REPLACE INTO users VALUES(?, ?, ?, ?, ?, ?, ?)",
        {user.uid, user.name, user.email, user.deviceId, user.raw, user.avatar, user.exported});
  }

  // Checks the token first, then the body, then whether the user exists. CurrentUser and
  // CreateUser come before that last check because they also have an answer for an unknown user: a
  // null "me" and a new account. Refusals carry their own HTTP status here, and an unknown user
  // gets 200 with an error in the body.
  Answer AskAccount(const Request& request) {
    constexpr std::string_view kToken = "Bearer dev.";
    auto refuse = [](int status, const char* why) {
      return Answer(status, {{"errors", {{{"message", why}}}}, {"data", nullptr}});
    };
    // Parsing without exceptions: bad JSON gives a value that is no object, which the checks below
    // refuse. `who` stays null without a token that begins as expected, and so has no uid.
    json who, asked = json::parse(request.body, nullptr, false);
    if (request.authorization.starts_with(kToken)) {
      who =
          json::parse(DecodeBase64Url(request.authorization.substr(kToken.size())), nullptr, false);
    }
    std::string uid = TextOf(who, "uid");
    if (uid.empty()) return refuse(401, "unknown token");
    if (!asked.is_object()) return refuse(400, "not JSON");
    std::string operation = TextOf(asked, "operationName");
    json variables = asked.value("variables", json::object());
    // `value` throws on anything but an object, hence the check.
    json payload = variables.is_object() ? variables.value("payload", json::object()) : json();

    std::optional<User> user = FindUser(uid);
    if (operation == "CurrentUser") {
      json me;
      if (user) {
        me = {{"uid", user->uid},           {"name", user->name}, {"email", user->email},
              {"deviceId", user->deviceId}, {"raw", user->raw},   {"avatar", user->avatar},
              {"export", user->exported}};
      }
      return json{{"data", {{"me", me}}}};
    }
    if (operation == "CreateUser") {
      if (!user) {
        Put({uid, TextOf(payload, "name"), TextOf(payload, "email"), TextOf(payload, "deviceId")});
      }
      // `user` was looked up before the insert, so this is true only if the account was created
      // just now. An existing one is left unchanged.
      return json{{"data", {{"createUser", !user}}}};
    }
    if (!user) return refuse(200, "unknown user");
    if (operation == "UpdateUser") {
      auto take = [&](std::string& field, const char* name) {
        // A member that is missing keeps the old value; one that is there but isn't a string, such
        // as null, empties it.
        if (payload.is_object() && payload.contains(name)) field = TextOf(payload, name);
      };
      take(user->name, "name");
      take(user->email, "email");
      take(user->deviceId, "deviceId");
      take(user->avatar, "avatar");
      take(user->raw, "raw");
      Put(*user);
      return json{{"data", {{"updateUser", true}}}};
    }
    if (operation == "ScheduleUserDelete") {
      // Deletion happens at once, so the variables have to be exactly {"days": 0}.
      if (variables != json{{"days", 0}}) return refuse(200, "only at once");
      data.Run("DELETE FROM users WHERE uid = ?", {uid});
      return json{{"data", {{"scheduleUserDelete", true}}}};
    }
    return refuse(400, "unknown operation");
  }

  // --- Routes ---

  using Handler = std::function<Answer(const Request&, const std::string& rest)>;

  // The trouble that this request meets, if any.
  std::optional<Trouble> Meet(const std::string& path) {
    // Goes backwards, so that the trouble set last wins where several prefixes fit.
    for (size_t i = troubles.size(); i-- > 0;) {
      if (!path.starts_with(troubles[i].first)) continue;
      // A copy, since the entry may be erased. With `times` 2 the first request leaves 1 and the
      // second removes the entry; with 0 it stays until `Heal`.
      Trouble met = troubles[i].second;
      if (met.times == 1) troubles.erase(troubles.begin() + static_cast<ptrdiff_t>(i));
      if (met.times > 1) troubles[i].second.times--;
      return met;
    }
    return std::nullopt;
  }

  // Promises more than it sends.
  static void HangUp(httplib::Response& response) {
    // Announces one byte and then refuses to supply it, so the connection ends before the answer
    // is complete.
    response.set_content_provider(1, "application/json",
                                  [](size_t, size_t, httplib::DataSink&) { return false; });
  }

  // The path of a request through the server. The mutex is held from the recording until the
  // answer is made, so handlers run one at a time.
  void Respond(const Handler& handler, const httplib::Request& from, std::string body,
               httplib::Response& response) {
    Request request{from.method, from.path, std::move(body),
                    from.get_header_value("Authorization")};
    size_t query = from.target.find('?');
    if (from.method == "GET") {
      // Read from the raw target, so that the fields keep the order in which they were sent.
      if (query != std::string::npos) request.fields = ReadForm(from.target.substr(query + 1));
    } else if (from.get_header_value("Content-Type").starts_with("application/x-www-form")) {
      request.fields = ReadForm(request.body);
    }

    std::unique_lock lock(mutex);
    // Recorded before any trouble strikes, so `Received` also tells of requests that were cut off.
    received.push_back(request);
    std::optional<Trouble> trouble = Meet(request.path);
    using Kind = Trouble::Kind;
    if (trouble && trouble->kind == Kind::Cut) return HangUp(response);
    if (trouble && trouble->kind == Kind::Status) {
      response.status = trouble->status;
      response.set_content("trouble", "text/plain");
      return;
    }
    if (trouble && trouble->kind == Kind::Slow) {
      // Waiting releases the mutex, so other requests and `Heal` can go on meanwhile. The
      // condition also guards against waking without cause.
      auto isOver = [this, before = healed] { return healed != before; };
      if (trouble->seconds > 0) {
        wake.wait_for(lock, std::chrono::duration<double>(trouble->seconds), isOver);
      } else {
        wake.wait(lock, isOver);
      }
    }
    Answer answer = handler(request, from.matches.size() > 1 ? from.matches[1].str() : "");
    // Comes after the handler, so that what was asked for has been done although the client
    // doesn't learn of it.
    if (trouble && trouble->kind == Kind::LostReply) return HangUp(response);
    if (trouble && trouble->kind == Kind::EmptyBody) answer.body.clear();
    // An answer of 30 bytes is cut to its first 15.
    if (trouble && trouble->kind == Kind::BrokenJson) answer.body.resize(answer.body.size() / 2);
    response.status = answer.status;
    response.set_content(answer.body, "application/json");
  }

  void Get(const char* path, Handler handler) {
    http.Get(path, [this, handler](const httplib::Request& request, httplib::Response& response) {
      Respond(handler, request, "", response);
    });
  }

  // Reads the body itself: the library takes no long forms.
  void Post(const char* path, Handler handler) {
    http.Post(path, [this, handler](const httplib::Request& request, httplib::Response& response,
                                    const httplib::ContentReader& read) {
      // The body is read before `Respond` takes the mutex, so a slow sender doesn't hold up the
      // others.
      std::string body;
      read([&](const char* data, size_t size) {
        body.append(data, size);
        return true;
      });
      Respond(handler, request, std::move(body), response);
    });
  }

  // Creates the tables and routes before the port is opened, so the first request finds both in
  // place. Throws before the thread is started, since destroying a running std::thread would end
  // the program.
  void Start() {
    for (const char* table : kTables) data.Run(table);
    Post("/api/claimV2/", [this](auto& r, auto&) { return ClaimReward(r); });
    Post("/api/claim-reward", [this](auto& r, auto&) { return ClaimPromo(r); });
    Post("/account/graphql", [this](auto& r, auto&) { return AskAccount(r); });
    Post("/api/v2/cheats/game/devices", [this](auto& r, auto&) { return Register(r); });
    Post("/api/v2/cheats/game/verifyDevice", [this](auto& r, auto&) { return Verify(r); });
    Get("/api/v2/cheats/game/redeem/(.+)",
        [this](auto& r, auto& command) { return Redeem(r, command); });
    Post("/api/v2/cheats/game/snapshots",
         [this](auto& r, auto&) { return Upload(r, "snapshot", "json"); });
    Post("/api/v2/cheats/game/macros",
         [this](auto& r, auto&) { return Upload(r, "macro", "macro"); });
    Get("/api/v2/cheats/game/snapshots/(\\d{1,9})",
        [this](auto&, auto& id) { return DownloadSnapshot(id); });
    Get("/api/v2/cheats/game/macros/(\\d{1,9})",
        [this](auto&, auto& id) { return DownloadMacro(id); });

    // Unlike the library's own, these refuse a port that another server has.
    http.set_socket_options([](socket_t socket) {
      int yes = 1;
      // Lets a new server take a port whose old connections are still winding down.
      setsockopt(socket, SOL_SOCKET, SO_REUSEADDR, &yes, sizeof yes);
    });
    http.set_keep_alive_max_count(1);  // ending need not wait for idle clients
    // With a port of 0 in the options the library binds a free one and returns its number, or a
    // negative one on failure. A given port is bound in the condition below.
    port = options.port ? options.port : http.bind_to_any_port("127.0.0.1");
    if (port < 0 || (options.port && !http.bind_to_port("127.0.0.1", port)))
      throw std::runtime_error("port " + std::to_string(port) + " can't be had");
    // The loop after this waits until the server listens, so a caller can send requests at once
    // and the destructor's `stop` meets a running server.
    thread = std::thread([this] { http.listen_after_bind(); });
    while (!http.is_running()) std::this_thread::yield();
  }
};

MakersServer::MakersServer(Options options) : _impl(std::make_unique<Impl>(std::move(options))) {
  _impl->Start();
}

MakersServer::~MakersServer() {
  // Has to come first: a request waiting in a slow trouble without a time limit would keep the
  // server's thread from ending, and `join` would hang.
  Heal();
  _impl->http.stop();
  _impl->thread.join();
}

std::string MakersServer::Url() const {
  return "http://127.0.0.1:" + std::to_string(_impl->port);
}

void MakersServer::Fail(const std::string& path, Trouble trouble) {
  std::lock_guard lock(_impl->mutex);
  _impl->troubles.emplace_back(path, trouble);
}

void MakersServer::Heal() {
  std::lock_guard lock(_impl->mutex);
  _impl->troubles.clear();
  // Changed under the mutex, so a request can't miss it between checking the count and falling
  // asleep.
  _impl->healed++;
  _impl->wake.notify_all();
}

void MakersServer::AddReward(const std::string& code, const std::string& reply,
                             const std::vector<Bundle>& bundles, const std::string& game) {
  // Each bundle is put into the form the client gets, and the list is stored as one text for
  // `Claim` to parse.
  json list = json::array();
  for (const Bundle& bundle : bundles) {
    list.push_back({{"reply", ""},
                    {"quantity", bundle.quantity},
                    {"reward_type", bundle.type},
                    {"reward_name", ""}});
  }
  std::lock_guard lock(_impl->mutex);
  // Codes are stored in lower case and looked up so, which makes their case irrelevant. Adding a
  // code again replaces its reward.
  _impl->data.Run("INSERT OR REPLACE INTO rewards VALUES(?, ?, ?, ?)",
                  {ToLower(code), reply, list.dump(), game});
}

void MakersServer::AddCheat(const std::string& command, const std::string& json, bool isForAll) {
  std::lock_guard lock(_impl->mutex);
  // "1" and "" stand for true and false, as `Redeem` tests for an empty text.
  _impl->data.Run("INSERT OR REPLACE INTO cheats VALUES(?, ?, ?)",
                  {ToLower(command), json, isForAll ? "1" : ""});
}

void MakersServer::Put(const User& user) {
  std::lock_guard lock(_impl->mutex);
  _impl->Put(user);
}

std::optional<User> MakersServer::FindUser(const std::string& uid) const {
  std::lock_guard lock(_impl->mutex);
  return _impl->FindUser(uid);
}

std::string MakersServer::KeyOf(const std::string& device) const {
  std::lock_guard lock(_impl->mutex);
  return _impl->KeyOf(device);
}

std::vector<Request> MakersServer::Received(const std::string& path) const {
  std::lock_guard lock(_impl->mutex);
  std::vector<Request> found;
  // Copies are returned, so the caller can read them without the mutex while more requests arrive.
  // The default path "" fits them all.
  std::ranges::copy_if(_impl->received, std::back_inserter(found),
                       [&](const Request& request) { return request.path.starts_with(path); });
  return found;
}

}  // namespace server
