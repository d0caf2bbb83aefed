// Kills a running game at any moment and looks whether its progress is there.
//
// BURROWELL_KILLS=500 burrowell_tests --gtest_filter=SaveKill.* kills more often.
#include <gtest/gtest.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <cstdlib>
#include <random>

#include "AuthoredGame.h"
#include "framework/save/SaveManager.h"

namespace framework {
namespace {

constexpr int kReport = 3;  // the file that the victim writes to
// The environment carries the folder through execl to the victim, which runs as a new program.
constexpr const char* kFolder = "BURROWELL_KILL_FOLDER";

// First and Last are set around a long text, so a save that was written only in part shows up as
// values that do not belong together.
class SaveKill : public AuthoredGame {
 protected:
  SaveKill() {
    Author("SaveManager/CollectionsNew", R"({"$type": "SaveController", "collections": [
      {"name": "Kill", "variables": [
        {"name": "First", "type": "Int", "default": "0", "id": "11111111-0000-4000-8000-0000000000aa"},
        {"name": "Long", "type": "String", "id": "22222222-0000-4000-8000-0000000000aa"},
        {"name": "Last", "type": "Int", "default": "0", "id": "33333333-0000-4000-8000-0000000000aa"}
      ]}]})");
  }

  // The run ends before the platform under it. Both are then built anew on the given folder, so
  // the values come from the disk.
  void Open(const std::string& data) {
    run.reset();
    platform.reset();
    platform.emplace(engine::Platform::Options{.dataFolder = data});
    run.emplace();
  }
};

// The program that is killed: changes variables for ever and tells which changes are safe.
TEST_F(SaveKill, DISABLED_Victim) {
  const char* data = std::getenv(kFolder);
  ASSERT_TRUE(data);
  Open(data);
  // Counting goes on from the stored value, so numbers rise across kills.
  for (int i = SaveManager::GetPersistentVariable<int>("Kill:First");;) {
    ++i;
    SaveManager::SetPersistentVariable("Kill:First", i);
    // The length jumps with i, 7919 for 1 but 2947 for 13, so the saves differ much in size.
    SaveManager::SetPersistentVariable("Kill:Long",
                                       std::string(static_cast<size_t>(i * 7919 % 100000), 'x'));
    SaveManager::SetPersistentVariable("Kill:Last", i);
    if (i % 3 == 0) platform->Advance(3.1);
    // Every ninth number is also a multiple of 3, so time has just advanced past the save delay.
    // It is reported only after a successful flush.
    if (i % 9 == 0 && platform->preferences.Flush()) {
      ASSERT_EQ(write(kReport, &i, sizeof(i)), static_cast<ssize_t>(sizeof(i)));
    }
  }
}

TEST_F(SaveKill, ProgressSurvives) {
  const char* wanted = std::getenv("BURROWELL_KILLS");
  int kills = wanted ? std::atoi(wanted) : 4;
  std::string data = folder.path + "/victim";
  std::mt19937 chance(7);
  for (int kill = 0; kill < kills; ++kill) {
    int ends[2];
    ASSERT_EQ(pipe(ends), 0);
    setenv(kFolder, data.c_str(), 1);
    pid_t victim = fork();
    if (victim == 0) {
      dup2(ends[1], kReport);
      freopen("/dev/null", "w", stdout);
      close(STDOUT_FILENO);
      execl("/proc/self/exe", "victim", "--gtest_filter=SaveKill.DISABLED_Victim",
            "--gtest_also_run_disabled_tests", nullptr);
      _exit(1);
    }
    // While the parent holds a writing end, the loop below would wait for ever instead of meeting
    // the end of the pipe.
    close(ends[1]);
    int safe = 0;
    // Waits until the victim has reported once, so its start-up does not use up the random delay.
    ASSERT_EQ(read(ends[0], &safe, sizeof(safe)), static_cast<ssize_t>(sizeof(safe)));
    usleep(chance() % 60000);
    ::kill(victim, SIGKILL);
    waitpid(victim, nullptr, 0);
    for (int next; read(ends[0], &next, sizeof(next)) == sizeof(next);) safe = next;
    close(ends[0]);

    engine::LogCapture log;
    Open(data);
    int first = SaveManager::GetPersistentVariable<int>("Kill:First");
    // The store may be ahead of the last report, since the kill can fall between flush and write.
    EXPECT_GE(first, safe);
    EXPECT_EQ(SaveManager::GetPersistentVariable<int>("Kill:Last"), first);
    EXPECT_EQ(SaveManager::GetPersistentVariable<std::string>("Kill:Long").size(),
              static_cast<size_t>(first * 7919 % 100000));
    EXPECT_TRUE(log.Texts(engine::LogLevel::Error).empty());
  }
}

}  // namespace
}  // namespace framework
