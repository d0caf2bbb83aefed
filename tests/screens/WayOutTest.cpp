// Whatever covers the screen leaves a way on: on every shape of screen, and whatever comes between.
#include "MonkeyGame.h"
#include "engine/core/AssetStore.h"
#include "engine/core/SceneSearch.h"
#include "engine/ui/Aim.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/economy/EconomyManager.h"
#include "screens/tutorial/BWTutorialBlock.h"
#include "screens/tutorial/BWTutorialControllerBase.h"
#include "toolkit/records/StatisticsController.h"

namespace screens {
namespace {

struct Shape {
  int width, height;
  int firstTrouble;
};
void PrintTo(const Shape& shape, std::ostream* out) {
  *out << shape.width << "x" << shape.height;
}

class WayOutTest : public MonkeyGame, public testing::WithParamInterface<Shape> {
 protected:
  WayOutTest() : MonkeyGame(1) {
    engine::Screen::SetSize(GetParam().width, GetParam().height);
    Open();
  }

  // Where the lessons are.
  static std::string Step() {
    for (auto* lesson : engine::FindAll<BWTutorialBlock>()) {
      if (lesson->CurrentStep()) return lesson->Name() + "/" + lesson->CurrentStep()->Name();
    }
    return "";
  }
  // Touches what the game offers until `isDone`; false when that takes too long.
  bool GoOn(const std::function<bool()>& isDone) {
    engine::Walk walk(
        "tap DialogInput or pointed-at or Claim or Done or Close or GoLeft or "
        "GuideWidget/ClaimGoal "
        "or DroppedCurrency or CheckIn or ServiceRequestView or InviteButton until lessonsLeft < 0 "
        "within 9999");
    for (double now = 0; now < 90; now += 1.0 / 30) {
      if (isDone()) return true;
      walk.Update(now);
      Frame(1.0 / 30);
    }
    return false;
  }
  void Interrupt(int kind) {
    if (kind == 0) {
      for (int i = 0; i < 3; ++i) Do("drag 0.5,0.75 to 0.5,0.25");
    } else if (kind == 1) {
      // As "Take a look" does below the level of the arrows.
      inn::HotelController::Instance()->SelectZone(
          engine::Assets::Load<inn::ZoneData>("inn/Zones/Pond"));
    } else {
      run->Quit();
      StartAgain();
      Open();
    }
    Play(0.5);
  }
};

TEST_P(WayOutTest, ThroughAllLessons) {
  auto isTaught = [] { return BWTutorialControllerBase::IsTutorialFinished("Main"); };
  std::set<std::string> met;
  // Over the three shapes everything comes between at every step.
  int kind = GetParam().firstTrouble;
  while (!isTaught()) {
    std::string step = Step();
    if (!step.empty() && met.insert(step).second) Interrupt(kind++ % 3);
    step = Step();
    ASSERT_TRUE(GoOn([&] { return isTaught() || Step() != step; })) << "stuck at " << step;
  }
  EXPECT_GE(met.size(), 20u);
  EXPECT_TRUE(framework::PopupNavigationController::AllowBackButton());
}

// What is lit and explained later: the rush hour, the tickets, the next zone on the map.
TEST_P(WayOutTest, ThroughAllExplanations) {
  TutorialManager::SkipAll();
  for (const char* shown : {"TutorialFeverShown", "TutorialTicketShown"}) {
    platform->preferences.Delete(shown);
  }
  for (const char* room : {"Room2", "Room3", "Room4"}) {
    auto* item =
        engine::Assets::Load<inn::FurnitureData>(std::string("inn/rooms/Furniture/") + room);
    for (inn::FurnitureSkinData* skin : item->Skins()) item->SetCurrentSkin(skin);
  }
  const std::string kOn =
      "tap DialogInput until no DialogInput\n"
      "wait 1\n"
      "tap RoadmapView/Panel/Close or Furniture or Close until see StoreCatalog within 10\n"
      "tap StoreCatalog/Close until no StoreCatalog";
  // The map comes by itself.
  Interrupt(2);
  Do("tap Claim or Done or DailyRewardsScreen/Close until see RoadmapView within 30\n"
     "wait until see DialogInput\n" +
     kOn);
  for (auto happen : std::initializer_list<void (*)()>{
           [] { toolkit::StatisticsController::Instance()->ReportStatistic("FeverTakeOrders", 5); },
           [] { inn::EconomyManager::Instance()->AddCurrency(1, inn::CurrencyType::AdTicket); }}) {
    Interrupt(2);
    happen();
    Interrupt(0);
    Do("wait until see DialogInput within 10\n" + kOn);
  }
}

// However far the inn has come, whoever starts the game again is back at work after a few taps.
TEST_P(WayOutTest, BackToWorkWithinTenTaps) {
  TutorialManager::SkipAll();
  platform->Manual()->SetUtcNow({2026, 12, 10, 9});
  for (size_t owned : {0, 4, 10, 25, 1000}) {
    for (auto* item : engine::Assets::LoadAll<inn::FurnitureData>("inn/rooms/")) {
      for (inn::FurnitureSkinData* skin : item->Skins()) {
        if (owned > 0) item->SetCurrentSkin(skin), --owned;
      }
    }
    platform->Manual()->Advance(engine::TimeSpan::FromDays(1));
    Interrupt(2);
    int taps = 0;
    for (int quiet = 0; quiet < 3 && taps <= 10; ++quiet) {
      Play(1);
      for (const char* name : {"DialogInput", "Claim", "Done", "Close"}) {
        auto found = engine::FindObjects(name);
        auto free = std::ranges::find_if(
            found, [](engine::SceneObject* object) { return engine::Aim::At(object).isTaken; });
        if (free == found.end()) continue;
        engine::Pointer::Tap(engine::Aim::At(*free).point);
        ++taps;
        quiet = -1;
        break;
      }
    }
    EXPECT_LE(taps, 10);
    Do("tap InviteButton until see NormalGuestHolder within 5");
  }
}

INSTANTIATE_TEST_SUITE_P(Screens, WayOutTest,
                         testing::Values(Shape{540, 960, 0}, Shape{768, 1024, 1},
                                         Shape{1080, 2400, 2}),
                         testing::PrintToStringParamName());

}  // namespace
}  // namespace screens
