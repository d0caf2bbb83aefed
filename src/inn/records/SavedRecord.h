#pragma once

#include <string>

#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveManager.h"
#include "inn/records/UnlockData.h"

// The record that the save keeps for each item of the catalog, under its unlock data's id.
namespace inn {

std::string ReadSavedText(const UnlockData& item);
// Without such a variable nothing is written, and `missing` is logged with the item's name and id.
void WriteSavedText(const UnlockData& item, const std::string& text,
                    std::string_view missing = "Save variable not found {} {}");

// None when nothing is stored. A damaged record counts as none and stays until the next change.
template <class T>
std::optional<T> ReadSavedRecord(const UnlockData& item) {
  try {
    return engine::json::FromFields<T>(ReadSavedText(item));
  } catch (const engine::json::Error& e) {
    engine::Log::Error("The saved record of " + item.SaveName() + " is damaged: " + e.what());
    return std::nullopt;
  }
}

template <class T>
void WriteSavedRecord(const UnlockData& item, const T& record) {
  WriteSavedText(item, engine::json::ToFields(record));
}

}  // namespace inn
