/*
 * Checks which events a ZoneSelectedListener raises when another zone is selected or the selected
 * one is unlocked. The fixture authors two zones, of which only Lobby is unlocked by default, and
 * a scene object whose listener targets Lobby. `Listen` instantiates it and records its events in
 * `heard` under short names; `Take` hands these over. A test selects a zone before it calls
 * `Listen`, so that the listener starts from a known one.
 */
#include <gmock/gmock.h>

#include "engine/platform/Files.h"
#include "framework/AuthoredGame.h"
#include "inn/HotelController.h"
#include "screens/zones/ZoneSelectedListener.h"

namespace screens {
namespace {

using engine::SceneObject;
using testing::ElementsAre;

class ZoneListenerTest : public framework::AuthoredGame {
 protected:
  ZoneListenerTest() {
    Author("Zones", R"({"$each": {"$type": "ZoneData"}, "$assets": {
      "Lobby": {"unlockData": {"isUnlockedByDefault": true}}, "Cafe": {}}})");
    engine::WriteFile(folder.path + "/assets/templates/Listener.json",
                      R"({"ZoneSelectedListener": {"zoneTarget": "Zones/Lobby"}})");
  }
  void Listen() {
    auto* listener = engine::Instantiate(engine::Assets::Load<SceneObject>("Listener"))
                         ->Get<ZoneSelectedListener>();
    auto log = [this](engine::BoundEvent<>& event, const char* name) {
      // The handler copies `this` and the literal's pointer, so it goes on working after `Listen`
      // and its `log` have ended.
      event.Add(nullptr, [this, name] { heard.push_back(name); });
    };
    log(listener->ZoneChanged, "changed");
    log(listener->ZoneSelectedLocked, "locked");
    log(listener->ZoneSelectedUnlocked, "unlocked");
    log(listener->TargetZoneSelected, "target");
    log(listener->TargetZoneDeselected, "other");
    log(listener->SelectedZoneUnlocked, "open");
    // The handlers are attached before this frame, so what the listener tells about its starting
    // zone is heard too.
    Frame();
  }
  // Leaves `heard` empty, so each expectation sees just what came since the one before.
  std::vector<std::string> Take() { return std::exchange(heard, {}); }

  inn::ZoneData* lobby() { return engine::Assets::Load<inn::ZoneData>("Zones/Lobby"); }
  inn::ZoneData* cafe() { return engine::Assets::Load<inn::ZoneData>("Zones/Cafe"); }
  std::vector<std::string> heard;
};

TEST_F(ZoneListenerTest, TellsOfTheZoneThatIsLookedAt) {
  inn::HotelController* hotel = inn::HotelController::Instance();
  hotel->SelectZone(lobby());
  Listen();
  EXPECT_THAT(Take(), ElementsAre()) << "the target is the current one";
  hotel->SelectZone(cafe());
  EXPECT_THAT(Take(), ElementsAre("changed", "locked", "other"));
  cafe()->UnlockData().SetUnlocked();
  EXPECT_THAT(Take(), ElementsAre("open"));
  hotel->SelectZone(lobby());
  // Lobby is unlocked already, so "open" comes with the selection itself; for the cafe above it
  // came only with the unlocking.
  EXPECT_THAT(Take(), ElementsAre("changed", "unlocked", "target", "open"));
  cafe()->UnlockData().SetUnlocked();
  EXPECT_THAT(Take(), ElementsAre()) << "nobody looks there any more";
}

TEST_F(ZoneListenerTest, StartsAwayFromItsTarget) {
  inn::HotelController::Instance()->SelectZone(cafe());
  Listen();
  EXPECT_THAT(Take(), ElementsAre("changed", "locked", "other"));
}

}  // namespace
}  // namespace screens
