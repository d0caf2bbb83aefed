#pragma once

#include "engine/core/SceneObject.h"
#include "engine/platform/DeviceServices.h"

namespace engine {
class Label;
}

namespace services {

// A dialog of the device, drawn by the game where the device has none. The back key declines it.
class DialogCard final : public engine::Component {
 public:
  static void Show(engine::NativeDialog dialog);
  void Accept() { Close(true); }
  void Cancel() { Close(false); }

  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(DialogCard);
  void Fill(engine::NativeDialog dialog);
  void Close(bool accepted);

  engine::Ref<engine::Label> _title, _message, _accept, _cancel;
  engine::Ref<engine::SceneObject> _heading, _cancelButton;
  engine::NativeDialog _dialog;
};

// From the first scene on the player sees the device's dialogs and notices.
class DialogPresenter final : public engine::Component {
 public:
  void OnCreate() override;
};

}  // namespace services
