/*
 * Keeps the records in a vector, which holds their order, beside an index from id to position, and
 * turns them into JSON text and back. Set changes memory only and moves a due time; the handler
 * that the constructor hooks to the end of a frame writes once that time has come or Hurry was
 * called. Load and Replace go the other way: they parse into a fresh vector, which Take installs
 * with a rebuilt index. Elements that can't be understood travel along as raw JSON and are never
 * indexed.
 */
#include "framework/save/SaveStore.h"

#include <algorithm>
#include <optional>
#include <unordered_set>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "engine/core/OutsideJson.h"
#include "engine/platform/Log.h"
#include "engine/platform/Utf8.h"
#include "framework/save/ProgressPreferences.h"

namespace framework {

using Json = nlohmann::ordered_json;

namespace {
double Now() {
  return engine::Platform::Current().clock->Seconds();
}
}  // namespace

SaveStore::SaveStore() : _preferences(engine::Platform::Current().preferences) {
  engine::GameRun::Current().frameEnded.Add(nullptr, [this] { WriteWhenDue(); });
}

const std::string* SaveStore::Find(const Guid& id) const {
  auto it = _index.find(id);
  // A record read with null keeps its place in the order but counts as not stored.
  if (it == _index.end() || !_records[it->second].hasValue) return nullptr;
  return &_records[it->second].value;
}

void SaveStore::Set(const Guid& id, std::string text) {
  // The size is the position that push_back below gives the new record, so index and vector stay
  // in step.
  auto [it, isNew] = _index.try_emplace(id, _records.size());
  if (isNew) {
    _records.push_back({id, std::move(text)});
  } else {
    Record& record = _records[it->second];
    record.value = std::move(text);
    record.hasValue = true;
  }
  double now = Now();
  if (!_isDirty) _firstChange = now;
  _isDirty = true;
  // Each change puts the write off, but not beyond 4.5 seconds after the first. Changes at 10 and
  // 12 give min(13, 14.5) = 13, then min(15, 14.5) = 14.5, so steady changes can't hold up the
  // write forever.
  _due = std::min(now + kDelaySeconds, _firstChange + kMostSeconds);
}

void SaveStore::WriteWhenDue() {
  if (_isDirty && (_isUrgent || Now() >= _due)) Write();
  // Dropped even when nothing was written, so a Hurry without changes doesn't speed up those of a
  // later frame.
  _isUrgent = false;
}

void SaveStore::Load() {
  std::string text = _preferences.GetText(kKey);
  std::vector<Record> records;
  // An empty text counts as sound: nothing has been saved yet.
  bool isSound = text.empty() || Parse(text, records);
  if (!isSound) {
    records = Salvage(text);
    engine::Log::Error("The save is damaged: {} of its values could be read. It is kept aside.",
                       records.size());
    // Must come before Write, which overwrites the damaged text under the same key.
    KeepAside(text);
    AddMissing(records, _preferences.CopiedText(kKey));
  }
  Take(std::move(records));
  // When the key is missing or the text was damaged, the records are written and flushed at once,
  // without waiting for a due time.
  if (isSound && _preferences.Has(kKey)) return;
  Write();
  _preferences.Flush();
}

bool SaveStore::Replace(std::string_view text) {
  std::vector<Record> records;
  if (!Parse(text, records)) return false;
  // A save may carry odd elements along; a text of nothing else is no save.
  bool isSave = records.empty() ||
                std::ranges::any_of(records, [](const Record& r) { return r.unknown.empty(); });
  if (!isSave) return false;
  // The preferences first: one flush stores all.
  auto carried = std::ranges::find(records, ProgressPreferences::kRecord, &Record::id);
  // Only a text made by WholeText has this record. It is restored first, so a failure leaves the
  // records and the stored save untouched, and then taken out, so that it never becomes part of
  // the save itself.
  if (carried != records.end()) {
    if (!ProgressPreferences::Restore(carried->value)) return false;
    records.erase(carried);
    _preferences.SetText(kKey, Text(records));
  } else {
    _preferences.SetText(kKey, text);
  }
  Take(std::move(records));
  _preferences.Flush();
  return true;
}

std::string SaveStore::WholeText() const {
  // Works on a copy, so the added record stays out of the running save.
  std::vector<Record> all = _records;
  all.push_back({ProgressPreferences::kRecord, ProgressPreferences::Collect()});
  return Text(all);
}

bool SaveStore::HoldsAny(std::string_view text, const std::function<bool(const Guid&)>& isKnown) {
  std::vector<Record> records;
  return Parse(text, records) && std::ranges::any_of(records, [&](const Record& record) {
           return record.unknown.empty() && isKnown(record.id);
         });
}

void SaveStore::Write() {
  _isDirty = false;
  _preferences.SetText(kKey, Text(_records));
  _preferences.Hurry();
}

// False when the text is no JSON array.
bool SaveStore::Parse(std::string_view text, std::vector<Record>& records) {
  Json json = engine::json::ParseOutside(text);
  if (!json.is_array()) return false;
  records.reserve(json.size());
  for (const Json& element : json) {
    std::optional<Guid> id;
    const Json* value = nullptr;
    if (element.is_object()) {
      for (const auto& [key, member] : element.items()) {
        // Lower case lets "IdVariable" and "idVariable" both count.
        std::string name = engine::ToLower(key);
        if (name == "idvariable" && member.is_string()) {
          id = Guid::Parse(member.get_ref<const std::string&>());
        }
        if (name == "value") value = &member;
      }
    }
    // Without an id, or with a value such as 5 that is neither text nor null, the whole element is
    // kept as raw JSON. A missing value is treated like null.
    if (!id || (value && !value->is_string() && !value->is_null())) {
      records.push_back({{}, {}, false, element.dump()});
    } else if (value && value->is_string()) {
      records.push_back({*id, value->get<std::string>()});
    } else {
      records.push_back({*id, {}, false});
    }
  }
  return true;
}

// The records of a text that breaks off or holds garbage: each is looked for by itself.
std::vector<SaveStore::Record> SaveStore::Salvage(std::string_view text) {
  std::vector<Record> found;
  for (size_t start = text.find('{'); start != std::string_view::npos;) {
    // A record holds no braces but within its texts.
    size_t end = start + 1;
    bool quoted = false;
    while (end < text.size() && (quoted || (text[end] != '}' && text[end] != '{'))) {
      // Skips the escaped character, so that \" doesn't end a text. A backslash at the very end
      // moves `end` past the size, which the check below covers.
      if (text[end] == '\\')
        ++end;
      else if (text[end] == '"')
        quoted = !quoted;
      ++end;
    }
    std::vector<Record> one;
    // Parse takes arrays only, hence the brackets; `one[0]` is looked at only after it has
    // succeeded.
    bool isRecord = end < text.size() && text[end] == '}' &&
                    Parse("[" + std::string(text.substr(start, end + 1 - start)) + "]", one) &&
                    one[0].unknown.empty();
    if (isRecord) found.push_back(std::move(one[0]));
    // After a failure the search goes on right behind this brace, not at `end`: a broken quote may
    // have swallowed the records that follow, and they are still found from their own brace.
    start = text.find('{', isRecord ? end + 1 : start + 1);
  }
  return found;
}

void SaveStore::AddMissing(std::vector<Record>& records, std::string_view earlier) {
  std::vector<Record> all;
  if (!Parse(earlier, all)) return;
  std::unordered_set<Guid> known;
  for (const Record& record : records) known.insert(record.id);
  for (Record& record : all) {
    // The insert fails for an id that is already there, so salvaged values win over the earlier
    // ones.
    if (record.unknown.empty() && known.insert(record.id).second) {
      records.push_back(std::move(record));
    }
  }
}

void SaveStore::KeepAside(const std::string& text) {
  std::string key;
  // The empty key only lets the first round in. It tries _Damaged1, _Damaged2 and so on until one
  // is free, so texts kept before aren't overwritten.
  for (int i = 1; key.empty() || _preferences.Has(key); ++i) {
    key = std::string(kKey) + "_Damaged" + engine::ToText(i);
  }
  _preferences.SetText(key, text);
}

void SaveStore::Take(std::vector<Record> records) {
  _isDirty = false;
  _records = std::move(records);
  _index.clear();
  _index.reserve(_records.size());
  for (size_t i = 0; i < _records.size(); ++i) {
    // Of two records with one id the later is found, though both stay in the vector.
    if (_records[i].unknown.empty()) _index[_records[i].id] = i;
  }
}

std::string SaveStore::Text(const std::vector<Record>& records) {
  size_t size = 2;
  // Only an estimate for the reserve; escaping may make the text longer.
  for (const Record& record : records) size += record.value.size() + record.unknown.size() + 70;
  std::string text;
  text.reserve(size);
  text += '[';
  for (const Record& record : records) {
    if (text.size() > 1) text += ',';
    if (!record.unknown.empty()) {
      text += record.unknown;
      continue;
    }
    text += "{\"value\":";
    if (record.hasValue) {
      engine::json::AppendText(text, record.value);
    } else {
      text += "null";
    }
    text += ",\"IdVariable\":\"";
    record.id.AppendTo(text);
    text += "\"}";
  }
  text += ']';
  return text;
}

}  // namespace framework
