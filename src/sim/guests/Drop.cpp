/*
 * Gives coins and dirt their worth when they leave the floor. A touch or a theft asks DropsManager
 * to unlist the drop; for a touch the manager calls back CollectDrop, and in both cases it then
 * recycles the object. CollectDrop therefore leaves the lists and the pool alone.
 */
#include "sim/guests/Drop.h"

#include "engine/core/Random.h"
#include "engine/world/Rigidbody2D.h"
#include "inn/economy/EconomyManager.h"
#include "inn/economy/GameSound.h"
#include "sim/guests/DropsManager.h"
#include "toolkit/core/PoolManager.h"
#include "toolkit/records/StatisticsController.h"

namespace sim {

ENGINE_TYPE(Drop) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(Collected);
}
ENGINE_TYPE(DroppedCurrency) {
  type.Base<Drop>();
  ENGINE_FIELDS(_rigidBody);
}
ENGINE_TYPE(DroppedDirt) {
  type.Base<Drop>();
  ENGINE_FIELDS(_puff);
}

namespace {

constexpr int kMostTilt = 45;      // degrees
constexpr float kTossForce = 150;  // up, and at most to either side
constexpr float kPuffSeconds = 0.6f;

}  // namespace

void Drop::Pick() {
  // False means the drop was no longer listed, so a second touch raises nothing. Collected is
  // raised here for the touched drop, not for neighbours taken with it.
  if (DropsManager::Instance()->CollectDrop(this, true, true)) Collected.Invoke(this);
}

void DroppedCurrency::SetPayment(double amount, inn::CurrencyType currency) {
  _amount = amount;
  _currencyType = currency;
  auto tilt = static_cast<float>(engine::Random::Range(-kMostTilt, kMostTilt));
  Owner()->SetLocalEulerAngles({0, 0, tilt});
  if (!_rigidBody) return;
  // A pooled coin may still be moving from its last use. Stopping it first leaves the toss to the
  // new force alone: 150 up and between -150 and 150 sideways.
  _rigidBody->Stop();
  _rigidBody->AddForce({engine::Random::Range(-1.0f, 1.0f) * kTossForce, kTossForce});
}

void DroppedCurrency::CollectDrop() {
  inn::EconomyManager::Instance()->AddCurrencyFromParticles(_amount, Owner()->Position(),
                                                            _currencyType, true);
  auto* statistics = toolkit::StatisticsController::Instance();
  statistics->ReportStatistic("CollectGold", _amount);
  statistics->ReportPersistentStatistic("AchievementCollectGold", _amount);
  // Counts coins, where CollectGold adds up amounts: a coin of 30 adds 30 there and 1 here.
  statistics->ReportStatistic("CollectGoldDrops", 1);
  statistics->ReportPersistentStatistic("DailyPickGold", 1);
}

void DroppedCurrency::StealDrop() {
  if (DropsManager::Instance()->CollectDrop(this, false, false)) Collected.Invoke(this);
}

void DroppedDirt::CollectDrop() {
  engine::Vec3 place = Owner()->Position();
  // Hidden before the puff appears in its place; the manager recycles it after this returns.
  Owner()->SetActive(false);
  inn::PlaySfx("garbagePoof_SFX");
  if (_puff) {
    toolkit::PoolManager::Instance()->SpawnTemporalObject(place.XY(), _puff->Name(), _puff,
                                                          kPuffSeconds);
  }
  auto* statistics = toolkit::StatisticsController::Instance();
  statistics->ReportPersistentStatistic("AchievementPickGarbage", 1);
  statistics->ReportPersistentStatistic("DailyPickGarbage", 1);
}

}  // namespace sim
