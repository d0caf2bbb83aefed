/*
 * Feeds pointer and text events into the engine's input, frame by frame, and checks the macro text
 * that WriteReplayInputs makes of them and what ReadReplayInputs does with such a text. Recorder,
 * reader and tool panel are each reached through a shared instance, and Record has to run before a
 * test uses the recorder field. The last tests work the tool's own panel and keyboard with the
 * same drags, to show that these stay out of the recording.
 */
#include "TestGame.h"
#include "devtools/replay/ReadReplayInputs.h"
#include "devtools/replay/RecordInputsView.h"
#include "devtools/replay/WriteReplayInputs.h"
#include "engine/platform/Utf8.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/GraphicRaycaster.h"
#include "engine/ui/InputField.h"

namespace devtools {
namespace {

using engine::ContentType;
using engine::InputField;
using engine::SceneObject;
using engine::Vec2;
using engine::WindowEvent;

class ReplayTest : public engine::TestGame {
 protected:
  void SetUp() override {
    // The tests' coordinates are pixels of this screen, and its size is what the Resolution line
    // of a recording repeats.
    engine::Screen::SetSize(1080, 1920);
    canvas = new SceneObject("Canvas");
    canvas->Add<engine::RectTransform>();
    canvas->Add<engine::Canvas>();
    canvas->Add<engine::GraphicRaycaster>();
    Frame();
  }
  InputField* MakeField(Vec2 place) {
    auto* object = engine::Instantiate(engine::Assets::Load<SceneObject>("ui/InputField"), canvas);
    // With both anchors in one corner, the place is a distance from that corner, so a test can tap
    // a field at the numbers it passed here.
    object->Rect()->SetAnchors({0, 0}, {0, 0});
    object->Rect()->SetAnchoredPosition(place);
    return object->Get<InputField>();
  }

  void Record() {
    recorder = WriteReplayInputs::Instance();
    recorder->StartRecording();
    Play(1.1);
  }
  void Feed(WindowEvent::Kind kind, Vec2 place, int finger = 0) {
    engine::Input::Feed({.kind = kind, .finger = finger, .position = place});
  }
  // Press, move and release each get a frame of their own. With from equal to to, it is a plain
  // tap.
  void Drag(Vec2 from, Vec2 to) {
    Feed(WindowEvent::Kind::PointerDown, from);
    Frame();
    Feed(WindowEvent::Kind::PointerMove, to);
    Frame();
    Feed(WindowEvent::Kind::PointerUp, to);
    Frame();
  }
  // Without its waits and the line on the screen.
  std::string Recorded() const {
    std::string lines;
    // Waits depend on timing, so they are left out of the comparison. Lines are joined by a bar;
    // the empty piece after the last newline adds one more, which is why the expected texts end in
    // two.
    for (const std::string& line : engine::Split(recorder->GetCurrentMacro(), '\n')) {
      if (!line.starts_with("Wait") && !line.starts_with("Resolution")) lines += line + "|";
    }
    return lines;
  }

  SceneObject* canvas = nullptr;
  WriteReplayInputs* recorder = nullptr;
};

TEST_F(ReplayTest, GesturesAreTold) {
  Record();
  // Nothing is written until the first gesture, not even the Resolution line.
  EXPECT_EQ(recorder->GetCurrentMacro(), "");
  Drag({100, 100}, {300, 100});
  // This one starts at x = 0 and is told as a tap where it ended, "Tap 300 1000", unlike the drag
  // before it.
  Drag({0, 1000}, {300, 1000});
  // Down and up between two frames.
  Feed(WindowEvent::Kind::PointerDown, {700, 50});
  Feed(WindowEvent::Kind::PointerUp, {700, 50});
  Frame();
  EXPECT_EQ(Recorded(), "Swipe 100 100 300 100|Tap 300 1000|Tap 700 50||");
  // Record let 1.1 s pass, yet the first wait is below a second: it isn't counted from
  // StartRecording.
  EXPECT_TRUE(recorder->GetCurrentMacro().starts_with("Resolution 1080 x 1920 @ 60Hz\nWait 0."));
}

TEST_F(ReplayTest, APinchIsOneGesture) {
  Record();
  Feed(WindowEvent::Kind::PointerDown, {500, 900});
  Frame();
  Feed(WindowEvent::Kind::PointerDown, {600, 1000}, 1);
  Frame();
  Feed(WindowEvent::Kind::PointerMove, {300, 700});
  Feed(WindowEvent::Kind::PointerMove, {800, 1200}, 1);
  Frame();
  Feed(WindowEvent::Kind::PointerUp, {800, 1200}, 1);
  Frame();
  Feed(WindowEvent::Kind::PointerUp, {300, 700});
  Frame();
  // Each finger gives its start and its end: 500 900 to 300 700, then 600 1000 to 800 1200. Though
  // the fingers land and lift in different frames, no extra tap or swipe is told.
  EXPECT_EQ(Recorded(), "Pinch 500 900 300 700 600 1000 800 1200||");
}

TEST_F(ReplayTest, WhatWasTypedIsTypedAgainButNoPassword) {
  InputField* name = MakeField({540, 1000});
  InputField* secret = MakeField({540, 1400});
  secret->SetContent(ContentType::Password);
  Record();
  for (InputField* field : {name, secret}) {
    Drag(field == name ? Vec2{540, 1000} : Vec2{540, 1400},
         {540, field == name ? 1000.0f : 1400.0f});
    engine::Input::Feed({.kind = WindowEvent::Kind::Text, .text = "two words"});
    Frame();
  }
  // A tap beside the fields. The password field's line is written before it, with nothing after
  // the word Field.
  Drag({540, 200}, {540, 200});
  recorder->StopRecording();
  EXPECT_EQ(Recorded(), "Tap 540 1000|Field two words|Tap 540 1400|Field |Tap 540 200||");

  // Emptied so that only the replay can fill it again. The password field still holds its text,
  // and the replay puts the recorded nothing in its place.
  name->SetText("");
  ReadReplayInputs::Instance()->StartReadingFile(recorder->GetCurrentMacro());
  Play(3);
  EXPECT_FALSE(ReadReplayInputs::IsReading());
  EXPECT_EQ(name->Text(), "two words");
  EXPECT_EQ(secret->Text(), "");
}

TEST_F(ReplayTest, AReplayIsNotRecorded) {
  Record();
  // The recorder is still running while the reader taps, and its macro has to stay empty.
  ReadReplayInputs::Instance()->StartReadingFile("Resolution 540 x 960 @ 60Hz\nTap 10 20\n");
  Play(1);
  EXPECT_FALSE(ReadReplayInputs::IsReading());
  EXPECT_EQ(recorder->GetCurrentMacro(), "");
}

TEST_F(ReplayTest, TheKeyboardTypesIntoTheFieldThatOpenedIt) {
  RecordInputsView::ShowReplaySystemUI(true);
  SceneObject* tool = RecordInputsView::Instance()->Owner();
  auto tap = [&](SceneObject* object) {
    // Corners 0 and 2 lie opposite each other, so half their sum is the middle.
    auto corners = object->Rect()->WorldCorners();
    Vec2 middle = ((corners[0] + corners[2]) * 0.5f).XY();
    Drag(middle, middle);
  };
  SceneObject* field = tool->Find("Panel/Controls/Macros/Number");
  SceneObject* keyboard = tool->Find("Keyboard");
  tap(field);
  for (const char* key : {"1", "7", "2"}) {
    for (auto* label : keyboard->GetAllInChildren<engine::Label>()) {
      if (label->Text() == key) tap(label->Owner());
    }
  }
  // Takes the 2 back, leaving 17; Enter then closes the keyboard.
  tap(keyboard->Find("Foot/Backspace"));
  tap(keyboard->Find("Foot/Enter"));
  EXPECT_EQ(field->Get<InputField>()->Text(), "17");
  EXPECT_FALSE(keyboard->IsActive());
}

TEST_F(ReplayTest, ThePanelStaysOnTheScreenAndOutOfTheRecording) {
  RecordInputsView::ShowReplaySystemUI(true);
  Record();
  auto* panel = RecordInputsView::Instance()->Owner()->Find("Panel");
  Vec2 place = panel->Position().XY();
  // Grabs the panel a little off its position and pulls far beyond the screen. It must stop with
  // its upper right corner at 1080, 1920.
  Drag(place + Vec2{-200, -80}, {5000, 5000});
  auto corners = panel->Rect()->WorldCorners();
  EXPECT_NEAR(corners[2].x, 1080, 1);
  EXPECT_NEAR(corners[2].y, 1920, 1);
  EXPECT_EQ(recorder->GetCurrentMacro(), "");
  // A tap elsewhere is still told, so the empty macro above doesn't come from a recorder that had
  // stopped.
  Drag({100, 100}, {100, 100});
  EXPECT_EQ(Recorded(), "Tap 100 100||");
}

}  // namespace
}  // namespace devtools
