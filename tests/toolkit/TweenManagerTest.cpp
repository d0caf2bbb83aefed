/*
 * Follows tweens and delays through their callbacks, which log a name and the progress at that
 * moment. Tweens are known by target and id: a new one with the same pair replaces the old, while
 * stopping and pausing can go by either one.
 */
#include "toolkit/tweens/TweenManager.h"

#include <gmock/gmock.h>

#include "TestGame.h"
#include "engine/platform/TextForm.h"

namespace toolkit {
namespace {

using testing::ElementsAre;

class ValueTweens : public engine::TestGame {
 protected:
  Tween::Callback Note(std::string name) {
    return [this, name](Tween& tween) { log.push_back(name + engine::ToText(tween.Progress())); };
  }
  engine::SceneObject* target = new engine::SceneObject("Target");
  std::vector<std::string> log;
};

TEST_F(ValueTweens, EndWithOneUpdateAndOneFinish) {
  auto tween =
      TweenManager::Create({target, "Zoom", 10, 20, 1}, Easings::All::Linear, Note("u"), Note("f"));
  Play(1.5, 0.25);
  // Six frames pass but four updates are logged: the last one lands exactly on 1, is followed by
  // one finish, and then nothing more comes.
  EXPECT_THAT(log, ElementsAre("u0.25", "u0.5", "u0.75", "u1", "f1"));
  EXPECT_EQ(tween->Value(), 20);
  log.clear();
  TweenManager::Create({target, "Now", 0, 1, 0}, Easings::All::Linear, Note("u"), Note("f"));
  Frame();
  EXPECT_THAT(log, ElementsAre("u1", "f1"));
}

TEST_F(ValueTweens, TheNewOneReplacesTheOldSilently) {
  TweenManager::Delay(target, "Wait", 0.2f, false, Note("old"));
  Frame(0.1);
  TweenManager::Delay(target, "Wait", 0.2f, false, [this](Tween&) {
    log.push_back("new");
    // Restarted under its own id from inside its finish, the delay must survive the clearing up of
    // the one that just ended.
    TweenManager::Delay(target, "Wait", 0.1f, false, Note("next"));
  });
  Play(0.25, 0.25);
  EXPECT_THAT(log, ElementsAre("new"));
  Frame(0.2);
  EXPECT_THAT(log, ElementsAre("new", "next1"));
}

TEST_F(ValueTweens, AreStoppedByIdAndByTarget) {
  using enum Tween::StopAction;
  auto* other = new engine::SceneObject("Other");
  TweenManager::Delay(target, "A", 1, false, Note("a"));
  TweenManager::Delay(other, "A", 1, false, Note("b"));
  // The true makes this delay ignore the time scale, which is why it still advances below while
  // the scale is 0.
  auto paused = TweenManager::Delay(other, "B", 1, true, Note("c"));
  TweenManager::PauseTween(other);
  // Stops A on both targets, even the paused one, and calls their finishes at once with progress
  // 0.
  TweenManager::StopTween("A", CallFinish);
  EXPECT_THAT(log, ElementsAre("a0", "b0"));
  Play(1.1, 0.1);
  EXPECT_EQ(paused->Time(), 0);
  TweenManager::ResumeTween("B");
  engine::Time::SetScale(0);
  Play(0.5, 0.1);
  EXPECT_NEAR(paused->Time(), 0.5, 1e-5);
  engine::Destroy(other);
  Play(1, 0.1);
  EXPECT_EQ(paused->CurrentState(), Tween::State::Stopped);
  // Destroying the target stops the tween without its finish, so c is not logged.
  EXPECT_EQ(log.size(), 2);
}

}  // namespace
}  // namespace toolkit
