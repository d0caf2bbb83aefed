/*
 * Shows the platform's dialogs and toasts as cards in the game. DialogPresenter puts its own
 * handlers into the device; from then on a dialog request goes to DialogCard::Show, which makes a
 * card and fills it. Buttons and the back button meet in Close, which reports the answer once
 * through the dialog's `closed`.
 */
#include "services/DialogCard.h"

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"
#include "engine/platform/LocalDevice.h"
#include "engine/ui/Label.h"
#include "framework/popups/PopupNavigationController.h"
#include "services/ToastCard.h"

namespace services {

using framework::PopupNavigationController;

ENGINE_TYPE(DialogCard) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_title, _message, _accept, _cancel, _heading, _cancelButton);
  ENGINE_METHODS(Accept, Cancel);
}
ENGINE_TYPE(DialogPresenter) {
  type.Base<engine::Component>();
}

// Toasts still pass through LocalToasts before they get a card, while dialogs go straight to
// theirs.
void DialogPresenter::OnCreate() {
  struct ShownDialogs : engine::LocalNativeDialogs {
    void Show(engine::NativeDialog dialog) override { DialogCard::Show(std::move(dialog)); }
  };
  struct ShownToasts : engine::LocalToasts {
    void Show(std::string_view text, bool isLong) override {
      LocalToasts::Show(text, isLong);
      ToastCard::Show(text, isLong);
    }
  };
  engine::Platform::Current().device.dialogs = std::make_unique<ShownDialogs>();
  engine::Platform::Current().device.toasts = std::make_unique<ShownToasts>();
}

void DialogCard::Show(engine::NativeDialog dialog) {
  auto* source = engine::Assets::Load<engine::SceneObject>("services/Dialog");
  if (source) engine::Instantiate(source)->Get<DialogCard>()->Fill(std::move(dialog));
}

void DialogCard::Fill(engine::NativeDialog dialog) {
  _dialog = std::move(dialog);
  _title->SetText(_dialog.title);
  _heading->SetActive(!_dialog.title.empty());
  _message->SetText(_dialog.message);
  _accept->SetText(_dialog.accept);
  _cancel->SetText(_dialog.cancel);
  // A dialog without cancel text offers the accept button alone.
  _cancelButton->SetActive(!_dialog.cancel.empty());
}

// Each hold needs its release in OnDisable, or the popups' back button would stay held after the
// dialog.
void DialogCard::OnEnable() {
  PopupNavigationController::HoldBackButton();
}

void DialogCard::OnDisable() {
  PopupNavigationController::ReleaseBackButton();
}

void DialogCard::OnFrame() {
  // Back means cancel where there is a cancel button. Without one it accepts, so a dialog with
  // just "OK" reports true.
  if (engine::Input::BackDown()) Close(_dialog.cancel.empty());
}

void DialogCard::Close(bool accepted) {
  // A second press after closing finds the card inactive and doesn't report again.
  if (!Owner()->IsActive()) return;
  Owner()->SetActive(false);
  engine::Destroy(Owner());
  // Moved out first, so the callback no longer depends on the card, and run last, so it may open
  // another dialog while this one is already put away.
  if (auto closed = std::move(_dialog.closed)) closed(accepted);
}

}  // namespace services
