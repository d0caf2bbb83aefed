/*
 * Turns a player's identity into a token text and back. ToText writes JSON as base64 with the URL
 * alphabet and no padding; Read undoes each step in reverse and gives nothing if the result isn't
 * an object with a uid.
 */
#include "services/DevelopmentToken.h"

#include "engine/core/OutsideJson.h"
#include "engine/platform/Base64.h"
#include "engine/platform/Utf8.h"

namespace services {

using Json = nlohmann::ordered_json;

namespace {
constexpr std::string_view kMark = "dev.";
}

std::string DevelopmentToken::ToText() const {
  std::string text = engine::ToBase64(Json{{"uid", uid}, {"email", email}, {"name", name}}.dump());
  std::ranges::replace(text, '+', '-');
  std::ranges::replace(text, '/', '_');
  std::erase(text, '=');
  return std::string(kMark) + text;
}

std::optional<DevelopmentToken> DevelopmentToken::Read(std::string_view text) {
  if (!text.starts_with(kMark)) return std::nullopt;
  std::string padded(text.substr(kMark.size()));
  std::ranges::replace(padded, '-', '+');
  std::ranges::replace(padded, '_', '/');
  // Restores the dropped padding: 10 characters get two signs, 12 get none. The outer remainder
  // keeps a full length from getting four.
  padded.append((4 - padded.size() % 4) % 4, '=');
  Json read = engine::json::ParseOutside(engine::FromBase64(padded).value_or(""));
  if (!read.is_object()) return std::nullopt;
  DevelopmentToken token;
  // The names must match those in ToText. A field that is missing or isn't a string stays empty,
  // which only the uid may not be.
  for (auto [name, field] : {std::pair("uid", &token.uid), std::pair("email", &token.email),
                             std::pair("name", &token.name)}) {
    auto found = read.find(name);
    if (found != read.end() && found->is_string()) *field = found->get<std::string>();
  }
  if (token.uid.empty()) return std::nullopt;
  return token;
}

}  // namespace services
