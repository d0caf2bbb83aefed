#pragma once

#include "engine/core/SceneObject.h"
#include "engine/graphics/Sprite.h"
#include "monetisation/share/ScreenTaker.h"

namespace engine {
class Label;
class Picture;
}  // namespace engine
namespace toolkit {
class TweenUtilities;
}

namespace screens {

// Shows a photo that develops like an instant one, puts it into the player's album and shares it.
class PhotoRevealer : public engine::Component {
 public:
  void RevealPhoto(monetisation::Photo photo);
  void OnCloseClicked();
  void OnShareClicked();

  void OnDisable() override;
  void OnDestroy() override { ReleasePhoto(); }

 private:
  ENGINE_DESCRIBED(PhotoRevealer);
  engine::Routine Close();
  void ReleasePhoto();
  engine::Routine SaveToAlbum();

  engine::Ref<engine::SceneObject> _container;
  engine::Ref<toolkit::TweenUtilities> _tweener;
  engine::Ref<engine::Picture> _revealer;
  engine::Ref<engine::Label> _txtDate, _txtSaved;
  engine::Ref<engine::Picture> _blocker;
  float _revealDelay = 0.3f, _revealDuration = 0.5f, _closeDelay = 0.3f;
  monetisation::Photo _currentPhoto;
  engine::Ref<engine::Sprite> _sprite;
};

}  // namespace screens
