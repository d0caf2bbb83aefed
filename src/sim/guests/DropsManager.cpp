/*
 * Keeps what lies in the inn in one list per type. Dropping takes an object from the pool, places
 * it, lists it and raises the events; collecting unlists it, pays for it if asked and recycles it.
 * The type serves as both list key and pool name, and CollectDrop finds the list through the
 * pooled object's Type, so the two must agree.
 */
#include "sim/guests/DropsManager.h"

#include <algorithm>

#include "engine/core/Random.h"
#include "toolkit/core/PoolManager.h"

namespace sim {

ENGINE_TYPE(DropsManager) {
  DropsManager::Describe(type);
  ENGINE_FIELDS(PaymentDropped, GarbageDropped, DropsCollected, DropDropped, _coinTemplate,
                _dirtTemplates, _distanceBatch);
}

namespace {

template <class T>
T* Place(const std::string& type, const engine::SceneObject* source, engine::Vec2 place) {
  engine::SceneObject* object = toolkit::PoolManager::Instance()->GetRecycledObject(type, source);
  object->SetPosition(place);
  // The last use may have left the object turned.
  object->SetLocalRotation({});
  return object->Get<T>();
}

}  // namespace

DroppedCurrency* DropsManager::DropPayment(double amount, float x, float y,
                                           engine::SceneObject* owner) {
  std::string type = PaymentType(owner);
  auto* coin = Place<DroppedCurrency>(type, _coinTemplate, {x, y});
  // Set before the coin is listed, so listeners of DropDropped and PaymentDropped already find the
  // amount.
  coin->SetPayment(amount, inn::CurrencyType::SoftCurrency);
  AddActiveDrop(type, coin);
  PaymentDropped.Invoke(type);
  return coin;
}

DroppedDirt* DropsManager::DropDirt(float x, float y, engine::SceneObject* owner) {
  std::string type = DirtType(owner);
  // The upper end is left out: four templates give 0 to 3. At least one template must be set.
  int look = engine::Random::Range(0, static_cast<int>(_dirtTemplates.size()));
  auto* dirt = Place<DroppedDirt>(type, _dirtTemplates[static_cast<size_t>(look)], {x, y});
  dirt->Owner()->SetLocalEulerAngles({0, 0, static_cast<float>(engine::Random::Range(0, 360))});
  AddActiveDrop(type, dirt);
  GarbageDropped.Invoke();
  return dirt;
}

void DropsManager::AddActiveDrop(const std::string& type, Drop* drop) {
  _activeDrops[type].emplace_back(drop);
  DropDropped.Invoke(type);
}

bool DropsManager::CollectDrop(Drop* drop, bool useBatch, bool collect) {
  auto* pooled = drop->Get<toolkit::RecycledObject>();
  auto found = pooled ? _activeDrops.find(pooled->Type) : _activeDrops.end();
  // Covers a type without a list as well as a drop that was taken before, so nothing is paid
  // twice.
  if (found == _activeDrops.end() ||
      std::ranges::find(found->second, drop, &engine::Ref<Drop>::Get) == found->second.end()) {
    return false;
  }
  std::string type = pooled->Type;
  engine::Vec2 center = drop->Owner()->Position().XY();
  // True for what keeps lying. In a batch the drop itself is 0 away and goes, as does one 1.5 away
  // at the default distance, while one 1.6 away stays. Empty references go too, and the loop below
  // skips them.
  auto stays = [&](const engine::Ref<Drop>& other) {
    if (!useBatch) return other != drop;
    return other && engine::Distance(other->Owner()->Position().XY(), center) > _distanceBatch;
  };
  Drops& lying = found->second;
  auto taken = std::stable_partition(lying.begin(), lying.end(), stays);
  // Copied out and erased before anything is paid, so that new drops or another collection during
  // CollectDrop can't disturb the loop.
  Drops collected(taken, lying.end());
  lying.erase(taken, lying.end());

  for (Drop* each : collected) {
    if (!each) continue;
    if (collect) each->CollectDrop();
    each->Get<toolkit::RecycledObject>()->Recycle();
  }
  DropsCollected.Invoke(type);
  return true;
}

int DropsManager::GetDropsCount(const std::string& type) const {
  return static_cast<int>(GetAllDrops(type).size());
}

const DropsManager::Drops& DropsManager::GetAllDrops(const std::string& type) const {
  // Shared, so an unknown type gets a reference without adding a list to the map. Otherwise
  // callers see the live list, which changes with the next drop or collection.
  static const Drops kNone;
  auto found = _activeDrops.find(type);
  return found == _activeDrops.end() ? kNone : found->second;
}

Drop* DropsManager::GetRandomDrop(const std::string& type) const {
  const Drops& drops = GetAllDrops(type);
  if (drops.empty()) return nullptr;
  return drops[static_cast<size_t>(engine::Random::Range(0, static_cast<int>(drops.size())))];
}

}  // namespace sim
