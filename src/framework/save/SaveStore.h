#pragma once

#include <atomic>
#include <mutex>
#include <string>
#include <string_view>
#include <unordered_map>
#include <vector>

#include "engine/platform/WorkerTimer.h"
#include "framework/save/Guid.h"

namespace engine {
class Preferences;
}

namespace framework {

// The texts that the player's variables hold, in the order of their first change. They are kept
// together as one JSON array under one key of the preferences, written on the timer's thread a
// while after the last change of a burst. All but `Write` is for the main thread.
class SaveStore {
 public:
  static constexpr const char* kKey = "CollectionN";
  static constexpr double kDelaySeconds = 3;

  SaveStore();
  // Changes that are not written yet are given up.
  ~SaveStore();

  // None when nothing is stored. Good until the next change.
  const std::string* Find(const Guid& id) const;
  void Set(const Guid& id, std::string text);

  // Reads what is stored. Of a damaged text it saves what can be read and keeps the text itself
  // under a key of its own.
  void Load();
  // Takes over the text of a backup, here and in the preferences; false when it is none.
  bool Replace(std::string_view text);
  // Callable from any thread. Of two writes the later one stays, however they overtake each other.
  void Write();

  bool IsDirty() const { return _dirty; }
  // Forgets that there are unwritten changes; a write that has begun lands before this or never.
  void Cancel();

 private:
  struct Record {
    Guid id;
    std::string value;
    bool hasValue = true;
    std::string unknown;  // the JSON of an element that is no record, carried along
  };

  bool LoadStored();
  static bool Parse(std::string_view text, std::vector<Record>& records);
  static std::vector<Record> Salvage(std::string_view text);
  void KeepAside(const std::string& text);
  void Take(std::vector<Record> records);
  std::string Text() const;

  engine::Preferences& _preferences;

  std::mutex _storing;  // held while a text is stored; taken before `_mutex`
  uint64_t _stored = 0;

  std::mutex _mutex;  // guards what the main thread changes while the timer's thread reads it
  std::vector<Record> _records;
  uint64_t _snapshots = 0;
  std::atomic<bool> _dirty = false;

  std::unordered_map<Guid, size_t> _index;  // main thread only
  engine::WorkerTimer _timer;
};

}  // namespace framework
