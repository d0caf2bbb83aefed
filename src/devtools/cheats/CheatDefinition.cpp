/*
 * Collects the declared cheat classes, finds classes and methods by GUID, and checks arguments
 * before a cheat runs. A `CheatClass` enters its own address in one shared list when it is
 * constructed, and the lookups go through a copy of that list sorted by name.
 */
#include "devtools/cheats/CheatDefinition.h"

#include <algorithm>
#include <stdexcept>

namespace devtools {
namespace {

// Built at the first call, so static `CheatClass` objects can register whichever source file is
// initialised first.
std::vector<const CheatClass*>& All() {
  static std::vector<const CheatClass*> all;
  return all;
}

bool IsSame(std::string_view a, std::string_view b) {
  return std::ranges::equal(
      a, b, {}, [](unsigned char c) { return std::tolower(c); },
      [](unsigned char c) { return std::tolower(c); });
}

}  // namespace

const CheatType& CheatType::Of(const CheatValue& value) {
  // In the order of the variant.
  static const CheatType kTypes[] = {{"String", "System.String"}, {"Boolean", "System.Boolean"},
                                     {"Single", "System.Single"}, {"Int32", "System.Int32"},
                                     {"Double", "System.Double"}, {"DateTime", "System.DateTime"}};
  // An int32_t is alternative 3 and so takes the fourth row, Int32. Reordering `CheatValue` means
  // reordering the table.
  return kTypes[value.index()];
}

void CheatMethod::Run(std::span<const CheatValue> values) const {
  // Count and held type must both match, with no conversion: a float for a double parameter is
  // refused. `_run` needs this, since it indexes the values unchecked.
  bool fits = std::ranges::equal(values, _parameters, [](const CheatValue& v, const Parameter& p) {
    return v.index() == p.example.index();
  });
  if (!fits) throw std::invalid_argument("The cheat " + _name + " takes other parameters");
  _run(values);
}

CheatClass::CheatClass(std::string name, std::string guid, std::string description,
                       std::vector<CheatMethod> methods)
    : _name(std::move(name)),
      _guid(std::move(guid)),
      _description(std::move(description)),
      _methods(std::move(methods)) {
  // Nothing takes the address out again, so the object must outlive the lookups.
  All().push_back(this);
}

std::vector<const CheatClass*> CheatSystemUtility::GetAllCheatClasses() {
  std::vector<const CheatClass*> all = All();
  std::ranges::sort(all, {}, &CheatClass::Name);
  return all;
}

const CheatClass* CheatSystemUtility::GetClassByGuid(std::string_view guid) {
  for (const CheatClass* found : GetAllCheatClasses()) {
    if (IsSame(found->Guid(), guid)) return found;
  }
  return nullptr;
}

const CheatMethod* CheatSystemUtility::GetMethodInfoByGuid(const CheatClass& owner,
                                                           std::string_view guid) {
  for (const CheatMethod& method : owner.Methods()) {
    if (IsSame(method.Guid(), guid)) return &method;
  }
  return nullptr;
}

}  // namespace devtools
