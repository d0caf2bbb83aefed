/*
 * Replaces the marked tokens in a dialogue text by localized texts, variables of the flowchart or
 * saved values. SubstituteVariables works in passes: FindTokens collects the tokens, ValueOf
 * resolves each, and the result is searched again, since a value may bring new tokens. When none
 * are left, or the passes run out, flowkit's own substituter goes over the text last.
 */
#include "narrative/dialogue/SubstituteText.h"

#include <algorithm>
#include <optional>
#include <string_view>
#include <vector>

#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "flowkit/Flowchart.h"
#include "flowkit/StringSubstituter.h"
#include "framework/save/SaveManager.h"
#include "framework/texts/Localization.h"

namespace narrative {

using framework::Localization;

namespace {

// A text may hold itself by way of others.
constexpr int kMostPasses = 32;

struct Token {
  std::string text;  // as written
  std::string name;
  bool isKey = false;
};

// Expects text to begin with "{%" or "{$". In "{%KEY%}" the loop stops at the second %, the name
// is "KEY", and that % is skipped so that } comes next. Blanks, another brace or an empty name
// make it no token.
std::optional<Token> ReadToken(std::string_view text) {
  char mark = text[1];
  constexpr std::string_view kBlanks = " \t\r\n\f\v";
  size_t end = 2;
  while (end < text.size() && text[end] != '{' && text[end] != '}' && text[end] != mark &&
         kBlanks.find(text[end]) == kBlanks.npos) {
    ++end;
  }
  std::string name(text.substr(2, end - 2));
  if (mark == '%' && end < text.size() && text[end] == '%') ++end;
  if (name.empty() || end >= text.size() || text[end] != '}') return std::nullopt;
  return Token{std::string(text.substr(0, end + 1)), std::move(name), mark == '%'};
}

std::vector<Token> FindTokens(std::string_view text) {
  std::vector<Token> tokens;
  // The test against the size guarantees ReadToken its second character. After a token the search
  // resumes behind its }. After a refusal it moves on by one character, so "{%a{$b}" still yields
  // {$b}.
  for (size_t at = 0; (at = text.find('{', at)) != text.npos && at + 1 < text.size(); ++at) {
    if (text[at + 1] != '%' && text[at + 1] != '$') continue;
    auto token = ReadToken(text.substr(at));
    if (!token) continue;
    at += token->text.size() - 1;
    tokens.push_back(*std::move(token));
  }
  return tokens;
}

// The first GUID within the name.
std::optional<framework::Guid> FindGuid(std::string_view name) {
  constexpr size_t kLength = 36;
  // Tries each stretch of 36 characters, so the GUID may have other text around it. Shorter names
  // never enter the loop.
  for (size_t at = 0; at + kLength <= name.size(); ++at) {
    if (auto id = framework::Guid::Parse(name.substr(at, kLength))) return id;
  }
  return std::nullopt;
}

// Uses square brackets, so the mark isn't found as a token again and the passes can end.
std::string Marked(const Token& token) {
  return (token.isKey ? "[%" : "[$") + token.name + "]";
}

std::string ValueOf(const Token& token, const flowkit::Flowchart* flowchart) {
  if (token.isKey) {
    if (!Localization::HasInstance()) {
      engine::Log::Error("No existe un archivo de configuracion de Lexora!!!!!");
      return Marked(token);
    }
    return Localization::KeyExist(token.name) ? Localization::Get(token.name) : Marked(token);
  }
  if (flowchart) {
    for (const flowkit::Variable& variable : flowchart->Variables()) {
      // A private variable wins over a saved one. Variables of other scopes are passed over here,
      // even if the name fits.
      if (variable.scope == flowkit::VariableScope::Private && variable.key == token.name) {
        return variable.value;
      }
    }
  }
  auto id = FindGuid(token.name);
  auto* saved = id ? framework::SaveManager::GetPersistentVariableBase(*id) : nullptr;
  return saved ? saved->Value() : Marked(token);
}

}  // namespace

std::string SubstituteText::SubstituteVariables(const std::string& input,
                                                const flowkit::Flowchart* flowchart) {
  std::string text = input;
  std::vector<Token> tokens = FindTokens(text);
  for (int pass = 0; !tokens.empty(); ++pass) {
    // Passes 0 to 31 fill in values. Pass 32 only marks what is left, which ends a text that keeps
    // bringing itself back.
    bool isEndless = pass == kMostPasses;
    if (isEndless) engine::Log::Error("The text \"{}\" holds itself", input);
    for (const Token& token : tokens) {
      // Replaces all places with the same token at once, so a repeated token is usually done by
      // its first turn.
      text = engine::ReplaceAll(text, token.text,
                                isEndless ? Marked(token) : ValueOf(token, flowchart));
    }
    if (isEndless) break;
    tokens = FindTokens(text);
  }
  flowkit::StringSubstituter().SubstituteStrings(text, flowchart);
  return text;
}

}  // namespace narrative
