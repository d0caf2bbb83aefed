/*
 * Hangs one ad button under the hud of a running game and has its three callbacks write words into
 * a single log, so a test reads both the outcome and the order of events from one string. The
 * ticket count decides whether a click starts an ad at once or first asks about spending a ticket.
 * Play lets time pass so that ads end and popups open or close before the next check.
 */
#include "ScreenGame.h"
#include "engine/ui/Button.h"
#include "inn/messages/AdMessages.h"
#include "screens/PopUps.h"
#include "screens/ads/AdButton.h"
#include "services/AdNetwork.h"
#include "toolkit/records/StatisticsController.h"

namespace screens {
namespace {

class AdButtonTest : public ScreenGame {
 protected:
  AdButtonTest() {
    button = engine::Instantiate(engine::Assets::Load<SceneObject>("screens/AdButton"), hud)
                 ->Get<AdButton>();
    button->Initialize({.confirmationClosed = [this] { log += "declined "; },
                        .preAdStarted = [this] { log += "begins "; },
                        .adCompleted = [this](bool seen) { log += seen ? "seen " : "missed "; }},
                       inn::AdType::MakeItDouble, inn::AdCategory::Rewarded);
    // With no ticket a click leads straight to the ad; a test that wants the question sets the
    // count itself.
    economy->SetAdTicket(0);
  }
  bool Sees(const char* indicator) { return button->Owner()->Find(indicator)->IsActiveSelf(); }
  double Watched() {
    return toolkit::StatisticsController::Instance()->GetStatisticValue("WatchAds");
  }

  AdButton* button;
  std::string log;
};

TEST_F(AdButtonTest, PaysEvenWhenItsScreenIsGone) {
  EXPECT_TRUE(Sees("Ad"));
  button->OnClicked();
  EXPECT_EQ(log, "begins ");
  // The ad is still running here. Its completion writes to the fixture's log, which outlives the
  // destroyed button.
  engine::Destroy(button->Owner());
  Play(7);
  EXPECT_EQ(log, "begins seen ");
  EXPECT_EQ(Watched(), 1);
}

TEST_F(AdButtonTest, ATicketTakesTheAdsPlace) {
  economy->SetAdTicket(1);
  EXPECT_TRUE(Sees("Ticket"));
  EXPECT_FALSE(Sees("Ad"));
  button->OnClicked();
  Play(1);
  ExpectFits("WarningSpendTicket");
  Tap("Spend");
  EXPECT_EQ(log, "begins seen ");
  EXPECT_EQ(economy->AdTicket(), 0);
  // A spent ticket counts in WatchAds just like an ad that was watched.
  EXPECT_EQ(Watched(), 1);
  Play(1);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
  EXPECT_EQ(log, "begins seen ") << "nothing was declined";
  EXPECT_TRUE(Sees("Ad"));

  economy->SetAdTicket(2);
  button->OnClicked();
  Play(1);
  Tap("Watch");
  Play(7);
  EXPECT_EQ(log, "begins seen begins seen ");
  // Choosing Watch leaves both tickets alone.
  EXPECT_EQ(economy->AdTicket(), 2);

  log.clear();
  button->OnClicked();
  Play(1);
  navigation->PopPresentedNavigationItem();  // the back key
  Play(1);
  EXPECT_EQ(log, "declined ");
  button->SetInteractable(false);
  EXPECT_FALSE(Sees("Ticket"));
}

TEST_F(AdButtonTest, ARushHourThatIsCutOffGivesItsTicketBack) {
  economy->SetAdTicket(2);
  PopUps::Present("RushFeverScreen")
      ->Owner()
      ->Find("Panel/Content/Watch")
      ->Get<AdButton>()
      ->OnClicked();
  Play(1);
  Tap("Spend");
  Play(10);
  // One of the 2 tickets is spent; reopening during the rush brings the count back to 2.
  EXPECT_EQ(economy->AdTicket(), 1);
  Reopen();
  Play(1);
  EXPECT_EQ(economy->AdTicket(), 2);
}

TEST_F(AdButtonTest, TellsWhenThereIsNoAd) {
  engine::State<services::AdNetwork>().hasVideos = false;
  button->OnClicked();
  EXPECT_EQ(log, "begins missed ");
  Play(1);
  ExpectFits("WarningAdNotAvailable(Clone)");
  EXPECT_EQ(Watched(), 0);
}

}  // namespace
}  // namespace screens
