/*
 * Puts a drawable's icons on whichever pictures are set, and again each time the drawable reports
 * a change. `SetDrawable` ends the previous subscription and puts up the loading sprite before
 * anything else, so a reused card doesn't keep the last product's large icon.
 */
#include "screens/catalogs/DrawableView.h"

#include "engine/core/AssetStore.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Picture.h"

namespace screens {

ENGINE_TYPE(DrawableView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_loadingSprite, _icon, _icons, _smallIcon, _smallIcons);
}

void DrawableView::SetDrawable(inn::IDrawable* drawable) {
  _ofDrawable.End();
  ShowIcon(_loadingSprite);
  if (!drawable) return;
  drawable->DrawableChanged().Add(While(_ofDrawable, this), &DrawableView::Refresh);
  Refresh(drawable->DrawableData());
}

void DrawableView::Refresh(const inn::DrawableData& visuals) {
  auto showSmall = [&visuals](engine::Picture* picture) {
    if (!picture) return;
    // A small picture is hidden when there is no small icon, whereas the large ones fall back to
    // the loading sprite.
    picture->Owner()->SetActive(visuals.SmallIcon() != nullptr);
    picture->sprite = visuals.SmallIcon();
  };
  showSmall(_smallIcon);
  for (engine::Picture* picture : _smallIcons) showSmall(picture);

  // An empty icon name isn't loaded; it ends in the loading sprite, as does a load that yields
  // null.
  engine::Sprite* icon =
      visuals.Icon().empty() ? nullptr : engine::Assets::Load<engine::Sprite>(visuals.Icon());
  ShowIcon(icon ? icon : _loadingSprite.Get());
}

void DrawableView::SetAlpha(float alpha) {
  if (_icon) _icon->color.a = alpha;
  for (engine::Picture* picture : _icons) {
    if (picture) picture->color.a = alpha;
  }
}

void DrawableView::ShowIcon(engine::Sprite* sprite) {
  if (_icon) _icon->sprite = sprite;
  for (engine::Picture* picture : _icons) {
    if (picture) picture->sprite = sprite;
  }
}

}  // namespace screens
