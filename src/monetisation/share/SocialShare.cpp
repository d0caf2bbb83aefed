/*
 * Sends a message and an optional picture to the device's share sheet and keeps the player's
 * setting for sharing. The picture is encoded and written in a job given to ServiceThread; the job
 * returns a second function, which opens the sheet with the path. One Shared record holds the
 * cached setting, the canvas group to hide and the first SocialShareActions created. That
 * component stores its last message and picture, so its ShareMedia can send them again.
 */
#include "monetisation/share/SocialShare.h"

#include "engine/app/Platform.h"
#include "engine/core/GameRun.h"
#include "engine/platform/Log.h"
#include "engine/ui/CanvasGroup.h"
#include "services/ServiceThread.h"

namespace monetisation {

ENGINE_TYPE(SocialShareActions) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(ShareObjects, DisableShareObjects);
  ENGINE_METHODS(ShareMedia);
}

namespace {

// The path is the same for each share, so a new picture replaces the one before.
constexpr const char* kPicture = "Cache/Image.png";

struct Shared {
  // Empty until the setting is first read or set, which tells "not read yet" from a stored false.
  std::optional<bool> isEnabled;
  engine::Ref<engine::CanvasGroup> canvasToDisable;
  engine::Ref<SocialShareActions> actions;
};

// Gives where it lies, or "" when that failed.
std::string Store(const engine::Image& photo) {
  engine::DataFolder& files = engine::Platform::Current().files;
  std::vector<uint8_t> png = engine::EncodePng(photo, false);
  if (files.Write(kPicture, {reinterpret_cast<const char*>(png.data()), png.size()})) {
    return files.Resolve(kPicture).value_or("");
  }
  engine::Log::Error("The picture to share can't be written");
  return "";
}

}  // namespace

void SocialShareState::ShareMedia(const std::string& message, Photo photo,
                                  engine::CanvasGroup* canvasToDisable,
                                  std::function<void(bool)> closed) {
  engine::Log::Info("ShareMedia");
  // Kept in the shared state, not in the callback: a later call, even one with no canvas, replaces
  // the group that an earlier report would hide.
  engine::State<Shared>().canvasToDisable = canvasToDisable;
  auto report = [closed = std::move(closed)](bool shared) {
    // Without a run the shared state is left alone, but `closed` still runs.
    if (engine::GameRun::Exists()) {
      if (auto* canvas = engine::State<Shared>().canvasToDisable.Get()) {
        canvas->alpha = 0;
        canvas->interactable = false;
      }
    }
    if (closed) closed(shared);
  };
  auto& thread = engine::State<services::ServiceThread>();
  thread.Do([photo = std::move(photo), message, report = std::move(report)] {
    std::string picture = photo ? Store(*photo) : "";
    // Holds copies, because the locals of the job are gone when this runs. With no photo, or after
    // a failed write, the path is empty.
    return [=] {
      engine::Platform::Current().device.share->Open({.text = message, .picturePath = picture},
                                                     report);
    };
  });
}

bool SocialShareState::SocialShareEnabled() {
  std::optional<bool>& isEnabled = engine::State<Shared>().isEnabled;
  if (!isEnabled) {
    engine::Preferences& stored = engine::Platform::Current().preferences;
    // A missing key is stored as 0, so sharing starts switched off; a stored 1 alone counts as on.
    if (!stored.Has(SOCIAL_SHARE_ENABLED_KEY)) stored.SetInt(SOCIAL_SHARE_ENABLED_KEY, 0);
    isEnabled = stored.GetInt(SOCIAL_SHARE_ENABLED_KEY) == 1;
  }
  return *isEnabled;
}

void SocialShareState::SetSocialShareEnabled(bool enabled) {
  // Cache and preference change together, or SocialShareEnabled would go on giving the old value.
  engine::State<Shared>().isEnabled = enabled;
  engine::Platform::Current().preferences.SetInt(SOCIAL_SHARE_ENABLED_KEY, enabled);
}

SocialShareActions* SocialShareActions::Instance() {
  return engine::State<Shared>().actions;
}

void SocialShareActions::OnCreate() {
  engine::Ref<SocialShareActions>& first = engine::State<Shared>().actions;
  if (!first) first = this;
}

void SocialShareActions::TryShareMedia(const std::string& caption, const std::string& message,
                                       Photo photo) {
  engine::Log::Info("TryShareMedia");
  captionHolder = caption;
  messageHolder = message;
  textureHolder = std::move(photo);
  ShareMedia();
}

void SocialShareActions::ShareMedia() {
  SocialShareState::ShareMedia(messageHolder, textureHolder);
}

void SocialShareActions::ZRKScreenCallBack(Photo) {
  // The picture is not used here: the call switches the two lists and skips entries that are gone.
  for (engine::SceneObject* object : DisableShareObjects) {
    if (object) object->SetActive(true);
  }
  for (engine::SceneObject* object : ShareObjects) {
    if (object) object->SetActive(false);
  }
}

}  // namespace monetisation
