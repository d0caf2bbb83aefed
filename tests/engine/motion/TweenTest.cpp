/*
 * Starts tweens on a scene object, steps the game with Play and checks both the values reached and
 * the callbacks made. Callbacks built by Note append words to a shared list, so their order and
 * number can be compared. The cases cover delays, killing, loops, options, sequences, interface
 * components and routines that wait for a tween.
 */
#include "engine/motion/Tween.h"

#include <gmock/gmock.h>

#include "TestGame.h"
#include "engine/motion/Curve.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Picture.h"

namespace engine {
namespace {

using testing::ElementsAre;

class TweenTest : public TestGame {
 protected:
  std::function<void()> Note(const std::string& word) {
    return [this, word] { notes.push_back(word); };
  }
  float X() const { return hamster->LocalPosition().x; }

  SceneObject* hamster = new SceneObject("hamster");
  std::vector<std::string> notes;
};

TEST_F(TweenTest, StartsAfterItsDelayFromWhereTheTargetIsThen) {
  Tween tween = Tween::LocalMove(hamster, {10, 0, 0}, 1).SetEase(Ease::Linear).SetDelay(0.5f);
  tween.OnComplete(hamster, Note("done"));
  Play(0.4);
  // The tween is still in its delay, so it starts from this new place. Half a second into the
  // motion it is at 2 + 0.5 * 8 = 6.
  hamster->SetLocalPosition({2, 0, 0});
  Play(0.6);
  EXPECT_NEAR(X(), 6, 0.01);
  EXPECT_NEAR(tween.ElapsedFraction(), 0.5, 0.01);
  Play(0.52);
  EXPECT_EQ(X(), 10);
  EXPECT_THAT(notes, ElementsAre("done"));
  EXPECT_FALSE(tween.IsAlive());
}

TEST_F(TweenTest, KillingTellsNobodyThatItCompleted) {
  auto start = [&] {
    return Tween::LocalMove(hamster, {10, 0, 0}, 1).OnComplete(hamster, Note("done"));
  };
  start();
  Play(0.5);
  Tween::KillAll(hamster);
  Play(1);
  EXPECT_LT(X(), 10);
  EXPECT_THAT(notes, ElementsAre());
  // Passing true finishes the tween at once: the target jumps to its end value and OnComplete is
  // called, without a frame in between.
  start().Kill(true);
  EXPECT_EQ(X(), 10);
  EXPECT_THAT(notes, ElementsAre("done"));
}

// "Kill, then start" inside callbacks is how screens chain their motions.
TEST_F(TweenTest, CallbacksMayKillAndStartTweensOfTheSameTarget) {
  Tween::LocalMove(hamster, {1, 0, 0}, 0.1f).OnComplete(hamster, [this] {
    // The tween whose callback is running must not be completed again here, or this callback would
    // call itself. The scale tween has already killed itself on its first update, so "scaled" is
    // not noted.
    Tween::KillAll(hamster, true);
    Tween::LocalMove(hamster, {2, 0, 0}, 0.1f).OnComplete(hamster, Note("second"));
  });
  Tween suicidal = Tween::Scale(hamster, 2, 1).OnComplete(hamster, Note("scaled"));
  // The lambda holds a copy of the tween, and killing through the copy ends the same motion.
  suicidal.OnUpdate(hamster, [this, suicidal]() mutable {
    suicidal.Kill();
    notes.push_back("killed");
  });
  Play(0.5);
  EXPECT_EQ(X(), 2);
  EXPECT_THAT(notes, ElementsAre("killed", "second"));
}

TEST_F(TweenTest, EndsSilentlyWithItsTarget) {
  auto* listener = new SceneObject("listener");
  // The first tween loses its target while its listener lives on, so it dies without a call. The
  // second keeps its target and finishes the move, but the owner of its callback is gone.
  Tween lost = Tween::LocalMove(hamster, {1, 0, 0}, 0.1f).OnComplete(listener, Note("lost"));
  auto* other = new SceneObject("other");
  Tween::LocalMove(other, {1, 0, 0}, 0.1f).OnComplete(hamster, Note("deaf"));
  Destroy(hamster);
  Play(0.3);
  EXPECT_FALSE(lost.IsAlive());
  EXPECT_EQ(other->LocalPosition().x, 1);
  EXPECT_THAT(notes, ElementsAre());
}

TEST_F(TweenTest, Loops) {
  struct Case {
    LoopType type;
    int loops;
    float at, x;
  };
  // Each pass takes one second. Yoyo at 1.25 is a quarter of the way back, 10 - 2.5 = 7.5, and
  // Incremental at 1.5 adds half a pass to a full one, giving 15. With -1 it goes on without end:
  // at 7.25 the eighth pass runs backwards.
  for (const Case& c :
       {Case{LoopType::Restart, 2, 1.5f, 5}, Case{LoopType::Restart, 2, 2.1f, 10},
        Case{LoopType::Yoyo, 2, 1.25f, 7.5f}, Case{LoopType::Yoyo, 2, 2.1f, 0},
        Case{LoopType::Incremental, 3, 1.5f, 15}, Case{LoopType::Incremental, 3, 3.1f, 30},
        Case{LoopType::Yoyo, -1, 7.25f, 7.5f}}) {
    hamster->SetLocalPosition({});
    Tween tween =
        Tween::LocalMove(hamster, {10, 0, 0}, 1).SetEase(Ease::Linear).SetLoops(c.loops, c.type);
    Play(c.at);
    EXPECT_NEAR(X(), c.x, 0.02) << "after " << c.at;
    tween.Kill();
  }
}

TEST_F(TweenTest, TurnsTheShortestWay) {
  hamster->SetLocalEulerAngles({0, 0, 350});
  Tween::Rotate(hamster, {0, 0, 10}, 1).SetEase(Ease::Linear);
  // The short way from 350 to 10 is 20 degrees forwards, and three quarters of it leads to 365,
  // which is 5. The long way would be at 95.
  Play(0.75);
  EXPECT_NEAR(hamster->LocalEulerAngles().z, 5, 0.1);
}

TEST_F(TweenTest, JumpsAndPunchesEndWhereTheyShould) {
  Tween::LocalJump(hamster, {4, 0, 0}, 3, 2, 1);
  Tween::PunchScale(hamster, {0.5f, 0.5f, 0}, 1);
  // Two jumps in one second put the first peak of 3 at 0.25, while x advances evenly to a quarter
  // of 4.
  Play(0.25);
  EXPECT_NEAR(hamster->LocalPosition().y, 3, 0.01);
  EXPECT_NEAR(X(), 1, 0.01);
  EXPECT_NE(hamster->LocalScale().x, 1);
  Play(0.8);
  EXPECT_EQ(hamster->LocalPosition(), Vec3(4, 0, 0));
  EXPECT_EQ(hamster->LocalScale(), Vec3(1, 1, 1));
}

TEST_F(TweenTest, OptionsOfTheWay) {
  // With SetSpeedBased the 5 is a speed in units per second, so these 10 units take two seconds.
  Tween::LocalMove(hamster, {10, 0, 0}, 5).SetSpeedBased().SetEase(Ease::Linear);
  Play(1);
  EXPECT_NEAR(X(), 5, 0.01);
  Tween::KillAll(hamster);

  // The curve's four seconds are fitted to the tween's one. It ends at 2, which doubles the
  // relative step: 5 + 2 * 1 = 7.
  Tween::LocalMove(hamster, {1, 0, 0}, 1).SetRelative().SetEase(Curve({{0, 0}, {4, 2}}));
  Play(1.1);
  EXPECT_NEAR(X(), 7, 0.01);

  // From makes the given value the start and the current 7 the end. The object jumps to 0 at once,
  // then is at 3.5 halfway.
  Tween::LocalMove(hamster, {0, 0, 0}, 1).From().SetEase(Ease::Linear);
  EXPECT_EQ(X(), 0);
  Play(0.5);
  EXPECT_NEAR(X(), 3.5, 0.01);
  Tween::KillAll(hamster);

  Time::SetScale(0);
  Tween::LocalMove(hamster, {0, 1, 0}, 0.1f);
  Tween::Scale(hamster, 2, 0.1f).SetUnscaled();
  Play(0.2);
  EXPECT_EQ(hamster->LocalPosition().y, 0);
  EXPECT_EQ(hamster->LocalScale().x, 2);
}

TEST_F(TweenTest, SequencePlaysInOrderAndAgain) {
  // One pass lasts a second: move and scale start together, the callback comes at 0.5, the pause
  // runs to 0.7 and the second move to 1.
  Tween::Sequence(hamster)
      .Append(Tween::LocalMove(hamster, {1, 0, 0}, 0.5f).OnComplete(hamster, Note("there")))
      .Join(Tween::Scale(hamster, 2, 0.25f))
      .AppendCallback(hamster, Note("call"))
      .AppendInterval(0.2f)
      .Append(Tween::LocalMove(hamster, {0, 3, 0}, 0.3f).OnComplete(hamster, Note("up")))
      .SetLoops(2)
      .OnComplete(hamster, Note("end"));
  Play(0.6);
  EXPECT_EQ(hamster->LocalPosition(), Vec3(1, 0, 0));
  EXPECT_EQ(hamster->LocalScale().x, 2);
  // At about 1.02 the scale has gone back to 1 and is growing again.
  Play(0.42);
  EXPECT_LT(hamster->LocalScale().x, 1.5) << "the second repetition starts from the beginning";
  Play(1.2);
  EXPECT_EQ(hamster->LocalPosition(), Vec3(0, 3, 0));
  EXPECT_THAT(notes, ElementsAre("there", "call", "up", "there", "call", "up", "end"));
}

TEST_F(TweenTest, InterfaceTargets) {
  auto* rect = hamster->Add<RectTransform>();
  auto* group = hamster->Add<CanvasGroup>();
  auto* picture = hamster->Add<Picture>();
  Tween::MoveAnchored(rect, {30, 40}, 0.1f);
  Tween::Resize(rect, {200, 50}, 0.1f);
  Tween::Fade(group, 0.25f, 0.1f);
  Tween::Recolor(picture, {1, 0, 0, 0.5f}, 0.1f);
  Tween::Fill(picture, 0.5f, 0.1f);
  Play(0.2);
  EXPECT_EQ(rect->AnchoredPosition(), Vec2(30, 40));
  EXPECT_EQ(rect->Size(), Vec2(200, 50));
  EXPECT_EQ(group->alpha, 0.25f);
  EXPECT_EQ(picture->color, Color(1, 0, 0, 0.5f));
  EXPECT_EQ(picture->fillAmount, 0.5f);

  Tween::MoveAnchored(rect, {0, 0}, 1);
  // Killing by the object must also reach a tween that was started on one of its components.
  Tween::KillAll(hamster);
  Play(0.2);
  EXPECT_EQ(rect->AnchoredPosition(), Vec2(30, 40)) << "the rectangle is the object";
}

TEST_F(TweenTest, RoutinesWaitForIt) {
  struct Waiter : Component {
    Routine Wait(Tween tween) {
      co_await tween.Finished();
      done = true;
    }
    bool done = false;
  };
  auto* waiter = hamster->Add<Waiter>();
  waiter->StartRoutine(waiter->Wait(Tween::Scale(hamster, 2, 0.5f)));
  Play(0.4);
  // The tween lasts 0.5 seconds, so the routine is still suspended at 0.4 and has resumed by 0.6.
  EXPECT_FALSE(waiter->done);
  Play(0.2);
  EXPECT_TRUE(waiter->done);
}

}  // namespace
}  // namespace engine
