#pragma once

#include "engine/ui/Button.h"
#include "engine/ui/ScrollRect.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/texts/Localization.h"
#include "framework/texts/LocalizedText.h"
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

// The whole game, with the save of a player who has just been through the tutorials: the inn, the
// home screen, all pop-ups.
class ScreenGame : public inn::InnGame {
 protected:
  ScreenGame() : InnGame(Scene::Inn) { Meet(); }
  void Meet() {
    hud = engine::FindObject("Home");
    navigation = framework::Tovra::PopUp();
    Play(0.2);
  }
  void Reopen() {
    InnGame::Reopen();
    Meet();
  }

  static SceneObject* Place(const std::string& path) {
    return engine::Instantiate(engine::Assets::Load<SceneObject>(path));
  }
  static void SetLook(const Look& look) {
    engine::Screen::SetSize(look.width, look.height);
    framework::Localization::Instance()->SelectLanguage(look.language);
  }
  static void ExpectTextsFit(SceneObject* root) {
    for (auto* text : root->GetAllInChildren<framework::LocalizedTextComponent>()) {
      EXPECT_TRUE(text->Key().empty() || framework::Localization::KeyExist(text->Key()))
          << text->Owner()->Name() << " wants the unknown text " << text->Key();
    }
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
  // All of a pop-up's texts, its panel, and the buttons that lie in no list.
  static void ExpectFits(SceneObject* popUp) {
    ExpectTextsFit(popUp);
    ExpectOnScreen(popUp->Find("Panel"));
    for (auto* button : popUp->GetAllInChildren<engine::Button>()) {
      if (!button->GetInParents<engine::ScrollRect>()) ExpectOnScreen(button->Owner());
    }
  }
  static void ExpectFits(const std::string& popUp) {
    SceneObject* root = engine::FindObject(popUp);
    ASSERT_TRUE(root) << popUp;
    ExpectFits(root);
  }

  SceneObject* hud = nullptr;
  framework::PopupNavigationController* navigation = nullptr;
};

}  // namespace screens
