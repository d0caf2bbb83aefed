#include "toolkit/records/DatesManager.h"

#include <algorithm>
#include <vector>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TextForm.h"

namespace toolkit {

namespace {

struct Dates {
  struct Entry {
    std::string name;
    engine::DateTime date;
  };
  std::vector<Entry> entries;  // in the order in which the names came up

  Dates();
  void Save();
  Entry* Find(const std::string& name) {
    auto found = std::find_if(entries.begin(), entries.end(),
                              [&name](const Entry& entry) { return entry.name == name; });
    return found == entries.end() ? nullptr : &*found;
  }
};

engine::Preferences& Stored() {
  return engine::Platform::Current().preferences;
}

// Entries 0, 1, 2... hold the names; each name's own entry holds its date.
std::string IndexKey(size_t index) {
  return "SavedDateKey_" + engine::ToText(index);
}

Dates::Dates() {
  for (size_t i = 0; Stored().Has(IndexKey(i)); ++i) {
    std::string name = Stored().GetText(IndexKey(i));
    if (!Stored().Has(name) || Find(name)) continue;
    entries.push_back(
        {name, engine::ParseDate(Stored().GetText(name)).value_or(engine::DateTime())});
  }
}

void Dates::Save() {
  for (size_t i = 0; i < entries.size(); ++i) {
    Stored().SetText(IndexKey(i), entries[i].name);
    Stored().SetText(entries[i].name, engine::FormatDate(entries[i].date, kStoredDateForm));
  }
  // Left over from a longer list. Its name may be one that is still in use.
  std::string surplus = IndexKey(entries.size());
  if (!Stored().Has(surplus)) return;
  std::string name = Stored().GetText(surplus);
  if (!Find(name)) Stored().Delete(name);
  Stored().Delete(surplus);
}

}  // namespace

engine::DateTime DatesManager::GetDate(const std::string& key) {
  const Dates::Entry* entry = engine::State<Dates>().Find(key);
  return entry ? entry->date : engine::DateTime();
}

void DatesManager::UpdateDate(const std::string& key, engine::DateTime date) {
  auto& dates = engine::State<Dates>();
  if (Dates::Entry* entry = dates.Find(key)) {
    entry->date = date;
  } else {
    dates.entries.push_back({key, date});
  }
  dates.Save();
}

}  // namespace toolkit
