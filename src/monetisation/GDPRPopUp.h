#pragma once

#include "engine/core/SceneObject.h"

namespace monetisation {

// Tells players in and around Europe how their data is used, in the variant that fits the screen.
class GDPRPopUp final : public engine::Component {
 public:
  bool IsGDPROn() const;
  void SetGDPRStatus(bool shown);
  void AcceptAndKill();

 private:
  ENGINE_DESCRIBED(GDPRPopUp);
  engine::Ref<engine::SceneObject> _portrait, _landscape;
};

}  // namespace monetisation
