#pragma once

#include "engine/core/SceneObject.h"

namespace engine {
class Button;
}

// The way back to the privacy choices made at the start.
namespace monetisation {

// Shows one of two buttons, or none: the consent form's options to whoever answered it, otherwise
// the Californian opt-out to adults who may live there. That one ends the game, so that every
// service starts anew with it.
class ShowCCPAOrUMP final : public engine::Component {
 public:
  void OpenPrivacyOptionsSettings();
  void OpenDoNotSellMyDataSettings();
  static void SetCCPATracking(bool value);
  static void QuitApp();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(ShowCCPAOrUMP);
  engine::Ref<engine::SceneObject> _doNotSellMyDataButton, _privacyOptionsButton;
};

// For buttons that set or clear the opt-outs.
class SetPrivacyPreferences final : public engine::Component {
 public:
  void EnableGDPRTracking();
  void DisableGDPRTracking();
  void EnableCCPATracking();
  void DisableCCPATracking();
};

// Its button is for those who answered the consent form.
class ConsentSettings final : public engine::Component {
 public:
  void OpenConsentSettings();
  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(ConsentSettings);
  engine::Ref<engine::SceneObject> button;
};

// The same on the button itself.
class PrivacySettingsUMP final : public engine::Component {
 public:
  void OnCreate() override;

 private:
  void OnClick();
  engine::Ref<engine::Button> _button;
};

}  // namespace monetisation
