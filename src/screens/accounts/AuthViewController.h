#pragma once

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"

namespace screens {

// The account area: shows one of its views at a time. Opened, it begins with the one that the
// player needs.
class AuthViewController final : public engine::Component {
 public:
  engine::Event<> CloudDataShown;

  void CheckLogged();
  void SwitchToSignInScreen();
  void SwitchToSignUpScreen();
  void SwitchToCloudDataView();

  void OnEnable() override { CheckLogged(); }

 private:
  ENGINE_DESCRIBED(AuthViewController);
  engine::Ref<engine::SceneObject> _signInView, _registerView, _cloudDataView;
};

}  // namespace screens
