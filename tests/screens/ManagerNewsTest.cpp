/*
 * Drives manager news through the game's own events and checks what appears on screen and for how
 * long. An unlocked manager brings a pop-up, while an activated skill brings the strip named by
 * `kStrip`. The skill tests publish through `Activate` and then let time run before they ask
 * `IsShown`.
 */
#include "ScreenGame.h"
#include "inn/messages/FeverMessages.h"
#include "inn/messages/GameplayMessages.h"
#include "screens/PopUps.h"
#include "sim/staff/WorkersController.h"

namespace screens {
namespace {

using toolkit::EventBus;

class ManagerNewsTest : public ScreenGame {
 protected:
  static constexpr const char* kStrip = "WarningSkillActivated";
  void Activate(const std::string& manager) {
    auto* data = engine::Assets::Load<inn::CharacterData>("inn/Managers/" + manager);
    EventBus::Instance().PublishEvent(nullptr, inn::WorkerManagerSkillActivated{.Manager = data});
  }
  bool IsShown() { return navigation->IsPopupEnabled(kStrip); }
};

TEST_F(ManagerNewsTest, WelcomesANewManager) {
  hotel->WorkersController()->UnlockManager("Captain");
  Play(1);
  ExpectFits("WarningBuyWorkerPurchased");
  EXPECT_EQ(TextOf("WarningBuyWorkerPurchased/Panel/Content/Name"), "Captain");
  Tap("Done");
  Play(1);
  EXPECT_FALSE(navigation->IsAnyPopupOpen());
}

TEST_F(ManagerNewsTest, TellsOfASkillForAWhile) {
  Activate("Promoter");
  EXPECT_FALSE(IsShown()) << "this one begins too often";
  Activate("Captain");
  Play(3);
  ExpectFits(kStrip);
  // The same skill begins again three seconds in. The strip is still up four seconds later and
  // gone after six.
  Activate("Captain");
  Play(4);
  EXPECT_TRUE(IsShown());
  Play(2);
  EXPECT_FALSE(IsShown());

  // Back closes the strip early and the catalog opens. Seven seconds after the activation the
  // strip's own time is over, and its end must not close the catalog.
  Activate("Captain");
  Play(1);
  Back();
  Play(1);
  PopUps::Push("StoreCatalog");
  Play(5);
  EXPECT_TRUE(navigation->IsPopupEnabled("StoreCatalog")) << "only its own strip is closed";
}

TEST_F(ManagerNewsTest, KeepsQuietDuringAFever) {
  EventBus::Instance().PublishEvent(nullptr, inn::FeverMessages::FeverRushed{});
  Activate("Captain");
  EXPECT_FALSE(IsShown());
}

}  // namespace
}  // namespace screens
