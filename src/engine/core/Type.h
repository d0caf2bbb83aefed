#pragma once

#include <array>
#include <bit>
#include <concepts>
#include <cstddef>
#include <cstdint>
#include <memory>
#include <optional>
#include <span>
#include <string>
#include <string_view>
#include <tuple>
#include <type_traits>
#include <typeinfo>
#include <variant>
#include <vector>

#include "engine/core/Ref.h"

// What the engine knows of the game's types at run time. A type is described once, in its .cpp:
//
//   ENGINE_TYPE(CoinCounter) {
//     type.Base<Component>();
//     ENGINE_FIELDS(_label, _icon);
//     type.Field("price", &CoinCounter::_amount);  // authored under another name
//     ENGINE_METHODS(OnTap);
//   }
//
// Authored data, the JSON writers, copying and bound events all read that one table.
namespace engine {

class Object;
class SceneObject;
class Component;
class Asset;
struct TypeInfo;
struct ValueType;

// The argument of a call bound in authored data.
using Argument = std::variant<std::monostate, bool, int64_t, double, std::string, Ref<Object>>;

struct EnumInfo {
  std::string name;
  std::vector<std::pair<std::string, int64_t>> members;
};

enum class ValueKind {
  Bool,
  Integer,
  Float,
  Text,
  Enum,
  Record,
  List,
  Optional,
  Reference,
  Owned,
  BoundEvent,
};

// Type-erased operations of one C++ type that fields have.
struct ValueType {
  ValueKind kind;
  uint32_t size;
  bool isSigned = true;

  const EnumInfo* (*enumeration)() = nullptr;  // Enum; may give none
  TypeInfo& (*record)() = nullptr;             // Record; Reference and Owned: the static type
  const ValueType* (*element)() = nullptr;     // List, Optional

  void (*construct)(void* memory) = nullptr;
  void (*destruct)(void* value) = nullptr;

  size_t (*count)(const void* list) = nullptr;  // List; Optional gives 0 or 1
  void (*resize)(void* list, size_t count) = nullptr;
  void* (*at)(void* list, size_t index) = nullptr;

  Tracked* (*getReference)(const void* ref) = nullptr;
  // False when the object is not of the reference's type.
  bool (*setReference)(void* ref, Tracked* object) = nullptr;
  enum class Target { Scene, Asset, Either } target = Target::Either;

  void* (*getOwned)(const void* owner) = nullptr;  // Owned
  const std::type_info* (*ownedType)(const void* owner) = nullptr;
  bool (*setOwned)(void* owner, const TypeInfo* type) = nullptr;  // none resets
};

template <class T>
const ValueType* ValueTypeOf();

enum class FieldRole : uint8_t {
  Authored,  // in authored data, in copies and in both JSON forms
  Runtime,   // in the general JSON form only
  Property,  // written by the general JSON form only
};

struct FieldInfo {
  std::string name;
  const ValueType* type;
  uint32_t offset;
  FieldRole role;
  // Property: fills `out`, a constructed value of `type`.
  void (*get)(const void* object, void* out) = nullptr;
  void (*set)(void* object, const void* value) = nullptr;
};

struct MethodInfo {
  std::string name;
  const ValueType* parameter;  // none without a parameter
  // False when the argument does not fit the parameter.
  bool (*call)(const MethodInfo& method, void* object, const Argument& argument);
  std::array<char, 2 * sizeof(void*)> pointer;
};

enum ComponentHook : uint8_t { kFrameHook, kLateFrameHook, kFixedStepHook, kHookCount };

struct TypeInfo {
  std::string name;  // without namespace
  std::string fullName;
  const std::type_info* id = nullptr;
  int index = 0;  // dense
  uint32_t size = 0;

  void* (*create)() = nullptr;  // none for abstract types
  void (*destroy)(void*) = nullptr;
  Tracked* (*toTracked)(void*) = nullptr;  // none for plain records
  bool isComponent = false;
  bool isAsset = false;
  void (*hooks[kHookCount])(Component*) = {};  // only those that the type overrides

  std::vector<FieldInfo> fields;  // the bases' first
  std::vector<MethodInfo> methods;
  // Lets a record be written as one text or one array of numbers in authored data.
  bool (*fromText)(void* record, std::string_view text) = nullptr;
  // The general JSON form writes such a record as text.
  std::string (*toText)(const void* record) = nullptr;
  bool fromNumbers = false;
  bool fromList = false;
  // Assets that aren't JSON data: makes the one of a path, or none.
  Asset* (*load)(const std::string& path) = nullptr;
  // Called after authored data or JSON filled a value.
  void (*loaded)(void* record) = nullptr;

  const FieldInfo* Field(std::string_view fieldName) const;
  const MethodInfo* Method(std::string_view methodName) const;
};

namespace types {

// Types are found by their name without namespace, by full name where two share one.
const TypeInfo* Find(std::string_view name);
const TypeInfo* Find(const std::type_info& id);
const EnumInfo* FindEnum(const std::type_info& id);
std::vector<const TypeInfo*> All();

// Runs the descriptions that are still due; everything above does so by itself.
void Describe();

namespace detail {

struct Description {
  TypeInfo& (*type)();  // none for an enumeration
  void (*run)();
  Description* next;
  Description(TypeInfo& (*type)(), void (*run)());
};

TypeInfo& Add(const std::type_info& id, uint32_t size);
EnumInfo& AddEnum(const std::type_info& id);

}  // namespace detail
}  // namespace types

namespace detail {

// A hook counts as overridden when the member found first is not the base's own.
template <class T, class M>
constexpr bool IsBaseHook(M T::*) {
  return std::is_same_v<T, Component>;
}

template <class T>
TypeInfo& MakeType() {
  TypeInfo& info = types::detail::Add(typeid(T), sizeof(T));
  if constexpr (std::is_default_constructible_v<T> && !std::is_abstract_v<T>) {
    info.create = []() -> void* { return new T(); };
  }
  if constexpr (std::is_destructible_v<T>) {
    info.destroy = [](void* p) { delete static_cast<T*>(p); };
  }
  if constexpr (std::derived_from<T, Tracked>) {
    info.toTracked = [](void* p) -> Tracked* { return static_cast<T*>(p); };
    info.isComponent = std::derived_from<T, Component>;
    info.isAsset = std::derived_from<T, Asset>;
  }
  if constexpr (std::derived_from<T, Component>) {
    if (!IsBaseHook(&T::OnFrame)) {
      info.hooks[kFrameHook] = [](Component* c) { static_cast<T*>(c)->T::OnFrame(); };
    }
    if (!IsBaseHook(&T::OnLateFrame)) {
      info.hooks[kLateFrameHook] = [](Component* c) { static_cast<T*>(c)->T::OnLateFrame(); };
    }
    if (!IsBaseHook(&T::OnFixedStep)) {
      info.hooks[kFixedStepHook] = [](Component* c) { static_cast<T*>(c)->T::OnFixedStep(); };
    }
  }
  return info;
}

}  // namespace detail

// The bare entry; its fields may still be undescribed. Enough to tell types apart.
template <class T>
TypeInfo& RawTypeOf() {
  static TypeInfo& info = detail::MakeType<T>();
  return info;
}

template <class T>
const TypeInfo& TypeOf() {
  types::Describe();
  return RawTypeOf<T>();
}

bool ConvertArgument(const Argument& argument, const ValueType& type, void* value);

namespace detail {
void Inherit(TypeInfo& info, TypeInfo& base, bool isFirstBase);
}

template <class T>
class TypeBuilder {
 public:
  using Described = T;

  explicit TypeBuilder(TypeInfo& info) : _info(info) {}

  // Takes over the fields and methods of the class's first base. Call it first.
  template <class B>
  void Base() {
    static_assert(std::derived_from<T, B>);
    constexpr uintptr_t kAnywhere = 1 << 16;
    B* base = reinterpret_cast<T*>(kAnywhere);
    detail::Inherit(_info, RawTypeOf<B>(), reinterpret_cast<uintptr_t>(base) == kAnywhere);
  }

  template <class U, class B>
  void Field(const char* name, U B::* member, FieldRole role = FieldRole::Authored) {
    U T::* own = member;
    _info.fields.push_back(
        {name, ValueTypeOf<U>(), static_cast<uint32_t>(std::bit_cast<std::ptrdiff_t>(own)), role});
  }
  template <class U, class B>
  void Runtime(const char* name, U B::* member) {
    Field(name, member, FieldRole::Runtime);
  }

  // A read-only property, e.g. Property<&Item::Amount>("Amount").
  template <auto Getter>
  void Property(const char* name) {
    using U = std::decay_t<decltype((std::declval<const T&>().*Getter)())>;
    FieldInfo f{name, ValueTypeOf<U>(), 0, FieldRole::Property};
    f.get = [](const void* o, void* out) {
      *static_cast<U*>(out) = (static_cast<const T*>(o)->*Getter)();
    };
    _info.fields.push_back(std::move(f));
  }
  template <auto Getter, auto Setter>
  void Property(const char* name) {
    using U = std::decay_t<decltype((std::declval<const T&>().*Getter)())>;
    Property<Getter>(name);
    _info.fields.back().set = [](void* o, const void* value) {
      (static_cast<T*>(o)->*Setter)(*static_cast<const U*>(value));
    };
  }

  // Makes a method callable from authored data, with no parameter or one.
  template <class R, class B>
  void Method(const char* name, R (B::*method)()) {
    R (T::*own)() = method;
    AddMethod(name, nullptr, own, [](const MethodInfo& m, void* object, const Argument&) {
      R (T::*f)();
      __builtin_memcpy(&f, m.pointer.data(), sizeof(f));
      (static_cast<T*>(object)->*f)();
      return true;
    });
  }
  template <class R, class B, class P>
  void Method(const char* name, R (B::*method)(P)) {
    using V =
        std::conditional_t<std::is_pointer_v<P>, Ref<std::remove_pointer_t<P>>, std::decay_t<P>>;
    R (T::*own)(P) = method;
    AddMethod(name, ValueTypeOf<V>(), own,
              [](const MethodInfo& m, void* object, const Argument& argument) {
                V value{};
                if (!ConvertArgument(argument, *m.parameter, &value)) return false;
                R (T::*f)(P);
                __builtin_memcpy(&f, m.pointer.data(), sizeof(f));
                (static_cast<T*>(object)->*f)(value);
                return true;
              });
  }

  void FromText(bool (*parse)(void* record, std::string_view text)) { _info.fromText = parse; }
  void ToText(std::string (*write)(const void* record)) { _info.toText = write; }
  // The record may be written as an array holding its fields in order.
  void FromNumbers() { _info.fromNumbers = true; }
  // The record may be written as the list that is its first field.
  void FromList() { _info.fromList = true; }
  template <void (T::*Hook)()>
  void Loaded() {
    _info.loaded = [](void* o) { (static_cast<T*>(o)->*Hook)(); };
  }
  void Load(Asset* (*load)(const std::string& path)) { _info.load = load; }
  // A name in authored data other than the class's own.
  void Name(const char* name) { _info.name = name; }

 private:
  template <class F>
  void AddMethod(const char* name, const ValueType* parameter, F method,
                 bool (*call)(const MethodInfo&, void*, const Argument&)) {
    MethodInfo m{name, parameter, call, {}};
    static_assert(sizeof(method) <= sizeof(m.pointer));
    __builtin_memcpy(m.pointer.data(), &method, sizeof(method));
    _info.methods.push_back(std::move(m));
  }

  TypeInfo& _info;
};

template <class T>
struct EnumNames {
  static const EnumInfo* Get() { return types::FindEnum(typeid(T)); }
};

// The member's name as declared; the number's text for a value without one.
std::string EnumName(const std::type_info& type, int64_t value);
template <class E>
  requires std::is_enum_v<E>
std::string EnumName(E value) {
  return EnumName(typeid(E), static_cast<int64_t>(value));
}
template <class E>
  requires std::is_enum_v<E>
std::optional<E> EnumValue(std::string_view name) {
  if (const EnumInfo* info = types::FindEnum(typeid(E))) {
    for (const auto& [member, value] : info->members) {
      if (member == name) return static_cast<E>(value);
    }
  }
  return std::nullopt;
}

// A record of any class derived from `T`, kept with its exact class.
template <class T>
using Owned = std::unique_ptr<T>;

class BoundEventBase;

namespace detail {

template <class T>
struct IsList : std::false_type {};
template <class T>
struct IsList<std::vector<T>> : std::true_type {};
template <class T>
struct IsOptional : std::false_type {};
template <class T>
struct IsOptional<std::optional<T>> : std::true_type {};
template <class T>
struct IsRef : std::false_type {};
template <class T>
struct IsRef<Ref<T>> : std::true_type {
  using Target = T;
};
template <class T>
struct IsOwned : std::false_type {};
template <class T>
struct IsOwned<std::unique_ptr<T>> : std::true_type {};

template <class T>
ValueType MakeValueType() {
  ValueType v{};
  v.size = sizeof(T);
  v.construct = [](void* p) { new (p) T(); };
  v.destruct = [](void* p) { static_cast<T*>(p)->~T(); };
  if constexpr (std::is_same_v<T, bool>) {
    v.kind = ValueKind::Bool;
  } else if constexpr (std::is_integral_v<T>) {
    v.kind = ValueKind::Integer;
    v.isSigned = std::is_signed_v<T>;
  } else if constexpr (std::is_floating_point_v<T>) {
    v.kind = ValueKind::Float;
  } else if constexpr (std::is_same_v<T, std::string>) {
    v.kind = ValueKind::Text;
  } else if constexpr (std::is_enum_v<T>) {
    v.kind = ValueKind::Enum;
    v.isSigned = std::is_signed_v<std::underlying_type_t<T>>;
    v.enumeration = &EnumNames<T>::Get;
  } else if constexpr (IsList<T>::value) {
    using E = typename T::value_type;
    static_assert(!std::is_same_v<E, bool>, "std::vector<bool> has no addressable elements");
    v.kind = ValueKind::List;
    v.element = &ValueTypeOf<E>;
    v.count = [](const void* l) { return static_cast<const T*>(l)->size(); };
    v.resize = [](void* l, size_t n) { static_cast<T*>(l)->resize(n); };
    v.at = [](void* l, size_t i) -> void* { return &(*static_cast<T*>(l))[i]; };
  } else if constexpr (IsOptional<T>::value) {
    using E = typename T::value_type;
    v.kind = ValueKind::Optional;
    v.element = &ValueTypeOf<E>;
    v.count = [](const void* o) -> size_t { return static_cast<const T*>(o)->has_value(); };
    v.resize = [](void* o, size_t n) {
      auto& optional = *static_cast<T*>(o);
      if (n == 0) optional.reset();
      if (n == 1 && !optional) optional.emplace();
    };
    v.at = [](void* o, size_t) -> void* { return &**static_cast<T*>(o); };
  } else if constexpr (IsRef<T>::value) {
    using Target = typename IsRef<T>::Target;
    v.kind = ValueKind::Reference;
    v.getReference = [](const void* r) -> Tracked* {
      Target* target = static_cast<const T*>(r)->Get();
      if constexpr (std::derived_from<Target, Tracked>) {
        return target;
      } else {
        return target ? dynamic_cast<Tracked*>(target) : nullptr;
      }
    };
    v.setReference = [](void* r, Tracked* object) {
      Target* target = dynamic_cast<Target*>(object);
      if (object && !target) return false;
      *static_cast<T*>(r) = target;
      return true;
    };
    if constexpr (std::derived_from<Target, Asset>) {
      v.target = ValueType::Target::Asset;
      v.record = &RawTypeOf<Target>;
    } else if constexpr (std::derived_from<Target, Component> ||
                         std::is_same_v<Target, SceneObject>) {
      v.target = ValueType::Target::Scene;
    }
  } else if constexpr (IsOwned<T>::value) {
    using Target = typename T::element_type;
    v.kind = ValueKind::Owned;
    v.getOwned = [](const void* o) -> void* {
      Target* p = static_cast<const T*>(o)->get();
      return p ? dynamic_cast<void*>(p) : nullptr;
    };
    v.ownedType = [](const void* o) -> const std::type_info* {
      Target* p = static_cast<const T*>(o)->get();
      return p ? &typeid(*p) : nullptr;
    };
    v.setOwned = [](void* o, const TypeInfo* type) {
      auto& owner = *static_cast<T*>(o);
      if (!type) {
        owner.reset();
        return true;
      }
      if (!type->create || !type->toTracked) return false;
      void* made = type->create();
      Target* target = dynamic_cast<Target*>(type->toTracked(made));
      if (!target) {
        type->destroy(made);
        return false;
      }
      owner.reset(target);
      return true;
    };
  } else if constexpr (std::derived_from<T, BoundEventBase>) {
    v.kind = ValueKind::BoundEvent;
  } else {
    static_assert(std::is_class_v<T>);
    v.kind = ValueKind::Record;
    v.record = &RawTypeOf<T>;
  }
  return v;
}

}  // namespace detail

template <class T>
const ValueType* ValueTypeOf() {
  static const ValueType type = detail::MakeValueType<T>();
  return &type;
}

}  // namespace engine

#define ENGINE_CONCAT_(a, b) a##b
#define ENGINE_CONCAT(a, b) ENGINE_CONCAT_(a, b)

// Describes a component, an asset or a record; see the top of this file.
#define ENGINE_TYPE(T) ENGINE_TYPE_AS(T, engineType_##T)
// In a class whose private members its description names.
#define ENGINE_DESCRIBED(T) friend struct engineType_##T
// For a type that isn't a plain name, such as a nested class; `id` is any new name.
#define ENGINE_TYPE_AS(T, id)                                                                    \
  struct id {                                                                                    \
    static void Describe(::engine::TypeBuilder<T>& type);                                        \
    static void Run() {                                                                          \
      ::engine::TypeBuilder<T> type(::engine::RawTypeOf<T>());                                   \
      Describe(type);                                                                            \
    }                                                                                            \
  };                                                                                             \
  static ::engine::types::detail::Description ENGINE_CONCAT(id, _entry){&::engine::RawTypeOf<T>, \
                                                                        &id::Run};               \
  void id::Describe([[maybe_unused]] ::engine::TypeBuilder<T>& type)

#define ENGINE_PARENS ()
#define ENGINE_EXPAND(...) \
  ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(ENGINE_EXPAND4(__VA_ARGS__))))
#define ENGINE_EXPAND4(...) \
  ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(ENGINE_EXPAND3(__VA_ARGS__))))
#define ENGINE_EXPAND3(...) \
  ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(ENGINE_EXPAND2(__VA_ARGS__))))
#define ENGINE_EXPAND2(...) \
  ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(ENGINE_EXPAND1(__VA_ARGS__))))
#define ENGINE_EXPAND1(...) __VA_ARGS__
// In an ENGINE_TYPE: authored fields, or methods that authored data may call, under their members'
// own names.
//   ENGINE_FIELDS(_label, _icon);
//   ENGINE_METHODS(Open, Close);
#define ENGINE_FIELDS(...) ENGINE_EXPAND(ENGINE_DESCRIBE(Field, __VA_ARGS__))
#define ENGINE_METHODS(...) ENGINE_EXPAND(ENGINE_DESCRIBE(Method, __VA_ARGS__))
#define ENGINE_DESCRIBE(What, m, ...)                         \
  type.What(#m, &std::decay_t<decltype(type)>::Described::m); \
  __VA_OPT__(ENGINE_DESCRIBE_AGAIN ENGINE_PARENS(What, __VA_ARGS__))
#define ENGINE_DESCRIBE_AGAIN() ENGINE_DESCRIBE

#define ENGINE_MEMBER(E, m, ...)                             \
  info.members.emplace_back(#m, static_cast<int64_t>(E::m)); \
  __VA_OPT__(ENGINE_MEMBER_AGAIN ENGINE_PARENS(E, __VA_ARGS__))
#define ENGINE_MEMBER_AGAIN() ENGINE_MEMBER

// Names an enumeration's members for authored data and EnumName:
//   ENGINE_ENUM(CurrencyType, SoftCurrency, HardCurrency)
#define ENGINE_ENUM(E, ...) ENGINE_ENUM_(E, ENGINE_CONCAT(engineEnum_, __LINE__), __VA_ARGS__)
// The record is local to its file: enumerations of two files may stand on the same line.
#define ENGINE_ENUM_(E, id, ...)                                              \
  namespace {                                                                 \
  struct id {                                                                 \
    static void Run() {                                                       \
      ::engine::EnumInfo& info = ::engine::types::detail::AddEnum(typeid(E)); \
      ENGINE_EXPAND(ENGINE_MEMBER(E, __VA_ARGS__))                            \
    }                                                                         \
  };                                                                          \
  }                                                                           \
  static ::engine::types::detail::Description ENGINE_CONCAT(id, _entry) {     \
    nullptr, &id::Run                                                         \
  }
