#pragma once

#include <algorithm>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/BoundEvent.h"
#include "engine/core/Component.h"
#include "engine/platform/Log.h"

namespace framework {

// The listeners of an event asset, called from the last registered to the first.
template <class Listener>
class EventAsset : public engine::DataAsset {
 public:
  void RegisterListener(Listener* listener) { _listeners.push_back(listener); }
  void UnregisterListener(Listener* listener) {
    auto it = std::ranges::find(_listeners, listener, &engine::Ref<Listener>::Get);
    if (it != _listeners.end()) _listeners.erase(it);
  }
  virtual void ShowListeners() {
    for (size_t i = _listeners.size(); i-- > 0;) {
      if (!_listeners[i]) continue;
      engine::Log::Info("<color=magenta>[{}]</color><color=cyan>[{}]</color>", Name(),
                        _listeners[i]->Name());
    }
  }

 protected:
  // Listeners may come and go meanwhile: those that are gone are left out.
  template <class Call>
  void CallAll(Call call) {
    std::vector<engine::Ref<Listener>> called = _listeners;
    for (size_t i = called.size(); i-- > 0;) {
      bool isThere = called[i] &&
                     std::ranges::find(_listeners, called[i].Get(), &engine::Ref<Listener>::Get) !=
                         _listeners.end();
      if (isThere) call(*called[i]);
    }
  }

 private:
  std::vector<engine::Ref<Listener>> _listeners;
};

class GameEventListener;

// An event that authored data sends and answers: every enabled listener that names it responds.
class GameEvent final : public EventAsset<GameEventListener> {
 public:
  void Send();
  void ShowListeners() override;
};

class GameEventListener final : public engine::Component {
 public:
  engine::Ref<GameEvent> Event;
  engine::BoundEvent<> Response;

  void OnEventSend() { Response.Invoke(); }

  void OnEnable() override;
  void OnDisable() override;
};

template <class T>
class CustomGameEventListener;

// The same with an argument.
template <class T>
class CustomGameEvent : public EventAsset<CustomGameEventListener<T>> {
 public:
  void Send(T input) {
    this->CallAll([&](CustomGameEventListener<T>& listener) { listener.OnSendEvent(input); });
  }
};

template <class T>
class CustomGameEventListener : public engine::Component {
 public:
  virtual CustomGameEvent<T>* CustomEvent() = 0;
  virtual engine::BoundEvent<T>& CustomResponse() = 0;
  virtual void OnSendEvent(T input) { CustomResponse().Invoke(input); }

  void OnEnable() override {
    if (auto* event = CustomEvent()) event->RegisterListener(this);
  }
  void OnDisable() override {
    if (auto* event = CustomEvent()) event->UnregisterListener(this);
  }
};

// Authored responses by number.
class EventsList final : public engine::Component {
 public:
  std::vector<engine::BoundEvent<>> events;

  // Nothing happens for a number that there is not.
  void InvokeEvent(int index);
};

}  // namespace framework
