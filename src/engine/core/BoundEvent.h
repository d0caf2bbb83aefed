#pragma once

#include <string>
#include <vector>

#include "engine/core/Event.h"
#include "engine/core/Object.h"

namespace engine {

// One call written in authored data: a method of an object, with a fixed argument or the event's.
struct BoundCall {
  Ref<Object> target;
  const MethodInfo* method = nullptr;
  Argument argument;
  bool hasArgument = false;
};

class BoundEventBase {
 public:
  std::vector<BoundCall>& Calls() { return _calls; }
  const std::vector<BoundCall>& Calls() const { return _calls; }

 protected:
  void InvokeCalls(const Argument& passed) const;
  std::vector<BoundCall> _calls;
};

namespace detail {
template <class T>
Argument ToArgument(const T& value) {
  if constexpr (std::is_same_v<T, bool>) {
    return value;
  } else if constexpr (std::is_integral_v<T> || std::is_enum_v<T>) {
    return static_cast<int64_t>(value);
  } else if constexpr (std::is_floating_point_v<T>) {
    return static_cast<double>(value);
  } else if constexpr (std::is_convertible_v<T, std::string>) {
    return std::string(value);
  } else if constexpr (std::is_convertible_v<T, Object*>) {
    return Ref<Object>(static_cast<Object*>(value));
  } else {
    return std::monostate{};
  }
}
}  // namespace detail

// An event that authored data and code both listen to. Authored calls come first.
template <class... Args>
class BoundEvent : public BoundEventBase {
  static_assert(sizeof...(Args) <= 1);

 public:
  Event<Args...> code;

  template <class Owner, class Base>
  void Add(Owner owner, void (Base::*method)(Args...)) {
    code.Add(owner, method);
  }
  template <class Owner, class Base>
  void Remove(Owner* owner, void (Base::*method)(Args...)) {
    code.Remove(owner, method);
  }
  HandlerId Add(Tracked* owner, std::function<void(Args...)> callable) {
    return code.Add(owner, std::move(callable));
  }
  void Remove(HandlerId id) { code.Remove(id); }
  // Authored calls stay.
  void RemoveAll() { code.Clear(); }

  void Invoke(Args... args) const {
    Argument passed;
    ((passed = detail::ToArgument(args)), ...);
    InvokeCalls(passed);
    code.Invoke(args...);
  }
};

}  // namespace engine
