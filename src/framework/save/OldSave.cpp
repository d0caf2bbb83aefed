/*
 * Carries values from a save in the old layout over to today's variables. The save gives
 * collection and variable names with their values; the layout asset, which has the same shape,
 * gives a GUID for each pair of names. Each value is looked up by both names and handed to the
 * save controller under that GUID. Names that the layout lacks are logged and skipped, so one of
 * them doesn't stop the import.
 */
#include "framework/save/OldSave.h"

#include <algorithm>

#include "engine/core/Json.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveController.h"
#include "framework/save/SaveManager.h"

namespace framework {

// The quoted names are the keys in the JSON text and must keep their spelling, even if the members
// are renamed.
ENGINE_TYPE_AS(OldSave::Value, OldSaveValue) {
  type.Field("Type", &OldSave::Value::Type);
  type.Field("defaultData", &OldSave::Value::defaultData);
  type.Field("idData", &OldSave::Value::idData);
}
ENGINE_TYPE_AS(OldSave::Names, OldSaveNames) {
  type.Field("m_keys", &OldSave::Names::m_keys);
  type.Field("m_values", &OldSave::Names::m_values);
}
ENGINE_TYPE_AS(OldSave::Entry, OldSaveEntry) {
  type.Field("Collection", &OldSave::Entry::Collection);
}
ENGINE_TYPE_AS(OldSave::Database, OldSaveDatabase) {
  type.Field("m_keys", &OldSave::Database::m_keys);
  type.Field("m_values", &OldSave::Database::m_values);
}
ENGINE_TYPE(OldSave) {
  ENGINE_FIELDS(DataBase);
}

namespace {

// The value at the key's position, or none.
template <class Map>
auto Find(const Map& map, const std::string& key) -> decltype(map.m_values.data()) {
  // A missing key gives the number of keys, which fails the check below. The smaller size also
  // covers lists of unequal length: with three keys and two values, the third key finds nothing.
  size_t index = static_cast<size_t>(std::ranges::find(map.m_keys, key) - map.m_keys.begin());
  return index < std::min(map.m_keys.size(), map.m_values.size()) ? &map.m_values[index] : nullptr;
}

void LogUnknown(const char* what, const std::string& collection, const std::string& variable) {
  engine::Log::Info(std::string(what) + " \"" + collection + ":" + variable +
                    "\" don't exist in NewCollection File (Or not parse Guid assigned)");
}

void Import(const std::string& collection, const std::string& variable, const std::string& value,
            const OldSave& layout) {
  const OldSave::Entry* group = Find(layout.DataBase, collection);
  if (!group) return LogUnknown("The Collection", collection, variable);
  const OldSave::Value* target = Find(group->Collection, variable);
  if (!target) return LogUnknown("The Variable", collection, variable);
  std::optional<Guid> id = Guid::Parse(target->idData);
  // A GUID that doesn't parse, or that names no existing variable, is passed over without a log
  // entry.
  if (id && SaveManager::ExistPersistentVariable(*id)) SaveController::SetVariableValue(*id, value);
}

}  // namespace

bool OldSaveParser::OnParse(std::string_view text, const OldSave& layout) {
  OldSave save;
  engine::Log::Info("JSON:" + std::string(text));
  try {
    if (!engine::json::Read(engine::json::Form::General, *engine::ValueTypeOf<OldSave>(), &save,
                            text)) {
      return false;
    }
  } catch (const engine::json::Error&) {
    return false;
  }
  engine::Log::Info("Save: OldSave");
  const OldSave::Database& data = save.DataBase;
  for (size_t i = 0; i < std::min(data.m_keys.size(), data.m_values.size()); ++i) {
    const OldSave::Names& names = data.m_values[i].Collection;
    for (size_t j = 0; j < std::min(names.m_keys.size(), names.m_values.size()); ++j) {
      Import(data.m_keys[i], names.m_keys[j], names.m_values[j].defaultData, layout);
    }
  }
  // True means that the text was read, even if no value found a variable.
  return true;
}

}  // namespace framework
