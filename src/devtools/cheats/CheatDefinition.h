#pragma once

#include <functional>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "engine/platform/DateTime.h"

// Cheats are functions that testers run by name, and that the cheats' server runs by GUID. They are
// declared in classes:
//
//   static void GiveGems(double amount);
//   static const CheatClass s_currency("CheatsCurrency", "2124cd7c-...", "Money", {
//       {"GiveGems", "ab633b87-...", "Gives gems", &GiveGems, {"amount"}},
//   });
//
// GUIDs are compared without regard to case.
namespace devtools {

using CheatValue = std::variant<std::string, bool, float, int32_t, double, engine::DateTime>;

// How values of that type are named and written in calls that travel as text.
struct CheatType {
  std::string name;      // "Int32"
  std::string fullName;  // "System.Int32"

  static const CheatType& Of(const CheatValue& value);
};

class CheatMethod {
 public:
  struct Parameter {
    std::string name;
    CheatValue example;  // of the parameter's type
    std::optional<CheatValue> defaultValue;
  };
  // How a parameter is declared: "amount", or {"amount", 10} with what it usually is.
  struct Named {
    Named(const char* name) : name(name) {}
    template <class T>
    Named(const char* name, T value) : name(name), defaultValue(CheatValue(value)) {}
    std::string name;
    std::optional<CheatValue> defaultValue;
  };

  template <class... P>
  CheatMethod(std::string name, std::string guid, std::string description, void (*run)(P...),
              std::vector<Named> parameters = {}, bool isInternal = false)
      : _name(std::move(name)),
        _guid(std::move(guid)),
        _description(std::move(description)),
        _isInternal(isInternal) {
    size_t i = 0;
    (Declare(parameters.at(i++), CheatValue(std::decay_t<P>())), ...);
    _run = [run](std::span<const CheatValue> values) {
      [&]<size_t... I>(std::index_sequence<I...>) {
        run(std::get<std::decay_t<P>>(values[I])...);
      }(std::index_sequence_for<P...>());
    };
  }

  const std::string& Name() const { return _name; }
  const std::string& Guid() const { return _guid; }
  const std::string& Description() const { return _description; }
  // Of the framework, not of the game.
  bool IsInternal() const { return _isInternal; }
  const std::vector<Parameter>& Parameters() const { return _parameters; }
  // Throws std::invalid_argument unless the values fit the parameters.
  void Run(std::span<const CheatValue> values) const;

 private:
  void Declare(Named& parameter, CheatValue example) {
    _parameters.push_back(
        {std::move(parameter.name), std::move(example), std::move(parameter.defaultValue)});
  }

  std::string _name, _guid, _description;
  bool _isInternal;
  std::vector<Parameter> _parameters;
  std::function<void(std::span<const CheatValue>)> _run;
};

class CheatClass {
 public:
  CheatClass(std::string name, std::string guid, std::string description,
             std::vector<CheatMethod> methods);
  CheatClass(const CheatClass&) = delete;

  const std::string& Name() const { return _name; }
  const std::string& Guid() const { return _guid; }
  const std::string& Description() const { return _description; }
  const std::vector<CheatMethod>& Methods() const { return _methods; }

 private:
  std::string _name, _guid, _description;
  std::vector<CheatMethod> _methods;
};

struct CheatSystemUtility {
  // By name.
  static std::vector<const CheatClass*> GetAllCheatClasses();
  static const CheatClass* GetClassByGuid(std::string_view guid);
  static const CheatMethod* GetMethodInfoByGuid(const CheatClass& owner, std::string_view guid);
};

}  // namespace devtools
