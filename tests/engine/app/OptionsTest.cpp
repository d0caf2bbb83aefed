#include <gtest/gtest.h>

#include "engine/app/App.h"

namespace engine {
namespace {

TEST(Options, BadOnesGetOneClearLine) {
  struct Case {
    std::vector<std::string> arguments;
    const char* message;
  };
  for (const Case& c : std::initializer_list<Case>{
           {{"--offscren"}, "unknown option --offscren"},
           {{"--offscreen", "--data", "d"}, "--offscreen needs --seconds or --walk"},
           {{"--offscreen", "--seconds", "-1"}, "--seconds wants a number above 0"},
           {{"--offscreen", "--seconds"}, "--seconds needs a value"},
           {{"--clock", "today"}, "--clock wants a date like 2026-03-07T09:00:00"},
           {{"--shot", "3"}, "--shot wants SECOND=FILE.png"},
           {{"--size", "3x"}, "--size wants WIDTHxHEIGHT in pixels"},
           {{"--seed", "4"}, "this option needs --offscreen"}}) {
    try {
      ParseOptions(c.arguments);
      ADD_FAILURE() << c.message;
    } catch (const std::invalid_argument& e) {
      EXPECT_STREQ(e.what(), c.message);
    }
  }
}

}  // namespace
}  // namespace engine
