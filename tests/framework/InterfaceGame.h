#pragma once

#include "TestGame.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Camera.h"

namespace framework {

// A test that plays the real interface on a phone's screen.
class InterfaceGame : public engine::TestGame {
 protected:
  InterfaceGame() { engine::Screen::SetSize(540, 960); }

  // Where the player sees the object.
  static engine::Rect AreaOf(engine::SceneObject* object) {
    auto corners = object->Rect()->WorldCorners();
    engine::Vec3 low = corners[0], high = corners[2];
    if (engine::Camera* camera = engine::Canvas::Of(object)->ViewCamera()) {
      low = camera->WorldToScreen(low);
      high = camera->WorldToScreen(high);
    }
    return {low.x, low.y, high.x - low.x, high.y - low.y};
  }
  static engine::Vec2 PointOf(engine::SceneObject* object) { return AreaOf(object).Center(); }

  // Touches the middle of an active object, whatever lies there; false when there is none.
  bool Tap(const std::string& name) {
    engine::SceneObject* object = engine::FindObject(name);
    if (!object || !object->Rect()) return false;
    engine::Pointer::Tap(PointOf(object));
    Frame();
    return true;
  }
  void Back() {
    engine::Input::Feed({.kind = engine::WindowEvent::Kind::KeyDown, .key = engine::Key::Back});
    Frame();
  }
  // Of the first label in sight at a name, or at the end of a path.
  static std::string TextOf(const std::string& path) {
    for (auto* label : engine::FindAll<engine::Label>()) {
      std::string place = label->Owner()->Name();
      for (auto* above = label->Owner()->Parent(); above && place.size() < path.size();
           above = above->Parent()) {
        place = above->Name() + "/" + place;
      }
      if (place == path) return label->Text();
    }
    return "(none)";
  }
};

}  // namespace framework
