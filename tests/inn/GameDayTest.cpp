/*
 * Plays the whole inn for minutes up to a full day and checks that guests keep moving and that the
 * accounts add up. A caretaker from the LivingInn fixture does the player's part, and isAway takes
 * him out. Watch() advances the game by half a second at a time and lets the Onlooker compare each
 * guest with its last look; ExpectCalm() judges the extremes gathered that way. Other tests add up
 * coins and reputation, or close the game and compare what comes back.
 */
#include <map>

#include "engine/core/Time.h"
#include "engine/platform/Rounding.h"
#include "house_activities/fishing/FishingRod.h"
#include "inn/LivingInn.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/TipsCounter.h"
#include "sim/guests/Drop.h"
#include "sim/guests/DropsManager.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/staff/WorkersController.h"
#include "sim/visuals/HamsterController.h"
#include "toolkit/records/StatisticsController.h"

namespace inn {
namespace {

using engine::Vec3;
using sim::NormalGuestHolder;

// Looks after each guest, as somebody would who watches the screen.
class Onlooker {
 public:
  // Call it every half a second.
  void Look(double now) {
    // Guests missing from this look are not carried over, so a holder that was inactive starts
    // with a fresh history when it returns.
    std::map<NormalGuestHolder*, Seen> seen;
    for (auto* guest : engine::FindAll<NormalGuestHolder>()) {
      if (!guest->Owner()->IsActive()) continue;
      Seen& last = seen[guest];
      auto known = _guests.find(guest);
      last = known == _guests.end() ? Seen{.changed = now} : known->second;
      Vec3 place = guest->Owner()->Position();
      float step = place.x - last.place.x;
      // A turn is a small step against the last one: 0.4 and then -0.3 counts, while going on,
      // standing still or a step of 1 or more sets the count back to 0.
      bool turned = step * last.step < 0 && std::abs(step) < 1;
      last.turns = turned ? last.turns + 1 : 0;
      mostTurns = std::max(mostTurns, last.turns);
      auto status = guest->ServiceStatus();
      // A guest counts as busy while it moves, changes its status or hangs below a fishing rod, as
      // fishing means staying in place.
      if (std::abs(step) > 0.01f || std::abs(place.y - last.place.y) > 0.01f ||
          status != last.status || guest->GetInParents<house_activities::FishingRodInstance>()) {
        last.changed = now;
      }
      longestRest = std::max(longestRest, now - last.changed);
      last.place = place;
      last.step = step;
      last.status = status;
    }
    _guests = std::move(seen);
    mostGuests = std::max(mostGuests, _guests.size());
  }
  size_t Guests() const { return _guests.size(); }

  size_t mostGuests = 0;
  int mostTurns = 0;       // there and back, without getting anywhere
  double longestRest = 0;  // of one guest

 private:
  struct Seen {
    Vec3 place;
    float step = 0;
    NormalGuestHolder::Status status = NormalGuestHolder::Status::None;
    double changed = 0;
    int turns = 0;
  };
  std::map<NormalGuestHolder*, Seen> _guests;
};

class GameDay : public LivingInn {
 protected:
  static double Departed() {
    return toolkit::StatisticsController::Instance()->GetStatisticValue("DepartedGuests");
  }
  void OpenEverything() {
    for (const auto& zone : hotel->Zones()->Zones()) {
      zone->SetUnlocked();
      for (FurnitureData* item : zone->Furniture()) {
        for (const auto& skin : item->Skins()) item->SetCurrentSkin(skin);
      }
    }
  }
  void Watch(double seconds) {
    for (double t = 0; t < seconds; t += 0.5) {
      Play(0.5);
      onlooker.Look(engine::Time::Now());
    }
  }
  void ExpectCalm() {
    EXPECT_LT(onlooker.mostTurns, 6) << "a hamster jitters";
    EXPECT_LT(onlooker.longestRest, 120) << "a guest is stuck";
  }

  Onlooker onlooker;
};

TEST_F(GameDay, RunsWithItsCaretaker) {
  engine::LogCapture log;
  double before = Departed();
  Watch(24 * 3600);
  EXPECT_GT(Departed() - before, 400);
  ExpectCalm();
  for (const auto& line : log.Texts(engine::LogLevel::Error)) ADD_FAILURE() << line;
}

TEST_F(GameDay, RunsWhenEverythingIsOpen) {
  OpenEverything();
  caretaker->wantedQueue = 8;
  engine::LogCapture log;
  Watch(900);
  engine::Time::SetScale(2);
  double before = Departed();
  Watch(900);
  engine::Time::SetScale(1);
  EXPECT_GT(Departed() - before, 200);
  ExpectCalm();
  for (const auto& line : log.Texts(engine::LogLevel::Error)) ADD_FAILURE() << line;
}

// Visitors come in where guests go out.
TEST_F(GameDay, WhoEntersByTheExitIsNoDeparture) {
  std::vector<CharacterData*> departed;
  hotel->GuestDeparted.Add(hotel, [&](CharacterData* who) { departed.push_back(who); });
  caretaker->isAway = true;
  auto* holder = Instantiate(engine::Assets::Load<engine::SceneObject>("inn/Holders/Guest"));
  auto* visitor = holder->Get<sim::GuestHolder>();
  CharacterData* who = engine::Assets::Load<CharacterData>("inn/Managers/Promoter");
  // The qualified name calls the version of GuestHolder even if the visitor's own class overrides
  // it.
  visitor->sim::GuestHolder::Initialize(who);
  holder->SetPosition(hotel->ExiteArea()->Owner()->Position());
  visitor->Navigation()->SetCurrentArea(hotel->ExiteArea());
  visitor->Navigation()->MoveToPoint(hotel->RoomsHallwayArea(), true,
                                     hotel->RoomsHallwayLimit()->Position().XY());
  Play(15);
  // Starting in the exit area and walking out of it must not be taken for a departure; that comes
  // with being sent to the exit below.
  EXPECT_TRUE(departed.empty());
  EXPECT_NEAR(holder->Position().x, hotel->RoomsHallwayLimit()->Position().x, 0.2);
  hotel->SendGuestToExit(visitor->Navigation());
  Play(15);
  EXPECT_EQ(departed, std::vector{who});
}

TEST_F(GameDay, WaitsForThePlayer) {
  Play(60);
  caretaker->isAway = true;
  // Gives what is already under way time to finish, so that the next 300 s show an inn that stands
  // still without the player.
  Play(300);
  double departed = Departed();
  double coins = economy->SoftCurrency();
  Play(300);
  EXPECT_EQ(Departed(), departed);
  EXPECT_EQ(economy->SoftCurrency(), coins);
  caretaker->isAway = false;
  Play(120);
  EXPECT_GT(Departed(), departed);
  EXPECT_GT(economy->SoftCurrency(), coins);
}

TEST_F(GameDay, AddsUpToTheLastCoin) {
  double expected = economy->SoftCurrency();
  auto* drops = sim::DropsManager::Instance();
  drops->PaymentDropped.Add(nullptr, [&](const std::string& type) {
    // The newest drop is the last in the list when the event comes. Each coin is rounded on its
    // own, half to even, so two drops of 2.5 add 4 and not 5.
    auto* coin = static_cast<sim::DroppedCurrency*>(drops->GetAllDrops(type).back().Get());
    expected += engine::RoundHalfEven(coin->Amount());
  });
  double reputation = economy->Reputation();
  for (int i = 0; i < 30; ++i) {
    Play(60);
    for (const char* name : {"Room1", "Room2", "RoomWheel", "Room3"}) {
      FurnitureData* item = Item(std::string("rooms/Furniture/") + name);
      // Finds the first skin not yet owned, as they are bought in order; an item with none left is
      // passed over.
      size_t next = 0;
      while (next < item->Skins().size() && item->Skins()[next]->UnlockData().IsUnlocked()) ++next;
      if (next == item->Skins().size()) continue;
      double price = item->Skins()[next]->PurchaseData().Price();
      if (!Buy(item, next)) continue;
      expected -= price;
      reputation += item->Skins()[next]->ReputationData().ReputationIncrease();
    }
  }
  // With no queue wanted, the guests inside get time to finish. The loop then waits until no coin
  // is left lying, since the expected sum counts a coin when it drops and the balance only later.
  caretaker->wantedQueue = 0;
  Play(240);
  // Guests also come by themselves.
  while (engine::FindFirst<sim::DroppedCurrency>()) Play(1);
  EXPECT_EQ(economy->SoftCurrency(), expected);
  EXPECT_EQ(economy->Reputation(), reputation);
  Reopen();
  EXPECT_EQ(economy->SoftCurrency(), expected);
  EXPECT_EQ(economy->Reputation(), reputation);
}

// Whatever happens to the device, the player finds the inn as it was.
TEST_F(GameDay, SurvivesRestartsAtAnyMoment) {
  economy->AddCurrency(9000, CurrencyType::SoftCurrency);
  ASSERT_TRUE(Buy(Item("rooms/Furniture/Room2"), 0));
  ASSERT_TRUE(Buy(Item("rooms/Furniture/ReceptionCounter"), 0));
  auto* workers = hotel->WorkersController<sim::WorkersController>();
  workers->UnlockStaff("Rosie");
  workers->UnlockManager("Receptionist");
  for (int i = 0; i < 8; ++i) {
    // The waits grow from 37 s to 114 s, so the restarts fall on different moments.
    Play(37 + 11 * i);
    double coins = economy->SoftCurrency(), reputation = economy->Reputation();
    auto level = economy->Progression().CurrentLevel();
    // Losing power may cost the last seconds, but no more.
    bool properly = i % 2 == 0;
    // After a proper close the balance must equal the last one. After a power cut it may fall
    // back, but not below what was there before these 10 s.
    if (!properly) Play(10);
    double last = economy->SoftCurrency();
    Reopen(properly);
    EXPECT_GE(economy->SoftCurrency(), properly ? last : coins) << i;
    EXPECT_LE(economy->SoftCurrency(), last) << i;
    EXPECT_EQ(economy->Reputation(), reputation) << i;
    EXPECT_EQ(economy->Progression().CurrentLevel(), level) << i;
    EXPECT_TRUE(Item("rooms/Furniture/Room2")->CurrentSkin());
    EXPECT_EQ(engine::FindAll<NormalGuestHolder>().size(), 0u) << "nobody paid for twice";
    workers = hotel->WorkersController<sim::WorkersController>();
    EXPECT_EQ(workers->GetUnlockedStaffCount(), 1);
    EXPECT_EQ(workers->ActiveStaff().size(), 1u);
    EXPECT_EQ(workers->ActiveManager().size(), 1u);
  }
}

TEST_F(GameDay, CreditsTheTipsOfTheNightOnce) {
  ASSERT_TRUE(Buy(Item("rooms/Furniture/ReceptionCounter"), 0));
  caretaker->isAway = true;
  Play(61);
  auto tips = [] { return engine::FindFirst<TipsCounter>()->Tips(); };
  double before = tips();
  double aMinute = EconomyManager::TipsPerMinute();
  ASSERT_GT(aMinute, 0);
  run->Quit();
  // The caretaker goes before the game he works in, and the clock then moves with no game running,
  // which makes this time away.
  caretaker.reset();
  run.reset();
  platform->Advance(600);
  run.emplace();
  Open();
  EXPECT_NEAR(tips(), before + 10 * aMinute, aMinute);
  double after = tips();
  // The clock is not moved before this start, so tips credited a second time would show.
  Reopen();
  EXPECT_EQ(tips(), after);
}

TEST_F(GameDay, BringsTheSecondRoomWithinFiveMinutes) {
  FurnitureData* room = Item("rooms/Furniture/Room2");
  double seconds = 0;
  // Tries to buy after each 5 s. A purchase ends the loop below 300, while running out of time
  // leaves it at 300 and fails the check.
  for (; seconds < 300 && !Buy(room, 0); seconds += 5) Play(5);
  EXPECT_LT(seconds, 300);
  RecordProperty("seconds", static_cast<int>(seconds));
}

}  // namespace
}  // namespace inn
