/*
 * Builds a complete little inn out of JSON texts and gives tests the means to open it, place
 * guests and let time pass. The constructor lays out a temporary asset folder in which the game's
 * own content is linked beside the test's, points the asset store at it and starts the game run
 * anew. A derived fixture may then write more files, and calls Open before it uses the scene or
 * the hotel. From there on paths lead to objects of the scene, names lead to assets, and frames
 * are played until a condition holds. The destructor gives the asset store its former root back.
 */
#pragma once

#include <filesystem>
#include <fstream>

#include "TestGame.h"
#include "engine/core/AssetStore.h"
#include "engine/platform/Log.h"
#include "inn/HotelController.h"
#include "inn/catalog/FurnitureData.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/catalog/ZoneData.h"
#include "inn/economy/EconomyManager.h"
#include "sim/guests/DropsManager.h"
#include "sim/guests/FoodServiceController.h"
#include "sim/guests/GuestsController.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/guests/RoomController.h"
#include "sim/guests/ZoneController.h"
#include "sim/queues/ClientSpawnController.h"
#include "sim/queues/LocationQueue.h"
#include "sim/queues/QueueSelector.h"
#include "sim/queues/ReceptionTurn.h"
#include "toolkit/records/StatisticsController.h"

namespace sim {

// An inn with a dock, a reception, one room and a cafe with one table, on one floor. From left to
// right: boats, walk of the dock, lobby, room; the cafe and the exit join the lobby. Its content is
// its own, its save that of the game.
class SmallInn : public engine::TestGame {
 protected:
  // The former root is kept before anything changes, since both the links below and the destructor
  // need it.
  SmallInn() : _rootBefore(engine::Assets::Root()) {
    namespace fs = std::filesystem;
    for (const char* kind : {"data", "templates"}) {
      fs::path own = fs::path(folder.path) / "assets" / kind;
      // The kind is a real folder with links inside, not one link to the whole, so that the test
      // folder can be added without writing into the game's assets.
      fs::create_directories(own / "test");
      for (const auto& entry : fs::directory_iterator(fs::path(_rootBefore) / kind)) {
        // The target is made absolute because a relative link is resolved from the folder it lies
        // in, not from the working directory. An entry called test among the game's assets would
        // collide with the folder just made and throw.
        fs::create_symlink(fs::absolute(entry.path()), own / entry.path().filename());
      }
    }
    engine::Assets::SetRoot(folder.path + "/assets");
    Write("data/test/Zones.json", kZones);
    Write("data/test/Content.json", kContent);
    Write("data/test/Guests.json", kGuests);
    Write("templates/test/Looks.json", kLooks);
    Write("templates/test/Inn.json", kInn);
    // The run is replaced last, so that the new one starts with the new root and finds the files
    // already written.
    run.reset();
    run.emplace();
  }
  // The root is shared by the whole process, so a test that runs later would otherwise look into
  // this test's folder. This body runs before the base class is torn down.
  ~SmallInn() override { engine::Assets::SetRoot(_rootBefore); }

  // Takes a path below the assets folder and replaces what is there. The directory has to exist,
  // as a stream creates none; the constructor makes data/test and templates/test. The temporary
  // stream closes at the end of the statement, so the file is complete on return.
  void Write(const std::string& path, const std::string& text) {
    std::ofstream(folder.path + "/assets/" + path) << text;
  }

  // Creates the scene, then fetches the hotel that came with it, then plays one frame so that the
  // components can start. Until this has run, inn and hotel are null and neither Find nor Arrive
  // may be used. A fixture that writes its own files does so before the call.
  void Open(const std::string& path = "test/Inn") {
    inn = engine::Instantiate(engine::Assets::Load<engine::SceneObject>(path));
    // The leading colons are needed because the member inn hides the namespace of that name within
    // this class.
    hotel = ::inn::HotelController::Instance();
    Frame();
  }

  // The path starts below the root of the scene, as in "Room/Left", and has to exist, because the
  // object found is used at once.
  template <class T>
  T* Find(const std::string& path) {
    return inn->Find(path)->Get<T>();
  }
  // Reaches the entries of kContent by their key: "Room" becomes "test/Content/Room".
  template <class T>
  T* Content(const std::string& name) {
    return engine::Assets::Load<T>("test/Content/" + name);
  }
  // Reaches the entries of kGuests by their key, including those that stand in no catalog, such as
  // Rich.
  static ::inn::NormalGuestData* Kind(const std::string& name) {
    return engine::Assets::Load<::inn::NormalGuestData>("test/Guests/" + name);
  }
  // Puts a guest straight into the inn, without boat, dock or reception. The area is given apart
  // from the place because a position alone does not settle it: Lobby and CafeFloor both lie
  // around x = 0. Nothing here checks that the two agree.
  NormalGuestHolder* Arrive(const std::string& kind, engine::Vec2 place, const std::string& area) {
    NormalGuestHolder* guest = hotel->Spawner()->SpawnRawGuest(Kind(kind));
    guest->Owner()->SetPosition(place);
    guest->Navigation()->SetCurrentArea(Find<Area>(area));
    return guest;
  }
  // Plays until it holds, for so many seconds at most.
  template <class Condition>
  bool PlayUntil(Condition condition, double seconds) {
    // A frame is counted as 0.02 seconds, so a limit of 5 allows about 250 of them. The condition
    // is tested before the first frame, and once more on return, so that a change in the last
    // frame still counts. It is therefore called twice after success and should change nothing.
    for (; seconds > 0 && !condition(); seconds -= 0.02) Frame();
    return condition();
  }
  // Counts the drops of one type still on the floor; the type joins the name of the place and the
  // sort, as in "Roomdirt".
  static int Lying(const std::string& type) {
    return DropsManager::Instance()->GetDropsCount(type);
  }

  // Both are null until Open has run.
  engine::SceneObject* inn = nullptr;
  ::inn::HotelController* hotel = nullptr;

 private:
  // The asset root found at construction, put back at the end.
  std::string _rootBefore;

  // An asset is addressed by folder, file and key, so Rooms in Zones.json is "test/Zones/Rooms".
  // What stands under "$each" applies to all entries of its file, which leaves both zones
  // unlocked. Cafe holds 4 guests and 2 drops at most, and the tests of guests on foot have to
  // stay within that limit.
  static constexpr const char* kZones = R"({
    "$each": {"$type": "ZoneData", "unlockData": {"isUnlockedByDefault": true}},
    "$assets": {
      "Rooms": {"furnitureCatalog": "test/Content/Furniture", "foodServiceCatalog": "test/Content/Food"},
      "Cafe": {"foodServiceCatalog": "test/Content/Food", "totalGuestsLimit": 4, "dropsLimit": 2,
        "reputationData": {"visitsConversion": 1}}
    }})";
  // The guest catalog holds Plain alone, so a guest picked without naming a kind is a Plain one
  // and can be counted by his progress. Room starts with Bed and needs 2 skins for its next level.
  // Wreck points to a look that kLooks does not define, which gives the tests a boat that cannot
  // be shown. Boats and Room are unlocked from the start, Wheels is not.
  static constexpr const char* kContent = R"({"$assets": {
    "Zones": {"$type": "ZonesGroup", "zones": ["test/Zones/Rooms", "test/Zones/Cafe"]},
    "NormalGuests": {"$type": "ProductsCatalogData", "products": ["test/Guests/Plain"]},
    "Guests": {"$type": "CatalogGroup", "catalogs": ["test/Content/NormalGuests"]},
    "Furniture": {"$type": "ProductsCatalogData", "products": ["test/Content/Room", "test/Content/Boats", "test/Content/Wheels"]},
    "Food": {"$type": "ProductsCatalogData", "products": ["test/Content/Soup"]},
    "Room": {"$type": "FurnitureData", "unlockData": {"isUnlockedByDefault": true}, "requiredSkinsToLevelUp": [2],
      "skins": ["test/Content/Bed", "test/Content/BigBed"]},
    "Bed": {"$type": "FurnitureSkinData", "unlockData": {"isUnlockedByDefault": true}, "reputationData": {"extraIncome": 10}},
    "BigBed": {"$type": "FurnitureSkinData"},
    "Boats": {"$type": "FurnitureData", "unlockData": {"isUnlockedByDefault": true}, "skins": ["test/Content/Boat", "test/Content/Wreck"]},
    "Boat": {"$type": "FurnitureSkinData", "unlockData": {"isUnlockedByDefault": true}, "drawableData": {"inGameVisuals": "test/Looks/Boat"}},
    "Wreck": {"$type": "FurnitureSkinData", "drawableData": {"inGameVisuals": "test/Looks/Nothing"}},
    "Wheels": {"$type": "FurnitureData", "skins": ["test/Content/Wheel"]},
    "Wheel": {"$type": "FurnitureSkinData", "drawableData": {"inGameVisuals": "test/Looks/Wheel"}},
    "Soup": {"$type": "RecipeData", "unlockData": {"isUnlockedByDefault": true},
      "upgradeData": {"progression": [0], "progressionData": [{"skillData": {"amount": 5}}]}},
    "Waiter": {"$type": "CharacterData", "unlockData": {"isUnlockedByDefault": true},
      "upgradeData": {"progression": [0], "progressionData": [{"skillData": {"percentage": 0.5}}]}}}
    })";
  // All kinds share one look and a single upgrade step. Plain alone is unlocked by default; the
  // others carry one effect apiece, and tests ask for them by name.
  static constexpr const char* kGuests = R"({
    "$each": {"$type": "NormalGuestData", "drawableData": {"inGameVisuals": "test/Looks/Hamster"},
      "upgradeData": {"progression": [0], "progressionData": [{}]}},
    "$assets": {
      "Plain": {"unlockData": {"isUnlockedByDefault": true}},
      "Hungry": {"generalGuestEffect": {"effect": "ConsecutiveRoomService", "amount": 3}},
      "Traveller": {"generalGuestEffect": {"effect": "FoodToGo", "amount": 1}},
      "Rich": {"generalGuestEffect": {"effect": "ExtraIncome", "amount": 0.5}},
      "Generous": {"generalGuestEffect": {"effect": "TipsMultiplier", "amount": 1.5}}
    }})";
  // Templates with the bare minimum of components. A "." refers to the object itself, and other
  // names to a child, such as Look, into which the visuals are put. Boat has one Seat, hence room
  // for one passenger, and Balloon has no button, so a test that wants to tap it has to bring
  // another.
  static constexpr const char* kLooks = R"({"$assets": {
    "Hamster": {"HamsterController": {"hamsterAnimator": "."}, "HamsterAnimator": {"visualContainer": "Body"},
      "children": [{"name": "Body"}]},
    "Boat": {"BoatController": {"slots": ["Seat"]}, "children": [{"name": "Seat"}]},
    "Wheel": {},
    "GuestHolder": {
      "NormalGuestHolder": {"visualContainer": "Look", "navigator": "."}, "HamsterNavigationController": {},
      "children": [{"name": "Look", "VisualContainer": {}}]},
    "BoatHolder": {
      "BoatHolder": {"visualContainer": "Look", "navigator": ".", "duration": 1}, "BoatNavigatorController": {},
      "children": [{"name": "Look", "VisualContainer": {}}]},
    "Balloon": {},
    "Coin": {"DroppedCurrency": {}},
    "Dirt": {"DroppedDirt": {}}}
    })";
  // Everything lies on the x axis: Sea at -30, Mooring at -15, Pier at -8, Exit at -6, Lobby at 0
  // and Floor at 10. Guests pass between areas that list one another as connected. The number of
  // queue points is the number of places, and tests count on it: four at Dock, two at Reception,
  // three at Line, one at Table. Components refer to objects by name, so renaming one means
  // changing its references too. CheckIn and Lure start inactive.
  static constexpr const char* kInn = R"({"children": [
    {"name": "Hotel", "HotelController": {"zones": "test/Content/Zones", "defaultZone": "test/Zones/Rooms",
      "spawner": "Spawner", "guestsController": "Guests", "foodServiceController": "Food",
      "Reception": "Reception", "Rooms": "Rooms", "extraZones": ["Cafe"], "ExiteArea": "Exit"}},
    {"name": "Economy", "template": "EconomyManager", "EconomyManager": {"zones": "test/Content/Zones"}},
    {"name": "Drops", "DropsManager": {"coinTemplate": "@test/Looks/Coin", "dirtTemplates": ["@test/Looks/Dirt"]}},
    {"name": "Guests", "GuestsController": {"guests": "test/Content/Guests"}},
    {"name": "Food", "FoodServiceController": {"defaultFood": "test/Content/Soup",
      "requestBalloonPrefab": "@test/Looks/Balloon"}},
    {"name": "Invite", "PromoteController": {}, "PromoteControllerBridge": {"promoteController": "."},
      "ClientSpawnControllerBridge": {"spawnController": "Spawner"}},
    {"name": "Lure", "active": false, "AutoSpawner": {"zone": "test/Zones/Cafe", "minSpawnPerCycle": 2,
      "maxSpawnPerCycle": 2, "spawnProbabilityCurve": [[0, 1]]}},
    {"name": "Spawner", "ClientSpawnController": {"boatTemplate": "@test/Looks/BoatHolder",
      "boatData": "test/Content/Boats", "guestTemplate": "@test/Looks/GuestHolder",
      "spawnArea": "Sea", "dockQueue": "Dock"}},

    {"name": "Sea", "position": [-30, 0], "Area": {"area": [2, 0]}},
    {"name": "Mooring", "position": [-15, 0], "Area": {"area": [10, 0]}},
    {"name": "Pier", "position": [-8, 0], "Area": {"area": [2, 0], "additionalConnectedAreas": ["Lobby"]}},
    {"name": "Lobby", "Area": {"area": [10, 0], "additionalConnectedAreas": ["Pier", "Floor", "CafeFloor", "Exit"]}},
    {"name": "Floor", "position": [10, 0], "Area": {"area": [6, 0], "additionalConnectedAreas": ["Lobby"]}},
    {"name": "CafeFloor", "position": [0, 0], "Area": {"area": [8, 0], "additionalConnectedAreas": ["Lobby"]}},
    {"name": "Exit", "position": [-6, 0], "ExitPointArrival": {},
      "Area": {"area": [1, 0], "AreaVisited": "Exit:ExitPointArrival.OnNavigatorArrived"}},

    {"name": "Dock", "DockController": {"walkArea": "Pier", "outsideArea": "Sea"},
      "BoatQueueTurnValidator": {"receptionQueue": "Reception"},
      "DockTurnCompleted": {"receptionQueue": "Reception", "dock": "."}, "DockActionValidator": {"dock": "."},
      "LocationQueue": {"turnValidator": ".", "turnCompletedAction": ".", "actionCompletedValidator": ".",
        "queuePoints": [
          {"TargetArea": "Mooring", "UseTargetPosition": true, "ClampedTargetPosition": [-11, 0]},
          {"TargetArea": "Mooring", "UseTargetPosition": true, "ClampedTargetPosition": [-13, 0]},
          {"TargetArea": "Mooring", "UseTargetPosition": true, "ClampedTargetPosition": [-15, 0]},
          {"TargetArea": "Mooring", "UseTargetPosition": true, "ClampedTargetPosition": [-17, 0]}]}},

    {"name": "Reception", "ReceptionTurnStartedAction": {}, "ReceptionTurnValidator": {"balloon": "CheckIn"},
      "ReceptionTurnCompletedAction": {},
      "LocationQueue": {"turnStartedAction": ".", "turnValidator": ".", "turnCompletedAction": ".",
        "queuePoints": [
          {"TargetArea": "Lobby", "UseTargetPosition": true, "ClampedTargetPosition": [3, 0]},
          {"TargetArea": "Lobby", "UseTargetPosition": true, "ClampedTargetPosition": [1, 0]}]},
      "children": [{"name": "CheckIn", "active": false}]},

    {"name": "Line", "LocationQueue": {"queuePoints": [
      {"TargetArea": "Lobby", "UseTargetPosition": true, "ClampedTargetPosition": [0, 0]},
      {"TargetArea": "Lobby", "UseTargetPosition": true, "ClampedTargetPosition": [-2, 0]},
      {"TargetArea": "Lobby", "UseTargetPosition": true, "ClampedTargetPosition": [-4, 0]}]}},

    {"name": "Rooms", "QueueSelector": {"queues": ["Room"]}},
    {"name": "Room", "QueueSelector": {"queues": ["Single", "Left", "Right"]}, "FurnitureSource": {"furnitureData": "test/Content/Room"},
      "RoomController": {"roomQueue": ".", "furnitureSource": ".", "oneSpotQueue": "Single",
        "twoSpotsQueue": ["Left", "Right"], "roomFloor": "Floor", "lockedContainer": "Planks"},
      "children": [
        {"name": "Planks"},
        {"name": "WheelHolder", "FurnitureHolder": {"furnitureData": "test/Content/Wheels"},
          "WheelController": {"wheel": ".", "wheelArea": "Floor", "rotator": "."}},
        {"name": "Single", "position": [9, 0],
          "RoomTurnStartedAction": {"roomFloor": "Floor", "turnPosition": "."},
          "RoomTurnValidator": {"bedArea": "Floor", "roomFloorArea": "Floor", "wheel": "WheelHolder"},
          "RoomTurnCompletedAction": {"room": "Room"},
          "LocationQueue": {"turnStartedAction": ".", "turnValidator": ".", "turnCompletedAction": ".",
            "queuePoints": [{"TargetArea": "Floor"}]}},
        {"name": "Left", "LocationQueue": {"queuePoints": [{"TargetArea": "Floor"}]}},
        {"name": "Right", "LocationQueue": {"queuePoints": [{"TargetArea": "Floor"}]}}]},

    {"name": "Cafe", "ZoneController": {"zone": "test/Zones/Cafe", "serviceQueue": "Counter", "restQueues": "Tables",
        "entryPoint": "Cafe", "entryArea": "Lobby", "mainZoneArea": "CafeFloor", "walkableAreas": ["CafeFloor", "Lobby"]},
      "AreaArrivalListener": {"zone": "Cafe", "comesFrom": "Lobby", "targetArea": "CafeFloor"},
      "children": [
        {"name": "Counter", "CafeFoodTurnStartedAction": {}, "CafeFoodTurnCompletedAction": {},
          "LocationQueue": {"turnStartedAction": ".", "turnCompletedAction": ".",
            "queuePoints": [{"TargetArea": "CafeFloor", "UseTargetPosition": true, "ClampedTargetPosition": [-3, 0]}]}},
        {"name": "Tables", "QueueSelector": {"queues": ["Table"]}},
        {"name": "Table", "TableTurnStartedAction": {}, "TableTurnValidator": {}, "CafeRailTurnCompletedAction": {},
          "LocationQueue": {"turnStartedAction": ".", "turnValidator": ".", "turnCompletedAction": ".",
            "queuePoints": [{"TargetArea": "CafeFloor", "UseTargetPosition": true, "ClampedTargetPosition": [3, 0]}]}}]}
  ]})";
};

}  // namespace sim
