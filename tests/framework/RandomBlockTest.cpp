/*
 * Checks the seeded number generator against fixed samples, and the random blocks that store a
 * seed and a step in the preferences. A block opened again within its period continues the same
 * sequence. It takes a new seed when the period is over, the clock was set back or the stored text
 * cannot be read.
 */
#include <gmock/gmock.h>

#include "TestGame.h"
#include "engine/platform/Log.h"
#include "framework/helpers/TovraRandom.h"
#include "framework/time/NTimeManager.h"

namespace framework {
namespace {

using engine::TimeSpan;
using testing::ElementsAre;

// Stored choices are made again from these very numbers.
TEST(SeededRandom, GivesTheNumbersOfItsSeed) {
  struct {
    int seed;
    std::array<int, 3> samples;
  } cases[] = {
      {0, {1559595546, 1755192844, 1649316166}},
      {1, {534011718, 237820880, 1002897798}},
      {123456789, {1091672793, 381850644, 1335622286}},
      {987654322, {445277124, 1364539368, 1265516040}},
  };
  for (const auto& c : cases) {
    SeededRandom random(c.seed);
    for (int sample : c.samples) EXPECT_EQ(random.Next(), sample);
  }
  SeededRandom random(123456789);
  // Digits are samples scaled to the range, not remainders: 1091672793 / 2147483647 * 10 is 5.08,
  // hence 5, where a remainder would give 3.
  for (int digit : {5, 1, 6, 4, 9, 6, 0, 9, 5, 7}) EXPECT_EQ(random.Next(10), digit);
  EXPECT_EQ(SeededRandom(1).Value(), 0.24866858415709278);
}

class RandomBlocks : public engine::TestGame {
 protected:
  bool regenerated = false;
  // The block reports through the shared flag whether it took a new seed, so the flag tells about
  // the latest call.
  RandomBlock Open(double hours, bool everyStep = false) {
    return RandomBlock("Activities", TimeSpan::FromHours(hours), regenerated, everyStep);
  }
};

TEST_F(RandomBlocks, ReplayAfterARestart) {
  RandomBlock block = Open(1);
  EXPECT_TRUE(regenerated);
  EXPECT_GE(block.Seed(), 100000000);
  EXPECT_LE(block.Seed(), 999999999);
  std::vector<int> drawn;
  for (int i = 0; i < 4; ++i) drawn.push_back(block.Range(5, 500));
  StartAgain();
  RandomBlock again = Open(1);
  EXPECT_FALSE(regenerated);
  EXPECT_EQ(again.LastStep(), 4);
  // Four numbers were drawn, so going back to step 3 makes the next draw repeat the fourth,
  // drawn[3].
  again.SetSeedStep(3);
  EXPECT_EQ(again.Range(5, 500), drawn[3]);
  EXPECT_EQ(again.Range(5, 5), 5);
  EXPECT_THROW(again.Range(5, 4), std::invalid_argument);
}

TEST_F(RandomBlocks, TakeANewSeedAfterTheirPeriod) {
  RandomBlock block = Open(1, true);
  int seed = block.Seed();
  block.Next();
  // With everyStep an open block notices the end of its period while drawing: the step starts
  // again, and the number is already the first of the new seed.
  NTimeManager::OverwriteCurrentTime(TimeSpan::FromHours(1));
  int first = block.Next();
  EXPECT_NE(block.Seed(), seed);
  EXPECT_EQ(block.LastStep(), 1);
  EXPECT_EQ(SeededRandom(block.Seed()).Next(), first);
  NTimeManager::OverwriteCurrentTime(TimeSpan());
  Open(1);
  EXPECT_TRUE(regenerated) << "the clock was set back";
}

TEST_F(RandomBlocks, BeginAnewWhenUnreadable) {
  platform->preferences.SetText("RandomBlock_Activities", "{\"seed\":");
  engine::LogCapture log;
  Open(1);
  EXPECT_TRUE(regenerated);
  EXPECT_EQ(log.Texts(engine::LogLevel::Error).size(), 1u);
}

}  // namespace
}  // namespace framework
