/*
 * Keeps tweens as tasks in reusable slots and moves them by setting each to a point in time.
 * Update adds the frame's time and hands the task to Seek, which runs Begin once the delay is
 * over, then writes values through Apply or, for a sequence, walks its items, whose children go
 * through Seek again. Callbacks may end or add tweens midway, so code that goes on after one
 * compares the task's generation first. End only marks a slot as dead; Recycle frees it when the
 * outermost Busy leaves.
 */
#include "engine/motion/TweenRunner.h"

#include <algorithm>
#include <cmath>

#include "engine/core/GameRun.h"
#include "engine/motion/AnimatedProperty.h"
#include "engine/ui/RectTransform.h"

namespace engine {

namespace {

bool IsGone(const Tracked* object) {
  return !object || object->IsDoomed();
}

// `count` is in half waves, and the factor 1 - t brings the swing to rest at 0. With count 5, t =
// 0.1 gives 0.9 and t = 0.3 gives -0.7 * elasticity.
float Swing(float t, int count, float elasticity) {
  float wave = std::sin(t * static_cast<float>(count) * kPi);
  return (wave < 0 ? wave * elasticity : wave) * (1 - t);
}

// A parabola from 0 to 1 and back for each hop. With count 2, t = 0.25 is the top of the first, 4
// * 0.5 * 0.5 = 1.
float Hop(float t, int count) {
  float hop = t * static_cast<float>(count);
  hop -= std::floor(hop);
  return 4 * hop * (1 - hop);
}

}  // namespace

TweenRunner::Extras& TweenRunner::Task::More() {
  if (!extras) extras = std::make_unique<Extras>();
  return *extras;
}

double TweenRunner::Task::Total() const {
  return loops < 0 ? HUGE_VAL : static_cast<double>(duration) * loops;
}

TweenRunner::TweenRunner() {
  GameRun::Current().animating.Add(this, &TweenRunner::Update);
}

Tween TweenRunner::Add(Object* target, float duration) {
  if (!target) return {};
  uint32_t index;
  if (_free.empty()) {
    index = _used++;
    // Chunks don't move when another is added, so a Task& stays valid while callbacks add tweens.
    if (index / kChunk == _chunks.size()) _chunks.push_back(std::make_unique<Task[]>(kChunk));
  } else {
    index = _free.back();
    _free.pop_back();
  }
  Task& task = At(index);
  task.index = index;
  task.isAlive = true;
  task.bornFrame = static_cast<uint32_t>(Time::Frame());
  task.target = target;
  task.key = KeyOf(target);
  task.duration = std::max(duration, 0.0f);
  return Tween(index, task.generation);
}

TweenRunner::Task* TweenRunner::Find(Tween tween) {
  if (tween._generation == 0 || tween._index >= _used) return nullptr;
  Task& task = At(tween._index);
  return task.isAlive && task.generation == tween._generation ? &task : nullptr;
}

size_t TweenRunner::Count() const {
  return _used - _free.size();
}

void TweenRunner::Update() {
  Busy busy(*this);
  const float scaled = Time::Delta();
  const float unscaled = Time::UnscaledDelta();
  const uint32_t frame = static_cast<uint32_t>(Time::Frame());
  // Fixed before the loop: tweens that callbacks add land in later slots, or in reused ones that
  // bornFrame holds back until the next frame.
  const uint32_t count = _used;
  for (uint32_t i = 0; i < count; ++i) {
    Task& task = At(i);
    if (!task.isAlive || task.isPaused || task.isNested || task.bornFrame == frame) continue;
    if (IsGone(task.target)) {
      End(task, false);
      continue;
    }
    uint32_t generation = task.generation;
    bool done = Seek(task, task.position + (task.isUnscaled ? unscaled : scaled));
    if (done && task.generation == generation) End(task, true);
  }
}

bool TweenRunner::Seek(Task& task, double time) {
  task.position = time;
  double active = time - task.delay;
  if (!task.isStarted) {
    if (active < 0) return false;
    uint32_t generation = task.generation;
    Begin(task);
    if (task.generation != generation) return false;
  }
  // Read after Begin, which may have turned a speed into a duration.
  const double duration = task.duration;
  // The second test ends an endless tween of no length, whose total is infinite and which could
  // otherwise divide by zero below.
  bool done = active >= task.Total() || (duration <= 0 && active >= 0);
  int64_t cycle = 0;
  double fraction = 0;
  if (done) {
    // The end belongs to the last repetition: with duration 2 and 3 loops, 5 s is cycle 2 at 0.5
    // and 6 s is cycle 2 at 1.
    cycle = std::max(task.loops, 1) - 1;
    fraction = 1;
  } else if (active > 0) {
    cycle = static_cast<int64_t>(active / duration);
    fraction = active / duration - static_cast<double>(cycle);
  }

  uint32_t generation = task.generation;
  if (task.shape == Shape::Sequence) {
    SeekItems(task, cycle, fraction * duration);
  } else {
    Apply(task, cycle, static_cast<float>(fraction));
  }
  if (task.extras && task.generation == generation) {
    Notify(task, kUpdate);
  }
  return done && task.generation == generation;
}

void TweenRunner::Begin(Task& task) {
  task.isStarted = true;
  const AnimatedProperty* property = task.property;
  if (property && !task.isStartFixed) property->get(*task.target, task.from);
  if (task.shape != Shape::Punch) {
    for (int i = 0; i < 4; ++i) {
      if (task.isRelative) {
        task.to[i] += task.from[i];
      } else if (property && property->isAngle) {
        // From 350 to 10 degrees the remainder of -340 is 20, so it turns on to 370 instead of
        // back.
        task.to[i] = task.from[i] + std::remainder(task.to[i] - task.from[i], 360.0f);
      }
    }
  }
  // Comes after the ends are settled, as it measures between them: a distance of 6 at 3 a second
  // takes 2 s.
  if (task.isSpeedBased && task.duration > 0) {
    float squares = 0;
    for (int i = 0; i < 4; ++i)
      squares += (task.to[i] - task.from[i]) * (task.to[i] - task.from[i]);
    task.duration = std::sqrt(squares) / task.duration;
  }
  if (task.extras) Notify(task, kStart);
}

void TweenRunner::Apply(const Task& task, int64_t cycle, float fraction) {
  Object* target = task.target;
  if (IsGone(target)) return;
  if (task.loopType == LoopType::Yoyo && cycle % 2 == 1) fraction = 1 - fraction;
  float way;
  if (task.extras && !task.extras->curve.IsEmpty()) {
    way = task.extras->curve.Evaluate(fraction * task.extras->curve.LastTime());
  } else if (task.shape == Shape::Jump && task.ease == Ease::Unset) {
    way = fraction;
  } else {
    way = Evaluate(task.ease, fraction, task.amplitude, task.period);
  }
  if (task.shape == Shape::Punch) way = Swing(fraction, task.count, task.strength);
  // Each repetition goes on from the last: a way of 0.5 in cycle 2 becomes 2.5 spans.
  if (task.loopType == LoopType::Incremental) way += static_cast<float>(cycle);

  float values[4];
  for (int i = 0; i < 4; ++i) {
    float span = task.shape == Shape::Punch ? task.to[i] : task.to[i] - task.from[i];
    values[i] = task.from[i] + span * way;
  }
  if (task.shape == Shape::Jump) values[1] += task.strength * Hop(fraction, task.count);
  if (task.property) {
    task.property->set(*target, values);
  } else if (task.extras && task.extras->set) {
    task.extras->set(values);
  }
}

void TweenRunner::Nest(Task& sequence, double at, Tween tween) {
  Task* task = Find(tween);
  if (!task || task == &sequence || task->isNested) return;
  task->isNested = true;
  if (task->loops < 0) task->loops = 1;
  Extras& extras = sequence.More();
  // Goes behind items of the same time, so these keep the order they were added in.
  auto later = std::upper_bound(extras.items.begin(), extras.items.end(), at,
                                [](double time, const Item& item) { return time < item.at; });
  extras.items.insert(later, {at, tween._index, {}});
  extras.lastStart = at;
  sequence.duration =
      std::max(sequence.duration, static_cast<float>(at + task->delay + task->Total()));
}

void TweenRunner::SeekItems(Task& task, int64_t cycle, double at) {
  Extras& extras = *task.extras;
  const uint32_t generation = task.generation;
  const bool isYoyo = task.loopType == LoopType::Yoyo;
  // Plays out the repetitions this step has passed, so that a long frame doesn't skip their calls.
  // A yoyo turns round where it is; others rewind.
  while (extras.cycle < cycle && task.generation == generation) {
    bool isBack = isYoyo && extras.cycle % 2 == 1;
    PassItems(task, isBack ? 0 : task.duration);
    if (task.generation != generation) return;
    ++extras.cycle;
    if (!isYoyo) Rewind(task);
  }
  if (task.generation != generation) return;
  PassItems(task, isYoyo && cycle % 2 == 1 ? task.duration - at : at);
}

// Moves within one repetition, either way.
void TweenRunner::PassItems(Task& task, double to) {
  Extras& extras = *task.extras;
  const uint32_t generation = task.generation;
  const double from = extras.at;
  extras.at = to;
  const size_t count = extras.items.size();
  for (size_t i = 0; i < count; ++i) {
    const bool isForward = to >= from;
    Item& item = extras.items[isForward ? i : count - 1 - i];
    if (item.tween == kNone) {
      // The place left is excluded and the place reached included, so a call at 2 isn't repeated
      // when the next step starts there, onward or back.
      bool passed = isForward ? from < item.at && item.at <= to : to <= item.at && item.at < from;
      if (passed) Invoke(item.call);
    } else {
      Task& child = At(item.tween);
      if (IsGone(child.target)) continue;
      // Going on, this leaves out children still to come or complete; going back, those that never
      // started.
      if (isForward ? to < item.at || child.isComplete : !child.isStarted) continue;
      // Clamped, so that going back past a child's beginning puts it at its start value.
      bool done = Seek(child, std::max(to - item.at, 0.0));
      if (done && !child.isComplete && task.generation == generation) {
        child.isComplete = true;
        Notify(child, kComplete);
      }
      if (!done) child.isComplete = false;
    }
    if (task.generation != generation) return;
  }
}

// Back to the start of a repetition, without a word.
void TweenRunner::Rewind(Task& task) {
  Extras& extras = *task.extras;
  // Last to first, so that among children moving the same value the earliest writes last. They
  // stay started, so Begin doesn't read their starting values again.
  for (size_t i = extras.items.size(); i-- > 0;) {
    if (extras.items[i].tween == kNone) continue;
    Task& child = At(extras.items[i].tween);
    if (child.shape == Shape::Sequence) {
      Rewind(child);
      child.extras->cycle = 0;
    } else if (child.isStarted) {
      Apply(child, 0, 0);
    }
    child.position = 0;
    child.isComplete = false;
  }
  // Lies before 0, so that a call at 0 counts as passed in the next repetition.
  extras.at = -1;
}

void TweenRunner::Invoke(const Call& call) {
  if (call.call && !IsGone(call.owner)) call.call();
}

void TweenRunner::Notify(Task& task, Callback callback) {
  if (task.extras) Invoke(task.extras->calls[callback]);
}

// Makes the target's present value the end and shows the given one at once. With the target at 10
// and 4 given it goes from 4 to 10; relative, from 14 to 10. The flags keep Begin from reading the
// start or adding the offset again.
void TweenRunner::StartFromEnd(Task& task) {
  if (task.isStarted || IsGone(task.target)) return;
  if (!task.isStartFixed) task.property->get(*task.target, task.from);
  for (int i = 0; i < 4; ++i) {
    if (task.isRelative) task.to[i] += task.from[i];
    std::swap(task.from[i], task.to[i]);
  }
  task.isStartFixed = true;
  task.isRelative = false;
  Apply(task, 0, 0);
}

void TweenRunner::Complete(Task& task) {
  if (task.isNested) return;
  Busy busy(*this);
  if (IsGone(task.target)) return End(task, false);
  const uint32_t generation = task.generation;
  if (!task.isStarted) {
    task.position = task.delay;
    Begin(task);
    if (task.generation != generation) return;
  }
  if (task.loops < 0) {
    double active = task.position - task.delay;
    // Makes the current repetition the last: 5 s into loops of 2 s gives 2 + 1 = 3.
    task.loops = task.duration > 0 ? static_cast<int>(active / task.duration) + 1 : 1;
  }
  Seek(task, task.delay + task.Total());
  if (task.generation == generation) End(task, true);
}

void TweenRunner::Kill(Task& task) {
  if (task.isNested) return;
  Busy busy(*this);
  End(task, false);
}

uint64_t TweenRunner::KeyOf(const Object* target) {
  auto* rect = dynamic_cast<const RectTransform*>(target);
  return rect ? rect->Owner()->Id() : target->Id();
}

void TweenRunner::KillAll(const Object* target, bool complete) {
  const uint64_t key = KeyOf(target);
  Busy busy(*this);
  const uint32_t count = _used;
  for (uint32_t i = 0; i < count; ++i) {
    Task& task = At(i);
    if (task.key != key || !task.isAlive || task.isNested) continue;
    if (complete) {
      Complete(task);
    } else {
      Kill(task);
    }
  }
}

void TweenRunner::End(Task& task, bool completed) {
  if (!task.isAlive) return;
  // Done before the callback, so OnComplete finds its own tween ended, and Complete or Kill on it
  // does nothing.
  task.isAlive = false;
  ++task.generation;
  _ended.push_back(&task);
  if (!task.extras) return;
  for (const Item& item : task.extras->items) {
    if (item.tween != kNone) End(At(item.tween), false);
  }
  if (completed) Notify(task, kComplete);
}

void TweenRunner::Recycle() {
  for (Task* task : _ended) {
    _free.push_back(task->index);
    // Kept across the reset, or old handles to this slot could match its next tween.
    uint32_t generation = task->generation;
    *task = Task();
    task->generation = generation;
  }
  _ended.clear();
}

}  // namespace engine
