// Opens every pop-up there is and fills it with the game's own content: nothing is cut off or off
// the screen, and no text is missing. The pictures lie in the build folder under "gallery/popups".
#include <filesystem>

#include "ScreenGame.h"
#include "engine/graphics/Renderer.h"
#include "engine/platform/AssetPaths.h"
#include "engine/world/SceneRenderer.h"
#include "house_activities/RoadmapController.h"
#include "inn/catalog/Capabilities.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"
#include "screens/rewards/RewardableView.h"

namespace screens {
namespace {

using framework::Localization;
using framework::NavigationItem;

// Each look, a screen size with a language, runs as its own test with its own window.
class PopUpPictures : public ScreenGame, public testing::WithParamInterface<Look> {
 protected:
  PopUpPictures() {
    // The look comes first because `FindLongest` measures texts in the current language.
    SetLook(GetParam());
    // Large amounts, so that the balances need about as much room as they ever might.
    economy->SetSoftCurrency(987650);
    economy->SetHardCurrency(12340);
    longest = FindLongest();
    // Else the map's adviser stands before all that follow it.
    engine::Assets::Load<house_activities::RoadmapController>("calendar/Roadmap")
        ->RegisterLastOpenedDate();
    // Loading their pictures would take longer than all pop-ups.
    for (const char* behind : {"Inn", "Scenery"}) engine::FindObject(behind)->SetActive(false);
  }

  // The product with most to say in this language.
  static inn::ICatalogable* FindLongest() {
    inn::ICatalogable* found = nullptr;
    size_t most = 0;
    for (auto* asset : engine::Assets::LoadAll<engine::DataAsset>("inn/")) {
      auto* named = dynamic_cast<inn::INameable*>(asset);
      if (!named || !dynamic_cast<inn::IPurchaseable*>(asset)) continue;
      // Name and description count together: 12 and 80 make 92 and beat 30 and 60. On a tie the
      // product found first stays.
      size_t length = Localization::Get(named->NameData().Name()).size() +
                      Localization::Get(named->NameData().Description()).size();
      if (length > most) found = dynamic_cast<inn::ICatalogable*>(asset), most = length;
    }
    return found;
  }

  // Gives content to views that would normally be filled by whoever opens the pop-up. The `true`
  // in these searches is there to include inactive children as well.
  void Fill(SceneObject* popUp) {
    for (auto* view : popUp->GetAllInChildren<ItemPropertyDisplayer>(true)) {
      view->DisplayProperty(longest);
    }
    for (auto* view : popUp->GetAllInChildren<RewardableView>(true)) {
      view->LoadRewardData(economy->GetRewardByLevel(3));
    }
    // Keys go before plain labels, so that the number below lands only in labels that are still
    // empty after this.
    for (auto* text : popUp->GetAllInChildren<framework::LocalizedTextComponent>(true)) {
      if (text->Key().empty()) text->SetKey("SHOP_QUESTION");
    }
    for (auto* label : popUp->GetAllInChildren<engine::Label>(true)) {
      if (label->Text().empty()) label->SetText("12,345");
    }
  }

  // The frame before `Fill` lets the pop-up set itself up first, and the time after it lets
  // animations end before anything is measured or drawn.
  void Check(SceneObject* popUp) {
    SCOPED_TRACE(popUp->Name());
    Frame();
    Fill(popUp);
    Play(0.8, 0.1);
    ExpectFits(popUp);
    // "Popup(Clone)" is stored as "Popup". A name without a bracket is kept whole, since `substr`
    // then runs to the end.
    Shoot(popUp->Name().substr(0, popUp->Name().find('(')));
  }
  void Shoot(const std::string& name) {
    scene.DrawFrame();
    // The look is part of the file name, so pictures of different sizes and languages do not
    // overwrite each other.
    auto file = engine::BuiltAssetsDir().parent_path() / "gallery/popups" /
                (name + "_" + testing::PrintToString(GetParam()) + ".png");
    std::filesystem::create_directories(file.parent_path());
    engine::SavePng(file, scene.ReadScreen());
  }

  // Members are built in this order and destroyed in reverse. `renderer` must come before `scene`,
  // which is given its address.
  engine::Window window{{.title = "pop-ups",
                         .width = GetParam().width,
                         .height = GetParam().height,
                         .offscreen = true}};
  engine::Renderer renderer;
  engine::SceneRenderer scene{&renderer};
  inn::ICatalogable* longest = nullptr;
};

TEST_P(PopUpPictures, Fit) {
  // First the pop-ups that already stand in the scene, inactive ones included. They are closed
  // again but not destroyed.
  for (auto* item : navigation->Owner()->GetAllInChildren<NavigationItem>(true)) {
    navigation->PushNavigationItem(item);
    Check(item->Owner());
    navigation->CloseAll();
    Play(0.6, 0.1);
  }
  for (const std::string& path : engine::GameRun::Current().assets->TemplatePaths()) {
    auto* source = engine::Assets::Load<SceneObject>(path);
    // What has both a panel and a shade is taken for a pop-up; other templates are passed over. A
    // new pop-up without one of these names would not be tested here.
    if (!source->Find("Panel") || !source->Find("Shade")) continue;
    bool isOnCanvas = source->Get<engine::Canvas>();
    // A template with its own canvas stands alone, while others need the canvas of the navigation
    // as parent to be laid out.
    SceneObject* popUp = engine::Instantiate(source, isOnCanvas ? nullptr : navigation->Owner());
    // Only navigation items can be pushed; the rest are simply switched on.
    if (auto* item = popUp->Get<NavigationItem>()) {
      navigation->PushNavigationItem(item);
    } else {
      popUp->SetActive(true);
    }
    Check(popUp);
    // Closed quietly, so that listeners waiting for the last pop-up to close do not open something
    // over the next one.
    navigation->CloseAllWithoutTriggeringAllClosedEvent();
    engine::Destroy(popUp);
    Frame();
  }
}

INSTANTIATE_TEST_SUITE_P(Looks, PopUpPictures,
                         testing::Values(Look{540, 960, "en"}, Look{540, 960, "de"},
                                         Look{540, 960, "ja"}, Look{768, 1024, "es"},
                                         Look{1080, 2400, "en"}),
                         LookName);

}  // namespace
}  // namespace screens
