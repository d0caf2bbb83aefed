/*
 * Keeps the running tweens in one registry and moves them on once per frame. `Create` files a
 * tween under its unique key, and a new one with the same key takes the place of the old. The
 * stop, pause and resume calls pick tweens by id or by target. Stopped tweens stay in the list
 * until the next frame's pass clears them out, so indexes hold still while callbacks run.
 */
#include "toolkit/tweens/TweenManager.h"

#include <unordered_map>
#include <vector>

#include "engine/core/GameRun.h"
#include "engine/motion/Curve.h"

namespace toolkit {

using TweenPtr = TweenManager::TweenPtr;

namespace {

struct Registry {
  engine::Ref<TweenManager> root;
  // A tween keeps its place for life, and who replaces it takes that place over.
  std::vector<TweenPtr> tweens;
  // Maps a tween's unique key to its index in `tweens`, so the two must change together.
  std::unordered_map<std::string, size_t> places;
  // Starts at a value no real frame has, so the first pass is not taken for one already done.
  uint64_t lastFrame = UINT64_MAX;

  // Closes the gaps in place and keeps the order. With A, a stopped B and C, B's key is erased, C
  // moves from index 2 to 1 and its entry in `places` becomes 1.
  void RemoveStopped() {
    size_t kept = 0;
    for (TweenPtr& tween : tweens) {
      const std::string& key = tween->CurrentConfig().UniqueId();
      if (tween->CurrentState() == Tween::State::Stopped) {
        places.erase(key);
        continue;
      }
      if (&tween != &tweens[kept]) {
        places[key] = kept;
        tweens[kept] = std::move(tween);
      }
      ++kept;
    }
    tweens.resize(kept);
  }
};

// Callbacks may add and stop tweens, so the matching ones are collected first.
template <class Matches, class Action>
void ForEach(Matches matches, Action action) {
  std::vector<TweenPtr> found;
  for (const TweenPtr& tween : engine::State<Registry>().tweens) {
    if (matches(tween->CurrentConfig())) found.push_back(tween);
  }
  for (const TweenPtr& tween : found) action(*tween);
}

// The filter holds only a reference to the id, so it must not outlive the call it was made for.
auto WithId(const std::string& id) {
  return [&id](const Tween::Config& config) { return config.Id() == id; };
}

auto Of(const engine::SceneObject* reference) {
  return [reference](const Tween::Config& config) {
    // Without the null check, a null reference would match every tween that has no target.
    return reference && config.SceneNode() == reference;
  };
}

}  // namespace

TweenPtr TweenManager::Create(Tween::Config config, EaseFunction easeFunction,
                              Tween::Callback updateCallback, Tween::Callback finishCallback) {
  auto& registry = engine::State<Registry>();
  // The manager object is made on first use, and again if it has been destroyed.
  if (!registry.root) {
    auto* object = new engine::SceneObject("TweenManager");
    registry.root = object->Add<TweenManager>();
    engine::GameRun::Current().scenes.Persist(object);
  }
  auto tween = std::make_shared<Tween>(std::move(config), std::move(easeFunction),
                                       std::move(updateCallback), std::move(finishCallback));
  // `emplace` leaves an existing entry alone. For a new key it stores the current size, which is
  // the index the tween gets when it is pushed below.
  auto [place, isNew] =
      registry.places.emplace(tween->CurrentConfig().UniqueId(), registry.tweens.size());
  if (isNew) {
    registry.tweens.push_back(tween);
  } else {
    TweenPtr old = std::exchange(registry.tweens[place->second], tween);
    // The old tween ends without its finish callback, so replacing a tween never reports it as
    // done.
    old->Stop(Tween::StopAction::DoNothing);
  }
  return tween;
}

TweenPtr TweenManager::Create(Tween::Config config, Easings::All easeType,
                              Tween::Callback updateCallback, Tween::Callback finishCallback) {
  return Create(std::move(config), Easings::GetFunction(easeType), std::move(updateCallback),
                std::move(finishCallback));
}

TweenPtr TweenManager::Create(Tween::Config config, const engine::Curve& animationCurve,
                              Tween::Callback updateCallback, Tween::Callback finishCallback) {
  return Create(
      std::move(config),
      [animationCurve](float progress) { return animationCurve.Evaluate(progress); },
      std::move(updateCallback), std::move(finishCallback));
}

// A tween from 0 to 1 with no update callback, where only the finish counts. A second delay with
// the same target and id replaces the first, which then never calls back.
TweenPtr TweenManager::Delay(engine::SceneObject* reference, const std::string& id, float time,
                             bool useUnscaledTime, Tween::Callback finishCallback) {
  return Create(Tween::Config(reference, id, 0, 1, time, useUnscaledTime), Easings::All::Linear, {},
                std::move(finishCallback));
}

void TweenManager::StopTween(const std::string& id, Tween::StopAction stopAction) {
  // Compares the plain id, not the unique key, so tweens of different targets that share an id are
  // all stopped.
  ForEach(WithId(id), [stopAction](Tween& tween) { tween.Stop(stopAction); });
}

void TweenManager::StopTween(const engine::SceneObject* reference, Tween::StopAction stopAction) {
  ForEach(Of(reference), [stopAction](Tween& tween) { tween.Stop(stopAction); });
}

void TweenManager::PauseTween(const std::string& id) {
  ForEach(WithId(id), [](Tween& tween) { tween.Pause(); });
}

void TweenManager::PauseTween(const engine::SceneObject* reference) {
  ForEach(Of(reference), [](Tween& tween) { tween.Pause(); });
}

void TweenManager::ResumeTween(const std::string& id) {
  ForEach(WithId(id), [](Tween& tween) { tween.Resume(); });
}

void TweenManager::ResumeTween(const engine::SceneObject* reference) {
  ForEach(Of(reference), [](Tween& tween) { tween.Resume(); });
}

void TweenManager::OnFrame() {
  auto& registry = engine::State<Registry>();
  // Keeps time from being added twice if this runs more than once in a frame.
  if (registry.lastFrame == engine::Time::Frame()) return;
  registry.lastFrame = engine::Time::Frame();
  registry.RemoveStopped();
  // Those that callbacks add start with the next pass.
  size_t count = registry.tweens.size();
  // Goes by index because a callback may call `Create`, which can grow the vector and would
  // invalidate iterators.
  for (size_t i = 0; i < count; ++i) {
    // This copy of the pointer keeps the tween alive even if its own callback replaces it in the
    // registry.
    TweenPtr tween = registry.tweens[i];
    // Ended without callbacks, since these may still reach for the destroyed target.
    if (tween->CurrentConfig().HasLostTarget()) {
      tween->Stop(Tween::StopAction::DoNothing);
      continue;
    }
    tween->Update(tween->CurrentConfig().UseUnscaledTime() ? engine::Time::UnscaledDelta()
                                                           : engine::Time::Delta());
  }
}

ENGINE_TYPE(TweenManager) {
  type.Base<engine::Component>();
}

}  // namespace toolkit
