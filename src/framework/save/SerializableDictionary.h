#pragma once

#include <algorithm>
#include <stdexcept>
#include <string>
#include <vector>

#include "engine/core/Type.h"

namespace framework {

// Values by key that authored data holds, in authored order: [{"key": "rain", "value": "..."}].
//
//   using ClipDictionary = SerializableDictionary<std::string, engine::Ref<engine::Sound>>;
//   ENGINE_TYPE(ClipDictionary) { ClipDictionary::Describe(type, "ClipDictionary"); }
template <class Key, class Value>
class SerializableDictionary {
 public:
  struct Entry {
    Key key{};
    Value value{};
  };
  std::vector<Entry> entries;

  // The first of that key, or none.
  template <class Wanted>
  const Value* Find(const Wanted& key) const {
    auto found = std::ranges::find(entries, key, &Entry::key);
    return found == entries.end() ? nullptr : &found->value;
  }

  template <class Self>
  static void Describe(engine::TypeBuilder<Self>& type, const std::string& name) {
    engine::TypeBuilder<Entry> entry(engine::RawTypeOf<Entry>());
    entry.Name((name + "Entry").c_str());
    entry.Field("key", &Entry::key);
    entry.Field("value", &Entry::value);
    type.Name(name.c_str());
    type.Field("entries", &Self::entries);
    type.FromList();
  }
};

// The same with a further value beside each entry.
template <class Key, class Value, class Extra>
class SerializableDictionaryWithExtra : public SerializableDictionary<Key, Value> {
 public:
  std::vector<Extra> extraData;

  // Throws for an index that there is not.
  const Extra& GetExtraData(int index) const {
    if (index < 0 || static_cast<size_t>(index) >= extraData.size()) {
      throw std::out_of_range("Index out of range");
    }
    return extraData[static_cast<size_t>(index)];
  }

  template <class Self>
  static void Describe(engine::TypeBuilder<Self>& type, const std::string& name) {
    SerializableDictionary<Key, Value>::Describe(type, name);
    type.Field("extraData", &Self::extraData);
  }
};

}  // namespace framework
