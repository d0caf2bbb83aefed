#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "engine/world/Camera.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/texts/Localization.h"
#include "framework/tools/ToolAdsManager.h"
#include "framework/tools/Tovra.h"
#include "inn/InnGame.h"

namespace screens {

using engine::SceneObject;

// A phone and its language. `LookName` names the tests that run with it.
struct Look {
  int width, height;
  const char* language;
};
inline void PrintTo(const Look& look, std::ostream* out) {
  *out << look.width << "x" << look.height << "_" << look.language;
}
inline std::string LookName(const testing::TestParamInfo<Look>& info) {
  return testing::PrintToString(info.param);
}

// The home screen and its pop-ups over an inn in which nobody lives yet.
class ScreenGame : public inn::InnGame {
 protected:
  ScreenGame() {
    engine::Screen::SetSize(540, 960);
    Furnish();
  }
  void Furnish() {
    auto* camera = (new SceneObject("Camera"))->Add<engine::Camera>();
    camera->Owner()->SetPosition({0, 8.8f, -10});
    camera->SetOrthographic(true);
    camera->SetOrthographicSize(14.2f);
    Place("inn/ReceptionTips");
    hud = Place("screens/HomeHud");
    navigation = Place("screens/PopUps")->Get<framework::PopupNavigationController>();
    auto* tovra = (new SceneObject("Tovra"))->Add<framework::Tovra>();
    tovra->adsManager = Place("framework/Ads")->Get<framework::ToolAdsManager>();
    Play(0.2);
  }
  void Reopen() {
    InnGame::Reopen();
    Furnish();
  }
  static SceneObject* Place(const std::string& path) {
    return engine::Instantiate(engine::Assets::Load<SceneObject>(path));
  }

  // Where the player sees the object's middle.
  static engine::Vec2 PointOf(SceneObject* object) {
    auto corners = object->Rect()->WorldCorners();
    return engine::Camera::Main()->WorldToScreen((corners[0] + corners[2]) * 0.5f).XY();
  }
  static void SetLook(const Look& look) {
    engine::Screen::SetSize(look.width, look.height);
    framework::Localization::Instance()->SelectLanguage(look.language);
  }
  static engine::Rect AreaOf(SceneObject* object) {
    auto corners = object->Rect()->WorldCorners();
    engine::Vec3 low = engine::Camera::Main()->WorldToScreen(corners[0]);
    engine::Vec3 high = engine::Camera::Main()->WorldToScreen(corners[2]);
    return {low.x, low.y, high.x - low.x, high.y - low.y};
  }
  static void ExpectTextsFit(SceneObject* root) {
    for (auto* label : root->GetAllInChildren<engine::Label>()) {
      EXPECT_FALSE(label->Layout().Overflows())
          << root->Name() << ", " << label->Owner()->Parent()->Name() << ": " << label->Text();
    }
  }
  static void ExpectOnScreen(SceneObject* object) {
    engine::Rect area = AreaOf(object);
    EXPECT_GE(area.x, -1) << object->Name();
    EXPECT_GE(area.y, -1) << object->Name();
    EXPECT_LE(area.Right(), static_cast<float>(engine::Screen::Width()) + 1) << object->Name();
    EXPECT_LE(area.Top(), static_cast<float>(engine::Screen::Height()) + 1) << object->Name();
  }
  // All of a pop-up's texts, and its panel.
  static void ExpectFits(const std::string& popUp) {
    SceneObject* root = engine::FindObject(popUp);
    ASSERT_TRUE(root) << popUp;
    ExpectTextsFit(root);
    ExpectOnScreen(root->Find("Panel"));
  }

  // Touches whatever lies there; false when there is no such active object.
  bool Tap(const std::string& name) {
    SceneObject* object = engine::FindObject(name);
    if (!object) return false;
    engine::Pointer::Tap(PointOf(object));
    Frame();
    return true;
  }
  static std::string TextOf(const std::string& path) {
    SceneObject* object = engine::FindObject(path.substr(0, path.find('/')));
    if (object && path.find('/') != std::string::npos)
      object = object->Find(path.substr(path.find('/') + 1));
    auto* label = object ? object->Get<engine::Label>() : nullptr;
    return label ? label->Text() : "(none)";
  }

  SceneObject* hud = nullptr;
  framework::PopupNavigationController* navigation = nullptr;
};

}  // namespace screens
