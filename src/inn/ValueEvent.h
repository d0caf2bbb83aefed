#pragma once

#include <functional>
#include <optional>

#include "engine/core/Event.h"

namespace inn {

// An event about a value: whoever starts listening hears the current value at once, if there is
// one.
template <class T>
class ValueEvent {
 public:
  explicit ValueEvent(std::function<std::optional<T>()> current) : _current(std::move(current)) {}
  ValueEvent(const ValueEvent&) = delete;

  template <class Owner, class Base>
  void Add(Owner* owner, void (Base::*listener)(T)) {
    _event.Add(owner, listener);
    if (std::optional<T> value = _current()) (owner->*listener)(*value);
  }
  // Without the immediate call.
  template <class Owner, class Base>
  void AddSilently(Owner* owner, void (Base::*listener)(T)) {
    _event.Add(owner, listener);
  }
  template <class Owner, class Base>
  void Remove(Owner* owner, void (Base::*listener)(T)) {
    _event.Remove(owner, listener);
  }
  void Invoke(T value) const { _event.Invoke(value); }

 private:
  engine::Event<T> _event;
  std::function<std::optional<T>()> _current;
};

}  // namespace inn
