/*
 * Follows a cooldown from the start of the wait to the rush that ends it. Oven holds a real
 * cooldown and counts its rushes. Wait starts the cooldown and Open clicks the view to bring up
 * the rush screen, so Wait comes first; the count then tells whether a purchase reached the oven.
 */
#include "ScreenGame.h"
#include "engine/ui/Button.h"
#include "screens/timers/CooldownView.h"

namespace screens {
namespace {

// Something to wait for.
class Oven final : public engine::Component, public inn::IRushable {
 public:
  inn::AdType RushCooldownAd() const override { return inn::AdType::CookingMinigameCooldown; }
  inn::Cooldown* Cooldown() const override { return cooldown.get(); }
  engine::Sprite* RushHeaderIcon() const override { return nullptr; }
  std::string RushScreenName() const override { return "RushCooldownScreen"; }
  std::string RushDescription() const override { return "FEVER_MESSAGE"; }
  // Goes back to idle after completing, so the view stops showing the wait and the oven can be
  // started again.
  void Rush() override {
    ++rushes;
    cooldown->CompleteCooldown();
    cooldown->ResetToIdle();
  }
  // Owned by the oven; Cooldown() lends a plain pointer that is good while the oven lives.
  std::unique_ptr<inn::Cooldown> cooldown = std::make_unique<inn::Cooldown>("Oven");
  int rushes = 0;
};

class CooldownViewTest : public ScreenGame {
 protected:
  CooldownViewTest() {
    oven = (new SceneObject("Oven"))->Add<Oven>();
    economy->SetHardCurrency(100);
    economy->SetAdTicket(0);
    view = engine::Instantiate(engine::Assets::Load<SceneObject>("screens/Cooldown"), hud)
               ->Get<CooldownView>();
    view->Initialize(oven);
  }
  void Wait(float seconds) {
    oven->cooldown->Initialize(inn::Cooldown::CooldownState::Idle, 0, seconds);
    oven->cooldown->StartCoolingNow();
    Play(1);
  }
  void Open() {
    view->OnCooldownClicked();
    Play(1);
  }
  Oven* oven;
  CooldownView* view;
};

TEST_F(CooldownViewTest, SellsTheRestForGemsOrAnAd) {
  SceneObject* cooling = view->Owner()->Find("Cooling");
  EXPECT_FALSE(cooling->IsActive());
  Wait(250);
  EXPECT_TRUE(cooling->IsActive());
  // Wait has already let one second pass: 249 seconds are left, which is 4 times 60 and 9.
  EXPECT_EQ(cooling->Find("Text")->Get<engine::Label>()->Text(), "04:09");
  Open();
  ExpectFits("RushCooldownScreen(Clone)");
  Tap("Pay");
  Play(1);
  EXPECT_EQ(oven->rushes, 1);
  EXPECT_LT(economy->HardCurrency(), 100);
  EXPECT_FALSE(cooling->IsActive());
  EXPECT_FALSE(navigation->IsAnyPopupOpen());

  Wait(250);
  Open();
  Tap("Watch");
  Play(8);
  EXPECT_EQ(oven->rushes, 2);
}

TEST_F(CooldownViewTest, SellsNothingOnceTheWaitIsOver) {
  Wait(4);
  Open();
  // Wait and Open use up 2 of the 4 seconds, so the cooldown ends while the rush screen is open.
  // Its buttons must then neither charge nor rush.
  Play(4);
  for (const char* button : {"Pay", "Watch"}) {
    EXPECT_FALSE(engine::FindObject(button)->Get<engine::Button>()->IsInteractable());
    Tap(button);
  }
  EXPECT_EQ(economy->HardCurrency(), 100);
  EXPECT_EQ(oven->rushes, 0);
}

}  // namespace
}  // namespace screens
