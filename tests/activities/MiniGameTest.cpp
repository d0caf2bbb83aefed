/*
 * Plays the mini-games through the controller, their pop-ups and their runners. SkillTest lets
 * players of different skill play ten stages and checks how many they win. The other tests follow
 * the reward from the score to the player's balance, through cooling, restarts and advertisements,
 * and check that each way out leaves no pop-up behind.
 */
#include <map>

#include "engine/core/AssetStore.h"
#include "engine/core/Random.h"
#include "engine/platform/Log.h"
#include "house_activities/minigames/AerobicsGameRunner.h"
#include "house_activities/minigames/CookingGameRunner.h"
#include "house_activities/minigames/ImpostorGameRunner.h"
#include "house_activities/minigames/MiniGameData.h"
#include "house_activities/minigames/MiniGameScoreView.h"
#include "house_activities/minigames/MinigameController.h"
#include "house_activities/minigames/MinigameView.h"
#include "inn/catalog/ZoneData.h"
#include "screens/PopUps.h"
#include "screens/ScreenGame.h"
#include "services/AdNetwork.h"
#include "services/CCPA.h"

namespace house_activities {
namespace {

using engine::Ref;
using engine::SceneObject;

// Plays the real mini-games through their pop-ups.
class MiniGameTest : public screens::ScreenGame {
 protected:
  MiniGameTest() { Prepare(); }
  void Prepare() {
    for (inn::ZoneData* zone : hotel->Zones()->Zones()) zone->SetUnlocked();
    Play(1);
    // Clears whatever pop-ups are open by now, so that a test begins in the bare inn.
    navigation->CloseAll();
    Play(0.5);
    controller = engine::FindFirst<MinigameController>();
  }
  // The controller belongs to the game that was closed, so Prepare has to look it up again.
  void Reopen() {
    ScreenGame::Reopen();
    Prepare();
  }

  MiniGameData* Game(const std::string& name) {
    return engine::Assets::Load<MiniGameData>("minigames/Games/" + name);
  }
  // Up to the first stage.
  MiniGameRunner* Start(const std::string& name) {
    controller->OpenMiniGame(Game(name));
    Play(1);
    EXPECT_TRUE(Tap("Start"));
    Play(3.6);
    auto* runner = engine::FindFirst<MiniGameRunner>();
    // EXPECT and not ASSERT, because a fatal check can't be used in a function that returns a
    // value.
    EXPECT_TRUE(runner && runner->IsStageRunning());
    return runner;
  }
  // Adds soft and hard currency together; PaysOnceAndRests compares it with the sum of both
  // balances.
  double Won(const inn::RewardData& reward) {
    double sum = 0;
    for (const auto& payout : reward.Payouts()) sum += payout.Amount;
    return sum;
  }

  MinigameController* controller = nullptr;
};

// How well somebody plays: the chance that a move is the right one.
struct Skill {
  const char* game;
  double right;
  int least, most;  // stages won of ten
};
// GoogleTest finds this by its name and shows the player in its messages.
void PrintTo(const Skill& skill, std::ostream* out) {
  *out << skill.game << " " << skill.right;
}

// Plays with the skill of its parameter. There is a Move for each kind of runner, and all take
// `next`, though only aerobics uses it: it is the first mark that hasn't been tried yet.
class SkillTest : public MiniGameTest, public testing::WithParamInterface<Skill> {
 protected:
  bool IsRight() { return engine::Random::Value() <= GetParam().right; }

  void Move(AerobicsGameRunner& game, double& next) {
    // Once at each mark, on it or too early.
    size_t mark = static_cast<size_t>(game.Achieved());
    // This mark was tried already, or all are done.
    if (static_cast<double>(mark) < next || mark >= game.Targets().size()) return;
    // For a mark at 0.50 an early tap comes from 0.41 on and a right one from 0.47 on.
    if (game.NormalizedElapsed() < game.Targets()[mark] - 0.03f) {
      // Decided once for a mark. A new draw in each frame would make an early tap almost certain,
      // even for a good player.
      if (!isEarlyDecided) isEarly = !IsRight();
      isEarlyDecided = true;
      if (!isEarly || game.NormalizedElapsed() < game.Targets()[mark] - 0.09f) return;
    }
    isEarlyDecided = false;
    // Set even if the tap misses, so that a missed mark gets no second try.
    next = static_cast<double>(mark) + 1;
    game.OnTapReceived();
  }
  void Move(CookingGameRunner& game, double&) {
    const auto& recipe = game.RecipeIngredients();
    const auto& offered = game.AvailableIngredients();
    auto& wanted = recipe[static_cast<size_t>(game.Achieved())];
    // The random pick may happen to be the wanted one, so even a player with skill 0 may win a
    // stage.
    int any = engine::Random::Range(0, static_cast<int>(offered.size()));
    game.SelectIngredient(IsRight() ? wanted : offered[static_cast<size_t>(any)]);
  }
  void Move(ImpostorGameRunner&, double&) {
    // Whoever doesn't see the difference taps somebody in the crowd, which does nothing.
    if (!IsRight()) return;
    for (auto* impostor : engine::FindAll<MinigameImpostorGuest>()) impostor->OnDiscovered();
  }

  bool isEarly = false, isEarlyDecided = false;
};

TEST_P(SkillTest, GetsAsFarAsItDeserves) {
  MiniGameRunner* runner = Start(GetParam().game);
  int won = 0, ended = 0, stages = 0;
  runner->StageCompleted.Add(runner, [&] { ++won, ++ended; });
  runner->StageFailed.Add(runner, [&] { ++ended; });
  runner->StageStarted.Add(runner, [&] { ++stages; });
  // Start has already brought the first stage up, before this listener was added.
  stages = 1;
  Ref<MiniGameRunner> alive = runner;
  double wait = 0, next = 0;
  // At most 200 seconds of play, in steps as long as those of Frame.
  for (double t = 0; t < 200 && alive && ended < 10; t += 0.02) {
    Frame();
    // The marks count from zero again in the next stage.
    if (!alive->IsStageRunning()) next = 0;
    // The pause runs down only while a stage is running.
    if (!alive->IsStageRunning() || (wait -= 0.02) > 0) continue;
    if (auto* aerobics = dynamic_cast<AerobicsGameRunner*>(runner)) {
      Move(*aerobics, next);
    } else {
      // One move every 0.8 seconds, that is every 40 frames. Aerobics sets no pause, because its
      // Move has to watch the time in every frame.
      wait = 0.8;
      if (auto* cooking = dynamic_cast<CookingGameRunner*>(runner)) Move(*cooking, next);
      if (auto* impostor = dynamic_cast<ImpostorGameRunner*>(runner)) Move(*impostor, next);
    }
  }
  EXPECT_EQ(ended, 10) << "each stage ends once";
  EXPECT_EQ(stages, 10);
  EXPECT_GE(won, GetParam().least);
  EXPECT_LE(won, GetParam().most);
  Play(2);
  // Whoever won something sees the score; whoever won nothing is back in the inn with no game
  // open.
  EXPECT_EQ(engine::FindObject("Score") != nullptr, won > 0) << "nobody is stuck";
  EXPECT_EQ(MinigameController::IsMiniGameOpen(), won > 0);
}

// A perfect player has to win all ten stages. The ranges of the others leave room for luck.
INSTANTIATE_TEST_SUITE_P(Players, SkillTest,
                         testing::Values(Skill{"Aerobics", 1, 10, 10}, Skill{"Aerobics", 0.3, 0, 3},
                                         Skill{"Cooking", 1, 10, 10}, Skill{"Cooking", 0, 0, 1},
                                         Skill{"Impostor", 1, 10, 10},
                                         Skill{"Impostor", 0.03, 0, 5}));

TEST_F(MiniGameTest, PaysOnceAndRests) {
  MiniGameRunner* runner = Start("Cooking");
  auto* cooking = static_cast<CookingGameRunner*>(runner);
  // Picking exactly the recipe wins the first stage, so there is something to pay out.
  for (Ref<engine::Sprite> ingredient : cooking->RecipeIngredients()) {
    cooking->SelectIngredient(ingredient);
  }
  double won = Won(runner->GetFinalReward());
  EXPECT_GT(won, 0);
  Play(0.1);
  engine::FindFirst<MinigameView>()->OnCloseClicked();
  Play(0.5);
  // Noted before the claims, so that the difference is what they paid.
  double coins = economy->SoftCurrency(), gems = economy->HardCurrency();
  auto* score = engine::FindFirst<MiniGameScoreView>();
  score->OnClaimClicked();
  // A second tap on the same button must not pay again.
  score->OnClaimClicked();
  Play(4);
  EXPECT_EQ(economy->SoftCurrency() + economy->HardCurrency() - coins - gems, won);
  EXPECT_FALSE(MinigameController::IsMiniGameOpen());
  EXPECT_TRUE(Game("Cooking")->IsCooling());
  controller->OpenMiniGame(Game("Cooking"));
  EXPECT_FALSE(MinigameController::IsMiniGameOpen()) << "everybody rests";

  Reopen();
  EXPECT_TRUE(Game("Cooking")->IsCooling()) << "also when the game was closed";
  // Ends the rest early; the reopening after it shows that this is saved too.
  Game("Cooking")->Rush();
  EXPECT_TRUE(Game("Cooking")->IsReady());
  Reopen();
  EXPECT_TRUE(Game("Cooking")->IsReady());
}

// The reward waits for an advertisement: every third one for an interstitial, or for the video that
// doubles it.
TEST_F(MiniGameTest, AnAdThatIsCutOffTakesNoReward) {
  inn::RewardData reward;
  reward.Payouts() = {{inn::CurrencyType::SoftCurrency, 30}};
  // Four cases with a reward of 30: only the doubled one that isn't killed pays 60, the others pay
  // 30.
  for (bool doubles : {false, true}) {
    for (bool isKilled : {true, false}) {
      SCOPED_TRACE(std::string(doubles ? "doubled" : "third") + (isKilled ? ", killed" : ""));
      // The round before left the game cooling.
      Game("Cooking")->Rush();
      // One strike short of the limit, so that the next claim is the one that brings the
      // interstitial.
      platform->preferences.SetInt(MiniGameData::StrikesKey, MiniGameData::MaxStrikes - 1);
      Game("Cooking")->SetFinalReward(reward, {});
      double before = economy->SoftCurrency();
      if (doubles) {
        Game("Cooking")->SecureReward();
      } else {
        Game("Cooking")->ClaimReward(1);
      }
      Play(1);
      // Nothing is paid while the advertisement is up.
      EXPECT_EQ(economy->SoftCurrency(), before);
      if (isKilled) {
        // Whatever isn't on the disk is lost here, so the 30 can only come from what was saved
        // before the advertisement.
        Kill();
        Open();
        Meet();
        Prepare();
      } else if (doubles) {
        // Stands for a video watched to its end: the claim now pays twice the reward.
        Game("Cooking")->ClaimReward(2);
      } else {
        ASSERT_TRUE(Tap("Close"));
      }
      Play(4);
      EXPECT_EQ(economy->SoftCurrency(), before + (doubles && !isKilled ? 60 : 30));
      EXPECT_TRUE(Game("Cooking")->IsCooling());
    }
  }
}

// The cross leads from the play to the score and out of it, also under news that came meanwhile.
TEST_F(MiniGameTest, IsLeftByItsCross) {
  auto* cooking = static_cast<CookingGameRunner*>(Start("Cooking"));
  for (Ref<engine::Sprite> ingredient : cooking->RecipeIngredients()) {
    cooking->SelectIngredient(ingredient);
  }
  Play(0.1);
  // Taps the place on the screen instead of calling the handler, so something lying over the cross
  // would make the test fail.
  auto tapCross = [] {
    engine::Pointer::Tap(
        PointOf(engine::FindObject("MiniGameCooking(Clone)")->Find("Panel/Close")));
  };
  tapCross();
  Play(1);
  ASSERT_TRUE(engine::FindObject("Score"));
  tapCross();
  Play(1);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  EXPECT_TRUE(Game("Cooking")->IsReady()) << "nothing was taken";

  Start("Cooking");
  // The news opens over the running game. Closing the game must take away its own pop-up and leave
  // the news.
  auto* news = screens::PopUps::Present("WarningFishUnlocked");
  Play(0.5);
  engine::FindFirst<MinigameView>()->OnCloseClicked();
  Play(1);
  EXPECT_FALSE(engine::FindObject("MiniGameCooking(Clone)"));
  EXPECT_TRUE(news->Owner()->IsActive());
  EXPECT_FALSE(MinigameController::IsMiniGameOpen());

  Start("Impostor");
  // Closed from outside and not by its own button; the controller must still notice it and give
  // the back button free.
  navigation->CloseAll();
  Play(1);
  EXPECT_FALSE(MinigameController::IsMiniGameOpen());
  EXPECT_TRUE(framework::PopupNavigationController::AllowBackButton());
}

TEST_F(MiniGameTest, CallsFromItsZoneUntilItWasPlayed) {
  Play(2);
  SceneObject* call = engine::FindObject("CafeGame");
  SceneObject* ready = call->Find("Call/Shown/Ready");
  EXPECT_TRUE(ready->IsActive());
  ready->Get<engine::Button>()->Click();
  EXPECT_TRUE(MinigameController::IsMiniGameOpen());
  Play(1);
  // Opened and left without a win, the game doesn't begin to rest.
  engine::FindFirst<MinigameView>()->OnCloseClicked();
  Play(1);

  // Claiming an empty reward is enough to start the rest, without playing a stage.
  Game("Cooking")->SetFinalReward(inn::RewardData(), {});
  Game("Cooking")->ClaimReward(1);
  Play(1);
  EXPECT_FALSE(ready->IsActive());
  EXPECT_TRUE(call->Find("Call/Shown/Timer")->IsActive());
}

// Without a win the cross leads straight out: no score, no rest, and the back button works again.
TEST_F(MiniGameTest, LeavesAPlayerWhoWonNothing) {
  Start("Impostor");
  engine::FindFirst<MinigameView>()->OnCloseClicked();
  Play(1);
  EXPECT_FALSE(MinigameController::IsMiniGameOpen());
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  EXPECT_TRUE(framework::PopupNavigationController::AllowBackButton());
  EXPECT_TRUE(Game("Impostor")->IsReady());
}

}  // namespace
}  // namespace house_activities
