/*
 * Gives ParseOptions wrong command lines and compares the whole message of the exception it
 * throws. The cases cover misspelt and unknown options, missing or malformed values, and options
 * that need one another.
 */
#include <gtest/gtest.h>

#include "engine/app/App.h"

namespace engine {
namespace {

TEST(Options, BadOnesGetOneClearLine) {
  struct Case {
    std::vector<std::string> arguments;
    const char* message;
  };
  // In the case of --data followed by --offscreen, the next option isn't swallowed as the missing
  // value. The offscreen cases show that such a run needs both an end and a data folder.
  for (const Case& c : std::initializer_list<Case>{
           {{"--offscren"}, "unknown option --offscren: did you mean --offscreen?"},
           {{"inn"}, "unknown option inn: --help lists all"},
           {{"--offscreen", "--data", "d"},
            "--offscreen needs an end: add --seconds N or --walk FILE"},
           {{"--offscreen", "--walk", "w"},
            "--offscreen needs a place for the progress: add --data DIR"},
           {{"--seconds", "-1"}, "--seconds wants a number above 0, as in --seconds 60"},
           {{"--seconds"}, "--seconds needs a value: --seconds N"},
           {{"--data", "--offscreen"}, "--data needs a value: --data DIR"},
           {{"--clock", "today"}, "--clock wants a date, as in --clock 2026-03-07T09:00:00"},
           {{"--shot", "3"}, "--shot wants a second and a file, as in --shot 3=picture.png"},
           {{"--size", "3x"}, "--size wants pixels, as in --size 540x960"},
           {{"--walk", "w"}, "--walk works without a window only: add --offscreen"}}) {
    try {
      ParseOptions(c.arguments);
      // Reached only if nothing was thrown; it notes the failure and lets the remaining cases run.
      ADD_FAILURE() << c.message;
    } catch (const std::invalid_argument& e) {
      EXPECT_STREQ(e.what(), c.message);
    }
  }
}

}  // namespace
}  // namespace engine
