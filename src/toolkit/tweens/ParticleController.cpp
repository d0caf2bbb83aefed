/*
 * Sends pictures flying from a point to a target, singly or in bunches. Each spawning call packs
 * its destination into a `Route`, draws a number from `_lastFlight` and leads to `Spawn`, which
 * takes an idle particle or clones the template. A bunch is a routine that calls `Spawn` once per
 * step, while a `Departures` object keeps count of the steps still to come. Particles return to
 * the pool through their own end and lost events, and the queries add up what flies and what still
 * waits.
 */
#include "toolkit/tweens/ParticleController.h"

#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Picture.h"
#include "engine/world/Camera.h"
#include "toolkit/tweens/CurvedAnimation.h"

namespace toolkit {

using engine::SceneObject;
using engine::Sprite;
using engine::Vec3;

ParticleController::Route ParticleController::RouteTo(eParticleTarget target) const {
  auto index = static_cast<size_t>(target);
  // An index beyond the list gives an empty route. `Spawn` finds no target in it and reports the
  // particle as lost, so callers need no check of their own.
  if (index >= ParticleTargets.size()) {
    engine::Log::Error("There is no particle target {}", static_cast<int>(target));
    return {};
  }
  return {.target = ParticleTargets[index], .byIndex = true};
}

ParticleController::FlightId ParticleController::SpawnParticle(Vec3 origin, eParticleTarget target,
                                                               Sprite* iSprite,
                                                               Callback endCallBack,
                                                               Callback lostCallback) {
  return Spawn(RouteTo(target), origin, iSprite, std::move(endCallBack), std::move(lostCallback),
               ++_lastFlight);
}

ParticleController::FlightId ParticleController::SpawnParticle(
    Vec3 origin, SceneObject* target, Sprite* iSprite, Callback endCallBack,
    engine::RectTransform* particleParent, Callback lostCallback) {
  return Spawn({.target = target, .parent = particleParent}, origin, iSprite,
               std::move(endCallBack), std::move(lostCallback), ++_lastFlight);
}

ParticleController::FlightId ParticleController::SpawnParticleOnLayer(
    Vec3 origin, SceneObject* target, Sprite* iSprite, Callback endCallBack, bool customLayer,
    const std::string& customLayerName, Callback lostCallback) {
  return Spawn({.target = target, .customLayer = customLayer, .layer = customLayerName}, origin,
               iSprite, std::move(endCallBack), std::move(lostCallback), ++_lastFlight);
}

ParticleController::FlightId ParticleController::SpawnParticleOnLayer(
    Vec3 origin, eParticleTarget target, Sprite* iSprite, Callback endCallBack, bool customLayer,
    const std::string& customLayerName, Callback lostCallback) {
  Route route = RouteTo(target);
  route.customLayer = customLayer;
  route.layer = customLayerName;
  return Spawn(route, origin, iSprite, std::move(endCallBack), std::move(lostCallback),
               ++_lastFlight);
}

ParticleController::FlightId ParticleController::Spawn(const Route& route, Vec3 origin,
                                                       Sprite* sprite, Callback arrived,
                                                       Callback lost, FlightId flight) {
  SceneObject* above = CanvasRect ? CanvasRect->Owner()->Parent() : nullptr;
  // Only routes made by `RouteTo` are held back by a switched-off parent; one with its own target
  // object flies regardless. A canvas without a parent does not count as hidden.
  bool hidden = route.byIndex && above && !above->IsActiveSelf();
  CurvedAnimation* particle = route.target && !hidden ? TakeParticle(route.parent) : nullptr;
  if (!particle) {
    if (lost) lost();
    return 0;
  }
  // A pooled particle has flown before, so its number and both callbacks are set anew before it
  // starts. The number is also what `CountLeft` matches.
  particle->flight = flight;
  particle->endCall = std::move(arrived);
  particle->lostCall = std::move(lost);
  if (engine::Picture* picture = particle->mRenderer(); picture && sprite) picture->sprite = sprite;
  // The target's position is read anew for each particle, so the later ones of a bunch head for
  // where the target is by then.
  bool flies =
      particle->PlayOnLayer(origin, route.target->Position(), route.customLayer, route.layer);
  return flies ? flight : 0;
}

CurvedAnimation* ParticleController::TakeParticle(engine::RectTransform* parent) {
  // Destroyed particles have to go first, because the search below uses each entry without a null
  // check.
  std::erase(currencyPool, nullptr);
  // One made for a window that is closed now can't fly.
  auto idle = std::ranges::find_if(currencyPool, [](const auto& particle) {
    // Those under a closed window are passed over but stay in the pool, ready for when it opens
    // again.
    return particle->Owner()->Parent() && particle->Owner()->Parent()->IsActive();
  });
  if (idle == currencyPool.end()) return CreateNewObject(parent ? parent : CanvasRect.Get());
  CurvedAnimation* particle = *idle;
  currencyPool.erase(idle);
  return particle;
}

CurvedAnimation* ParticleController::CreateNewObject(engine::RectTransform* parent) {
  // Null here makes `Spawn` report the particle as lost at once.
  if (!parent || !parent->Owner()->IsActive() || !particleTemplate) return nullptr;
  auto* particle = engine::Instantiate(particleTemplate.Get(), parent->Owner());
  particle->Owner()->SetLocalScale({1, 1, 1});
  // Subscribed once, when the particle is made, since it is used again for later flights.
  // Subscribing at each flight would put it into the pool several times.
  particle->AnimationEnd.Add(this, &ParticleController::EnqueueParticle);
  particle->AnimationLost.Add(this, &ParticleController::EnqueueParticle);
  // `_particles` is cleared of destroyed ones only here, so whoever reads it between two creations
  // must expect nulls.
  std::erase(_particles, nullptr);
  _particles.push_back(particle);
  return particle;
}

// `TakeParticle` removes a particle from the pool and this puts it back at the end, so the one
// idle longest is found first. Nothing in `TakeParticle` switches it on again.
void ParticleController::EnqueueParticle(CurvedAnimation* lAnimation) {
  lAnimation->Owner()->SetActive(false);
  currencyPool.push_back(lAnimation);
}

// --- Bunches ---

// The particles of a bunch that have yet to leave. Reports them as lost when its routine ends
// before its time.
class ParticleController::Departures {
 public:
  // Puts its own address on the controller's waiting list, which lets `CountLeft` see the steps
  // that have not left yet.
  Departures(ParticleController* controller, FlightId flight, const Bunch& bunch)
      : flight(flight), left(bunch.steps), _controller(controller), _lost(bunch.lostCallback) {
    if (controller) controller->_waiting.push_back(this);
  }
  // The waiting list holds the address of this very object and the destructor reports what is
  // left, so a copy would report the same particles twice.
  Departures(const Departures&) = delete;
  ~Departures() {
    // When the game is ending, neither the controller nor the callbacks are touched any more.
    if (engine::GameRun::Current().IsEnding()) return;
    // Taken off the list before the callbacks run, so one that asks `ParticlesLeft` no longer
    // finds these steps counted.
    if (_controller) std::erase(_controller->_waiting, this);
    // An exception that leaves a destructor ends the program, so a callback's failure is logged
    // here.
    try {
      // A bunch of 5 that ends after 2 have left still has `left` at 3 and calls the lost callback
      // three times.
      for (; _lost && left > 0; --left) _lost();
    } catch (const std::exception& e) {
      engine::Log::Error("What waited for a particle failed: {}", e.what());
    }
  }

  const FlightId flight;
  // Steps not yet handed to `Spawn`. `RunBunch` counts it down and `CountLeft` adds it up.
  int left;

 private:
  engine::Ref<ParticleController> _controller;
  Callback _lost;
};

ParticleController::FlightId ParticleController::SpawnBunch(Bunch bunch, eParticleTarget Target) {
  return StartBunch(std::move(bunch), RouteTo(Target));
}

ParticleController::FlightId ParticleController::SpawnBunch(Bunch bunch,
                                                            SceneObject* TargetTransform) {
  return StartBunch(std::move(bunch), {.target = TargetTransform});
}

ParticleController::FlightId ParticleController::SpawnBunchOnRect(
    Bunch bunch, SceneObject* Target, engine::RectTransform* parentRect) {
  return StartBunch(std::move(bunch), {.target = Target, .parent = parentRect});
}

ParticleController::FlightId ParticleController::TrySpawnBunchOnLayer(Bunch bunch,
                                                                      SceneObject* TargetTransform,
                                                                      bool customLayer,
                                                                      std::string customLayerName) {
  return StartBunch(
      std::move(bunch),
      {.target = TargetTransform, .customLayer = customLayer, .layer = std::move(customLayerName)});
}

ParticleController::FlightId ParticleController::TrySpawnBunchOnLayer(Bunch bunch,
                                                                      eParticleTarget Target,
                                                                      bool customLayer,
                                                                      std::string customLayerName) {
  Route route = RouteTo(Target);
  route.customLayer = customLayer;
  route.layer = std::move(customLayerName);
  return StartBunch(std::move(bunch), std::move(route));
}

ParticleController::FlightId ParticleController::StartBunch(Bunch bunch, Route route) {
  // A bunch of no steps calls nothing back and uses up no flight number.
  if (bunch.steps <= 0) return 0;
  if (!IsActiveAndEnabled()) {
    // No routine is started while the controller is off. Each step is reported as lost instead: 4
    // steps, 4 calls.
    for (int i = 0; bunch.lostCallback && i < bunch.steps; ++i) bunch.lostCallback();
    return 0;
  }
  FlightId flight = ++_lastFlight;
  StartRoutine(RunBunch(this, std::move(bunch), std::move(route), flight));
  // If by now the first of 3 is lost and 2 still wait, the number is returned. If a bunch of one
  // has lost its only particle, nothing is left and the result is 0.
  return ParticlesLeft(flight) > 0 ? flight : 0;
}

// Static, with the controller as a `Ref`, because the routine may run on another component and
// outlast the controller. The bunch and the route are taken by value so that they live in the
// routine across its waits; references could dangle by then.
engine::Routine ParticleController::RunBunch(engine::Ref<ParticleController> controller,
                                             Bunch bunch, Route route, FlightId flight) {
  Departures departures(controller, flight, bunch);
  // The controller is checked again after each wait. If it has been destroyed meanwhile, the loop
  // ends and `departures` reports the remaining steps.
  while (controller && departures.left > 0) {
    // Counted down before `Spawn`, so no particle counts as both waiting and flying, and one that
    // `Spawn` reports as lost is not reported again by `departures`. With 3 steps `left` becomes
    // 2, 1 and 0, and the third gets the end callback.
    bool last = --departures.left == 0;
    controller->Spawn(route, bunch.ImagePosition, bunch.iSprite,
                      last ? bunch.endCallback : bunch.intervalCallback, bunch.lostCallback,
                      flight);
    if (bunch.spawnCallback) bunch.spawnCallback();
    // The wait follows the last particle too: 3 steps with a delay of 0.1 leave at about 0, 0.1
    // and 0.2, and the routine ends at about 0.3.
    co_await engine::Seconds(static_cast<double>(bunch.delay));
  }
}

// Goes round `StartBunch`, so a switched-off controller does not stop it here. Route and flight
// number are settled when this is called. The caller never learns the number, so only the
// `ParticlesLeft` without an argument is of use for these bunches.
engine::Routine ParticleController::SpawnBunchRoutine(Bunch bunch, eParticleTarget Target) {
  return RunBunch(this, std::move(bunch), RouteTo(Target), ++_lastFlight);
}

engine::Routine ParticleController::SpawnBunchRoutine(Bunch bunch, SceneObject* TargetTransform) {
  return RunBunch(this, std::move(bunch), {.target = TargetTransform}, ++_lastFlight);
}

engine::Routine ParticleController::TrySpawnOnLayerBunchRoutine(Bunch bunch,
                                                                SceneObject* TargetTransform,
                                                                bool customLayer,
                                                                std::string customLayerName) {
  return RunBunch(
      this, std::move(bunch),
      {.target = TargetTransform, .customLayer = customLayer, .layer = std::move(customLayerName)},
      ++_lastFlight);
}

engine::Routine ParticleController::TrySpawnOnLayerBunchRoutine(Bunch bunch, eParticleTarget Target,
                                                                bool customLayer,
                                                                std::string customLayerName) {
  Route route = RouteTo(Target);
  route.customLayer = customLayer;
  route.layer = std::move(customLayerName);
  return RunBunch(this, std::move(bunch), std::move(route), ++_lastFlight);
}

// --- Queries ---

template <class Matches>
int ParticleController::CountLeft(Matches matches) const {
  int count = 0;
  for (const CurvedAnimation* particle : _particles) {
    // The null check is for destroyed particles, and `IsFlying` is needed because an idle one
    // keeps the number of its last flight.
    count += particle && particle->IsFlying() && matches(particle->flight);
  }
  // With 2 of a bunch of 5 in the air and 3 still to leave, the sum is 2 + 3 = 5.
  for (const Departures* d : _waiting) count += matches(d->flight) ? d->left : 0;
  return count;
}

int ParticleController::ParticlesLeft(FlightId flight) const {
  return CountLeft([flight](FlightId f) { return f == flight; });
}

int ParticleController::ParticlesLeft() const {
  return CountLeft([](FlightId) { return true; });
}

Vec3 ParticleController::transformWorldToCanvas(const SceneObject* WorldObject) const {
  engine::Camera* camera = engine::Camera::Main();
  if (!camera || !CanvasRect || !WorldObject) return {};
  // Goes by way of the screen: the main camera turns the world position into a screen point, which
  // is then carried back into the world on the canvas rectangle, using the canvas's own camera if
  // it has one.
  Vec3 screen = camera->WorldToScreen(WorldObject->Position());
  const auto* canvas = engine::Canvas::Of(CanvasRect->Owner());
  return CanvasRect->ScreenToWorld(screen.XY(), canvas ? canvas->ViewCamera() : nullptr)
      .value_or(Vec3{});
}

// `RouteTo` uses these values as indexes into `ParticleTargets`, so the order of the enum and of
// that list must agree.
ENGINE_ENUM(ParticleController::eParticleTarget, coins, gems, storeCoins, iapStoreCoins);

ENGINE_TYPE(ParticleController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(particleTemplate, CanvasRect, ParticleTargets, ParticleSprites);
}

}  // namespace toolkit
