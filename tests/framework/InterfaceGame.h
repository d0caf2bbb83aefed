#pragma once

#include "TestGame.h"
#include "engine/core/SceneObject.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Camera.h"

namespace framework {

// A test that plays the real interface on a phone's screen.
class InterfaceGame : public engine::TestGame {
 protected:
  InterfaceGame() { engine::Screen::SetSize(540, 960); }

  // Touches the middle of an active object, whatever lies there; false when there is none.
  bool Tap(const std::string& name) {
    engine::SceneObject* object = engine::FindObject(name);
    if (!object || !object->Rect()) return false;
    auto corners = object->Rect()->WorldCorners();
    engine::Vec3 middle = (corners[0] + corners[2]) * 0.5f;
    engine::Camera* camera = engine::Canvas::Of(object)->ViewCamera();
    if (camera) middle = camera->WorldToScreen(middle);
    engine::Pointer::Tap({middle.x, middle.y});
    Frame();
    return true;
  }
  void Back() {
    engine::WindowEvent event{};
    event.kind = engine::WindowEvent::Kind::KeyDown;
    event.key = engine::Key::Back;
    engine::Input::Feed(event);
    engine::Input::BeginFrame();
    run->Step(0.02);
    run->EndFrame();
    engine::Input::EndFrame();
  }
};

}  // namespace framework
