#pragma once

#include <memory>
#include <vector>

#include "engine/core/Object.h"
#include "engine/motion/Curve.h"
#include "engine/motion/Tween.h"

namespace engine {

// Moves the tweens of one run, once a frame between the routines and OnLateFrame. Game code uses
// `Tween`.
class TweenRunner : public Tracked {
 public:
  enum Callback { kStart, kUpdate, kComplete, kCallbacks };
  enum class Shape : uint8_t { Straight, Jump, Punch, Sequence };

  struct Call {
    Ref<Tracked> owner;
    std::function<void()> call;
  };
  struct Item {
    double at;
    uint32_t tween;  // or kNone for a call
    Call call;
  };
  // What few tweens have.
  struct Extras {
    Call calls[kCallbacks];
    std::function<void(const float*)> set;
    Curve curve;
    std::vector<Item> items;  // a sequence's, in order of time
    double lastStart = 0;
    double at = -1;  // where the sequence stands within its repetition
    int64_t cycle = 0;
  };
  struct Task {
    uint32_t index = 0;
    uint32_t generation = 1;
    uint32_t bornFrame = 0;
    Ref<Object> target;
    uint64_t key = 0;
    const AnimatedProperty* property = nullptr;
    float from[4] = {}, to[4] = {};
    double position = 0;  // delay included
    float duration = 0, delay = 0;
    float amplitude = 0, period = 0;  // of the ease
    float strength = 0;               // a jump's height, a punch's elasticity
    int count = 0;                    // hops or swings
    int loops = 1;
    LoopType loopType = LoopType::Restart;
    Ease ease = Ease::Unset;
    Shape shape = Shape::Straight;
    bool isAlive = false, isPaused = false, isNested = false, isUnscaled = false;
    bool isRelative = false, isSpeedBased = false, isStartFixed = false;
    bool isStarted = false, isComplete = false;
    std::unique_ptr<Extras> extras;

    Extras& More();
    double Total() const;
  };
  static constexpr uint32_t kNone = UINT32_MAX;

  TweenRunner();

  void Update();

  Tween Add(Object* target, float duration);
  Task* Find(Tween tween);
  void Nest(Task& sequence, double at, Tween tween);
  void StartFromEnd(Task& task);
  void Complete(Task& task);
  void Kill(Task& task);
  void KillAll(const Object* target, bool complete);
  size_t Count() const;

 private:
  static constexpr uint32_t kChunk = 256;

  Task& At(uint32_t index) { return _chunks[index / kChunk][index % kChunk]; }
  static uint64_t KeyOf(const Object* target);
  // Puts the tween at a time; true at its end.
  bool Seek(Task& task, double time);
  void Begin(Task& task);
  void Apply(const Task& task, int64_t cycle, float fraction);
  void SeekItems(Task& task, int64_t cycle, double at);
  void PassItems(Task& task, double to);
  void Rewind(Task& task);
  void Invoke(const Call& call);
  void Notify(Task& task, Callback callback);
  void End(Task& task, bool completed);
  void Recycle();

  // While one lives, nothing that may still be running is freed.
  class Busy {
   public:
    explicit Busy(TweenRunner& runner) : _runner(runner) { ++runner._busy; }
    ~Busy() {
      if (--_runner._busy == 0) _runner.Recycle();
    }

   private:
    TweenRunner& _runner;
  };

  std::vector<std::unique_ptr<Task[]>> _chunks;
  uint32_t _used = 0;  // slots ever taken
  std::vector<uint32_t> _free;
  std::vector<Task*> _ended;
  int _busy = 0;
};

}  // namespace engine
