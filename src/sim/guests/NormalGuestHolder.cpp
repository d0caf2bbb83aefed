/*
 * Runs one guest's stay: Initialize resets it, a request sets WaitingService, and a delivery leads
 * through Eating back to None or on to the next request. _serviceStatus ties these steps together,
 * since fulfilling and cancelling act only on a waiting guest. Foods brought to the room gather in
 * _currentRoomServices, which decides both whether the guest orders again and what the room pays.
 * Payments in a zone go to the zone last entered, as long as it takes more coins. The guest's
 * effects change speed, eating time, tips and income, and count as 0 for a character that is no
 * normal guest.
 */
#include "sim/guests/NormalGuestHolder.h"

#include "engine/core/Random.h"
#include "engine/core/Time.h"
#include "engine/platform/Rounding.h"
#include "inn/HotelController.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/catalog/RecipeData.h"
#include "inn/economy/EconomyManager.h"
#include "inn/messages/GameplayMessages.h"
#include "sim/guests/DropsManager.h"
#include "sim/guests/ZoneController.h"

namespace sim {

ENGINE_TYPE(NormalGuestHolder) {
  type.Base<GuestHolder>();
  ENGINE_FIELDS(_sleepingDuration, _eatingDuration);
  ENGINE_METHODS(SetSleeping, SetUsingWheel);
}

namespace {

using inn::GuestEffectType;

constexpr float kPaymentHeight = 0.5f;   // above the guest
constexpr float kDirtDiscount = -0.05f;  // of a room's payment, for each piece
constexpr int kLeastDirt = 1, kMostDirt = 2;

double PriceOf(inn::RecipeData& food) {
  return food.UpgradeData().GetCurrentLevelData().SkillData().Amount();
}

}  // namespace

void NormalGuestHolder::Initialize(inn::CharacterData* guest) {
  // What an earlier stay left must go: old room services would be paid for again and would count
  // against the new guest's orders.
  _visitedZones.clear();
  _currentZone = nullptr;
  _targetZone = nullptr;
  _serviceStatus = Status::None;
  _currentRoomServices.clear();
  _foodService = nullptr;

  InitializeAs(guest, VisualsInstanceName);
  // Effect reads the current guest, so this has to follow InitializeAs. A speed of 2 with an
  // effect of 0.25 becomes 2.5.
  float speed = DefaultMovementSpeed();
  Navigation()->SetMovementSpeed(speed + speed * Effect(GuestEffectType::IncreasedMovingSpeed));
  _visitOtherZones =
      inn::HotelController::Instance()->ShouldVisitOtherZone(engine::Random::Value());
  // Each stay adds one step to the progress of the guest's upgrade.
  inn::UpgradeData& upgrade = guest->UpgradeData();
  upgrade.SetCurrentProgress(upgrade.CurrentProgress() + 1);
}

void NormalGuestHolder::OnDisable() {
  CancelRequest();
  GuestHolder::OnDisable();
}

inn::NormalGuestData* NormalGuestHolder::NormalGuest() const {
  return dynamic_cast<inn::NormalGuestData*>(Guest());
}

float NormalGuestHolder::Effect(GuestEffectType effect) const {
  inn::NormalGuestData* guest = NormalGuest();
  return guest ? guest->GetEffectValue(effect) : 0;
}

void NormalGuestHolder::RequestService() {
  // Set before the message goes out, so that a listener who answers at once finds the guest
  // waiting and isn't turned away.
  _serviceStatus = Status::WaitingService;
  toolkit::EventBus::Instance().PublishEvent(this, inn::ServiceRequested{.Guest = this});
}

void NormalGuestHolder::CancelRequest() {
  if (_serviceStatus != Status::WaitingService) return;
  _serviceStatus = Status::None;
  toolkit::EventBus::Instance().PublishEvent(this, inn::ServiceCancelled{.Guest = this});
}

void NormalGuestHolder::FulfillRoomServiceRequest(inn::CharacterData* staff,
                                                  inn::RecipeData* food) {
  if (_serviceStatus != Status::WaitingService) return;
  if (staff && food) PayTip(*staff, *food);
  // A delivery without food still starts a meal, but adds nothing to the room's bill or to the
  // count of orders.
  StartEating(RoomServiceCoroutine());
  toolkit::EventBus::Instance().PublishEvent(this, inn::ServiceFulfilled{.Guest = this});
  if (!food) return;
  _currentRoomServices.emplace_back(food);
  if (CurrentGuest()) CurrentGuest()->SetFood(food);
}

void NormalGuestHolder::PayTip(inn::CharacterData& staff, inn::RecipeData& food) const {
  double share = staff.UpgradeData().GetCurrentLevelData().SkillData().Percentage();
  // A food worth 50 and a share of 0.1 give a tip of 5. Halves go to the even number, so 2.5
  // becomes 2. The multiplier below is applied after the rounding.
  double tip = engine::RoundHalfEven(PriceOf(food) * share);
  // 0 means that the guest has no such effect; multiplying by it would wipe out the tip.
  if (double multiplier = Effect(GuestEffectType::TipsMultiplier); multiplier > 0) {
    tip *= multiplier;
  }
  inn::EconomyManager::Instance()->AddCurrencyFromParticles(
      tip, Owner()->Position() + engine::Vec3(0, kPaymentHeight), inn::CurrencyType::SoftCurrency,
      true);
}

void NormalGuestHolder::StartEating(engine::Routine meal) {
  // A former meal left running would set the status to None in the middle of the new one.
  StopRoutine(_meal);
  _meal = StartRoutine(std::move(meal));
}

engine::Routine NormalGuestHolder::RoomServiceCoroutine() {
  co_await EatCoroutine();
  // Counted after the meal, when its food is in the list. An effect of 2 asks again after the
  // first food (2 > 1) and stops after the second; 0 never asks again.
  float orders = Effect(GuestEffectType::ConsecutiveRoomService);
  if (orders > static_cast<float>(_currentRoomServices.size())) RequestService();
}

engine::Routine NormalGuestHolder::EatCoroutine() {
  _serviceStatus = Status::Eating;
  if (Animator()) Animator()->TransitionToEating();
  // 5 seconds with an effect of 0.2 last 4.
  co_await engine::RealSeconds(_eatingDuration -
                               Effect(GuestEffectType::IncreasedEatingSpeed) * _eatingDuration);
  if (Animator()) Animator()->StopEatingLoop();
  _serviceStatus = Status::None;
}

void NormalGuestHolder::SetUpset() {
  // Has to come first: it publishes the cancellation only while the status is still
  // WaitingService.
  CancelRequest();
  if (Animator()) {
    // The meal is cut off below before it reaches its own call of this, so the loop is ended here.
    Animator()->StopEatingLoop();
    Animator()->SetUpset(true);
  }
  StopAllRoutines();
  // Set once no routine is left that could put None in its place.
  _serviceStatus = Status::Upset;
}

void NormalGuestHolder::SetFoodRequest(inn::RecipeData* recipe) {
  _foodService = recipe;
  if (Animator()) Animator()->TransitionToHoldFood();
  if (CurrentGuest()) CurrentGuest()->SetFood(recipe);
}

void NormalGuestHolder::DropCoin(double amount, engine::SceneObject* owner) const {
  engine::Vec3 place = Owner()->Position();
  DropsManager::Instance()->DropPayment(amount, place.x, place.y + kPaymentHeight, owner);
}

bool NormalGuestHolder::DropRoomPayment(engine::SceneObject* owner, int dirtCount) {
  double effect = Effect(GuestEffectType::ExtraIncome);
  // The effect raises the income and the services alike. An income of 20, services of 20 and an
  // effect of 0.5 make 30 + 30 = 60; two pieces of dirt take 5% each, which leaves 54.
  double income = inn::EconomyManager::Instance()->CurrentExtraIncome() * (1 + effect);
  double services = 0;
  for (inn::RecipeData* food : _currentRoomServices) {
    if (food) services += PriceOf(*food);
  }
  double total = income + (effect * services + services);
  double payment = engine::RoundHalfEven(total + total * dirtCount * double{kDirtDiscount});
  if (payment <= 0) return false;
  DropCoin(payment, owner);
  return true;
}

engine::SceneObject* NormalGuestHolder::PayingZone() const {
  return _currentZone && !_currentZone->DropsLimitReached() ? _currentZone->Owner() : nullptr;
}

void NormalGuestHolder::DropFoodServicePayment() {
  engine::SceneObject* zone = PayingZone();
  // A full zone gets no coins, and the payment isn't kept for later.
  if (!zone || !_foodService) return;
  double payment = engine::RoundHalfEven(PriceOf(*_foodService) *
                                         (1 + double{Effect(GuestEffectType::ExtraIncome)}));
  if (payment > 0) DropCoin(payment, zone);
}

void NormalGuestHolder::DropExtraIncomePayment() {
  engine::SceneObject* zone = PayingZone();
  // The plain income, without the guest's own effect that DropRoomPayment adds.
  double payment = inn::EconomyManager::Instance()->CurrentExtraIncome();
  if (zone && payment > 0) DropCoin(payment, zone);
}

int NormalGuestHolder::DropDirt(engine::SceneObject* owner) {
  // The upper bound is excluded, hence the + 1: one or two pieces.
  int count = engine::Random::Range(kLeastDirt, kMostDirt + 1);
  engine::Vec3 place = Owner()->Position();
  for (int i = 0; i < count; ++i) DropsManager::Instance()->DropDirt(place.x, place.y, owner);
  return count;
}

void NormalGuestHolder::AddVisitedZone(ZoneController* zone) {
  _currentZone = zone;
  _visitedZones.emplace_back(zone->Zone());
  // Starts anew with each entry, so ElapsedTimeInZone counts from the latest one.
  _arrivalTime = engine::Time::SinceStartup();
}

double NormalGuestHolder::ElapsedTimeInZone() const {
  return engine::Time::SinceStartup() - _arrivalTime;
}

void NormalGuestHolder::SetTargetZone(ZoneController* zone) {
  _targetZone = zone;
}

inn::IZoneController* NormalGuestHolder::CurrentZone() const {
  return _currentZone;
}

ZoneController* NormalGuestHolder::GuestZone() const {
  return _currentZone;
}

ZoneController* NormalGuestHolder::TargetZone() const {
  return _targetZone;
}

}  // namespace sim
