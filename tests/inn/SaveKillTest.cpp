// Kills the game while it is played, and looks at what it finds afterwards.
//
// BURROWELL_KILLS=300 burrowell_tests --gtest_filter=SaveKill.AtAnyMoment does so at random.
#include <fcntl.h>
#include <signal.h>
#include <sys/wait.h>
#include <unistd.h>

#include <chrono>
#include <random>
#include <thread>

#include "Caretaker.h"
#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "framework/save/SaveController.h"
#include "framework/save/SaveManager.h"
#include "house_activities/minigames/MiniGameData.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/RewardsManager.h"
#include "inn/messages/FeverMessages.h"
#include "screens/levelup/PendingLevels.h"

namespace inn {
namespace {

// The victim is a fresh process of this same program, so its folder and seed reach it through the
// environment.
constexpr const char* kFolder = "BURROWELL_KILL_FOLDER";
constexpr const char* kSeed = "BURROWELL_KILL_SEED";

// What the victim notes after each frame.
struct Moment {
  double seconds;   // of the machine's clock
  size_t progress;  // all that the save holds
  int deals;        // bought or claimed so far
};

// On Linux this clock is shared by the whole system, so times noted by the victim can be compared
// with those of the process that kills it.
double Seconds() {
  return std::chrono::duration<double>(std::chrono::steady_clock::now().time_since_epoch()).count();
}

// Condenses the saved values, in their order, into one number. The line break after each value
// keeps "1", "23" apart from "12", "3". Comparing across processes relies on std::hash giving
// equal results in two runs of one executable.
size_t Progress() {
  std::string all;
  for (auto& collection : framework::SaveManager::SaveScritableFile()->Collections()) {
    for (auto& variable : collection.Variables()) all += variable.Value() + '\n';
  }
  return std::hash<std::string>()(all);
}

class SaveKill : public engine::TestGame {
 protected:
  void Open(const std::string& data) {
    Close();
    platform.emplace(engine::Platform::Options{.dataFolder = data});
    run.emplace();
  }
  // The run ends before the platform it was started on.
  void Close() {
    run.reset();
    platform.reset();
  }
  static std::string JournalOf(const std::string& data) { return data + ".journal"; }

  // Starts the game anew on that folder; it ends only by a kill. Gives its process.
  pid_t StartVictim(const std::string& data, unsigned seed) {
    setenv(kFolder, data.c_str(), 1);
    setenv(kSeed, std::to_string(seed).c_str(), 1);
    // An old journal would satisfy the wait for the first moments before the new victim has
    // written any, since several victims share a folder.
    unlink(JournalOf(data).c_str());
    pid_t victim = fork();
    if (victim != 0) return victim;
    freopen("/dev/null", "w", stdout);
    freopen("/dev/null", "w", stderr);
    execl("/proc/self/exe", "victim", "--gtest_filter=SaveKill.DISABLED_Victim",
          "--gtest_also_run_disabled_tests", nullptr);
    // Reached only when execl fails. _exit leaves without the exit handlers and buffers copied
    // from the parent.
    _exit(1);
  }
  static std::vector<Moment> ReadJournal(const std::string& data) {
    std::string text = engine::ReadFile(JournalOf(data)).value_or("");
    // The division drops a record that was cut short at the end. With records of 24 bytes, 490
    // bytes give 20 moments and the last 10 bytes are ignored.
    std::vector<Moment> moments(text.size() / sizeof(Moment));
    if (!moments.empty()) {
      std::memcpy(moments.data(), text.data(), moments.size() * sizeof(Moment));
    }
    return moments;
  }

  // For the victim.
  bool Buy() {
    auto* economy = EconomyManager::Instance();
    for (auto* item : engine::Assets::LoadAll<FurnitureData>("inn/rooms/Furniture/")) {
      for (const auto& skin : item->Skins()) {
        const PurchaseData& price = skin->PurchaseData();
        // Spending comes last in the condition because it also pays: it must not run for a skin
        // that is owned or costs another currency.
        if (skin->UnlockData().IsUnlocked() || price.CurrencyType() != CurrencyType::SoftCurrency ||
            !economy->SpendCurrency(price.Price(), price.CurrencyType())) {
          continue;
        }
        item->SetCurrentSkin(skin);
        return true;
      }
    }
    return false;
  }
  void Claim() {
    screens::PendingLevels::Add(1);
    // The frame lets the game meet the pending level before it is taken back and its reward
    // claimed.
    Frame();
    screens::PendingLevels::Take(1);
    RewardsManager::Instance()->ClaimReward(*EconomyManager::Instance()->GetRewardByLevel(1));
  }
  // A mini-game's reward, often with an advertisement before it is shown.
  void Win() {
    auto* game = engine::Assets::Load<house_activities::MiniGameData>("minigames/Games/Cooking");
    game->Rush();
    RewardData reward;
    reward.Payouts() = {{CurrencyType::SoftCurrency, 40}, {CurrencyType::HardCurrency, 2}};
    game->SetFinalReward(reward, {});
    game->ClaimReward(1);
  }
  void Rush() {
    // The gems are paid before the event goes out; without two of them nothing is announced.
    if (!EconomyManager::Instance()->SpendCurrency(2, CurrencyType::HardCurrency)) return;
    toolkit::EventBus::Instance().PublishEvent(nullptr, FeverMessages::FeverRushed{.Gems = 2});
  }
};

TEST_F(SaveKill, DISABLED_Victim) {
  const char* data = std::getenv(kFolder);
  ASSERT_TRUE(data);
  std::mt19937 random(static_cast<unsigned>(std::atoi(std::getenv(kSeed))));
  Open(data);
  for (auto load = run->scenes.Load(1); !load->IsDone();) Frame();
  Play(1);
  EconomyManager::Instance()->SetSoftCurrency(5000);
  Caretaker caretaker(7);
  // Moments go out by plain write calls with no buffer in the process, so those already written
  // outlast the kill.
  int journal = open(JournalOf(data).c_str(), O_WRONLY | O_CREAT | O_APPEND, 0644);
  // Whatever is found later is at least as new as the first moment.
  framework::SaveManager::Serialize();
  ASSERT_TRUE(platform->preferences.Flush());
  Moment moment{.seconds = Seconds(), .progress = Progress()};
  ASSERT_EQ(write(journal, &moment, sizeof moment), ssize_t{sizeof moment});
  for (double last = moment.seconds;;) {
    std::this_thread::sleep_for(std::chrono::milliseconds(15));
    double now = Seconds();
    // A frame takes at least 15 ms, so one chance in 60 makes a deal about once a second.
    if (random() % 60 == 0) {
      ++moment.deals;
      switch (random() % 5) {
        case 0:
          Win();
          break;
        case 1:
          Rush();
          break;
        case 2:
          Claim();
          break;
        // Takes two of the five numbers, so buying is tried most often; once nothing can be
        // bought, a level is claimed instead.
        default:
          if (!Buy()) Claim();
      }
    }
    caretaker.Work();
    // The frame is given the real time that has passed, so the game's own timers keep pace with
    // the clock in the journal.
    Frame(now - last);
    last = now;
    moment.seconds = Seconds();
    moment.progress = Progress();
    ASSERT_EQ(write(journal, &moment, sizeof moment), ssize_t{sizeof moment});
  }
}

TEST_F(SaveKill, AtAnyMoment) {
  const char* wanted = std::getenv("BURROWELL_KILLS");
  int kills = wanted ? std::atoi(wanted) : 1;
  std::mt19937 random(static_cast<unsigned>(getpid()));
  double oldest = 0, oldestDeal = 0;
  for (int kill = 0; kill < kills; ++kill) {
    // Twenty kills in a row use one folder, 0 to 19 the first and 20 to 39 the next, so most
    // victims start from what an earlier kill left behind.
    std::string data = folder.path + "/victim" + std::to_string(kill / 20);
    Close();
    pid_t victim = StartVictim(data, random());
    while (ReadJournal(data).size() < 20) {
      // With WNOHANG the result is 0 as long as the victim runs; anything else means that it
      // stopped before it was killed.
      ASSERT_EQ(waitpid(victim, nullptr, WNOHANG), 0) << "the victim has ended by itself";
      usleep(20000);
    }
    // A random run strikes within nine seconds, a plain one within a millisecond, to stay quick.
    usleep(random() % (wanted ? 9'000'000 : 1000));
    double killed = Seconds();
    ::kill(victim, SIGKILL);
    waitpid(victim, nullptr, 0);

    engine::LogCapture log;
    Open(data);
    size_t found = Progress();
    EXPECT_TRUE(log.Texts(engine::LogLevel::Error).empty());
    std::vector<Moment> moments = ReadJournal(data);
    // Searches from the newest moment back, so that a state that occurred twice is taken at its
    // latest.
    auto same = std::find_if(moments.rbegin(), moments.rend(),
                             [&](const Moment& m) { return m.progress == found; });
    ASSERT_NE(same, moments.rend()) << "a state that the player never had";
    // A state lasts until the next one.
    double until = same == moments.rbegin() ? killed : std::prev(same)->seconds;
    double dealt = killed;
    for (const Moment& m : moments) {
      // Finds the earliest moment with a deal that the save lacks. If there is none, the time
      // stays that of the kill and the loss is zero.
      if (m.deals > same->deals) dealt = std::min(dealt, m.seconds);
    }
    oldest = std::max(oldest, killed - until);
    oldestDeal = std::max(oldestDeal, killed - dealt);
    if (wanted) {
      printf("%d: lost %.2f s, deals of %.2f s\n", kill, killed - until, killed - dealt);
      fflush(stdout);
      // These limits apply to random runs; a plain run is content with a state that once existed
      // and loads without errors.
      EXPECT_LE(killed - until, 5);
      EXPECT_LE(killed - dealt, 1);
    }
  }
  if (wanted) printf("at most %.2f s, deals of %.2f s\n", oldest, oldestDeal);
}

}  // namespace
}  // namespace inn
