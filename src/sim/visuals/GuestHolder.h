#pragma once

#include <string>

#include "inn/Simulation.h"
#include "inn/catalog/CharacterData.h"
#include "sim/navigation/HamsterNavigationController.h"
#include "sim/visuals/HamsterController.h"
#include "sim/visuals/VisualContainer.h"
#include "toolkit/core/EventBus.h"

namespace sim {

// A character in the scene, whoever it is: pooled, with a navigator and a look that is loaded for
// each visit. Hiding its object ends the visit and gives it back to the pool.
class GuestHolder : public engine::Component,
                    public INavigatorAgent,
                    public inn::IVisitor,
                    public toolkit::IEventPublisher {
 public:
  void OnEnable() override;
  void OnDisable() override;

  virtual void Initialize(inn::CharacterData* character) { InitializeAs(character); }

  inn::CharacterData* Guest() const { return _guest; }
  inn::CharacterData* Character() const override { return _guest; }
  HamsterNavigationController* Navigation() const { return _navigator; }
  float DefaultMovementSpeed() const { return _defaultMovementSpeed; }
  // None until the look is loaded.
  HamsterController* CurrentGuest() const { return _currentGuest; }
  sim::VisualContainer* Visuals() const { return _visualContainer; }

  bool IsJumping() const override { return _currentGuest && _currentGuest->IsJumping(); }
  HamsterAnimator* Animator() const override {
    return _currentGuest ? _currentGuest->Animator() : nullptr;
  }
  engine::SceneObject* VisualContainer() const override {
    return _currentGuest ? _currentGuest->VisualContainer() : nullptr;
  }
  int CurrentDirection() const override {
    return _currentGuest ? _currentGuest->CurrentDirection() : 1;
  }
  void SetSorting(int layer, int order) override;
  void SetDirection(int direction) override;
  void JumpVisualToPivot(Jump jump) override;

 protected:
  // Sets the character and its speed and loads its look, which takes the name if there is one.
  void InitializeAs(inn::CharacterData* character, const std::string& visualsName = "");

 private:
  ENGINE_DESCRIBED(GuestHolder);
  void OnVisualsLoaded();

  engine::Ref<inn::CharacterData> _guest;
  engine::Ref<sim::VisualContainer> _visualContainer;
  engine::Ref<HamsterNavigationController> _navigator;
  float _defaultMovementSpeed = 2.5f;
  engine::Ref<HamsterController> _currentGuest;
};

}  // namespace sim
