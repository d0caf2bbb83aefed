/*
 * Keeps a list of named dates in memory and mirrors it in the preferences. There, numbered index
 * keys hold the names, and each name is itself the key of its date. The list is loaded on first
 * access through All, and each update writes it back whole.
 */
#include "framework/time/DateEvents.h"

#include <algorithm>
#include <optional>
#include <vector>

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"

namespace framework {

using engine::DateTime;

namespace {

struct NamedDate {
  std::string name;
  DateTime date;
};
struct Dates {
  std::optional<std::vector<NamedDate>> all;
};

std::vector<NamedDate>& All() {
  auto& dates = engine::State<Dates>().all;
  if (!dates) DateEvents::LoadDateData();
  return *dates;
}

// The pointer leads into the list and holds only until the next date is added.
NamedDate* Find(std::string_view name) {
  auto it = std::ranges::find(All(), name, &NamedDate::name);
  return it == All().end() ? nullptr : &*it;
}

std::string IndexKey(size_t index) {
  return "SavedTime_Key_" + engine::ToText(index);
}

engine::Preferences& Preferences() {
  return engine::Platform::Current().preferences;
}

}  // namespace

void DateEvents::LoadDateData() {
  auto& dates = engine::State<Dates>().all;
  // The list has to exist before the loop, because Find calls All, which would otherwise start
  // loading again without end.
  dates.emplace();
  // Reading ends at the first missing index, so the index keys must have no gaps.
  for (size_t i = 0; Preferences().Has(IndexKey(i)); ++i) {
    std::string name = Preferences().GetText(IndexKey(i));
    if (!Preferences().Has(name) || Find(name)) continue;
    if (auto date = engine::ParseDate(Preferences().GetText(name))) {
      dates->push_back({name, *date});
    } else {
      engine::Log::Error("The date {} can't be read and is forgotten", name);
    }
  }
}

DateTime DateEvents::GetDate(std::string_view name) {
  NamedDate* known = Find(name);
  return known ? known->date : DateTime();
}

void DateEvents::UpdateDatePair(std::string_view name, DateTime date) {
  if (NamedDate* known = Find(name)) {
    known->date = date;
  } else {
    All().push_back({std::string(name), date});
  }
  SaveDates();
}

void DateEvents::AddDatePair(std::string_view name, std::string_view date) {
  if (auto parsed = engine::ParseDate(date)) {
    UpdateDatePair(name, *parsed);
  } else {
    engine::Log::Error("\"{}\" is no date for {}", date, name);
  }
}

void DateEvents::SaveDates() {
  size_t count = All().size();
  for (size_t i = 0; i < count; ++i) {
    Preferences().SetText(IndexKey(i), All()[i].name);
    Preferences().SetText(All()[i].name, engine::ToText(All()[i].date));
  }
  // What an earlier, longer list left.
  for (size_t i = count; Preferences().Has(IndexKey(i)); ++i) {
    std::string name = Preferences().GetText(IndexKey(i));
    // A name may still be in use at a lower index. If a, b and a were stored, the list holds a and
    // b; index 2 goes, but the date of a stays.
    if (!Find(name)) Preferences().Delete(name);
    Preferences().Delete(IndexKey(i));
  }
}

}  // namespace framework
