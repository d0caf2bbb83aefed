/*
 * Turns the short lines of a play into the JSON of commands. LongForm tries the fixed beginnings
 * first and takes what is left as speech; Make writes the object, and an empty result means that
 * the line is no short form. The command types for speeches and choices are shared state, so
 * SetSpeakers affects only lines read after it.
 */
#include "flowkit/Play.h"

#include <algorithm>
#include <array>

#include "engine/core/Json.h"
#include "engine/platform/Utf8.h"

namespace flowkit::play {

using engine::Trim;

namespace {

std::string s_say = "Say", s_menu = "Menu";

// A command's JSON from its type and its members, all texts.
std::string Make(std::string_view type,
                 std::initializer_list<std::pair<std::string_view, std::string_view>> members) {
  std::string out = "{\"$type\":";
  engine::json::AppendText(out, type);
  for (const auto& [key, value] : members) {
    // Left out, so the command keeps its own default.
    if (value.empty()) continue;
    out += ',';
    engine::json::AppendText(out, key);
    out += ':';
    engine::json::AppendText(out, value);
  }
  return out + "}";
}

// "PIP_HELLO" names a text.
std::string Spoken(std::string_view text) {
  // The underscore is required, so a shouted "OK" stays text while "PIP_HELLO" becomes
  // "{%PIP_HELLO}".
  bool isKey = text.find('_') != std::string_view::npos && std::ranges::all_of(text, [](char c) {
                 return (c >= 'A' && c <= 'Z') || (c >= '0' && c <= '9') || c == '_';
               });
  return isKey ? "{%" + std::string(text) + "}" : std::string(text);
}

std::string Condition(std::string_view type, std::string_view text) {
  bool negated = text.starts_with("not ");
  if (negated) text = Trim(text.substr(4));
  // Longer signs come first: with "=" ahead of ">=", "Coins >= 3" would split into "Coins >" and
  // "3".
  constexpr std::array<std::string_view, 6> kOperators = {">=", "<=", "!=", "=", ">", "<"};
  for (std::string_view sign : kOperators) {
    size_t at = text.find(sign);
    if (at == std::string_view::npos) continue;
    return Make(type, {{"variable", Trim(text.substr(0, at))},
                       {"comparison", sign},
                       {"value", Trim(text.substr(at + sign.size()))}});
  }
  // "not Rich" becomes Rich = False, which If also takes to hold for an empty variable.
  return Make(type,
              {{"variable", text}, {"comparison", "="}, {"value", negated ? "False" : "True"}});
}

}  // namespace

void SetSpeakers(std::string say, std::string menu) {
  s_say = std::move(say);
  s_menu = std::move(menu);
}

Speech ReadSpeech(std::string_view line) {
  size_t colon = line.find(": ");
  if (colon == std::string_view::npos) return {"", "", std::string(Trim(line))};
  std::string_view speaker = Trim(line.substr(0, colon));
  size_t blank = speaker.find(' ');
  std::string_view portrait =
      blank == std::string_view::npos ? std::string_view() : Trim(speaker.substr(blank));
  // Three words before the colon are no speaker: "Note to self: rest" is text as a whole.
  if (portrait.find(' ') != std::string_view::npos) return {"", "", std::string(Trim(line))};
  return {std::string(speaker.substr(0, blank)), std::string(portrait),
          std::string(Trim(line.substr(colon + 2)))};
}

std::string LongForm(std::string_view line) {
  line = Trim(line);
  if (line.starts_with("= ")) return Make("Heading", {{"name", Trim(line.substr(2))}});
  if (line.starts_with("-> ")) return Make("Call", {{"targetBlock", Trim(line.substr(3))}});
  if (line.starts_with("? ")) {
    // The last arrow counts, so the text may hold one too: "? Go -> back -> Bed" asks "Go -> back"
    // and leads to Bed.
    size_t arrow = line.rfind("->");
    if (arrow == std::string_view::npos) return {};
    return Make(s_menu, {{"text", Spoken(Trim(line.substr(2, arrow - 2)))},
                         {"targetBlock", Trim(line.substr(arrow + 2))}});
  }
  if (line.starts_with("if ")) return Condition("If", Trim(line.substr(3)));
  if (line == "else") return Make("Else", {});
  if (line == "end") return Make("End", {});
  // "wait $Pause" hands on "$Pause", which the duration reads as the name of a variable.
  if (line.starts_with("wait ")) return Make("Wait", {{"duration", Trim(line.substr(5))}});
  Speech speech = ReadSpeech(line);
  if (speech.character.empty()) return {};
  return Make(s_say, {{"speaker", speech.character},
                      {"portrait", speech.portrait},
                      {"storyText", Spoken(speech.text)}});
}

}  // namespace flowkit::play
