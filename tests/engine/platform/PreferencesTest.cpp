#include "engine/platform/Preferences.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <random>
#include <thread>

#include "TempFolder.h"
#include "engine/platform/Files.h"
#include "engine/platform/Log.h"

namespace engine {
namespace {

// What another program sees: "type:value", or "" when the key is missing.
std::string Stored(const std::string& folder, const std::string& key) {
  sqlite3* db = nullptr;
  sqlite3_open((folder + "/preferences.sqlite").c_str(), &db);
  std::string result;
  sqlite3_exec(
      db,
      ("SELECT typeof(value) || ':' || value FROM preferences WHERE key = '" + key + "'").c_str(),
      [](void* out, int, char** columns, char**) {
        *static_cast<std::string*>(out) = columns[0];
        return 0;
      },
      &result, nullptr);
  sqlite3_close(db);
  return result;
}

TEST(Preferences, KeepValuesWithTheirTypes) {
  TempFolder folder;
  {
    Preferences p(folder.path);
    p.SetInt("coins", 12);
    p.SetFloat("MUSIC", 0.7f);
    p.SetText("name", "Señor \"H\"");
    p.SetInt("gone", 1);
    EXPECT_TRUE(p.Flush());
    EXPECT_EQ(Stored(folder.path, "coins"), "integer:12");
    EXPECT_EQ(Stored(folder.path, "MUSIC"), "real:0.7");
    EXPECT_EQ(Stored(folder.path, "name"), "text:Señor \"H\"");
    p.Delete("gone");
  }
  Preferences p(folder.path);
  EXPECT_EQ(p.GetInt("coins"), 12);
  EXPECT_EQ(p.GetFloat("MUSIC"), 0.7f);
  EXPECT_EQ(p.GetText("name"), "Señor \"H\"");
  EXPECT_FALSE(p.Has("gone"));
  EXPECT_EQ(p.GetInt("MUSIC", 5), 5);
  EXPECT_EQ(p.GetText("coins", "none"), "none");
  p.DeleteAll();
  p.SetInt("new", 1);
  p.Flush();
  EXPECT_EQ(Stored(folder.path, "coins"), "");
  EXPECT_EQ(Stored(folder.path, "new"), "integer:1");
}

TEST(Preferences, CommitByThemselves) {
  TempFolder folder;
  Preferences p(folder.path);
  p.SetInt("coins", 3);
  for (int i = 0; i < 500 && Stored(folder.path, "coins").empty(); i++)
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_EQ(Stored(folder.path, "coins"), "integer:3");
}

TEST(Preferences, SetADamagedFileAside) {
  for (const char* damage :
       {"this is no database, though it is long enough to be read as one", ""}) {
    TempFolder folder;
    std::string path = folder.path + "/preferences.sqlite";
    if (*damage) {
      WriteFile(path, damage);
    } else {
      {
        Preferences p(folder.path);
        for (int i = 0; i < 500; i++) p.SetText("key" + ToText(i), std::string(100, 'x'));
      }
      std::string data = *ReadFile(path);
      std::fill(data.begin() + 30000, data.begin() + 40000, '\x7f');
      WriteFile(path, data);
    }
    LogCapture log;
    {
      Preferences p(folder.path);
      int left = 0;
      for (int i = 0; i < 500; i++) left += p.GetText("key" + ToText(i)) == std::string(100, 'x');
      if (*damage) {
        EXPECT_EQ(left, 0);
      } else {
        EXPECT_GT(left, 300);
      }
      p.SetInt("coins", 1);
      EXPECT_TRUE(p.Flush());
    }
    EXPECT_TRUE(log.Has(LogLevel::Error, "damaged"));
    EXPECT_TRUE(ReadFile(path + ".damaged-1"));
    Preferences again(folder.path);
    EXPECT_EQ(again.GetInt("coins"), 1);
    EXPECT_EQ(again.Has("key499"), !*damage);
  }
}

// The child writes pairs that always belong together and reports each flush through a pipe.
[[noreturn]] void WriteUntilKilled(const std::string& folder, int report) {
  Preferences p(folder);
  for (int i = p.GetInt("a") + 1;; i++) {
    p.SetInt("a", i);
    p.SetText("b", std::string(static_cast<size_t>(i % 50) * 400, 'x') + ToText(i));
    if (!p.Flush() || write(report, &i, sizeof i) != sizeof i) _exit(1);
  }
}

TEST(Preferences, SurviveAKillAtAnyMoment) {
  TempFolder folder;
  std::mt19937 random(7);
  for (int round = 0; round < 15; round++) {
    int pipes[2];
    ASSERT_EQ(pipe(pipes), 0);
    pid_t child = fork();
    if (child == 0) WriteUntilKilled(folder.path, pipes[1]);
    close(pipes[1]);
    int flushed = 0;
    ASSERT_EQ(read(pipes[0], &flushed, sizeof flushed), ssize_t{sizeof flushed});
    std::this_thread::sleep_for(std::chrono::microseconds(random() % 30000));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    for (int i; read(pipes[0], &i, sizeof i) == sizeof i;) flushed = i;
    close(pipes[0]);

    LogCapture log;
    Preferences p(folder.path);
    EXPECT_TRUE(log.Lines().empty());
    int a = p.GetInt("a");
    EXPECT_GE(a, flushed);
    EXPECT_EQ(p.GetText("b"), std::string(static_cast<size_t>(a % 50) * 400, 'x') + ToText(a));
  }
}

}  // namespace
}  // namespace engine
