#pragma once

#include <cstdint>
#include <memory>
#include <utility>
#include <vector>

namespace engine {

// Names one handler of an event.
using HandlerId = uint64_t;

// All that somebody hears until a common end: `End`, or the end of this record. Events may go
// first.
//
//   quest->QuestUpdated.Add(While(_listening, this), &QuestView::Refresh);
class Listening {
 public:
  Listening() = default;
  Listening(const Listening&) = delete;
  Listening& operator=(const Listening&) = delete;
  ~Listening() { End(); }

  void End() {
    for (const Heard& heard : std::exchange(_heard, {})) {
      if (auto event = heard.event.lock()) heard.remove(event.get(), heard.handler);
    }
  }

 private:
  template <class... Args>
  friend class Event;

  struct Heard {
    std::weak_ptr<void> event;
    void (*remove)(void* event, HandlerId);
    HandlerId handler;
  };
  std::vector<Heard> _heard;
};

// Goes wherever an event takes its listener's owner.
template <class Owner>
struct TimedListener {
  Owner* owner;
  Listening* listening;
  operator Owner*() const { return owner; }
};

template <class Owner>
TimedListener<Owner> While(Listening& listening, Owner* owner) {
  return {owner, &listening};
}

}  // namespace engine
