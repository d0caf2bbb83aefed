/*
 * Plays macro texts on a screen of 100 by 200 and writes down each press as a letter, so that a
 * whole run can be compared as one short word. Run starts a text and Continue moves the clock on
 * from where it stood; both share now, so one macro can be watched in several stretches. The
 * function Macro builds the longer texts from the same letters.
 */
#include "engine/app/TouchMacro.h"

#include "TestGame.h"
#include "engine/platform/Log.h"
#include "engine/platform/TextForm.h"

namespace engine {
namespace {

class TouchMacroTest : public TestGame {
 protected:
  void SetUp() override { Screen::SetSize(100, 200); }

  // What went down on the screen, by its x: 1 is A.
  std::string Run(const std::string& text, double seconds = 5) {
    macro.Start(text);
    return Continue(seconds);
  }
  std::string Continue(double seconds) {
    std::string taps;
    for (double end = now + seconds; now < end; now += 0.02) {
      // The macro feeds its events before BeginFrame, so they are counted in the same step.
      macro.Update(now);
      Input::BeginFrame();
      for (const WindowEvent& e : Input::Events()) {
        // An x of 1 gives A and 2 gives B. The half rounds positions that were scaled to this
        // screen.
        if (e.kind == WindowEvent::Kind::PointerDown) {
          taps += static_cast<char>('A' - 1 + static_cast<int>(e.position.x + 0.5f));
        }
      }
      Input::EndFrame();
    }
    return taps;
  }

  TouchMacro macro;
  double now = 0;
};

// `A` stands for a tap there.
std::string Macro(const std::string& lines) {
  // The same size as in SetUp, so the taps aren't scaled.
  std::string text = "Resolution 100 x 200 @ 60Hz\n";
  for (char c : lines) {
    // Letters A to D become taps at x 1 to 4, w a While without a number, e an End, and any other
    // character a While with that number.
    if (c >= 'A' && c <= 'D') {
      text += "Tap " + ToText(c - 'A' + 1) + " 0\n";
    } else if (c == 'w') {
      text += "While\n";
    } else if (c == 'e') {
      text += "End\n";
    } else {
      text += "While " + std::string(1, c) + "\n";
    }
  }
  return text;
}

TEST_F(TouchMacroTest, RepeatsWhatStandsInLoops) {
  struct Case {
    const char *lines, *played;
  };
  // The number counts the repeats after the first pass: While 2 plays AB three times, and a While
  // without a number plays its lines once. In the fifth case the outer loop has no End and goes
  // back from the end of the text.
  for (const Case& c : std::initializer_list<Case>{{"ABC", "ABC"},
                                                   {"2ABeC", "ABABABC"},
                                                   {"wABeC", "ABC"},
                                                   {"2A3BeCeD", "ABBBBCD"},
                                                   {"2A3BeC", "ABBBBCABBBBCABBBBC"},
                                                   {"2AeB1CeD", "AAABCCD"}}) {
    EXPECT_EQ(Run(Macro(c.lines)), c.played) << c.lines;
    EXPECT_FALSE(macro.IsPlaying()) << c.lines;
    EXPECT_EQ(macro.Failure(), "");
    macro.Stop();
  }
}

TEST_F(TouchMacroTest, WaitsWhereItCannotReadOn) {
  LogCapture log;
  for (const char* line : {"tap 2 0", "Tap 2", "Wait", "Resolution 0 x 0", "While two\nEnd"}) {
    // The macro stays on the line it can't read: it still counts as playing, names a failure and
    // never reaches B.
    EXPECT_EQ(Run(Macro("A") + line + "\n" + Macro("B"), 1), "A") << line;
    EXPECT_TRUE(macro.IsPlaying()) << line;
    EXPECT_NE(macro.Failure(), "") << line;
    macro.Stop();
  }
  EXPECT_EQ(Run(Macro("1A") + "Tap x 0\n" + Macro("eB"), 1), "A");
  EXPECT_FALSE(macro.IsPlaying()) << "a loop ends at once";
  EXPECT_EQ(Run(Macro("A") + "\n" + Macro("B"), 1), "A") << "an empty line ends it";
  EXPECT_FALSE(macro.IsPlaying());
}

TEST_F(TouchMacroTest, FitsAnotherScreenAndKeepsTheTime) {
  // The comma in 1,5 is a decimal one. The macro's screen is twice this one, so x 4, 6 and 2 land
  // on 2, 3 and 1: B, C and A.
  std::string text = "Resolution 200 x 400 @ 60Hz\nWait 1,5\nTap 4 0\nSwipe 6 0 100 0\nTap 2 0";
  EXPECT_EQ(Run(text, 1.4), "");
  EXPECT_EQ(Continue(0.2), "BC");
  EXPECT_EQ(Continue(0.8), "") << "the swipe takes a second";
  EXPECT_EQ(Continue(0.3), "A");
  // 200 x 400 has the shape of this screen, so scaling is enough. 300 x 400 has another, and that
  // size is asked for.
  EXPECT_FALSE(Screen::TakeAskedSize());
  Run("Resolution 300 x 400 @ 60Hz", 0.1);
  EXPECT_EQ(Screen::TakeAskedSize(), std::pair(300, 400));
}

TEST_F(TouchMacroTest, EndlessLoopsLeaveTheGameRunning) {
  // Getting back from Run at all is the point: the passes must be spread over the updates, not
  // played in one.
  Run("Resolution 100 x 200 @ 60Hz\nWhile 2000000000\nTap 1 0\nEnd\n", 0.1);
  EXPECT_TRUE(macro.IsPlaying());
  macro.Stop();
  EXPECT_EQ(Continue(1), "");
}

}  // namespace
}  // namespace engine
