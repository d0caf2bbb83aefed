/*
 * Measures how fast the simulation runs an hour of play with 10, 100 or 1,000 guests. BigInn
 * writes a larger inn as JSON into a temporary folder, makes that folder the asset root and
 * creates the inn from it. Play then fills up the guests once a second and runs frames with the
 * caretaker at work. The asset root is shared by the whole process, so it is put back at the end.
 */
#include <benchmark/benchmark.h>

#include <filesystem>
#include <fstream>
#include <nlohmann/json.hpp>

#include "Allocations.h"
#include "Caretaker.h"
#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/TempFolder.h"
#include "inn/HotelController.h"
#include "sim/guests/NormalGuestHolder.h"
#include "sim/guests/ZoneController.h"
#include "sim/queues/ClientSpawnController.h"

namespace inn {
namespace {

using Json = nlohmann::ordered_json;
namespace fs = std::filesystem;

constexpr double kFrame = 1.0 / 30;
constexpr int kGuestsPerZone = 8;
constexpr int kGuestsPerRoom = 10;  // the reception lets in one after the other

// The game's inn with its rooms and its cafe repeated, side by side, until so many guests have a
// place. All doors lead to the one lobby.
class BigInn {
 public:
  // The order matters: the folder is filled before it becomes the asset root, and platform and run
  // exist before the inn is created. Two minutes of play at the end bring the guests in before
  // anything is measured.
  explicit BigInn(int guests) : _guests(guests), _rootBefore(engine::Assets::Root()) {
    for (const char* kind : {"data", "templates", "scenes"}) {
      fs::path own = fs::path(_folder.path) / "assets" / kind;
      fs::create_directories(own / "big");
      for (const auto& entry : fs::directory_iterator(fs::path(_rootBefore) / kind)) {
        // The link needs an absolute target, because a relative one would be looked up from the
        // link's own folder.
        fs::create_symlink(fs::absolute(entry.path()), own / entry.path().filename());
      }
    }
    Build();
    engine::Assets::SetRoot(_folder.path + "/assets");
    _platform.emplace(engine::Platform::Options{.dataFolder = _folder.path});
    _run.emplace();
    engine::Instantiate(engine::Assets::Load<engine::SceneObject>("big/Inn"));
    Frame();
    _caretaker.emplace(1);
    Play(120);
  }
  // The caretaker goes before the run it works in, and the old root returns once both are gone.
  // The platform and the folder follow as members.
  ~BigInn() {
    _caretaker.reset();
    _run.reset();
    engine::Assets::SetRoot(_rootBefore);
  }

  // Plays in whole seconds of 30 frames each, so a part of a second at the end is rounded up: 1.5
  // gives 60 frames.
  void Play(double seconds) {
    for (double t = 0; t < seconds; t += 1) {
      Fill();
      for (int i = 0; i < 30; ++i) {
        Frame();
        _caretaker->Work();
      }
    }
  }
  static size_t Bodies() {
    size_t bodies = 0;
    engine::GameRun::Current().world.ForEachRunning<sim::NormalGuestHolder>(
        [&](auto*, auto*) { ++bodies; });
    return bodies;
  }

 private:
  void Frame() {
    _platform->Advance(kFrame);
    engine::Input::BeginFrame();
    _run->Step(kFrame);
    _run->EndFrame();
    engine::Input::EndFrame();
  }
  // Whoever left makes room for somebody else.
  void Fill() {
    auto* hotel = HotelController::Instance();
    auto zones = hotel->ExtraZones();
    // The bodies are counted once and then added up here, so the loop ends even if a new guest is
    // not yet counted as running.
    for (size_t bodies = Bodies(); bodies < static_cast<size_t>(_guests); ++bodies) {
      // _next goes on from call to call, so newcomers are spread over the zones in turn and not
      // all sent to the first.
      auto* zone = dynamic_cast<sim::ZoneController*>(zones[_next++ % zones.size()]);
      hotel->Spawner()->SpawnGuestAtZone(zone);
    }
  }

  // The name must be among the children, as the search result is dereferenced at once. The
  // reference points into the array and may not outlive a push_back or an erase.
  static Json& Named(Json& children, const std::string& name) {
    return *std::ranges::find_if(children,
                                 [&](const Json& c) { return c.value("name", "") == name; });
  }
  // Places in queues are authored in the world.
  static void MovePoints(Json& json, float x) {
    if (json.is_object() && json.contains("ClampedTargetPosition")) {
      Json& place = json["ClampedTargetPosition"][0];
      place = place.get<float>() + x;
    } else if (json.is_structured()) {
      for (Json& part : json) MovePoints(part, x);
    }
  }
  void Write(const std::string& path, const Json& json) {
    std::ofstream(_folder.path + "/assets/" + path) << json;
  }
  void Build() {
    std::ifstream file(_rootBefore + "/templates/inn/Inn.json");
    // The last argument lets the parser skip comments in the template.
    Json inn = Json::parse(file, nullptr, true, true);
    Json& children = inn["children"];
    // These are copies, since the originals are erased in the next step and the copies serve as
    // patterns for the loops.
    Json cafe = Named(children, "Cafe"), room = Named(children, "Room01");
    std::erase_if(children.get_ref<Json::array_t&>(), [](const Json& child) {
      std::string name = child.value("name", "");
      return name == "Cafe" || name == "Pond" || name == "House" || name.starts_with("Room0");
    });
    Json ways = Json::array({"Lobby"}), rooms = Json::array(), extra = Json::array();
    Json zones = Json::array({"inn/Zones/Rooms"}), assets;
    // One room more than the division gives, so that the remainder has a place too: 10 guests get
    // 2 rooms, 100 get 11 and 1,000 get 101.
    for (int i = 0; i < _guests / kGuestsPerRoom + 1; ++i) {
      std::string name = "Room" + std::to_string(1000 + i);
      room["name"] = name;
      room["position"] = {20 * i, 40};
      room["Way:Area"]["additionalConnectedAreas"] = {"Floor", "LobbyWay"};
      children.push_back(room);
      rooms.push_back(name);
      ways.push_back(name + "/Way");
    }
    // Here 10 guests get 2 zones, 100 get 13 and 1,000 get 126.
    for (int i = 0; i < _guests / kGuestsPerZone + 1; ++i) {
      std::string name = "Zone" + std::to_string(1000 + i);
      cafe["name"] = name;
      cafe["ZoneController"]["zone"] = "big/Zones/" + name;
      cafe["position"] = {20 * i, 0};
      children.push_back(cafe);
      // Moves the points of the pushed copy and not of the pattern. Otherwise the distances would
      // add up, and zone 2 would be off by 60 instead of 40.
      MovePoints(children.back(), 20.0f * static_cast<float>(i));
      extra.push_back(name);
      ways.push_back(name + "/CafeWay");
      zones.push_back("big/Zones/" + name);
      // Empty, because what the zones have in common is written once under "$each" below.
      assets[name] = Json::object();
    }
    // Looked up only now, after the last push_back, which may have moved the children.
    Named(children, "Rooms")["QueueSelector"]["queues"] = rooms;
    Named(children, "LobbyWay")["Area"]["additionalConnectedAreas"] = ways;
    Named(children, "Path")["Area"]["additionalConnectedAreas"] = {"Pier", "Lobby", "Exit"};
    Json& hotel = Named(children, "Hotel")["HotelController"];
    hotel["extraZones"] = extra;
    hotel["zones"] = "big/ZonesGroup";
    hotel["CafeEntrance"] = "LobbyWay";
    Write("templates/big/Inn.json", inn);
    Write("data/big/ZonesGroup.json", {{"$type", "ZonesGroup"}, {"zones", zones}});
    Write("data/big/Empty.json", {{"$type", "ProductsCatalogData"}});
    Write("data/big/Zones.json", {{"$each",
                                   {{"$type", "ZoneData"},
                                    {"unlockData", {{"isUnlockedByDefault", true}}},
                                    {"reputationData", {{"visitsConversion", 0.5}}},
                                    {"furnitureCatalog", "big/Empty"},
                                    {"foodServiceCatalog", "inn/cafe/Catalogs/Food"}}},
                                  {"$assets", assets}});
  }

  int _guests;
  size_t _next = 0;
  std::string _rootBefore;
  // Declared before the platform, so that the folder is still there when the platform is
  // destroyed.
  engine::TempFolder _folder;
  std::optional<engine::Platform> _platform;
  std::optional<engine::GameRun> _run;
  std::optional<Caretaker> _caretaker;
};

// One game hour with so many guests on their feet.
void InnHour(benchmark::State& state) {
  BigInn inn(static_cast<int>(state.range(0)));
  Allocations allocations(state);
  for (auto _ : state) inn.Play(3600);
  state.counters["guests"] = static_cast<double>(BigInn::Bodies());
  // The rate is game seconds for each second of measured time: an hour played in 36 seconds shows
  // as 100.
  state.counters["speed"] = benchmark::Counter(3600, benchmark::Counter::kIsIterationInvariantRate);
}
// A single iteration is already 3,600 * 30 = 108,000 frames.
BENCHMARK(InnHour)->Arg(10)->Arg(100)->Arg(1000)->Unit(benchmark::kSecond)->Iterations(1);

}  // namespace
}  // namespace inn
