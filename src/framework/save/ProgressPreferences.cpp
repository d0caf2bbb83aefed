/*
 * Gathers the preferences that count as progress into one JSON object and puts such an object back
 * in place of the present ones. Collecting, deleting and restoring ask the same key test, so a
 * backup neither carries nor changes a preference outside the lists. Nothing is kept here: each
 * call works directly on the platform's preferences.
 */
#include "framework/save/ProgressPreferences.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/core/OutsideJson.h"

namespace framework {

using engine::Preferences;
using Json = nlohmann::ordered_json;

namespace {

// Documents of `toolkit::SimpleSave`. A missing one is restored as an empty text.
constexpr const char* kDocuments[] = {"File-House.bw", "File-GuestReviews.bw"};

// `*` stands for anything.
constexpr std::string_view kKeys[] = {"*_completed",  // mini-games
                                      "*Completion",  // zones
                                      "Tutorial*",
                                      // What happens in the narrative scenes.
                                      "NActivityExclusionsStoredData", "LastLoadedScene",
                                      "SceneShuffle", "SavedTime_Key_*", "RandomBlock_*"};

// Handles one star per pattern. The length test keeps start and end from sharing characters:
// "ab*ba" needs four, so "aba" fails although it starts with "ab" and ends with "ba".
bool Fits(std::string_view key, std::string_view pattern) {
  size_t star = pattern.find('*');
  if (star == std::string_view::npos) return key == pattern;
  return key.size() + 1 >= pattern.size() && key.starts_with(pattern.substr(0, star)) &&
         key.ends_with(pattern.substr(star + 1));
}

Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

}  // namespace

bool ProgressPreferences::Holds(std::string_view key) {
  return std::ranges::find(kDocuments, key) != std::end(kDocuments) ||
         std::ranges::any_of(kKeys, [key](std::string_view pattern) { return Fits(key, pattern); });
}

bool ProgressPreferences::IsProgress(std::string_view key) {
  return Holds(key) || key.starts_with("Collection") || key == "OldCollection";
}

std::string ProgressPreferences::Collect() {
  Json json = Json::object();
  for (const auto& [key, value] : Stored().All()) {
    if (Holds(key)) std::visit([&](const auto& v) { json[key] = v; }, value);
  }
  // Broken UTF-8 in a value becomes a replacement character; the strict handler would throw and
  // lose the whole record.
  return json.dump(-1, ' ', false, Json::error_handler_t::replace);
}

bool ProgressPreferences::Restore(std::string_view text) {
  Json json = engine::json::ParseOutside(text);
  if (!json.is_object()) return false;
  for (const auto& [key, value] : Stored().All()) {
    // What the backup lacks must go, or progress made since would mix with the restored one.
    if (Holds(key) && !json.contains(key)) Stored().Delete(key);
  }
  for (const char* document : kDocuments) {
    if (!json.contains(document)) Stored().SetText(document, "");
  }
  for (const auto& [key, value] : json.items()) {
    // The text may come from elsewhere: nothing else of this device may change.
    if (!Holds(key)) continue;
    // Integers and fractions stay apart, since the JSON text keeps 2 and 2.0 distinct. A value of
    // another kind, such as null, leaves the present preference as it is.
    if (value.is_string()) Stored().SetText(key, value.get<std::string>());
    if (value.is_number_integer()) Stored().Set(key, value.get<int64_t>());
    if (value.is_number_float()) Stored().Set(key, value.get<double>());
  }
  return true;
}

}  // namespace framework
