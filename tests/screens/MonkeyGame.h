#pragma once

#include <functional>
#include <random>

#include "TestGame.h"
#include "engine/app/Walk.h"
#include "engine/ui/Selectable.h"
#include "engine/world/Camera.h"
#include "services/SignInService.h"
#include "sim/guests/Drop.h"

namespace screens {

// A test with somebody who touches everything, fast and without sense.
class MonkeyGame : public engine::TestGame {
 protected:
  using Vec2 = engine::Vec2;
  using WindowEvent = engine::WindowEvent;

  explicit MonkeyGame(unsigned seed) : random(seed) { engine::Screen::SetSize(540, 960); }

  // The game itself, past its start.
  void Open() {
    // Whoever signs in is told in the error log.
    engine::State<services::SignInService>().answers = services::Answers::Never;
    for (auto load = run->scenes.Load(1); !load->IsDone();) Frame();
    Play(1);
  }
  // As a player who is told what to touch, see engine/app/Walk.h.
  void Do(const std::string& steps) {
    engine::Walk walk(steps);
    for (double now = 0; !walk.IsDone(); now += 1.0 / 30) {
      ASSERT_NO_THROW(walk.Update(now));
      Frame(1.0 / 30);
    }
  }

  void Touch(WindowEvent::Kind kind, int finger, Vec2 place) {
    engine::Input::Feed({.kind = kind, .finger = finger, .position = place});
  }
  void PressBack() {
    engine::Input::Feed({.kind = WindowEvent::Kind::KeyDown, .key = engine::Key::Back});
    Frame();
  }
  // Where one of the things lies that look like being there to touch.
  static std::optional<Vec2> Something(size_t choice) {
    std::vector<engine::SceneObject*> all;
    for (auto* widget : engine::FindAll<engine::Selectable>()) all.push_back(widget->Owner());
    for (auto* drop : engine::FindAll<sim::Drop>()) all.push_back(drop->Owner());
    engine::SceneObject* object = all[choice % all.size()];
    engine::Vec3 place = object->Position();
    if (object->Rect()) {
      auto corners = object->Rect()->WorldCorners();
      place = (corners[0] + corners[2]) * 0.5f;
    } else if (object->Get<engine::Selectable>()) {
      place.y += 0.7f;  // balloons stand on their tips
    }
    Vec2 point = engine::Camera::Main()->WorldToScreen(place).XY();
    bool isSeen = engine::Rect{0, 0, 540, 960}.Contains(point);
    return isSeen ? std::optional(point) : std::nullopt;
  }
  // Two thumbs that tap, slide and stay, and now and then the back key.
  void Rage(double seconds, const std::function<void()>& afterFrame = {}) {
    auto chance = [&](unsigned of) { return random() % of == 0; };
    bool down[2] = {};
    for (double t = 0; t < seconds; t += 1.0 / 30) {
      for (int finger : {0, 1}) {
        Vec2 place{static_cast<float>(random() % 540), static_cast<float>(random() % 960)};
        if (chance(2)) place = Something(random()).value_or(place);
        if (!down[finger]) {
          last[finger] = place;
          Touch(WindowEvent::Kind::PointerDown, finger, place);
          down[finger] = true;
        } else if (chance(12)) {
          last[finger] = place;
          Touch(WindowEvent::Kind::PointerMove, finger, place);
        } else if (!chance(4)) {
          Touch(WindowEvent::Kind::PointerUp, finger, last[finger]);
          down[finger] = false;
        }
      }
      if (chance(60)) PressBack();
      Frame(1.0 / 30);
      if (afterFrame) afterFrame();
    }
    for (int finger : {0, 1}) Touch(WindowEvent::Kind::PointerUp, finger, last[finger]);
    Frame();
  }

 private:
  std::mt19937 random;
  Vec2 last[2];
};

}  // namespace screens
