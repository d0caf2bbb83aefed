/*
 * Shows a product on a card inside a named pop-up and reuses that pop-up while it is still open.
 * Show waits for the player to close it; ShowShortly gives way when CanOpenPopUp says no, and
 * otherwise closes the pop-up by itself.
 */
#include "screens/popups/ProductWarning.h"

#include "framework/popups/PopupNavigationController.h"
#include "framework/tools/Tovra.h"
#include "screens/PopUps.h"
#include "screens/catalogs/ProductCatalogViewItem.h"
#include "screens/popups/PopUpUtilities.h"

namespace screens {

ENGINE_TYPE(ProductWarning) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_screen, _item);
}

constexpr float kShortlySeconds = 5;

void ProductWarning::OnStart() {
  PopUps::MoveBeside(_screen, *this);
}

void ProductWarning::Show(inn::ICatalogable* product, const char* popUp) {
  if (_item) _item->SetGameProduct(product);
  // While it is still open, it shows the news in the same place.
  if (!_shown || !_shown->Owner()->IsActive() || _shown->IsClosing()) {
    _shown = PopUps::Present(popUp);
  }
}

void ProductWarning::ShowShortly(inn::ICatalogable* product, const char* popUp) {
  if (!PopUpUtilities::CanOpenPopUp(false)) return;
  Show(product, popUp);
  // Restarts the countdown: news that comes 3 seconds after the last gets its own full 5, not the
  // 2 that were left.
  StopAllRoutines();
  if (_shown) StartRoutine(CloseLater());
}

engine::Routine ProductWarning::CloseLater() {
  co_await engine::Seconds(kShortlySeconds);
  if (_shown) _shown->Dismiss();
}

}  // namespace screens
