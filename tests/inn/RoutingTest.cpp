#include "framework/AuthoredGame.h"
#include "inn/HotelController.h"
#include "inn/catalog/CharacterData.h"
#include "toolkit/records/StatisticsController.h"

namespace inn {
namespace {

// Reports itself available throughout; a test closes it through capacity alone.
class TestZone : public engine::Component, public IZoneController {
 public:
  ZoneData* Zone() const override { return data; }
  bool IsAvailable() const override { return true; }
  bool HasAvailableCapacity() const override { return capacity; }
  void SendGuestToZone(IGuestStay*) override { ++sent; }
  engine::Ref<ZoneData> data;
  bool capacity = true;
  int sent = 0;
};

// Leaving is just counted and the guest stays where it is, so one guest can be routed again and
// again.
class Guest : public engine::Component, public IGuestStay, public INavigator {
 public:
  bool IsUpset() const override { return upset; }
  bool ShouldVisitOtherZones() const override { return true; }
  IZoneController* CurrentZone() const override { return zone; }
  const std::vector<engine::Ref<ZoneData>>& VisitedZones() const override { return visited; }
  void ClearTargetZone() override {}
  void MoveToExit() override { ++leaving; }
  bool upset = false;
  IZoneController* zone = nullptr;
  std::vector<engine::Ref<ZoneData>> visited;
  int leaving = 0;
};

// Makes the fields known by name, so that the authored template can fill them, as in "TestZone":
// {"data": "@Cafe"}. The counter of sent guests is not listed, as no template sets it.
ENGINE_TYPE(TestZone) {
  type.Base<engine::Component>();
  type.Field("data", &TestZone::data);
  type.Field("capacity", &TestZone::capacity);
}

class Routing : public framework::AuthoredGame {
 protected:
  // The content is authored before the hotel is first asked for, so that the hotel has these two
  // zones. The pond is given no visitsConversion, and that is why it draws nobody in the tests
  // below.
  Routing() {
    Author("Cafe", R"({"$type": "ZoneData", "reputationData": {"visitsConversion": 0.95}})");
    Author("Pond", R"({"$type": "ZoneData"})");
    Author("../templates/HotelController", R"({"HotelController": {"extraZones": ["Cafe", "Pond"]},
      "children": [{"name": "Cafe", "TestZone": {"data": "@Cafe"}},
                   {"name": "Pond", "TestZone": {"data": "@Pond"}}]})");
    hotel = HotelController::Instance();
    cafe = hotel->GetZoneController<TestZone>("Cafe");
    pond = hotel->GetZoneController<TestZone>("Pond");
    guest = (new engine::SceneObject("Guest"))->Add<Guest>();
  }

  HotelController* hotel;
  TestZone* cafe;
  TestZone* pond;
  Guest* guest;
};

TEST_F(Routing, GuestsGoOnToAnOpenZoneOrHome) {
  hotel->GuestCompletedZone(guest);
  EXPECT_EQ(cafe->sent, 1);
  guest->upset = true;
  hotel->GuestCompletedZone(guest);
  EXPECT_EQ(guest->leaving, 1);
  guest->upset = false;
  // With the cafe full only the pond could take the guest, so the guest goes home although
  // content.
  cafe->capacity = false;
  hotel->GuestCompletedZone(guest);
  EXPECT_EQ(guest->leaving, 2);

  // Only the pond is left, which attracts nobody.
  cafe->capacity = true;
  guest->zone = cafe;
  guest->visited = {cafe->data};
  // Repeated because the choice involves chance: a single call could pass by luck. Two departures
  // from before and these 20 make 22.
  for (int i = 0; i < 20; ++i) hotel->GuestCompletedZone(guest);
  EXPECT_EQ(guest->leaving, 22);
  EXPECT_EQ(cafe->sent, 1);
  EXPECT_EQ(pond->sent, 0);
}

TEST_F(Routing, ChanceOfAnotherVisitIsCapped) {
  // The argument takes the place of the chance roll. The cafe's 0.95 is capped at 0.9, so 0.9
  // still passes while 0.91 fails, though it is below 0.95. With the pond alone even 0.5 is too
  // high.
  EXPECT_TRUE(hotel->ShouldVisitOtherZone(0.9f));
  EXPECT_FALSE(hotel->ShouldVisitOtherZone(0.91f));
  EXPECT_FALSE(hotel->ShouldVisitOtherZone(0.5f, {pond}));
}

TEST_F(Routing, DeparturesAreCountedOnce) {
  int departed = 0;
  hotel->GuestDeparted.Add(hotel, [&](CharacterData*) { ++departed; });
  // A single call has to tell the listeners, deactivate the guest's object and raise the statistic
  // by one.
  hotel->OnGuestLeft(guest);
  EXPECT_EQ(departed, 1);
  EXPECT_FALSE(guest->Owner()->IsActive());
  EXPECT_EQ(toolkit::StatisticsController::Instance()->GetStatisticValue("DepartedGuests"), 1);
}

}  // namespace
}  // namespace inn
