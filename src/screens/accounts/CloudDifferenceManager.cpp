/*
 * Shows the cloud's save and this device's side by side and carries out the player's choice.
 * CloudDataView sets cloudData and then calls ShowConflictsResolver, which fills both lists.
 * Either button locks both until an upload event or the timer ends the wait; a successful upload
 * closes the view, a failed one lets the player choose again.
 */
#include "screens/accounts/CloudDifferenceManager.h"

#include <algorithm>

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/texts/Localization.h"
#include "inn/economy/GameSound.h"
#include "online/cloud/CloudData.h"
#include "online/cloud/CloudManager.h"
#include "online/cloud/LocalData.h"
#include "screens/PopUps.h"
#include "screens/accounts/ItemDifferenceView.h"

namespace screens {

using online::CloudManager;

namespace {
constexpr double kPatience = 30;  // seconds
// Of what only another version of the game knows.
constexpr size_t kMostUnknown = 20;
}  // namespace

ENGINE_TYPE(CloudDifferenceManager) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_itemTemplate, _localDifferenceParent, _cloudDifferenceParent, _keepCloudSaveButton,
                _keepLocalDataButton, _message);
}

engine::Event<>& CloudDifferenceManager::OnUpdateSave() {
  struct Notice {
    engine::Event<> updateSave;
  };
  // Kept in the engine's state and not in an instance, so others can subscribe without having this
  // view.
  return engine::State<Notice>().updateSave;
}

void CloudDifferenceManager::OnEnable() {
  _keepCloudSaveButton->onClick.Add(WhileEnabled(this), &CloudDifferenceManager::KeepCloudSave);
  _keepLocalDataButton->onClick.Add(WhileEnabled(this), &CloudDifferenceManager::KeepLocalSave);
  CloudManager::OnUploadSuccess().Add(WhileEnabled(this), &CloudDifferenceManager::OnUploaded);
  CloudManager::OnUploadFailed().Add(WhileEnabled(this), &CloudDifferenceManager::OnUploadFailed);
  SetBusy(false, "CONFLICT_MESSAGE");
}

void CloudDifferenceManager::SetBusy(bool busy, const std::string& message) {
  _keepCloudSaveButton->SetInteractable(!busy);
  _keepLocalDataButton->SetInteractable(!busy);
  _message->SetText(framework::Localization::Get(message));
  // The old timer is stopped in either case, so an earlier choice can't unlock the buttons during
  // a later one.
  StopRoutine(_patience);
  if (busy) _patience = StartRoutine(GiveUp());
}

engine::Routine CloudDifferenceManager::GiveUp() {
  // Unlocks the buttons if no upload event arrives, so the player isn't stuck in this view.
  co_await engine::RealSeconds(kPatience);
  SetBusy(false, "CLOUD_FAILED");
}

// The lists may differ in length: another version of the game tracks more, or less.
void CloudDifferenceManager::ShowConflictsResolver() {
  Owner()->SetActive(true);
  auto* local = online::LocalData::Instance();
  // The device's side must show the save as it is now, not as it was at the last reload.
  local->ReloadData();
  ClearContents();
  // Repeated from OnEnable for a view that was already active and may still be busy.
  SetBusy(false, "CONFLICT_MESSAGE");
  // The cloud's list comes from outside, so its surplus is limited. With 3 local items and 30 in
  // the cloud, min(30, 3 + 20) gives 23 rows; with 2 in the cloud it gives 2.
  size_t rows = std::min(cloudData->cloudDatas.size(), local->localDatas.size() + kMostUnknown);
  for (size_t i = 0; i < rows; ++i) {
    const online::CloudItemsData& item = cloudData->cloudDatas[i];
    bool isKnown = i < local->localDatas.size();
    ItemDifferenceView::Add(*_itemTemplate, _cloudDifferenceParent, item.value,
                            isKnown ? local->localDatas[i] : item);
  }
  for (const online::CloudItemsData& item : local->localDatas) {
    ItemDifferenceView::Add(*_itemTemplate, _localDifferenceParent, item.value, item);
  }
}

void CloudDifferenceManager::ClearContents() {
  ItemDifferenceView::Clear(_cloudDifferenceParent);
  ItemDifferenceView::Clear(_localDifferenceParent);
}

void CloudDifferenceManager::KeepCloudSave() {
  // A broken save leaves everything unchanged, so the buttons stay usable and the local save can
  // still be chosen.
  if (!CloudManager::Instance()->KeepCloudData()) return SetBusy(false, "CONFLICT_BROKEN");
  SetBusy(true, "CONFLICT_CLOUD_KEPT");
  OnUpdateSave().Invoke();
}

void CloudDifferenceManager::KeepLocalSave() {
  // Busy comes first, so that an upload that fails during the call below can still unlock the
  // buttons.
  SetBusy(true, "CLOUD_SAVING");
  CloudManager::Instance()->KeepLocalData();
  // Lets CloudDataView list the items of the save again.
  OnUpdateSave().Invoke();
}

void CloudDifferenceManager::OnUploaded() {
  inn::PlaySfx("Reputation_Received_SFX");
  PopUps::Close(Owner());
}

void CloudDifferenceManager::OnUploadFailed() {
  SetBusy(false, "CLOUD_FAILED");
}

}  // namespace screens
