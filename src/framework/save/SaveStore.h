#pragma once

#include <functional>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "framework/save/Guid.h"

namespace engine {
class Preferences;
}

namespace framework {

// The texts that the player's variables hold, in the order of their first change. They are kept
// together as one JSON array under one key of the preferences. It is written between two frames,
// so that it holds whole frames only.
class SaveStore {
 public:
  static constexpr const char* kKey = "CollectionN";
  static constexpr double kDelaySeconds = 3;   // after the last change of a burst
  static constexpr double kMostSeconds = 4.5;  // after its first

  SaveStore();

  // None when nothing is stored. Good until the next change.
  const std::string* Find(const Guid& id) const;
  void Set(const Guid& id, std::string text);

  // Reads what is stored. Of a damaged text it saves what can be read, takes the rest from the
  // preferences' copy and keeps the text itself under a key of its own.
  void Load();
  // Takes over the text of a backup, here and in the preferences; false when it is none.
  bool Replace(std::string_view text);
  // With the preferences that belong to the progress.
  std::string WholeText() const;
  // Whether the text is a save with a record that `isKnown` knows.
  static bool HoldsAny(std::string_view text, const std::function<bool(const Guid&)>& isKnown);
  void Write();
  // Writes as soon as this frame has ended.
  void Hurry() { _isUrgent = true; }

  bool IsDirty() const { return _isDirty; }
  // Forgets that there are unwritten changes.
  void Cancel() { _isDirty = false; }

 private:
  struct Record {
    Guid id;
    std::string value;
    bool hasValue = true;
    std::string unknown;  // the JSON of an element that is no record, carried along
  };

  static bool Parse(std::string_view text, std::vector<Record>& records);
  static std::vector<Record> Salvage(std::string_view text);
  static void AddMissing(std::vector<Record>& records, std::string_view earlier);
  void KeepAside(const std::string& text);
  void Take(std::vector<Record> records);
  static std::string Text(const std::vector<Record>& records);
  void WriteWhenDue();

  engine::Preferences& _preferences;
  std::vector<Record> _records;
  std::unordered_map<Guid, size_t> _index;
  bool _isDirty = false;
  double _firstChange = 0;  // of those not written yet
  double _due = 0;
  bool _isUrgent = false;
};

}  // namespace framework
