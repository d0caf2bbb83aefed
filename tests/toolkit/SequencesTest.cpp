/*
 * Covers sprite sequences and the runner that steps them, the exchange of pictures by a skin, and
 * badges fed by several sources of news. Objects are built from JSON text in which "." names the
 * object itself and other names refer to its children. A sequence holds the current frame and the
 * loop rule, while a runner decides when NextSprite is due. Notifiers report through an event, and
 * a MultiNotificationListener joins their answers into one.
 */
#include <gmock/gmock.h>

#include "toolkit/AuthoredScene.h"
#include "toolkit/badges/MultiNotificationListener.h"
#include "toolkit/badges/ViewNotificationIndicator.h"
#include "toolkit/sprites/SequenceRunner.h"
#include "toolkit/sprites/SpriteReskin.h"

namespace toolkit {

class Shelf : public engine::Component, public INotifier {
 public:
  bool ShouldNotify() const override { return news; }
  // The value is stored before the event goes out, so a listener that asks ShouldNotify during the
  // call gets the new answer. The event is raised even if nothing changed, which the badge test
  // relies on.
  void SetNews(bool value) {
    news = value;
    NotificationStateChanged.Invoke(value);
  }
  bool news = false;
};
ENGINE_TYPE(Shelf) {
  type.Base<engine::Component>();
}

namespace {

using testing::ElementsAre;
using testing::StartsWith;

class SequencesTest : public AuthoredScene {
 protected:
  // A sequence of real pictures and whatever runs it.
  engine::SceneObject* Animated(const std::string& loop, int frames, const std::string& runner) {
    // Names count from 1 while frames count from 0: two frames give "ui/confetti-1",
    // "ui/confetti-2". With none the list stays empty, which is a valid sequence too.
    std::string sprites;
    for (int i = 0; i < frames; ++i) {
      sprites += (i ? ", \"ui/confetti-" : "\"ui/confetti-") + std::to_string(i + 1) + "\"";
    }
    return Make(R"({"SpriteRenderer": {}, "SequenceSpriteRenderer": {"renderers": ["."]},
      "SpriteSequence": {"targetRenderer": ".", "loopType": ")" +
                loop + R"(", "sprites": [)" + sprites + R"(]},
      "SequenceRunner": {"sequence": ".", "updateRateInSeconds": 1, )" +
                runner + "}}");
  }
};

TEST_F(SequencesTest, FramesFollowTheLoop) {
  const std::tuple<const char*, int, std::vector<int>> kCases[] = {{"None", 3, {1, 2, 2, 2}},
                                                                   {"Repeat", 3, {1, 2, 0, 1}},
                                                                   {"Yoyo", 3, {1, 2, 1, 0, 1, 2}},
                                                                   {"Yoyo", 1, {0, 0}},
                                                                   {"Repeat", 0, {0, 0}}};
  for (const auto& [loop, frames, expected] : kCases) {
    // The runner is kept from starting by itself, so NextSprite alone moves the frame. Each list
    // starts after the first step: None stays on the last frame, Repeat wraps to 0, and Yoyo turns
    // round without showing an end twice. With one picture or none the frame must stay 0.
    auto* sequence = Animated(loop, frames, "\"runOnEnable\": false")->Get<SpriteSequence>();
    std::vector<int> seen;
    for (size_t i = 0; i < expected.size(); ++i) {
      sequence->NextSprite();
      seen.push_back(sequence->CurrentFrame());
    }
    EXPECT_EQ(seen, expected) << loop << frames;
  }
}

TEST_F(SequencesTest, ARunnerStepsAndResets) {
  struct Case {
    const char* settings;
    std::vector<int> frames;  // after each half second
  };
  const Case kCases[] = {
      {R"("playMode": "ChangeFirst", "resetOnComplete": "ResetAndUpdate")",
       {1, 1, 2, 2, 3, 3, 3, 3, 0}},
      {R"("playMode": "WaitFirst", "resetOnComplete": "ResetAndUpdate")",
       {0, 0, 1, 1, 2, 2, 3, 3, 0}},
      {R"("playMode": "WaitFirst", "resetOnComplete": "None")", {0, 0, 1, 1, 2, 2, 3, 3, 3}},
  };
  for (const Case& c : kCases) {
    auto* object = Animated("None", 4, c.settings);
    object->Get<SequenceRunner>()->RunSequence();
    std::vector<int> frames;
    // Steps fall on whole seconds, so sampling at 0.2, 0.7, 1.2 and so on keeps clear of them.
    // ChangeFirst is at frame 1 by the first sample and WaitFirst reaches it after a second. Both
    // reset at 4 seconds, between the samples at 3.7 and 4.2, unless resetOnComplete is None.
    Play(0.2);
    for (size_t i = 0; i < c.frames.size(); ++i) {
      frames.push_back(object->Get<SpriteSequence>()->CurrentFrame());
      Play(0.5);
    }
    EXPECT_EQ(frames, c.frames) << c.settings;
  }
}

TEST_F(SequencesTest, APausedRunnerGoesOnWhereItStood) {
  auto* object = Animated("Repeat", 3, "\"playMode\": \"ChangeFirst\"");
  auto* runner = object->Get<SequenceRunner>();
  std::string log;
  runner->SequenceStarted.Add(nullptr, [&] { log += 's'; });
  runner->SequenceUnpaused.Add(nullptr, [&] { log += 'u'; });
  // Stopped first, so that the run below counts as a new start and not as one already under way.
  runner->StopSequence();
  runner->RunSequence();
  runner->PauseSequence();
  Play(3);
  EXPECT_EQ(runner->Sequence()->CurrentFrame(), 1);
  // The same call that starts a runner also resumes it. It reports an unpause instead of a start,
  // keeps frame 1 as its base and, with ChangeFirst, steps to 2 at once.
  runner->RunSequence();
  EXPECT_EQ(runner->Sequence()->CurrentFrame(), 2);
  EXPECT_EQ(log, "su");
}

TEST_F(SequencesTest, ASkinReplacesPicturesByTheirExactName) {
  auto* object = Make(R"({"SpriteRenderer": {"sprite": "ui/confetti-1"},
    "SpriteSequence": {"sprites": ["ui/confetti-1", "ui/confetti-2"]},
    "SpriteReskin": {"spriteRenderers": ["."], "sequences": ["."], "changeOnAwake": false}})");
  auto* reskin = object->Get<SpriteReskin>();
  reskin->GetBaseNames();
  // Three uses of pictures give two entries, because confetti-1 appears in both the renderer and
  // the sequence.
  ASSERT_EQ(reskin->Overrides().size(), 2u);
  auto* star = engine::Assets::Load<engine::Sprite>("ui/confetti-3");
  reskin->Overrides()[0].Override = star;
  // Flipping this bit changes the case of an ASCII letter, so the second entry no longer has the
  // exact name of its picture, which must therefore stay.
  reskin->Overrides()[1].Name[0] ^= 32;
  reskin->SetSkin();
  EXPECT_EQ(object->Get<engine::SpriteRenderer>()->Picture(), star);
  auto* sequence = object->Get<SpriteSequence>();
  EXPECT_EQ(sequence->Sprites()[0], star);
  EXPECT_THAT(sequence->Sprites()[1]->Name(), testing::EndsWith("confetti-2"));
}

TEST_F(SequencesTest, ABadgeShowsWhileAnySourceHasNews) {
  auto* menu = Make(R"({"name": "Menu",
    "MultiNotificationListener": {"notifiers": ["Soups", "Cakes", "Plain"]},
    "children": [{"name": "Soups", "Shelf": {}}, {"name": "Cakes", "Shelf": {}},
      {"name": "Plain"}, {"name": "Badge"}]})");
  auto* badge = menu->Find("Badge");
  auto* indicator =
      Make(R"({"children": [{"name": "Dot"}], "ViewNotificationIndicator": {"notification": "Dot"},
    "MultiNotificationListener": {}})");
  EXPECT_FALSE(indicator->Find("Dot")->IsActive());

  std::vector<bool> heard;
  // Keeps a reference to the vector, which is declared before it and so outlives it.
  struct Ear : engine::Tracked {
    std::vector<bool>& heard;
    explicit Ear(std::vector<bool>& h) : heard(h) {}
    void OnNews(bool news) { heard.push_back(news); }
  } ear(heard);
  menu->Get<MultiNotificationListener>()->Subscribe(&ear, &Ear::OnNews);
  Frame();
  menu->Find("Soups")->Get<Shelf>()->SetNews(true);
  // Cakes reports no news, yet the listener still says true, because Soups has some. "Plain"
  // carries no notifier at all and must not disturb the result.
  menu->Find("Cakes")->Get<Shelf>()->SetNews(false);
  menu->Find("Soups")->Get<Shelf>()->SetNews(false);
  // The first two values arrive from subscribing and the first frame; the last three answer the
  // SetNews calls in turn.
  EXPECT_THAT(heard, ElementsAre(false, false, true, true, false));
  // A destroyed listener must take itself off the events of its sources, or the next SetNews would
  // call an object that is gone.
  engine::Destroy(menu->Get<MultiNotificationListener>());
  Frame();
  EXPECT_TRUE(menu->Find("Soups")->Get<Shelf>()->NotificationStateChanged.IsEmpty());
  EXPECT_TRUE(badge->IsActive());
}

}  // namespace
}  // namespace toolkit
