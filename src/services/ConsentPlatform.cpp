/*
 * Gets the player's consent to personal ads and stores it in the preferences. GatherConsent
 * settles at once if there is nothing to ask; otherwise a ConsentLoader waits out the delay and
 * calls OpenForm, and the form's buttons end in Answer. _status tells how far the asking has come,
 * while the stored number tells what was answered, so Settled alone doesn't mean consent.
 */
#include "services/ConsentPlatform.h"

#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"

namespace services {

namespace {
constexpr const char* kStatusKey = "ConsentStatus";
// These numbers are what the preferences hold, so a new order would change the meaning of answers
// already saved.
enum Stored { kUnknown, kAllowed, kDenied };
}  // namespace

// Waits for the form as its download would.
class ConsentLoader final : public engine::Component {
 public:
  engine::Routine Load(float delay) {
    co_await engine::RealSeconds(delay);
    // The form goes under the loader's parent, not under the loader, which is destroyed right
    // after.
    engine::State<ConsentPlatform>().OpenForm(Owner()->Parent());
    engine::Destroy(Owner());
  }
};
ENGINE_TYPE(ConsentLoader) {}

ENGINE_TYPE(ConsentForm) {
  ENGINE_METHODS(Allow, Deny);
}

void ConsentPlatform::GatherConsent(engine::SceneObject* parent) {
  if (!required || engine::Platform::Current().preferences.GetInt(kStatusKey) != kUnknown) {
    _status = Status::Settled;
    return;
  }
  _status = Status::Loading;
  // Stays at Loading until GiveUp is called or an answer comes.
  if (answers == Answers::Never) return;
  auto* loader = (new engine::SceneObject("Consent", parent))->Add<ConsentLoader>();
  loader->StartRoutine(loader->Load(delay));
}

void ConsentPlatform::OpenForm(engine::SceneObject* parent) {
  // After GiveUp the status is Settled, so a form that comes late isn't opened.
  if (_status != Status::Loading) return;
  auto* form = answers == Answers::Normally
                   ? engine::Assets::Load<engine::SceneObject>("services/ConsentForm")
                   : nullptr;
  if (!form) {
    engine::Log::Warning("The consent form could not be loaded");
    // A failed form settles without storing anything: personal ads stay off, and the next
    // GatherConsent tries again.
    _status = Status::Settled;
    return;
  }
  engine::Instantiate(form, parent);
  _status = Status::FormOpen;
}

bool ConsentPlatform::AllowsPersonalAds() const {
  return engine::Platform::Current().preferences.GetInt(kStatusKey) == kAllowed;
}

void ConsentPlatform::ShowPrivacyOptions() {
  if (_options) return;
  auto* options = engine::Assets::Load<engine::SceneObject>("services/PrivacyOptions");
  if (options) _options = engine::Instantiate(options);
}

// A stored answer outweighs `required`. If the form failed, this still says Required although the
// status is Settled.
ConsentPlatform::Consent ConsentPlatform::ConsentStatus() const {
  if (engine::Platform::Current().preferences.GetInt(kStatusKey) != kUnknown) {
    return Consent::Obtained;
  }
  if (!required) return Consent::NotRequired;
  return _status == Status::Idle ? Consent::Unknown : Consent::Required;
}

void ConsentPlatform::Answer(bool allows) {
  engine::Preferences& stored = engine::Platform::Current().preferences;
  stored.SetInt(kStatusKey, allows ? kAllowed : kDenied);
  stored.SetText("IABTCF_AddtlConsent", allows ? "2~2878" : "2~");
  _status = Status::Settled;
  // Closes the privacy options, if they were open, once the player has answered.
  if (_options) engine::Destroy(_options);
}

void ConsentForm::Close(bool allows) {
  engine::State<ConsentPlatform>().Answer(allows);
  engine::Destroy(Owner());
}

}  // namespace services
