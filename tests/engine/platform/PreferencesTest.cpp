/*
 * Checks that preferences survive what can happen to their file: reopening, damage, a full disk,
 * another program's lock and a kill in mid-write. The tests look into the SQLite file through a
 * connection of their own, which sees only committed data, or damage it between two openings. Fill
 * writes 500 known entries and CountSound tells how many came back, so a loss is measured. Opening
 * repairs the file and destruction commits to it, so the scopes around each Preferences object are
 * part of the test.
 */
#include "engine/platform/Preferences.h"

#include <gtest/gtest.h>
#include <signal.h>
#include <sqlite3.h>
#include <sys/resource.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <filesystem>
#include <optional>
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
  // A missing table or a busy file also leaves the result empty, which lets the polling loops
  // below simply ask again.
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
    // Widening 0.7f to a double would show 0.699999988079071, so the float has to be stored by its
    // short decimal value.
    EXPECT_EQ(Stored(folder.path, "MUSIC"), "real:0.7");
    EXPECT_EQ(Stored(folder.path, "name"), "text:Señor \"H\"");
    // The Flush above has already put this key in the file, so the destructor must commit its
    // removal.
    p.Delete("gone");
  }
  Preferences p(folder.path);
  EXPECT_EQ(p.GetInt("coins"), 12);
  EXPECT_EQ(p.GetFloat("MUSIC"), 0.7f);
  EXPECT_EQ(p.GetText("name"), "Señor \"H\"");
  EXPECT_FALSE(p.Has("gone"));
  // A value of another type counts as absent: the default is returned and nothing is converted.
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
  // Nothing here calls Flush, so the commit has to come from the background. The loop allows it at
  // least ten seconds, 500 waits of 20 ms, and ends as soon as the value shows.
  for (int i = 0; i < 500 && Stored(folder.path, "coins").empty(); i++)
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_EQ(Stored(folder.path, "coins"), "integer:3");
}

TEST(Preferences, CommitWholeStepsOnly) {
  TempFolder folder;
  Preferences p(folder.path);
  p.SetInt("given", 1);
  p.SetInt("taken", 1);
  p.Hurry();
  p.EndStep();
  // This change comes after EndStep and so belongs to an unfinished step. The background commit
  // must write the 1 of the finished step, while the explicit Flush below writes the 2 as well.
  p.SetInt("given", 2);
  for (int i = 0; i < 500 && Stored(folder.path, "taken").empty(); i++)
    std::this_thread::sleep_for(std::chrono::milliseconds(20));
  EXPECT_EQ(Stored(folder.path, "taken"), "integer:1");
  EXPECT_EQ(Stored(folder.path, "given"), "integer:1");
  EXPECT_TRUE(p.Flush());
  EXPECT_EQ(Stored(folder.path, "given"), "integer:2");
}

// Writes more than 50,000 bytes of values, enough for the hole that the damage tests cut at
// 30,000. There is no Flush, so the entries reach the file when p is destroyed.
void Fill(const std::string& folder) {
  Preferences p(folder);
  for (int i = 0; i < 500; i++) p.SetText("key" + ToText(i), std::string(100, 'x'));
}

int CountSound(const Preferences& p) {
  int sound = 0;
  for (int i = 0; i < 500; i++) sound += p.GetText("key" + ToText(i)) == std::string(100, 'x');
  return sound;
}

TEST(Preferences, ReplaceADamagedFile) {
  struct Case {
    const char* name;
    void (*damage)(std::string& data);
    // The fewest entries that must be rescued from the damaged file alone. The hole spoils bytes
    // 30,000 to 39,999 only, so at least 300 of 500 have to come through.
    int leastWithoutCopy;
  };
  for (const Case& c : std::initializer_list<Case>{
           {"garbage", [](std::string& data) { data.assign(5000, 'x'); }, 0},
           {"half", [](std::string& data) { data.resize(data.size() / 2); }, 0},
           {"hole", [](std::string& data) { std::fill_n(data.begin() + 30000, 10000, '\x7f'); },
            300}}) {
    for (bool hasCopy : {true, false}) {
      SCOPED_TRACE(std::string(c.name) + (hasCopy ? " with a copy" : ""));
      TempFolder folder;
      Fill(folder.path);
      std::string path = folder.path + "/preferences.sqlite";
      std::string data = *ReadFile(path);
      c.damage(data);
      WriteFile(path, data);
      if (!hasCopy) std::filesystem::remove(path + ".copy");
      LogCapture log;
      {
        Preferences p(folder.path);
        EXPECT_GE(CountSound(p), hasCopy ? 500 : c.leastWithoutCopy);
        p.SetInt("coins", 1);
      }
      EXPECT_TRUE(log.Has(LogLevel::Error, "damaged"));
      // The damaged file is kept byte for byte under a new name, so the repair destroys nothing.
      EXPECT_EQ(ReadFile(path + ".damaged-1"), data);
      // A second opening proves that the rescued entries and the new one were written to a sound
      // file, not just held in memory.
      Preferences again(folder.path);
      EXPECT_EQ(again.GetInt("coins"), 1);
      EXPECT_GE(CountSound(again), hasCopy ? 500 : c.leastWithoutCopy);
    }
  }
}

// Neither passes for the file of a new player.
TEST(Preferences, FindTheCopyOfAFileThatHasLostItsTable) {
  auto dropTable = [](const std::string& path) {
    sqlite3* db = nullptr;
    sqlite3_open(path.c_str(), &db);
    sqlite3_exec(db, "DROP TABLE preferences", nullptr, nullptr, nullptr);
    sqlite3_close(db);
  };
  auto leaveOneByte = [](const std::string& path) { WriteFile(path, "S"); };
  // The unary plus turns each lambda into a plain function pointer, since two lambdas have
  // different types and could not share one list.
  for (void (*damage)(const std::string&) : {+dropTable, +leaveOneByte}) {
    TempFolder folder;
    Fill(folder.path);
    std::string path = folder.path + "/preferences.sqlite";
    damage(path);
    EXPECT_EQ(CountSound(Preferences(folder.path)), 500);
    EXPECT_EQ(CountSound(Preferences(folder.path)), 500);

    // With a copy that can't be read either, the player begins anew and nothing is thrown away.
    damage(path);
    // The unreadable copy has to be moved aside before a new one takes its name, which would
    // otherwise overwrite it.
    WriteFile(path + ".copy", "precious");
    {
      Preferences p(folder.path);
      p.SetInt("coins", 1);
    }
    EXPECT_EQ(Preferences(folder.path).GetInt("coins"), 1);
    EXPECT_EQ(ReadFile(path + ".copy.damaged-1"), "precious");
  }
}

TEST(Preferences, AreThePlayersAlone) {
  TempFolder folder;
  std::string data = folder.path + "/new/data";
  Fill(data);
  auto permissions = [](const std::string& path) {
    // Masks off the special bits, so that only the read, write and execute bits are compared.
    return std::filesystem::status(path).permissions() & std::filesystem::perms(0777);
  };
  EXPECT_EQ(permissions(data), std::filesystem::perms(0700));
  std::string path = data + "/preferences.sqlite";
  std::filesystem::permissions(path, std::filesystem::perms(0644));  // as earlier versions did
  Preferences p(data);
  EXPECT_EQ(permissions(path), std::filesystem::perms(0600));
  EXPECT_EQ(permissions(path + ".copy"), std::filesystem::perms(0600));
}

// No file of this program may grow any more.
class FullDisk {
 public:
  // Writing beyond the limit raises SIGXFSZ, which would end the process; once it is ignored, the
  // write fails with an error instead. Only the soft limit is lowered, so the destructor may raise
  // it again without privileges.
  FullDisk() {
    _signal = signal(SIGXFSZ, SIG_IGN);
    getrlimit(RLIMIT_FSIZE, &_before);
    rlimit none = _before;
    none.rlim_cur = 0;
    setrlimit(RLIMIT_FSIZE, &none);
  }
  // The limit goes back first, so that it is never in force while the signal could still kill the
  // process.
  ~FullDisk() {
    setrlimit(RLIMIT_FSIZE, &_before);
    signal(SIGXFSZ, _signal);
  }

 private:
  rlimit _before;
  void (*_signal)(int);
};

TEST(Preferences, LoseNothingToAFullDisk) {
  TempFolder folder;
  Fill(folder.path);
  std::string path = folder.path + "/preferences.sqlite";
  std::string damaged = *ReadFile(path);
  std::fill_n(damaged.begin() + 30000, 10000, '\x7f');
  WriteFile(path, damaged);
  LogCapture log;
  {
    // Held in an optional so that the disk can have room again while p is still alive.
    std::optional<FullDisk> full(std::in_place);
    Preferences p(folder.path);
    EXPECT_EQ(CountSound(p), 500);
    EXPECT_FALSE(p.Flush());
    EXPECT_TRUE(p.IsFailing());
    // As long as no repaired file can be written, the damaged one must stay in place untouched,
    // even though all 500 entries are already readable through p.
    EXPECT_EQ(ReadFile(path), damaged) << "the only one there is";
    full.reset();
    // The same object has to recover by itself, without being opened again.
    EXPECT_TRUE(p.Flush());
    EXPECT_FALSE(p.IsFailing());
  }
  {
    TempFolder fresh;
    std::optional<FullDisk> full(std::in_place);
    Preferences p(fresh.path);
    p.SetInt("coins", 1);
    EXPECT_FALSE(p.Flush());
    full.reset();
    EXPECT_TRUE(p.Flush());
    EXPECT_EQ(Stored(fresh.path, "coins"), "integer:1");
  }
  EXPECT_EQ(CountSound(Preferences(folder.path)), 500);
}

TEST(Preferences, WaitForALockedFile) {
  TempFolder folder;
  Fill(folder.path);
  sqlite3* other = nullptr;
  sqlite3_open((folder.path + "/preferences.sqlite").c_str(), &other);
  ASSERT_EQ(sqlite3_exec(other, "BEGIN EXCLUSIVE", nullptr, nullptr, nullptr), SQLITE_OK);
  // Closing the connection rolls back its transaction and frees the lock after about 200 ms; the
  // opening below has to wait that long instead of giving up.
  std::thread release([other] {
    std::this_thread::sleep_for(std::chrono::milliseconds(200));
    sqlite3_close(other);
  });
  EXPECT_EQ(CountSound(Preferences(folder.path)), 500);
  release.join();
}

// The child writes pairs that always belong together and reports each flush through a pipe.
[[noreturn]] void WriteUntilKilled(const std::string& folder, int report) {
  Preferences p(folder);
  for (int i = p.GetInt("a") + 1;; i++) {
    p.SetInt("a", i);
    // The length swings with i, from no filler at 50 to 19,600 characters at 99, so the kills hit
    // writes of very different sizes.
    p.SetText("b", std::string(static_cast<size_t>(i % 50) * 400, 'x') + ToText(i));
    // A number is reported only after its flush succeeded, so the parent may demand at least that
    // number. _exit skips the clean-up that the child inherited from the test program.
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
    // With this end left open, the reading loop below would never see the end of the pipe.
    close(pipes[1]);
    int flushed = 0;
    // Waits for the first flush, so that every round has something that must not be lost.
    ASSERT_EQ(read(pipes[0], &flushed, sizeof flushed), ssize_t{sizeof flushed});
    std::this_thread::sleep_for(std::chrono::microseconds(random() % 30000));
    kill(child, SIGKILL);
    waitpid(child, nullptr, 0);
    // Collects the reports still in the pipe; the last one is the newest flush known to have
    // succeeded.
    for (int i; read(pipes[0], &i, sizeof i) == sizeof i;) flushed = i;
    close(pipes[0]);

    LogCapture log;
    Preferences p(folder.path);
    EXPECT_TRUE(log.Lines().empty());
    int a = p.GetInt("a");
    // The stored number may be ahead of the report, since the child can die between its commit and
    // its write to the pipe.
    EXPECT_GE(a, flushed);
    EXPECT_EQ(p.GetText("b"), std::string(static_cast<size_t>(a % 50) * 400, 'x') + ToText(a));
  }
}

}  // namespace
}  // namespace engine
