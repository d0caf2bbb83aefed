#pragma once

#include <string>
#include <string_view>

#include "engine/core/Json.h"
#include "engine/core/JsonObject.h"

// Shared by the JSON forms and the authored-data loader; include it in .cpp files only.
namespace engine {

using Json = nlohmann::basic_json<JsonObject>;

// Fills described values from parsed JSON.
class ValueReader {
 public:
  enum class Mode { Fields, General, Authored };
  explicit ValueReader(Mode mode) : _mode(mode) {}
  virtual ~ValueReader() = default;

  void Read(const Json& json, const ValueType& type, void* value);
  void ReadRecord(const Json& json, const TypeInfo& type, void* record);

  // A text in place of an owned record that names no type may be short for the record's JSON. The
  // form gives that, or nothing for a text that isn't its own.
  using ShortForm = std::string (*)(std::string_view text);
  static void AddShortForm(ShortForm form);

 protected:
  virtual void ReadReference(const Json& json, const ValueType& type, void* ref);
  virtual void ReadBoundEvent(const Json& json, void* event);
  // Throws `json::Error` with the place.
  [[noreturn]] void Fail(const std::string& what) const;

  Mode _mode;
  std::vector<std::string> _place;

 private:
  void ReadNumbers(const Json& json, const TypeInfo& type, void* record);
};

}  // namespace engine
