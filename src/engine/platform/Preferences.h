#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <string>
#include <string_view>
#include <variant>

namespace engine {

// Small values by key, kept in `preferences.sqlite` of the given folder. Reads and writes work on
// memory; changes are committed together in the background within a second, or at once by `Flush`.
// Callable from any thread. What was flushed survives a kill at any moment.
//
// A damaged file is replaced by what can be read of it and of its copy, which is renewed each
// minute. While the disk refuses changes, they are tried again until it takes them.
class Preferences {
 public:
  // Throws std::runtime_error when there are values but they can't be read.
  explicit Preferences(const std::string& folder);
  // Commits what is pending.
  ~Preferences();
  Preferences(const Preferences&) = delete;
  Preferences& operator=(const Preferences&) = delete;

  // A key that is missing or holds another type reads as the default.
  int GetInt(std::string_view key, int defaultValue = 0) const;
  float GetFloat(std::string_view key, float defaultValue = 0) const;
  std::string GetText(std::string_view key, std::string_view defaultValue = "") const;

  // What the file's copy holds: up to a minute old, or from before this start.
  std::string CopiedText(std::string_view key) const;

  void SetInt(std::string_view key, int value);
  void SetFloat(std::string_view key, float value);
  void SetText(std::string_view key, std::string_view value);

  // Values of any kind, to carry them elsewhere.
  using Value = std::variant<int64_t, double, std::string>;
  using Values = std::map<std::string, Value, std::less<>>;
  Values All() const;
  void Set(std::string_view key, Value value);

  bool Has(std::string_view key) const;
  void Delete(std::string_view key);
  void DeleteAll();

  // All changes since the last call reach the disk together or not at all. Once it was called,
  // those of a step that has not ended wait for its end, or for a flush.
  void EndStep();
  // This step's changes are committed as soon as it ends.
  void Hurry();
  // Returns when everything is on the disk; false when that failed (it is tried again later).
  bool Flush();
  // The last commit failed.
  bool IsFailing() const;

 private:
  struct Impl;
  std::unique_ptr<Impl> _impl;
};

}  // namespace engine
