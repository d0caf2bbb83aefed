#pragma once

#include "engine/core/SceneObject.h"
#include "monetisation/share/ScreenTaker.h"

namespace engine {
class CanvasGroup;
}

namespace monetisation {

// The way to the device's share sheet.
struct SocialShareState {
  static constexpr const char* SOCIAL_SHARE_ENABLED_KEY = "SOCIAL_SHARE_ENABLED";

  // The canvas group is hidden when the sheet reports back; then `closed` runs, with whether the
  // player shared.
  static void ShareMedia(const std::string& message, Photo photo,
                         engine::CanvasGroup* canvasToDisable = nullptr,
                         std::function<void(bool)> closed = {});
  static bool SocialShareEnabled();
  static void SetSocialShareEnabled(bool enabled);
};

// For buttons that share a picture made elsewhere.
class SocialShareActions : public engine::Component {
 public:
  // The first one created.
  static SocialShareActions* Instance();

  void TryShareMedia(const std::string& caption, const std::string& message, Photo photo);
  // The last one again.
  void ShareMedia();
  void ZRKScreenCallBack(Photo photo);

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(SocialShareActions);
  std::vector<engine::Ref<engine::SceneObject>> ShareObjects, DisableShareObjects;
  std::string captionHolder, messageHolder;
  Photo textureHolder;
};

}  // namespace monetisation
