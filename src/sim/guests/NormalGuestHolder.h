#pragma once

#include <vector>

#include "inn/Simulation.h"
#include "sim/visuals/GuestHolder.h"

namespace inn {
class NormalGuestData;
class RecipeData;
enum class GuestEffectType;
}  // namespace inn

namespace sim {

class ZoneController;

// A normal guest for one stay: what it wants, where it has been, what it pays.
class NormalGuestHolder : public GuestHolder, public inn::IGuestStay {
 public:
  enum class Status { None, WaitingService, Eating, UsingWheel, Sleeping, Upset };
  static constexpr const char* VisualsInstanceName = "Guest";

  // Begins a stay.
  void Initialize(inn::CharacterData* guest) override;
  // None for other characters.
  inn::NormalGuestData* NormalGuest() const;

  void RequestService();
  // The food is there. Staff earns a tip; without staff there is none. Nothing happens to a guest
  // who doesn't wait for it.
  void FulfillRoomServiceRequest(inn::CharacterData* staff, inn::RecipeData* food);
  // For the rest of the stay: it uses nothing more, pays nothing for its room and goes home.
  void SetUpset();
  // Carries the food away from a counter.
  void SetFoodRequest(inn::RecipeData* recipe);
  void EatFoodService() { StartEating(EatCoroutine()); }

  // These drop coins. The owner is the place that the coins lie in.
  bool DropRoomPayment(engine::SceneObject* owner, int dirtCount);
  void DropFoodServicePayment();
  void DropExtraIncomePayment();
  // Gives the number of pieces.
  int DropDirt(engine::SceneObject* owner);

  void AddVisitedZone(ZoneController* zone);
  void SetTargetZone(ZoneController* zone);
  ZoneController* GuestZone() const;
  ZoneController* TargetZone() const;

  Status ServiceStatus() const { return _serviceStatus; }
  void SetServiceStatus(Status status) { _serviceStatus = status; }
  void SetSleeping(bool sleeping) { _serviceStatus = sleeping ? Status::Sleeping : Status::None; }
  void SetUsingWheel(bool running) { _serviceStatus = running ? Status::UsingWheel : Status::None; }
  void SetShouldVisitOtherZones(bool visits) { _visitOtherZones = visits; }
  float SleepingDuration() const { return _sleepingDuration; }
  float EatingDuration() const { return _eatingDuration; }
  // Real seconds.
  double ElapsedTimeInZone() const;

  // Hidden for whatever reason, it wants nothing any more.
  void OnDisable() override;

  // inn::IGuestStay
  bool IsUpset() const override { return _serviceStatus == Status::Upset; }
  bool ShouldVisitOtherZones() const override { return _visitOtherZones; }
  inn::IZoneController* CurrentZone() const override;
  const std::vector<engine::Ref<inn::ZoneData>>& VisitedZones() const override {
    return _visitedZones;
  }
  void ClearTargetZone() override { SetTargetZone(nullptr); }

 private:
  ENGINE_DESCRIBED(NormalGuestHolder);
  // One meal at a time: the next one ends it.
  void StartEating(engine::Routine meal);
  engine::Routine EatCoroutine();
  engine::Routine RoomServiceCoroutine();
  void CancelRequest();
  void PayTip(inn::CharacterData& staff, inn::RecipeData& food) const;
  void DropCoin(double amount, engine::SceneObject* owner) const;
  // The zone that takes the guest's coins now; none when it is full of them.
  engine::SceneObject* PayingZone() const;
  float Effect(inn::GuestEffectType effect) const;

  Status _serviceStatus = Status::None;
  std::vector<engine::Ref<inn::RecipeData>> _currentRoomServices;
  engine::Ref<inn::RecipeData> _foodService;
  bool _visitOtherZones = false;
  engine::Ref<ZoneController> _currentZone;
  engine::Ref<ZoneController> _targetZone;
  float _sleepingDuration = 10;
  float _eatingDuration = 5;
  std::vector<engine::Ref<inn::ZoneData>> _visitedZones;
  double _arrivalTime = 0;
  engine::RoutineHandle _meal;
};

}  // namespace sim
