#pragma once

#include <vector>

#include "engine/core/BoundEvent.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace engine {
class Label;
class Picture;
}  // namespace engine

namespace screens {

// Whether the inn's reputation allows to buy the product yet, and how much it takes.
class ReputationAvailableView : public ItemPropertyDisplayer {
 public:
  engine::BoundEvent<> JustDiscovered, AlreadyDiscovered;

  void DisplayProperty(inn::ICatalogable* product) override {
    SetUnlockable(dynamic_cast<inn::IUnlockable*>(product));
  }
  void SetUnlockable(inn::IUnlockable* unlockable);

  void OnEnable() override { Follow(); }

 private:
  ENGINE_DESCRIBED(ReputationAvailableView);
  void Follow();
  void Refresh(inn::UnlockData& unlock);

  engine::Ref<engine::SceneObject> _availableContainer;
  std::vector<engine::Ref<engine::SceneObject>> _availableContainers;
  engine::Ref<engine::SceneObject> _unavailableContainer;
  engine::Ref<engine::Label> _txtRequiredReputation;
  bool _showLevel = false;  // the inn's level in place of the reputation
  engine::Ref<engine::Picture> _icon;
  engine::Ref<inn::IUnlockable> _currentUnlockable;
};

}  // namespace screens
