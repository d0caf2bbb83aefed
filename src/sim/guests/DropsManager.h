#pragma once

#include <string>
#include <unordered_map>
#include <vector>

#include "sim/guests/Drop.h"
#include "toolkit/core/StageSingleton.h"

namespace sim {

// Every coin and piece of dirt lying in the inn, by type: the name of the place it lies in,
// followed by "pay" or "dirt".
class DropsManager : public toolkit::StageSingleton<DropsManager> {
 public:
  using Drops = std::vector<engine::Ref<Drop>>;

  // With the type.
  engine::BoundEvent<const std::string&> PaymentDropped;
  engine::BoundEvent<> GarbageDropped;
  engine::BoundEvent<const std::string&> DropsCollected;
  engine::BoundEvent<const std::string&> DropDropped;

  static std::string PaymentType(const engine::SceneObject* owner) { return owner->Name() + "pay"; }
  static std::string DirtType(const engine::SceneObject* owner) { return owner->Name() + "dirt"; }

  DroppedCurrency* DropPayment(double amount, float x, float y, engine::SceneObject* owner);
  DroppedDirt* DropDirt(float x, float y, engine::SceneObject* owner);
  // With all of its type nearby, if asked. Without `collect` they vanish for nothing. False when
  // the drop isn't lying there.
  bool CollectDrop(Drop* drop, bool useBatch, bool collect);

  int GetDropsCount(const std::string& type) const;
  const Drops& GetAllDrops(const std::string& type) const;
  // None when there is none.
  Drop* GetRandomDrop(const std::string& type) const;

 protected:
  void InitializeSingleton() override {}

 private:
  ENGINE_DESCRIBED(DropsManager);
  void AddActiveDrop(const std::string& type, Drop* drop);

  engine::Ref<engine::SceneObject> _coinTemplate;
  std::vector<engine::Ref<engine::SceneObject>> _dirtTemplates;
  float _distanceBatch = 1.5f;
  std::unordered_map<std::string, Drops> _activeDrops;
};

}  // namespace sim
