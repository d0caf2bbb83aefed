/*
 * Runs walks, short scripts of taps, waits, typing and expectations, against a small interface and
 * checks both what they do and how they complain. Follow alternates the walk's update with a frame
 * of the game until the walk is done; a step that can't be done throws out of it. The buttons
 * count their taps in one shared counter, which a walk can read once it is added to Report.
 */
#include "engine/app/Walk.h"

#include "engine/app/Report.h"
#include "engine/ui/Button.h"
#include "engine/ui/InputField.h"
#include "engine/ui/InterfaceTest.h"

namespace engine {
namespace {

using testing::HasSubstr;
using testing::ThrowsMessage;

class WalkTest : public InterfaceTest {
 protected:
  struct Counter : Tracked {
    void Count() { ++count; }
    int count = 0;
  };
  Button* PlaceButton(const char* name, Rect place) {
    auto* button = Box(name, place)->Add<Button>();
    button->onClick.Add(&taps, &Counter::Count);
    return button;
  }
  void Follow(const std::string& text) {
    Walk walk(text);
    for (double now = 0; !walk.IsDone(); now += 0.02) {
      walk.Update(now);
      Frame(0.02);
    }
  }

  Counter taps;
};

TEST_F(WalkTest, TapsWhatItNamesWhereverItStands) {
  Report::Add("taps", [this] { return taps.count; });
  Button* button = PlaceButton("Bell", {20, 30, 100, 80});
  Follow("tap Bell  # once\nexpect taps = 1");
  button->Owner()->Rect()->SetAnchoredPosition({300, 500});
  // There is no Gong, so Bell is tapped, three more times to reach 4. Tapping Button finds the
  // same one although its object is called Bell, and makes it 5.
  Follow("tap Gong or Bell until taps >= 4\nexpect taps = 4\ntap Button until taps grows");
  EXPECT_EQ(taps.count, 5);
}

TEST_F(WalkTest, TypesIntoTheFieldThatWasTapped) {
  auto* field = Box("Name", {20, 30, 100, 80})->Add<InputField>();
  Follow("tap Name\ntype Ann Lee");
  EXPECT_EQ(field->Text(), "Ann Lee");
}

TEST_F(WalkTest, NamesTheStepThatCantBeDone) {
  // The button is there but can't be pressed, so the step gives up after its own 2 seconds and not
  // at once.
  PlaceButton("Bell", {20, 30, 100, 80})->SetInteractable(false);
  EXPECT_THAT([&] { Follow("wait 1\ntap Bell within 2"); },
              ThrowsMessage<std::runtime_error>(
                  HasSubstr("walk line 2: tap Bell within 2: not done in 2 s, Bell can't be")));
  // Covers the whole 540 by 960, so the error has to name what lies on top.
  Box("Lid", {0, 0, 540, 960});
  EXPECT_THAT([&] { Follow("tap Bell"); },
              ThrowsMessage<std::runtime_error>(HasSubstr("Bell lies under Lid")));
  // A within on a line of its own limits the steps that follow; waiting 5 s breaks the 3.
  EXPECT_THAT([&] { Follow("within 3\nwait 5\nwait 1"); },
              ThrowsMessage<std::runtime_error>(HasSubstr("takes too long")));
  EXPECT_EQ(taps.count, 0);
}

TEST_F(WalkTest, NamesTheLineThatCantBeRead) {
  for (const char* text :
       {"wait 1\njump", "wait 1\nwait x", "wait 1\ntap", "wait 1\nexpect rain"}) {
    // Only constructing the walk is enough to throw: the text is read in full before its first
    // step runs.
    EXPECT_THAT([=] { Walk walk(text); }, ThrowsMessage<std::runtime_error>(HasSubstr("line 2")));
  }
}

}  // namespace
}  // namespace engine
