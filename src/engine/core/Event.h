#pragma once

#include <algorithm>
#include <array>
#include <cstring>
#include <functional>
#include <memory>
#include <utility>
#include <vector>

#include "engine/core/Listening.h"
#include "engine/core/Ref.h"

namespace engine {

// A synchronous code event. Handlers run in the order they were added, over a copy of the list:
// they may add and remove handlers meanwhile. A handler is known by its owner and method; adding
// it twice calls it twice, removing takes one away. Owners that are gone are skipped: who listens
// to its end never removes itself, and who listens while enabled says so:
//
//   economy->SoftCurrencyChanged.Add(WhileEnabled(this), &PriceView::OnMoney);
template <class... Args>
class Event {
 public:
  Event() = default;
  // A copied record starts without listeners.
  Event(const Event&) {}
  Event& operator=(const Event&) { return *this; }

  template <class Owner, class Base>
  void Add(Owner* owner, void (Base::*method)(Args...)) {
    Push(MakeHandler(static_cast<Base*>(owner), method));
  }
  template <class Owner, class Base>
  void Add(TimedListener<Owner> listener, void (Base::*method)(Args...)) {
    Handler h = MakeHandler(static_cast<Base*>(listener.owner), method);
    h.id = NextId();
    if (!_self) _self = std::shared_ptr<void>(this, [](void*) {});
    listener.listening->_heard.push_back(
        {_self, [](void* self, HandlerId id) { static_cast<Event*>(self)->Remove(id); }, h.id});
    Push(std::move(h));
  }

  template <class Owner, class Base>
  void Remove(Owner* owner, void (Base::*method)(Args...)) {
    if (!_handlers) return;
    Handler wanted = MakeHandler(static_cast<Base*>(owner), method);
    for (size_t i = 0; i < _handlers->size(); ++i) {
      const Handler& h = (*_handlers)[i];
      // A new owner may stand where a dead one stood.
      if (h.object == wanted.object && h.call == wanted.call && h.method == wanted.method &&
          h.owner.Get() == wanted.owner.Get()) {
        Mutable().erase(Mutable().begin() + static_cast<std::ptrdiff_t>(i));
        return;
      }
    }
  }

  // `owner` bounds the callable's life; without one it lives as long as the event.
  HandlerId Add(Tracked* owner, std::function<void(Args...)> callable) {
    Handler h;
    h.owner = owner;
    h.owned = owner != nullptr;
    HandlerId id = h.id = NextId();
    h.callable = std::make_shared<std::function<void(Args...)>>(std::move(callable));
    Push(std::move(h));
    return id;
  }

  void Remove(HandlerId id) {
    if (_handlers) std::erase_if(Mutable(), [id](const Handler& h) { return h.id == id; });
  }

  void Clear() { _handlers.reset(); }
  bool IsEmpty() const { return !_handlers || std::ranges::all_of(*_handlers, &IsGone); }

  void Invoke(Args... args) const {
    if (!_handlers) return;
    auto handlers = _handlers;
    for (const Handler& h : *handlers) {
      if (h.owned) {
        Tracked* owner = h.owner.Get();
        if (!owner || owner->IsDoomed()) continue;
      }
      if (h.call) {
        h.call(h.object, h.method, args...);
      } else {
        (*h.callable)(args...);
      }
    }
  }

 private:
  using MethodBytes = std::array<char, 2 * sizeof(void*)>;

  struct Handler {
    Ref<Tracked> owner;
    bool owned = true;
    HandlerId id = 0;
    void* object = nullptr;
    MethodBytes method{};
    void (*call)(void*, const MethodBytes&, Args...) = nullptr;
    std::shared_ptr<std::function<void(Args...)>> callable;
  };

  static HandlerId NextId() {
    static HandlerId s_last = 0;
    return ++s_last;
  }
  static bool IsGone(const Handler& h) { return h.owned && !h.owner; }

  template <class Owner>
  static Handler MakeHandler(Owner* owner, void (Owner::*method)(Args...)) {
    static_assert(sizeof(method) <= sizeof(MethodBytes));
    Handler h;
    if constexpr (std::derived_from<Owner, Tracked>) {
      h.owner = owner;
    } else {
      h.owner = dynamic_cast<Tracked*>(owner);
    }
    h.object = owner;
    std::memcpy(h.method.data(), &method, sizeof(method));
    h.call = [](void* object, const MethodBytes& bytes, Args... args) {
      void (Owner::*m)(Args...);
      std::memcpy(&m, bytes.data(), sizeof(m));
      (static_cast<Owner*>(object)->*m)(args...);
    };
    return h;
  }

  // Before the list grows it loses those whose owners are gone.
  void Push(Handler handler) {
    std::vector<Handler>& handlers = Mutable();
    if (handlers.size() == handlers.capacity()) {
      std::erase_if(handlers, &IsGone);
    }
    handlers.push_back(std::move(handler));
  }

  std::vector<Handler>& Mutable() {
    if (!_handlers) {
      _handlers = std::make_shared<std::vector<Handler>>();
    } else if (_handlers.use_count() > 1) {
      _handlers = std::make_shared<std::vector<Handler>>(*_handlers);
    }
    return *_handlers;
  }

  std::shared_ptr<std::vector<Handler>> _handlers;
  std::shared_ptr<void> _self;  // tells a `Listening` that the event still is
};

}  // namespace engine
