/*
 * Shows one promoted game: loads its picture from the data folder, reports the impression and
 * opens the store on a click. SetData must come before ShowItem, as the loading routine reads the
 * file and the game chosen there. Hiding ends in FinishedHidingAnimation, either at once or after
 * the exit animation, and `_isShowing` tells HideItem whether there is anything to close.
 */
#include "monetisation/cross_promo/CrossPromoItem.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/motion/Animator.h"
#include "engine/platform/Log.h"
#include "engine/ui/Picture.h"
#include "services/MakersServices.h"

namespace monetisation {

namespace Log = engine::Log;

ENGINE_TYPE(CrossPromoItem) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(promoImage, animatorController);
  ENGINE_METHODS(GoToGame, FinishedHidingAnimation);
  type.Method("HideItem", static_cast<void (CrossPromoItem::*)()>(&CrossPromoItem::HideItem));
}

namespace {
constexpr double kExitBegins = 0.1;
}

engine::Event<>& CrossPromoItem::OnCloseCrossPromo() {
  struct Closing {
    engine::Event<> event;
  };
  return engine::State<Closing>().event;
}

void CrossPromoItem::SetData(const CrossPromoPromotedApplication& app,
                             const CrossPromoMedia& media) {
  _adApp = app;
  _file = CrossPromoManager::MediaPath(app.id, media.filename);
  _isLoaded = false;
  // Keeps the former game's picture out of sight until the new one is decoded.
  promoImage->SetEnabled(false);
}

void CrossPromoItem::ShowItem(AdDirection direction, engine::SceneObject* newParent) {
  Owner()->SetActive(true);
  if (newParent) {
    Owner()->SetParent(newParent);
  } else {
    Owner()->MoveLast();
  }
  // Set before the routine starts: a failed load clears it, and setting it afterwards could mark a
  // hidden item as showing.
  _isShowing = true;
  StartRoutine(LoadPicture());
  _showDirection = AdDirection::None;
  if (direction == AdDirection::None) return;
  if (!animatorController) animatorController = GetInChildren<engine::Animator>();
  if (!animatorController) return;
  _showDirection = direction;
  // The trigger bears the direction's own name, so the animator needs one spelt the same, such as
  // "Pop".
  animatorController->SetTrigger(engine::EnumName(direction));
}

engine::Routine CrossPromoItem::LoadPicture() {
  engine::DataFolder& files = engine::Platform::Current().files;
  std::optional<engine::Image> picture;
  co_await DownloadedPicture::Decode(files.Read(_file).value_or(""), &picture);
  _isLoaded = _picture.Show(*promoImage, std::move(picture));
  if (_isLoaded) {
    // Reported only once the picture is really on show, so a broken file counts no impression.
    ReportImpression();
    co_return;
  }
  Log::Info("[CrossPromo] failed to load texture from {}/{}", files.Path(), _file);
  files.Delete(_file);  // the next time it is fetched anew
  FinishedHidingAnimation();
}

void CrossPromoItem::ReportImpression() {
  if (_adApp->impressionUrl.empty()) return;
  if (services::IsWebAddress(_adApp->impressionUrl)) {
    StartRoutine(TrackImpression(_adApp->name, _adApp->impressionUrl));
  } else {
    Log::Warning("[CrossPromo] {} is no web address", _adApp->impressionUrl);
  }
}

// Both texts are taken by value: the routine waits for the network, and SetData may replace
// `_adApp` meanwhile.
engine::Routine CrossPromoItem::TrackImpression(std::string appName, std::string uri) {
  engine::HttpReply reply;
  co_await services::Fetch(engine::HttpRequest::Get(uri), &reply);
  if (reply.result == engine::HttpResult::Success) {
    Log::Info("[CrossPromo] Impression tracking Received: {} for app: {}", reply.body, appName);
  } else {
    bool isProtocol = reply.result == engine::HttpResult::ProtocolError;
    Log::Error("[CrossPromo] Impression tracking {}Error: {} for app: {}",
               isProtocol ? "HTTP " : "", reply.error, appName);
  }
}

void CrossPromoItem::HideItem(AdDirection direction) {
  if (!_isShowing) {
    Owner()->SetActive(false);
  } else if (direction != AdDirection::None && animatorController) {
    animatorController->SetTrigger("Exit");
    StartRoutine(Exit());
  } else {
    // Raised while the object is still active; listeners run before it is switched off.
    OnCloseCrossPromo().Invoke();
    FinishedHidingAnimation();
  }
}

engine::Routine CrossPromoItem::Exit() {
  // The animator may need a moment to enter the exit clip. Asked at once, it could still report
  // the finished earlier clip, and the wait below would end too soon.
  co_await engine::Seconds(kExitBegins);
  while (AnimatorIsPlaying()) co_await engine::NextFrame();
  co_await engine::NextFrame();
  FinishedHidingAnimation();
}

void CrossPromoItem::FinishedHidingAnimation() {
  _isShowing = false;
  Owner()->SetActive(false);
}

bool CrossPromoItem::AnimatorIsPlaying() const {
  // The time is counted in clip lengths: 0.5 is halfway, and above 1 the clip has run through.
  // Without an animator this is false, so Exit can't wait forever.
  return animatorController && animatorController->NormalizedTime() <= 1;
}

void CrossPromoItem::GoToGame() {
  // Before SetData there is no game, and the empty address opens nothing.
  std::string url = _adApp ? _adApp->GetStoreURL() : "";
  Log::Info("[CrossPromo] open url: {}", url);
  if (!url.empty()) engine::Platform::Current().device.urls->Open(url);
}

}  // namespace monetisation
