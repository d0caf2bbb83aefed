#pragma once

#include "engine/core/SceneObject.h"
#include "services/Answers.h"

namespace services {

// Asks, where the law wants it, whether ads may be chosen for the player.
// `State<ConsentPlatform>()`. The answer is kept on the device, and the question comes once.
class ConsentPlatform {
 public:
  enum class Status { Idle, Loading, FormOpen, Settled };

  // What is known of the player's consent.
  enum class Consent { Unknown, NotRequired, Required, Obtained };

  Answers answers = Answers::Normally;
  float delay = 0;  // seconds until the form is there
  // Where the player is asked at all.
  bool required = true;

  // Runs by itself until `Settled`: answered, not needed or failed. The form shows under `parent`.
  void GatherConsent(engine::SceneObject* parent);
  Status State() const { return _status; }
  Consent ConsentStatus() const;
  bool AllowsPersonalAds() const;

  // The form is not wanted any more, should it still come.
  void GiveUp() { _status = Status::Settled; }
  // From the form. Kept for the ad networks under "IABTCF_AddtlConsent": the numbers of those that
  // may choose ads for the player.
  void Answer(bool allows);
  // The form again, for who changed their mind.
  void ShowPrivacyOptions();

 private:
  friend class ConsentLoader;
  void OpenForm(engine::SceneObject* parent);

  Status _status = Status::Idle;
  engine::Ref<engine::SceneObject> _options;
};

// The form's buttons.
class ConsentForm final : public engine::Component {
 public:
  void Allow() { Close(true); }
  void Deny() { Close(false); }

 private:
  void Close(bool allows);
};

}  // namespace services
