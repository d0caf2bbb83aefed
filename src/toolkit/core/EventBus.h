#pragma once

#include <functional>
#include <memory>
#include <typeindex>
#include <unordered_map>

#include "engine/core/Event.h"
#include "engine/core/GameRun.h"

namespace toolkit {

// Base of every message: a plain class with public fields. Publishers may change and reuse one, so
// a listener reads what it needs and keeps no reference.
struct IEvent {};

// Whoever publishes says so by this interface.
class IEventPublisher {
 public:
  virtual ~IEventPublisher() = default;
};

// Carries messages between parts of the game that don't know each other: at once, in the order of
// subscription, to the listeners of exactly the class named in the call. A listener's exception
// ends the delivery and reaches the publisher.
//
//   EventBus::Instance().SubscribeListener(this, &Shop::OnFeverStarted);
//   void OnFeverStarted(IEventPublisher* publisher, const FeverStarted& message);
//   EventBus::Instance().PublishEvent(this, FeverStarted{.seconds = 30});
class EventBus {
 public:
  static EventBus& Instance() { return engine::State<EventBus>(); }

  template <std::derived_from<IEvent> T, class Owner, class Base>
  void SubscribeListener(Owner owner, void (Base::*listener)(IEventPublisher*, const T&)) {
    Listeners<T>().Add(owner, listener);
  }
  // Removes the first entry only, should the listener be subscribed twice. One that is removed
  // during a delivery still hears it.
  template <std::derived_from<IEvent> T, class Owner, class Base>
  void UnsubscribeListener(Owner* owner, void (Base::*listener)(IEventPublisher*, const T&)) {
    Listeners<T>().Remove(owner, listener);
  }
  // `publisher` may be none.
  template <std::derived_from<IEvent> T>
  void PublishEvent(IEventPublisher* publisher, const T& message) {
    auto found = _listeners.find(typeid(T));
    if (found == _listeners.end()) return;
    static_cast<ListenerList<T>*>(found->second.get())->Invoke(publisher, message);
  }

 private:
  template <class T>
  using ListenerList = engine::Event<IEventPublisher*, const T&>;

  template <class T>
  ListenerList<T>& Listeners() {
    std::shared_ptr<void>& list = _listeners[typeid(T)];
    if (!list) list = std::make_shared<ListenerList<T>>();
    return *static_cast<ListenerList<T>*>(list.get());
  }

  std::unordered_map<std::type_index, std::shared_ptr<void>> _listeners;
};

}  // namespace toolkit
