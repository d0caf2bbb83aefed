// The screens of recipes, staff and guests, by touch.
#include "ScreenGame.h"
#include "inn/catalog/NormalGuestData.h"
#include "inn/messages/GameplayMessages.h"
#include "inn/messages/ViewMessages.h"
#include "screens/catalogs/ProductsCatalogView.h"
#include "sim/staff/WorkersController.h"

namespace screens {
namespace {

using toolkit::EventBus;

// With the people of the inn, who have nothing to do yet.
class CatalogScreensTest : public ScreenGame {
 protected:
  CatalogScreensTest() { Populate(); }
  void Populate() {
    workers = hotel->WorkersController<sim::WorkersController>();
  }

  sim::WorkersController* workers = nullptr;
};

TEST_F(CatalogScreensTest, HiresAManager) {
  auto* promoter = engine::Assets::Load<inn::CharacterData>("inn/Managers/Promoter");
  economy->SetSoftCurrency(5000);
  economy->AddCurrency(40, inn::CurrencyType::Reputation);
  Play(4);
  EventBus::Instance().PublishEvent(nullptr, inn::OpenWorkersCatalogRequested{.SelectedManager = promoter});
  Play(1);
  auto* grid = engine::FindObject("Managers")->Find("Well/Scroll")->Get<ProductsCatalogView>();
  auto* card = grid->GetItemByProduct(promoter);
  ASSERT_TRUE(card);
  EXPECT_TRUE(card->Owner()->Find("Available/Add")->IsActive());
  promoter->SetUnlocked();
  Play(1);
  EXPECT_FALSE(card->Owner()->Find("Available/Add")->IsActive());
}

}  // namespace
}  // namespace screens
