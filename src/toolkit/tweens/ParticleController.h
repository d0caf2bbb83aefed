#pragma once

#include <deque>
#include <functional>
#include <string>
#include <vector>

#include "engine/core/Component.h"
#include "engine/graphics/Sprite.h"
#include "engine/ui/RectTransform.h"

namespace toolkit {

class CurvedAnimation;

// Flies small pictures over the interface, most often to a currency's counter, and tells when each
// arrives. Payments are made on arrival, so no particle is lost in silence: for each one asked for,
// either the end callback (in a bunch: the interval callback, and the end callback for the last) or
// `lostCallback` is called, once. It is lost when it can't fly, at once, within the call, and when
// it is hidden on its way or its bunch ends early. Only the game's end calls nothing: ask
// `ParticlesLeft` when the game quits.
//
//   Tovra::ParticleController()->SpawnParticle(from, ParticleController::coins, picture, pay, pay);
class ParticleController : public engine::Component {
 public:
  using Callback = std::function<void()>;
  // Names what one call sent out; 0 when nothing flies.
  using FlightId = uint32_t;

  // Where to: the counters of coins, gems, reputation and ad tickets.
  enum eParticleTarget { coins, gems, storeCoins, iapStoreCoins };

  // Origins are world positions. Without a sprite a particle shows what it showed last.
  FlightId SpawnParticle(engine::Vec3 origin, eParticleTarget target, engine::Sprite* iSprite,
                         Callback endCallBack = {}, Callback lostCallback = {});
  // A particle made for this lies under `particleParent`; one in store stays where it is.
  FlightId SpawnParticle(engine::Vec3 origin, engine::SceneObject* target, engine::Sprite* iSprite,
                         Callback endCallBack = {}, engine::RectTransform* particleParent = nullptr,
                         Callback lostCallback = {});
  FlightId SpawnParticleOnLayer(engine::Vec3 origin, engine::SceneObject* target,
                                engine::Sprite* iSprite, Callback endCallBack, bool customLayer,
                                const std::string& customLayerName, Callback lostCallback = {});
  FlightId SpawnParticleOnLayer(engine::Vec3 origin, eParticleTarget target,
                                engine::Sprite* iSprite, Callback endCallBack, bool customLayer,
                                const std::string& customLayerName, Callback lostCallback = {});

  // `steps` particles, one every `delay` scaled seconds. `spawnCallback`: one has left.
  struct Bunch {
    int steps = 1;
    engine::Vec3 ImagePosition;
    engine::Ref<engine::Sprite> iSprite;
    float delay = 0.1f;
    Callback endCallback, intervalCallback, spawnCallback, lostCallback;
  };
  FlightId SpawnBunch(Bunch bunch, eParticleTarget Target);
  FlightId SpawnBunch(Bunch bunch, engine::SceneObject* TargetTransform);
  FlightId SpawnBunchOnRect(Bunch bunch, engine::SceneObject* Target,
                            engine::RectTransform* parentRect);
  FlightId TrySpawnBunchOnLayer(Bunch bunch, engine::SceneObject* TargetTransform, bool customLayer,
                                std::string customLayerName);
  FlightId TrySpawnBunchOnLayer(Bunch bunch, eParticleTarget Target, bool customLayer,
                                std::string customLayerName);

  // The same, to be started by the caller on a component of its own: the bunch ends with that one,
  // not with the controller's being switched off.
  engine::Routine SpawnBunchRoutine(Bunch bunch, eParticleTarget Target);
  engine::Routine SpawnBunchRoutine(Bunch bunch, engine::SceneObject* TargetTransform);
  engine::Routine TrySpawnOnLayerBunchRoutine(Bunch bunch, engine::SceneObject* TargetTransform,
                                              bool customLayer, std::string customLayerName);
  engine::Routine TrySpawnOnLayerBunchRoutine(Bunch bunch, eParticleTarget Target, bool customLayer,
                                              std::string customLayerName);

  // How many of a call's particles have yet to arrive, those that have yet to leave included.
  int ParticlesLeft(FlightId flight) const;
  // The same for all calls together.
  int ParticlesLeft() const;

  // The point of the particle canvas over a scene object; zero when there is none.
  engine::Vec3 transformWorldToCanvas(const engine::SceneObject* WorldObject) const;

  // Soft currency, hard currency, reputation, ad tickets.
  std::vector<engine::Ref<engine::Sprite>> ParticleSprites;

 private:
  ENGINE_DESCRIBED(ParticleController);

  struct Route {
    engine::Ref<engine::SceneObject> target;
    bool byIndex = false;  // such ones need the canvas's parent switched on
    engine::Ref<engine::RectTransform> parent;
    bool customLayer = false;
    std::string layer;
  };
  class Departures;

  Route RouteTo(eParticleTarget target) const;
  FlightId Spawn(const Route& route, engine::Vec3 origin, engine::Sprite* sprite, Callback arrived,
                 Callback lost, FlightId flight);
  FlightId StartBunch(Bunch bunch, Route route);
  static engine::Routine RunBunch(engine::Ref<ParticleController> controller, Bunch bunch,
                                  Route route, FlightId flight);

  CurvedAnimation* TakeParticle(engine::RectTransform* parent);
  CurvedAnimation* CreateNewObject(engine::RectTransform* parent);
  void EnqueueParticle(CurvedAnimation* lAnimation);
  template <class Matches>
  int CountLeft(Matches matches) const;

  engine::Ref<CurvedAnimation> particleTemplate;
  engine::Ref<engine::RectTransform> CanvasRect;
  std::vector<engine::Ref<engine::SceneObject>> ParticleTargets;

  std::deque<engine::Ref<CurvedAnimation>> currencyPool;  // idle, oldest first
  std::vector<engine::Ref<CurvedAnimation>> _particles;   // all of them
  std::vector<const Departures*> _waiting;                // bunches that still send some
  FlightId _lastFlight = 0;
};

}  // namespace toolkit
