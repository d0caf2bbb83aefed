/*
 * Keeps a set of enumeration members as the bits of one int, and reads such a set from names
 * separated by spaces.
 */
#pragma once

#include <string_view>

#include "engine/core/Type.h"
#include "engine/platform/TextForm.h"

namespace narrative {

// Any of an enumeration's members, each of which is one bit. Authored by name: "Month WeekDay".
//
//   ENGINE_TYPE(DateLapses) { DateLapses::Describe(type, "DateLapses"); }
template <class E>
struct FlagSet {
  int bits = 0;

  constexpr FlagSet() = default;
  constexpr explicit(false) FlagSet(E flag) : bits(static_cast<int>(flag)) {}
  constexpr FlagSet operator|(FlagSet other) const {
    other.bits |= bits;
    return other;
  }
  // A member with the value 0 has no bit, so this is false for it.
  constexpr bool Has(E flag) const { return (bits & static_cast<int>(flag)) != 0; }
  constexpr bool operator==(const FlagSet&) const = default;

  static void Describe(engine::TypeBuilder<FlagSet>& type, const char* name) {
    type.Name(name);
    type.Field("bits", &FlagSet::bits);
    type.FromText([](void* record, std::string_view text) {
      FlagSet set;
      while (!text.empty()) {
        size_t end = std::min(text.find(' '), text.size());
        std::string_view word = text.substr(0, end);
        // The last word has no space behind it; min keeps the cut within the text.
        text.remove_prefix(std::min(end + 1, text.size()));
        if (word.empty()) continue;
        std::optional<E> flag = engine::EnumValue<E>(word);
        // One unknown word fails the whole text, and the record keeps its old value, since the set
        // is stored after the loop.
        if (!flag) return false;
        set = set | *flag;
      }
      *static_cast<FlagSet*>(record) = set;
      return true;
    });
  }
};

}  // namespace narrative
