#pragma once

#include "engine/core/BoundEvent.h"
#include "engine/core/SceneObject.h"

namespace engine {
class Button;
class Label;
}  // namespace engine
namespace online {
class CloudData;
}

namespace screens {

// Lets the player choose between the save in the cloud and the one on this device. It stays open
// until the choice has worked.
class CloudDifferenceManager final : public engine::Component {
 public:
  engine::Ref<online::CloudData> cloudData;

  void ShowConflictsResolver();
  void ClearContents();
  void KeepCloudSave();
  void KeepLocalSave();

  // After either choice.
  static engine::Event<>& OnUpdateSave();

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(CloudDifferenceManager);
  void OnUploaded();
  void OnUploadFailed();
  void SetBusy(bool busy, const std::string& message);
  engine::Routine GiveUp();

  engine::Ref<engine::SceneObject> _itemTemplate, _localDifferenceParent, _cloudDifferenceParent;
  engine::Ref<engine::Button> _keepCloudSaveButton, _keepLocalDataButton;
  engine::Ref<engine::Label> _message;
  engine::RoutineHandle _patience;
};

}  // namespace screens
