/*
 * Turns cheat calls into text and back, runs them, and exports the list of cheats as JSON. A call
 * built from values stores the full type name and the text of each one. `Invoke` finds the method
 * by the two GUIDs, reads the texts back by those type names, and leaves the comparison with the
 * declared parameters to `CheatMethod::Run`.
 */
#include "devtools/cheats/CheatMethodInvoker.h"

#include <nlohmann/json.hpp>

#include "engine/core/Type.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"

namespace devtools {
namespace {

template <class T>
std::optional<CheatValue> Wrap(std::optional<T> value) {
  if (!value) return std::nullopt;
  return CheatValue(*value);
}

// The names must equal the full names in `CheatType::Of`, case included. An unknown type gives
// nullopt, just as an unreadable text does.
std::optional<CheatValue> Read(const std::string& type, const std::string& text) {
  if (type == "System.String") return text;
  if (type == "System.Boolean") return Wrap(engine::ParseBool(text));
  if (type == "System.Single") return Wrap(engine::ParseFloat(text));
  if (type == "System.Int32") return Wrap(engine::ParseInt(text));
  if (type == "System.Double") return Wrap(engine::ParseDouble(text));
  if (type == "System.DateTime") return Wrap(engine::ParseDate(text));
  return std::nullopt;
}

std::string Write(const CheatValue& value) {
  return std::visit(
      [](const auto& v) {
        if constexpr (std::is_same_v<std::decay_t<decltype(v)>, std::string>) {
          return v;
        } else {
          return engine::ToText(v);
        }
      },
      value);
}

}  // namespace

ENGINE_TYPE_AS(CheatMethodInvokeInfo::ParameterInfo, CheatParameterInfo) {
  ENGINE_FIELDS(type, value);
}
ENGINE_TYPE(CheatMethodInvokeInfo) {
  ENGINE_FIELDS(classGUID, methodGUID, parameters);
}

CheatMethodInvokeInfo::ParameterInfo::ParameterInfo(const CheatValue& v)
    : type(CheatType::Of(v).fullName), value(Write(v)) {}

std::optional<CheatValue> CheatMethodInvokeInfo::ParameterInfo::GetValue() const {
  std::optional<CheatValue> read = Read(type, value);
  if (!read) engine::Log::Error("The value cannot be parsed.");
  return read;
}

CheatMethodInvokeInfo::CheatMethodInvokeInfo(std::string classGuid, std::string methodGuid,
                                             const std::vector<CheatValue>& arguments)
    : classGUID(std::move(classGuid)),
      methodGUID(std::move(methodGuid)),
      parameters(arguments.begin(), arguments.end()) {}

void CheatMethodInvoker::Invoke(const CheatMethodInvokeInfo& call) {
  const CheatClass* owner = CheatSystemUtility::GetClassByGuid(call.classGUID);
  const CheatMethod* method =
      owner ? CheatSystemUtility::GetMethodInfoByGuid(*owner, call.methodGUID) : nullptr;
  if (!method) return;
  std::vector<CheatValue> values;
  for (size_t i = 0; i < call.parameters.size(); ++i) {
    std::optional<CheatValue> value = call.parameters[i].GetValue();
    // The example was value-initialised from the parameter's declared type, so an unreadable text
    // for an int parameter becomes 0 and still passes the type check in `Run`.
    if (!value && i < method->Parameters().size()) value = method->Parameters()[i].example;
    // An unreadable argument beyond the declared ones has no example and becomes an empty string.
    // It is still added, so `Run` sees the surplus and throws.
    values.push_back(value.value_or(CheatValue()));
  }
  // Declared defaults are not filled in here: a call with too few arguments, or with a readable
  // value of another type, ends in std::invalid_argument.
  method->Run(values);
}

std::string CheatMethodInvoker::ExportMethods() {
  using Json = nlohmann::ordered_json;
  Json methods = Json::array();
  for (const CheatClass* owner : CheatSystemUtility::GetAllCheatClasses()) {
    for (const CheatMethod& method : owner->Methods()) {
      Json parameters = Json::array();
      for (const CheatMethod::Parameter& parameter : method.Parameters()) {
        // The type comes from the example, which a parameter has even when it was declared without
        // a default.
        const CheatType& type = CheatType::Of(parameter.example);
        parameters.push_back(
            {{"internalType", type.fullName},
             {"type", type.name},
             {"name", parameter.name},
             {"hasDefaultValue", parameter.defaultValue.has_value()},
             {"defaultValue",
              parameter.defaultValue ? Write(*parameter.defaultValue) : std::string()}});
      }
      methods.push_back({{"classGUID", owner->Guid()},
                         {"className", owner->Name()},
                         {"classDescription", owner->Description()},
                         {"methodGUID", method.Guid()},
                         {"methodName", method.Name()},
                         {"methodDescription", method.Description()},
                         {"isInternal", method.IsInternal()},
                         {"parameters", parameters}});
    }
  }
  // Without any cheats this is still an object, with an empty array under "methods".
  return Json{{"methods", methods}}.dump(2);
}

}  // namespace devtools
