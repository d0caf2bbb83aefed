#pragma once

#include <vector>

#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace engine {
class Picture;
}

namespace screens {

// A product's picture, kept in step with its look.
class DrawableView : public ItemPropertyDisplayer {
 public:
  void DisplayProperty(inn::ICatalogable* product) override {
    SetDrawable(dynamic_cast<inn::IDrawable*>(product));
  }
  void SetDrawable(inn::IDrawable* drawable);

 protected:
  void SetAlpha(float alpha);

 private:
  ENGINE_DESCRIBED(DrawableView);
  void Refresh(const inn::DrawableData& visuals);
  void ShowIcon(engine::Sprite* sprite);

  engine::Ref<engine::Sprite> _loadingSprite;  // stands for a picture that there isn't
  engine::Ref<engine::Picture> _icon;
  std::vector<engine::Ref<engine::Picture>> _icons;
  engine::Ref<engine::Picture> _smallIcon;
  std::vector<engine::Ref<engine::Picture>> _smallIcons;
  engine::Listening _ofDrawable;
};

}  // namespace screens
