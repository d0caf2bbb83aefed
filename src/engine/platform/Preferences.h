#pragma once

#include <memory>
#include <string>
#include <string_view>

namespace engine {

// Small values by key, kept in `preferences.sqlite` of the given folder. Reads and writes work on
// memory; changes are committed together in the background within a second, or at once by `Flush`.
// Callable from any thread. What was flushed survives a kill at any moment.
class Preferences {
 public:
  explicit Preferences(const std::string& folder);
  // Commits what is pending.
  ~Preferences();
  Preferences(const Preferences&) = delete;
  Preferences& operator=(const Preferences&) = delete;

  // A key that is missing or holds another type reads as the default.
  int GetInt(std::string_view key, int defaultValue = 0) const;
  float GetFloat(std::string_view key, float defaultValue = 0) const;
  std::string GetText(std::string_view key, std::string_view defaultValue = "") const;

  void SetInt(std::string_view key, int value);
  void SetFloat(std::string_view key, float value);
  void SetText(std::string_view key, std::string_view value);

  bool Has(std::string_view key) const;
  void Delete(std::string_view key);
  void DeleteAll();

  // Returns when everything is on the disk; false when that failed (it is tried again later).
  bool Flush();

 private:
  struct Impl;
  std::unique_ptr<Impl> _impl;
};

}  // namespace engine
