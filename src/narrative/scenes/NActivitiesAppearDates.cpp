/*
 * Keeps a date range for each activity in a map, with a copy as JSON text in a persistent
 * variable. Access goes through All(), which reads the map afresh when SaveEpoch() has changed.
 * Changes reach the map at once but the stored text only through UpdateSavedData, so one made
 * without write is lost if the epoch changes first.
 */
#include "narrative/scenes/NActivitiesAppearDates.h"

#include "engine/core/GameRun.h"
#include "engine/core/Json.h"
#include "framework/save/PersistentVariable.h"
#include "narrative/scenes/NActivityDatabase.h"
#include "narrative/scenes/SaveEpoch.h"
#include "toolkit/records/DatesManager.h"

namespace narrative {

using engine::DateTime;

std::string NDateRange::ToString() const {
  return "start: " + engine::FormatDate(startDate, toolkit::kStoredDateForm) +
         ", end: " + engine::FormatDate(endDate, toolkit::kStoredDateForm);
}

// In "start: A, end: B" the start label ends at 7 and the end label begins at 8, which leaves "A"
// and, from 15 on, "B". An end label that overlaps the start label is refused before the length
// end - start could wrap around.
NDateRange NDateRange::FromString(const std::string& text) {
  const std::string kStart = "start: ", kEnd = ", end: ";
  size_t start = text.find(kStart), end = text.rfind(kEnd);
  if (start == std::string::npos || end == std::string::npos || end < start + kStart.size()) {
    return {};
  }
  start += kStart.size();
  auto from = engine::ParseDate(std::string_view(text).substr(start, end - start));
  auto to = engine::ParseDate(std::string_view(text).substr(end + kEnd.size()));
  return from && to ? NDateRange(*from, *to) : NDateRange();
}

namespace {

// The saved form of one entry: the range as NDateRange's text, and recentlySet for AppearDate's
// recentlyChanged.
struct DataParserMember {
  int activityId = 0;
  std::string dateRange;
  bool recentlySet = false;
};
struct DataParser {
  std::vector<DataParserMember> members;
};

ENGINE_TYPE(DataParserMember) {
  ENGINE_FIELDS(activityId, dateRange, recentlySet);
}
ENGINE_TYPE(DataParser) {
  ENGINE_FIELDS(members);
}

struct Remembered {
  framework::PersistentVariable<std::string> stored{"1aa137ee-33c7-4e97-bba1-b6ea1454825f",
                                                    "Activities", "ActivitiesAppearDates", ""};
  std::map<int, AppearDate> dates;
  int epoch = 0;

  void Read() {
    // Set before parsing, so that text which can't be read isn't parsed again on each access.
    epoch = SaveEpoch();
    dates.clear();
    std::optional<DataParser> data;
    try {
      data = engine::json::FromFields<DataParser>(stored.Value());
    } catch (const engine::json::Error&) {
    }
    // Unreadable JSON counts as no dates; the map has already been cleared.
    if (!data) return;
    for (const DataParserMember& member : data->members) {
      dates[member.activityId] = {NDateRange::FromString(member.dateRange), member.recentlySet};
    }
  }
};

Remembered& All() {
  auto& all = engine::State<Remembered>();
  if (all.epoch != SaveEpoch()) all.Read();
  return all;
}

}  // namespace

// A later call may clear and refill this map after a change of epoch, so don't keep iterators or
// entries across calls.
const std::map<int, AppearDate>& NActivitiesAppearDates::AppearDates() {
  return All().dates;
}

bool NActivitiesAppearDates::IsDateSet(int activity) {
  return All().dates.contains(activity);
}

NDateRange NActivitiesAppearDates::GetDate(int activity) {
  const auto& dates = All().dates;
  auto found = dates.find(activity);
  return found == dates.end() ? NDateRange() : found->second.dateRange;
}

void NActivitiesAppearDates::AddDate(int activity, const NDateRange& range, bool write) {
  // The map takes the range even if the database doesn't know the activity; just the priority
  // below needs its data.
  All().dates[activity] = {range, true};
  NActivityData* data = NActivityDatabase::GetActivityById(activity);
  if (data && data->Exclusions().PrioritizeWhenAppearDateChange()) {
    data->Scene()->RuntimeData().InsertPriorityActivities({activity});
  }
  if (write) UpdateSavedData();
}

void NActivitiesAppearDates::RemoveSetDate(int activity, bool write) {
  All().dates.erase(activity);
  if (write) UpdateSavedData();
}

bool NActivitiesAppearDates::GetRecentlyChangedState(int activity) {
  const auto& dates = All().dates;
  auto found = dates.find(activity);
  return found != dates.end() && found->second.recentlyChanged;
}

void NActivitiesAppearDates::SetRecentlyChangedState(int activity, bool state, bool write) {
  auto& dates = All().dates;
  auto found = dates.find(activity);
  // An activity without a date gets no entry from this. An unchanged state returns before the
  // write, even if other changes are still waiting to be stored.
  if (found == dates.end() || found->second.recentlyChanged == state) return;
  found->second.recentlyChanged = state;
  if (write) UpdateSavedData();
}

// Writes the whole map anew, in the order of the ids.
void NActivitiesAppearDates::UpdateSavedData() {
  DataParser data;
  for (const auto& [activity, date] : All().dates) {
    data.members.push_back({activity, date.dateRange.ToString(), date.recentlyChanged});
  }
  All().stored.SetValue(engine::json::ToFields(data));
}

}  // namespace narrative
