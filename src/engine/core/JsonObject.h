#pragma once

#include <nlohmann/json.hpp>

namespace engine {

// Members in their order. The library's own ordered map copies all members, with everything below
// them, whenever it grows: their names are constant, so it can't move them. This one does.
template <class Key, class T, class Less, class Allocator>
class JsonObject : public nlohmann::ordered_map<Key, T, Less, Allocator> {
  using Base = nlohmann::ordered_map<Key, T, Less, Allocator>;

 public:
  using Base::Base;

  template <class K>
  auto emplace(K&& key, T&& value) {
    MakeRoom();
    return Base::emplace(std::forward<K>(key), std::move(value));
  }
  template <class K>
  T& operator[](K&& key) {
    MakeRoom();
    return Base::operator[](std::forward<K>(key));
  }
  template <class K>
  const T& operator[](K&& key) const {
    return Base::at(std::forward<K>(key));
  }

 private:
  void MakeRoom() {
    if (this->size() < this->capacity()) return;
    JsonObject larger;
    larger.reserve(this->size() < 4 ? 4 : 2 * this->size());
    for (auto& [key, value] : *this) {
      larger.emplace_back(std::move(const_cast<Key&>(key)), std::move(value));
    }
    this->swap(larger);
  }
};

}  // namespace engine
