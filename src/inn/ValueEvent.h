#pragma once

#include <functional>
#include <optional>
#include <type_traits>

#include "engine/core/Event.h"

namespace inn {

// An event about a value: whoever starts listening hears the current value at once, if there is
// one.
template <class T>
class ValueEvent {
 public:
  // `T`, or what stands for it in an optional when it is a reference.
  using Value = std::conditional_t<std::is_reference_v<T>,
                                   std::reference_wrapper<std::remove_reference_t<T>>, T>;

  explicit ValueEvent(std::function<std::optional<Value>()> current)
      : _current(std::move(current)) {}
  ValueEvent(const ValueEvent&) = delete;

  template <class Owner, class Base>
  void Add(Owner owner, void (Base::*listener)(T)) {
    _event.Add(owner, listener);
    if (std::optional<Value> value = _current()) (static_cast<Base*>(owner)->*listener)(*value);
  }
  // Without the immediate call.
  template <class Owner, class Base>
  void AddSilently(Owner owner, void (Base::*listener)(T)) {
    _event.Add(owner, listener);
  }
  template <class Owner, class Base>
  void Remove(Owner* owner, void (Base::*listener)(T)) {
    _event.Remove(owner, listener);
  }
  void Invoke(T value) const { _event.Invoke(value); }

 private:
  engine::Event<T> _event;
  std::function<std::optional<Value>()> _current;
};

}  // namespace inn
