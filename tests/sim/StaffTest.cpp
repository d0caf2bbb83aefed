/*
 * Puts workers into the small inn and checks what they do for it: helpers who answer orders, and
 * managers whose skills run in turns of cooling and executing. The fixture writes its own workers,
 * catalogs, skills and an extended scene, and opens that scene after the files are in place. Tests
 * unlock a worker, play for a chosen time and read the skill's status, the coins or the guests.
 * The chosen times follow from the durations in the worker data, so the two have to be changed
 * together.
 */
#include <gmock/gmock.h>

#include "SmallInn.h"
#include "engine/ui/Button.h"
#include "framework/texts/Localization.h"
#include "inn/messages/ViewMessages.h"
#include "sim/staff/WorkerManagerHolder.h"
#include "sim/staff/WorkersController.h"

namespace sim {

// Stands for the visitors whom nobody invited.
class Intruders : public engine::Component, public IVisitorsController {
 public:
  GuestHolder* CurrentSpecial() const override { return current; }
  // Adds one if somebody is there and nothing otherwise; the count has to come before the
  // reference is cleared.
  void RepelCurrent() override {
    repelled += current != nullptr;
    current = nullptr;
  }
  void UnlockRandom() override {}

  // Set by a test to let an intruder in; empty while there is none.
  engine::Ref<GuestHolder> current;
  int repelled = 0;
};

// Registers the class by name, which lets the scene below create it from "Intruders".
ENGINE_TYPE(Intruders) {
  type.Base<engine::Component>();
}

namespace {

using inn::CharacterData;
using Status = NormalGuestHolder::Status;
using SkillStatus = CharacterData::SkillStatus;

// Unless an entry says otherwise, a skill cools for 6 seconds and runs for 4. Guard and
// Receptionist cool for 1 and run for 60, so they start early and outlast their tests. A to G add
// nothing of their own: seven equal helpers, one more than may work at a time.
constexpr const char* kWorkers = R"({
  "$each": {"$type": "CharacterData", "drawableData": {"inGameVisuals": "Hamsters/cook_basil"},
    "upgradeData": {"progression": [0, 99],
      "progressionData": [{"skillData": {"duration": 4, "coolDown": 6, "percentage": 0.5}}]}},
  "$assets": {
    "Promoter": {"skillExecutor": "test/Skills/Promoter"},
    "Guard": {"skillExecutor": "test/Skills/Guard",
      "upgradeData": {"progressionData": [{"skillData": {"duration": 60, "coolDown": 1}}]}},
    "Maid": {"skillExecutor": "test/Skills/Maid",
      "upgradeData": {"progressionData": [{"skillData": {}}]}},
    "Captain": {"skillExecutor": "test/Skills/Captain",
      "upgradeData": {"progressionData": [{"skillData": {"coolDown": 1}}]}},
    "Receptionist": {"skillExecutor": "test/Skills/Receptionist",
      "upgradeData": {"progressionData": [{"skillData": {"duration": 60, "coolDown": 1}}]}},
    "A": {}, "B": {}, "C": {}, "D": {}, "E": {}, "F": {}, "G": {}
  }})";
// Managers and helpers are kept in separate catalogs and joined in All, which is the one handed to
// the WorkersController.
constexpr const char* kCatalogs = R"({"$assets": {
    "Managers": {"$type": "ProductsCatalogData", "products": ["test/Workers/Promoter",
      "test/Workers/Guard", "test/Workers/Maid", "test/Workers/Captain",
      "test/Workers/Receptionist"]},
    "Staff": {"$type": "ProductsCatalogData", "products": ["test/Workers/A", "test/Workers/B",
      "test/Workers/C", "test/Workers/D", "test/Workers/E", "test/Workers/F", "test/Workers/G"]},
    "All": {"$type": "CatalogGroup", "catalogs": ["test/Catalogs/Managers", "test/Catalogs/Staff"]}
}})";
// The executors named by kWorkers. The prefabs under sim come from the game's own templates,
// reached through the links that SmallInn makes.
constexpr const char* kSkills = R"({"$assets": {
  "Promoter": {"DoublePromotionSkill": {}},
  "Guard": {"GuardSkill": {}},
  "Maid": {"MaidSkill": {"maidPrefab": "@sim/Maid", "puffParticlePrefab": "@sim/Puff"}},
  "Captain": {"CaptainSkill": {}},
  "Receptionist": {"ReceptionistSkill": {"puffParticlePrefab": "@sim/Puff"}}
}})";
// Builds on test/Inn: an entry whose name exists there adds to that object or replaces its
// settings, and the others are new. The request balloon is replaced because the bare one has no
// button to click.
constexpr const char* kStaffInn = R"({"template": "test/Inn", "children": [
  {"name": "Hotel", "HotelController": {"workersController": "Workers"}},
  {"name": "Food", "FoodServiceController": {"requestBalloonPrefab": "@sim/RequestBalloon"}},
  {"name": "Guests", "GuestsController": {"unwantedGuests": "Intruders"}},
  {"name": "Intruders", "Intruders": {}},
  {"name": "Workers", "WorkersController": {
    "workers": "test/Catalogs/All", "visualContainerPrefab": "@sim/StaffVisuals"}},
  {"name": "GuardFigure", "VisualContainer": {},
    "WorkerManagerHolder": {"manager": "test/Workers/Guard", "visualContainer": "."}}
]})";

class StaffTest : public SmallInn, public engine::Tracked {
 public:
  StaffTest() {
    // All four files have to be written before Open, which loads the scene that refers to them.
    Write("data/test/Workers.json", kWorkers);
    Write("data/test/Catalogs.json", kCatalogs);
    Write("templates/test/Skills.json", kSkills);
    Write("templates/test/StaffInn.json", kStaffInn);
    Open("test/StaffInn");
    workers = Find<WorkersController>("Workers");
    auto& bus = toolkit::EventBus::Instance();
    bus.SubscribeListener(this, &StaffTest::OnStacked);
    bus.SubscribeListener(this, &StaffTest::OnUnstacked);
    bus.SubscribeListener(this, &StaffTest::OnMessage);
  }
  // Together with the next handler this keeps a balance: 1 while a promotion is doubled, 0 when
  // every start has met its end.
  void OnStacked(toolkit::IEventPublisher*, const inn::PromoteEvents::StackPromotionMultiplier&) {
    ++multipliers;
  }
  void OnUnstacked(toolkit::IEventPublisher*,
                   const inn::PromoteEvents::UnstackPromotionMultiplier&) {
    --multipliers;
  }
  void OnMessage(toolkit::IEventPublisher*, const inn::CentralMessageRequested&) { ++messages; }

  static CharacterData* Worker(const std::string& name) {
    return engine::Assets::Load<CharacterData>("test/Workers/" + name);
  }
  // A guest who asks for service on the spot, without a room or a queue; this brings up the
  // request balloon.
  NormalGuestHolder* Order() {
    NormalGuestHolder* guest = Arrive("Plain", {1, 0}, "Lobby");
    guest->RequestService();
    return guest;
  }
  double Coins() { return inn::EconomyManager::Instance()->SoftCurrency(); }

  WorkersController* workers = nullptr;
  // Multipliers stacked and not yet taken back.
  int multipliers = 0;
  int messages = 0;
};

TEST_F(StaffTest, SixWorkAtMost) {
  EXPECT_EQ(workers->StaffCost(), 5);
  while (CharacterData* staff = workers->GetRandomLockedStaff()) workers->UnlockStaff(staff);
  EXPECT_EQ(workers->StaffCost(), 15);
  EXPECT_EQ(workers->GetUnlockedStaffCount(), 7);
  // All seven are unlocked, but the last one stays out of work, and does so without a message.
  EXPECT_EQ(workers->ActiveStaff().size(), 6u);
  EXPECT_EQ(messages, 0);
  // Every helper has a percentage of 0.5, so the average is the same whoever is working.
  EXPECT_FLOAT_EQ(workers->GetAverageStaffTip(), 0.5f);

  CharacterData* seventh = nullptr;
  // The order of unlocking is random, so the one left out has to be looked for.
  for (const char* name : {"A", "B", "C", "D", "E", "F", "G"}) {
    if (!Worker(name)->UseData().IsInUse()) seventh = Worker(name);
  }
  ASSERT_TRUE(seventh);
  // Asking for a seventh by hand is undone and explained to the player with one message.
  seventh->SetUsing(true, true);
  EXPECT_FALSE(seventh->UseData().IsInUse());
  EXPECT_EQ(messages, 1);
  EXPECT_TRUE(framework::Localization::KeyExist(WorkersController::StaffMessage));
  // With one helper sent off, the same request succeeds and the number working is six again.
  workers->ActiveStaff().front()->SetUsing(false, true);
  seventh->SetUsing(true, true);
  EXPECT_TRUE(seventh->UseData().IsInUse());
  EXPECT_EQ(workers->ActiveStaff().size(), 6u);
}

TEST_F(StaffTest, SkillsFollowTheClockAndTheFever) {
  CharacterData* promoter = Worker("Promoter");
  workers->UnlockManager(promoter);
  Play(1);
  EXPECT_EQ(promoter->GetSkillStatus(), SkillStatus::Cooling);
  // The skill runs from about second 6 to 10 and again from 16 to 20. The looks at 7.5, 12.5 and
  // 19 fall into a run, a pause and the second run.
  Play(6.5);
  EXPECT_EQ(promoter->GetSkillStatus(), SkillStatus::Executing);
  EXPECT_EQ(multipliers, 1);
  Play(5);
  EXPECT_EQ(promoter->GetSkillStatus(), SkillStatus::Cooling);
  EXPECT_EQ(multipliers, 0);
  EXPECT_EQ(promoter->UpgradeData().CurrentProgress(), 1);

  // A fever in the middle of a run starts it anew, once.
  Play(6.5);
  EXPECT_EQ(multipliers, 1);
  auto& bus = toolkit::EventBus::Instance();
  bus.PublishEvent(nullptr, inn::FeverMessages::FeverStarted{});
  // Much longer than a run of 4 seconds, so the skill is still executing because of the fever
  // alone. One multiplier shows that the interrupted run took its own back.
  Play(10);
  EXPECT_EQ(promoter->GetSkillStatus(), SkillStatus::Executing);
  EXPECT_EQ(multipliers, 1);
  bus.PublishEvent(nullptr, inn::FeverMessages::FeverFinished{});
  EXPECT_EQ(multipliers, 0);
  // The interrupted run and the one in the fever count as one together, added to the first.
  EXPECT_EQ(promoter->UpgradeData().CurrentProgress(), 2);
}

TEST_F(StaffTest, SkillsGoOnWhenTheClockIsSetBack) {
  CharacterData* promoter = Worker("Promoter");
  workers->UnlockManager(promoter);
  Play(1);
  // Moves the clock back by 86400 seconds. A wait measured against the time of day would then last
  // a day longer.
  auto yesterday = [&] {
    platform->Manual()->SetUtcNow(platform->clock->UtcNow().AddSeconds(-24 * 3600));
  };
  yesterday();
  // Eight seconds of play in all, within the first run; five more lead into the pause after it.
  Play(7);
  EXPECT_EQ(promoter->GetSkillStatus(), SkillStatus::Executing);
  yesterday();
  Play(5);
  EXPECT_EQ(promoter->GetSkillStatus(), SkillStatus::Cooling);
}

TEST_F(StaffTest, ADismissedHelperTakesNobodysFigureAway) {
  workers->UnlockStaff("A");
  Order();
  engine::FindObject("requestBalloon")->Get<engine::Button>()->Click();
  // A is dismissed while still busy with the order, and B is taken on before that errand ends.
  Worker("A")->SetUsing(false, true);
  workers->UnlockStaff("B");
  VisualContainer* figure = workers->GetStaffVisuals(Worker("B"));
  // Long enough for A's errand to end and its figure to be put away, which must not hide the
  // figure that B now has.
  Play(2.5);
  EXPECT_TRUE(figure->Owner()->IsActive());
}

TEST_F(StaffTest, ATappedOrderBringsSomebodyWhoIsFree) {
  workers->UnlockStaff("A");
  double coins = Coins();
  NormalGuestHolder* guest = Order();
  engine::SceneObject* balloon = engine::FindObject("requestBalloon");
  ASSERT_TRUE(balloon);
  EXPECT_NEAR(balloon->Position().y, guest->Owner()->Position().y + 1.9f, 1e-4);
  balloon->Get<engine::Button>()->Click();
  EXPECT_FALSE(balloon->IsActive());
  EXPECT_EQ(guest->ServiceStatus(), Status::Eating);
  auto* statistics = toolkit::StatisticsController::Instance();
  EXPECT_EQ(statistics->GetStatisticValue("TakeOrders"), 1);
  // One tap counts in both statistics, even though no fever is on.
  EXPECT_EQ(statistics->GetStatisticValue("FeverTakeOrders"), 1);

  VisualContainer* staff = workers->GetStaffVisuals(Worker("A"));
  auto* look = staff->CurrentVisuals()->Get<HamsterController>();
  EXPECT_NEAR(staff->Owner()->Position().x, 2, 1e-4);  // before the guest, facing it
  // The guest is at x = 1 and the helper at 2, so he has to look to the left, which is -1.
  EXPECT_EQ(look->CurrentDirection(), -1);
  EXPECT_FALSE(workers->HasAvailableStaff());
  // The tip is read one frame after the tap.
  Frame();
  double tip = Coins() - coins;
  EXPECT_GT(tip, 0);

  // Nobody is free: the next one is served all the same, without a tip.
  NormalGuestHolder* second = Order();
  engine::FindObject("requestBalloon")->Get<engine::Button>()->Click();
  EXPECT_EQ(second->ServiceStatus(), Status::Eating);
  Play(2.5);
  // Unchanged since the first tip: the second order brought nothing, nor does the end of the
  // errand pay again.
  EXPECT_EQ(Coins() - coins, tip);
  EXPECT_FALSE(staff->Owner()->IsActive());
  Play(1);
  EXPECT_TRUE(workers->HasAvailableStaff());
  // Two orders were served, but the helper's progress counts just the one he took.
  EXPECT_EQ(Worker("A")->UpgradeData().CurrentProgress(), 1);
}

TEST_F(StaffTest, TheReceptionistTakesOrders) {
  workers->UnlockManager("Receptionist");
  // Her cooling lasts 1 second, so by now she is at work and stays so for the rest of the test.
  Play(2);
  NormalGuestHolder* guest = Arrive("Plain", {4, 0}, "Lobby");
  ASSERT_TRUE(Find<LocationQueue>("Room/Single")->AddToQueue(guest->Navigation()));
  // Nobody taps the balloon here; the guest gets from waiting to eating through her skill.
  EXPECT_TRUE(PlayUntil([&] { return guest->ServiceStatus() == Status::Eating; }, 5));
}

TEST_F(StaffTest, TheMaidClearsTheRooms) {
  auto* drops = DropsManager::Instance();
  engine::SceneObject* room = inn->Find("Room");
  drops->DropDirt(9, 0, room);
  // A payment of 7 coins, lying at x = 11, apart from the dirt at 9.
  drops->DropPayment(7, 11, 0, room);
  double coins = Coins();
  workers->UnlockManager("Maid");
  // Things are cleared one after another: half a second is enough for the dirt but not yet for the
  // payment.
  Play(0.5);
  EXPECT_EQ(Lying("Roomdirt"), 0);
  EXPECT_EQ(Lying("Roompay"), 1);
  Play(1);
  EXPECT_EQ(Lying("Roompay"), 0);
  EXPECT_EQ(Coins() - coins, 7);
  // Out of use she stops cleaning, so the new dirt is still there two seconds later.
  Worker("Maid")->SetUsing(false, true);
  drops->DropDirt(9, 0, room);
  Play(2);
  EXPECT_EQ(Lying("Roomdirt"), 1);
}

TEST_F(StaffTest, TheGuardThrowsOneIntruderOut) {
  auto* intruders = Find<Intruders>("Intruders");
  workers->UnlockManager("Guard");
  intruders->current = Arrive("Plain", {10, 0}, "Floor");
  Play(4);
  // At x = 10 he is left alone, although the skill is running; at 2 he is thrown out within 1.5
  // seconds.
  EXPECT_EQ(intruders->repelled, 0);  // out of reach
  EXPECT_EQ(Worker("Guard")->GetSkillStatus(), SkillStatus::Executing);
  intruders->current->Owner()->SetPosition({2, 0, 0});
  Play(1.5);
  EXPECT_EQ(intruders->repelled, 1);
  Play(1);
  // One intruder ends the run early, long before its 60 seconds are over.
  EXPECT_EQ(Worker("Guard")->GetSkillStatus(), SkillStatus::Cooling);
  EXPECT_EQ(Worker("Guard")->UpgradeData().CurrentProgress(), 1);
}

TEST_F(StaffTest, TheCaptainFillsTheInn) {
  // Makes sure there are places to fill, as the wait below would otherwise succeed without the
  // captain.
  int free = hotel->Spawner()->TotalAvailableCapacity();
  ASSERT_GT(free, 0);
  workers->UnlockManager("Captain");
  EXPECT_TRUE(PlayUntil([&] { return hotel->Spawner()->TotalAvailableCapacity() <= 0; }, 12));
  EXPECT_TRUE(
      PlayUntil([&] { return Worker("Captain")->GetSkillStatus() == SkillStatus::Cooling; }, 5));
  // In a fever too he waits until there is room for many.
  toolkit::EventBus::Instance().PublishEvent(nullptr, inn::FeverMessages::FeverStarted{});
  Worker("Captain")->SetSkillStatus(SkillStatus::Cooling);
  // Three seconds are three times his cooling of 1, so it is the lack of room that holds him back.
  EXPECT_FALSE(
      PlayUntil([&] { return Worker("Captain")->GetSkillStatus() == SkillStatus::Executing; }, 3));
}

TEST_F(StaffTest, AManagersFigureIsFoundAsLongAsItIsThere) {
  auto* figure = Find<WorkerManagerHolder>("GuardFigure");
  EXPECT_EQ(WorkerManagerHolder::Find(Worker("Guard")), figure);
  // The figure has no animator until its manager is unlocked.
  EXPECT_FALSE(figure->Animator());
  workers->UnlockManager("Guard");
  EXPECT_TRUE(figure->Animator());
  Destroy(figure->Owner());
  // The lookup is asked a frame after the figure was destroyed, and must then give null and not
  // the figure that is gone.
  Frame();
  EXPECT_EQ(WorkerManagerHolder::Find(Worker("Guard")), nullptr);
}

}  // namespace
}  // namespace sim
