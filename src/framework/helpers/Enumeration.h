#pragma once

#include <compare>
#include <span>
#include <string>
#include <string_view>

#include "engine/core/Type.h"
#include "engine/platform/TextForm.h"

namespace framework {

// Base of enumerations whose members are objects with an id and a name. Authored data stores the id
// alone. The class declares its members in order:
//
//   class QuestKind : public Enumeration<QuestKind> {
//    public:
//     using Enumeration::Enumeration;
//     static std::span<const QuestKind> Declared();
//   };
//   std::span<const QuestKind> QuestKind::Declared() {
//     static constexpr QuestKind kMembers[] = {{0, "Repeatable"}, {1, "Milestone"}};
//     return kMembers;
//   }
//   ENGINE_TYPE(QuestKind) { QuestKind::Describe(type); }
template <class T>
class Enumeration {
 public:
  constexpr Enumeration() = default;
  // `name` must be a literal.
  constexpr explicit(false) Enumeration(int id, std::string_view name = {})
      : _id(id), _name(name) {}

  constexpr int ID() const { return _id; }
  void SetID(int id) { _id = id; }
  // That of the declared member with the same id when it has none of its own; else empty.
  std::string_view Name() const {
    if (!_name.empty()) return _name;
    const T* member = GetMemberByID(_id);
    return member ? member->_name : std::string_view();
  }
  std::string ToString() const {
    return engine::Format("{0}, ID: {1}, Name: {2}", engine::TypeOf<T>().fullName, _id, Name());
  }

  // The name takes no part.
  constexpr bool operator==(const Enumeration& other) const { return _id == other._id; }
  constexpr auto operator<=>(const Enumeration& other) const { return _id <=> other._id; }

  static std::span<const T> GetMerbersOf() { return T::Declared(); }
  // The first that matches, or none.
  static const T* GetMemberByID(int id) {
    for (const T& member : T::Declared()) {
      if (member._id == id) return &member;
    }
    return nullptr;
  }
  static const T* GetMemberByName(std::string_view name) {
    for (const T& member : T::Declared()) {
      if (member._name == name) return &member;
    }
    return nullptr;
  }

  static void Describe(engine::TypeBuilder<T>& type) { type.Field("id", &T::_id); }

 protected:
  int _id = 0;
  std::string_view _name;
};

}  // namespace framework
