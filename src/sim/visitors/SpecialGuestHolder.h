#pragma once

#include "engine/ui/PointerEvent.h"
#include "inn/catalog/SpecialGuestData.h"
#include "sim/visitors/IHittable.h"
#include "sim/visuals/GuestHolder.h"

namespace sim {

class SpecialGuestActions;

// A visitor that is no normal guest. It counts the player's taps and stays for a limited time; what
// it does meanwhile is up to the actions beside it.
class SpecialGuestHolder final : public GuestHolder, public IHittable, public engine::IPointerDown {
 public:
  engine::BoundEvent<> Left;  // once for each visit
  engine::BoundEvent<float> HealthUpdated;

  void Initialize(inn::CharacterData* guest) override;
  inn::SpecialGuestData* Special() const;

  void OnPointerDown(engine::PointerEvent&) override { Hit(); }
  // As a tap does.
  void Hit();
  // Throws it out.
  void OnRepelled();
  // It vanishes in a puff.
  void Leave();
  // While the player thinks about its offer and until that is paid, neither taps nor time send it
  // away.
  void SetNegotiating(bool negotiates) { _isNegotiating = negotiates; }

  engine::Event<>& HitReceived() override { return _hitReceived; }
  float CurrentHealth() const override;
  bool TimeExceeded() const { return _timeExceeded; }
  // It has neither been tapped enough nor run out of time.
  bool IsStaying() const { return CurrentHealth() > 0 && !_timeExceeded; }

  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(SpecialGuestHolder);
  engine::Routine LimitTime();
  void Flash();

  engine::Ref<engine::SceneObject> _bigPuffParticlePrefab;
  bool _tintOnTap = true;
  engine::Color _tintColor{1, 0.5f, 0.5f, 1};
  std::string _tapSfxName = "button_SFX";

  engine::Ref<SpecialGuestActions> _actions;
  engine::Event<> _hitReceived;
  int _currentHits = 0;
  bool _timeExceeded = false;
  bool _isVisiting = false;
  bool _isNegotiating = false;
};

}  // namespace sim
