/*
 * Keeps the registry that lets other code find types and enumerations by name or by type_info.
 * Descriptions link themselves into a list as they are constructed and run only at the next
 * lookup, through Describe. Running one may pull its base's forward through Inherit, which copies
 * the base's fields and methods in. After that, names are indexed again when next asked for.
 * ConvertArgument and EnumName turn authored arguments into typed values and enumeration values
 * into names.
 */
#include "engine/core/Type.h"

#include <cxxabi.h>

#include <algorithm>
#include <cstdio>
#include <cstdlib>
#include <cstring>
#include <deque>
#include <typeindex>
#include <unordered_map>

#include "engine/core/Object.h"
#include "engine/core/TypeKinship.h"

namespace engine {

namespace {

struct Registry {
  // Deques, since growing at the back leaves the addresses that the maps and callers hold valid.
  std::deque<TypeInfo> types;
  std::deque<EnumInfo> enums;
  std::unordered_map<std::type_index, TypeInfo*> byId;
  std::unordered_map<std::type_index, EnumInfo*> enumsById;
  std::unordered_map<std::string, TypeInfo*> byName;
  types::detail::Description* due = nullptr;
  std::unordered_map<TypeInfo*, void (*)()> pending;
  std::unordered_map<const TypeInfo*, const TypeInfo*> bases;
  bool namesStale = true;
};

Registry& TheRegistry() {
  // Made at first use and never deleted, so it serves constructors and destructors of other static
  // objects in whatever order they run.
  static auto* registry = new Registry;
  return *registry;
}

std::string Demangle(const std::type_info& id) {
  int status = 0;
  char* text = abi::__cxa_demangle(id.name(), nullptr, nullptr, &status);
  std::string name = status == 0 ? text : id.name();
  std::free(text);
  return name;
}

std::string WithoutNamespace(const std::string& name) {
  size_t arguments = name.find('<');
  // The search ends at the template arguments: "engine::Ref<engine::Object>" becomes
  // "Ref<engine::Object>", not "Object>".
  size_t colons = name.rfind("::", arguments);
  return colons == std::string::npos ? name : name.substr(colons + 2);
}

}  // namespace

const FieldInfo* TypeInfo::Field(std::string_view fieldName) const {
  // The most derived one wins.
  for (auto it = fields.rbegin(); it != fields.rend(); ++it) {
    if (it->name == fieldName) return &*it;
  }
  return nullptr;
}

const MethodInfo* TypeInfo::Method(std::string_view methodName) const {
  // Inherit puts the base's methods in front, so going backwards meets the type's own first.
  for (auto it = methods.rbegin(); it != methods.rend(); ++it) {
    if (it->name == methodName) return &*it;
  }
  return nullptr;
}

namespace types {

bool IsKindOf(const TypeInfo& type, const TypeInfo& base) {
  const auto& bases = TheRegistry().bases;
  // Follows the one base recorded for each type; a type is a kind of itself. Bases are known only
  // once described, and this does not call Describe.
  for (const TypeInfo* kind = &type; kind != &base;) {
    auto found = bases.find(kind);
    if (found == bases.end()) return false;
    kind = found->second;
  }
  return true;
}

namespace detail {

Description::Description(TypeInfo& (*type)(), void (*run)())
    : type(type), run(run), next(TheRegistry().due) {
  TheRegistry().due = this;
}

TypeInfo& Add(const std::type_info& id, uint32_t size) {
  Registry& r = TheRegistry();
  TypeInfo& info = r.types.emplace_back();
  info.id = &id;
  // The place in the deque, counted from 0; CastComponent indexes its table by it.
  info.index = static_cast<int>(r.types.size()) - 1;
  info.size = size;
  info.fullName = Demangle(id);
  info.name = WithoutNamespace(info.fullName);
  r.byId[id] = &info;
  r.namesStale = true;
  return info;
}

EnumInfo& AddEnum(const std::type_info& id) {
  Registry& r = TheRegistry();
  EnumInfo& info = r.enums.emplace_back();
  info.name = WithoutNamespace(Demangle(id));
  r.enumsById[id] = &info;
  return info;
}

}  // namespace detail

void Describe() {
  Registry& r = TheRegistry();
  if (!r.due) return;
  while (r.due) {
    detail::Description* first = r.due;
    r.due = first->next;
    if (first->type) {
      // Only noted here, so that all due types are pending before the first of them runs and
      // Inherit can find a base's description.
      r.pending[&first->type()] = first->run;
    } else {
      first->run();
    }
  }
  while (!r.pending.empty()) {
    auto run = r.pending.begin()->second;
    // Erased before it runs, since the run may take further entries out through Inherit; begin()
    // is asked anew each round.
    r.pending.erase(r.pending.begin());
    run();
  }
  r.namesStale = true;
}

const TypeInfo* Find(std::string_view name) {
  Describe();
  Registry& r = TheRegistry();
  if (r.namesStale) {
    r.namesStale = false;
    for (TypeInfo& info : r.types) {
      r.byName[info.fullName] = &info;
      // Pairs compare the component flag first, then the number of fields: a component with 2
      // fields beats a record with 9. On a tie the one already known stays.
      TypeInfo*& known = r.byName[info.name];
      // Authored trees name components most: those win over a record of the same name.
      if (!known || std::pair(known->isComponent, known->fields.size()) <
                        std::pair(info.isComponent, info.fields.size())) {
        known = &info;
      }
    }
  }
  auto it = r.byName.find(std::string(name));
  return it == r.byName.end() ? nullptr : it->second;
}

const TypeInfo* Find(const std::type_info& id) {
  Describe();
  auto it = TheRegistry().byId.find(id);
  return it == TheRegistry().byId.end() ? nullptr : it->second;
}

const EnumInfo* FindEnum(const std::type_info& id) {
  Describe();
  auto it = TheRegistry().enumsById.find(id);
  return it == TheRegistry().enumsById.end() ? nullptr : it->second;
}

std::vector<const TypeInfo*> All() {
  Describe();
  std::vector<const TypeInfo*> all;
  for (const TypeInfo& info : TheRegistry().types) all.push_back(&info);
  std::sort(all.begin(), all.end(),
            [](const TypeInfo* a, const TypeInfo* b) { return a->fullName < b->fullName; });
  return all;
}

}  // namespace types

std::string EnumName(const std::type_info& type, int64_t value) {
  if (const EnumInfo* info = types::FindEnum(type)) {
    for (const auto& [name, member] : info->members) {
      if (member == value) return name;
    }
  }
  // A value without a member is given as its number.
  return std::to_string(value);
}

bool ConvertArgument(const Argument& argument, const ValueType& type, void* value) {
  // Copies type.size bytes, so a number too big for the type keeps its low ones: 300 in one byte
  // becomes 44.
  auto setInteger = [&](int64_t number) {
    // Little-endian: the low bytes are the value.
    std::memcpy(value, &number, type.size);
    return true;
  };
  switch (type.kind) {
    case ValueKind::Bool:
      if (const bool* b = std::get_if<bool>(&argument)) {
        *static_cast<bool*>(value) = *b;
        return true;
      }
      return false;
    case ValueKind::Integer:
      if (const int64_t* i = std::get_if<int64_t>(&argument)) return setInteger(*i);
      return false;
    case ValueKind::Enum:
      if (const int64_t* i = std::get_if<int64_t>(&argument)) return setInteger(*i);
      if (const std::string* text = std::get_if<std::string>(&argument)) {
        const EnumInfo* info = type.enumeration();
        if (!info) return false;
        for (const auto& [name, member] : info->members) {
          if (name == *text) return setInteger(member);
        }
      }
      return false;
    case ValueKind::Float: {
      double number;
      if (const double* d = std::get_if<double>(&argument)) {
        number = *d;
      } else if (const int64_t* i = std::get_if<int64_t>(&argument)) {
        // An authored 3 arrives as an integer, so a float takes that too.
        number = static_cast<double>(*i);
      } else {
        return false;
      }
      if (type.size == sizeof(float)) {
        *static_cast<float*>(value) = static_cast<float>(number);
      } else {
        *static_cast<double*>(value) = number;
      }
      return true;
    }
    case ValueKind::Text:
      if (const std::string* text = std::get_if<std::string>(&argument)) {
        *static_cast<std::string*>(value) = *text;
        return true;
      }
      return false;
    case ValueKind::Reference:
      if (const Ref<Object>* object = std::get_if<Ref<Object>>(&argument)) {
        return type.setReference(value, object->Get());
      }
      // No argument at all counts as success and leaves the reference as it is.
      return std::holds_alternative<std::monostate>(argument);
    default:
      return false;
  }
}

namespace detail {

void Inherit(TypeInfo& info, TypeInfo& base, bool isFirstBase) {
  if (!isFirstBase) {
    std::fprintf(stderr, "%s must name %s as its first base\n", info.fullName.c_str(),
                 base.fullName.c_str());
    std::abort();
  }
  Registry& r = TheRegistry();
  // The base's own run must be finished before its lists are copied below, or its fields would be
  // missing here.
  if (auto it = r.pending.find(&base); it != r.pending.end()) {
    auto run = it->second;
    r.pending.erase(it);
    run();
  }
  r.bases[&info] = &base;
  info.fields.insert(info.fields.begin(), base.fields.begin(), base.fields.end());
  info.methods.insert(info.methods.begin(), base.methods.begin(), base.methods.end());
  if (!info.loaded) info.loaded = base.loaded;
}

}  // namespace detail
}  // namespace engine
