/*
 * Connects the account view with the CloudManager: buttons start a download, an upload or a
 * deletion, and the manager's events report how it ended. Signing in leads to a download; its
 * outcome shows a message, starts an upload that was put off, or brings up the choice between two
 * saves. StartWaiting and StopWaiting enclose each of these operations, so the buttons are locked
 * only while an answer is due. The flag _wantsUpload carries a denied upload over the download
 * that has to come first.
 */
#include "screens/accounts/CloudDataView.h"

#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/popups/ConfirmationPopup.h"
#include "framework/popups/PopupNavigationController.h"
#include "framework/texts/Localization.h"
#include "framework/tools/Tovra.h"
#include "inn/economy/GameSound.h"
#include "online/CloudUtils.h"
#include "online/FirebaseManager.h"
#include "online/cloud/CloudData.h"
#include "online/cloud/CloudManager.h"
#include "online/cloud/LocalData.h"
#include "screens/PopUps.h"
#include "screens/accounts/AuthViewController.h"
#include "screens/accounts/CloudDifferenceManager.h"
#include "screens/accounts/ItemDifferenceView.h"
#include "screens/popups/PopUpUtilities.h"

namespace screens {

using framework::Localization;
using framework::PopupNavigationController;
using framework::Tovra;
using online::CloudManager;
using online::CloudUtils;
using online::FirebaseManager;

namespace {
constexpr double kPatience = 30;  // seconds
}

ENGINE_TYPE(CloudDataView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_authViewController, _cloudDifferenceManager, _userID, _message, _logoutButton,
                _uploadSave, _deleteAccount, _itemTemplate, _content);
}

void CloudDataView::OnEnable() {
  auto me = WhileEnabled(this);
  // Sign-in events are used only with Firebase enabled; the manager's events and the buttons are
  // connected either way.
  if (FirebaseManager::IsEnabled()) {
    FirebaseManager::AuthOnSignIn().Add(me, &CloudDataView::OnSignIn);
    FirebaseManager::AuthOnSignOut().Add(me, &CloudDataView::OnSignOut);
  }
  CloudManager::OnUploadSuccess().Add(me, &CloudDataView::OnUploaded);
  CloudManager::OnUploadFailed().Add(me, &CloudDataView::OnUploadFailed);
  CloudManager::OnUploadDenied().Add(me, &CloudDataView::OnUploadDenied);
  CloudManager::OnDownloadSuccess().Add(me, &CloudDataView::OnDownloaded);
  CloudManager::OnDownloadFailed().Add(me, &CloudDataView::OnDownloadFailed);
  CloudManager::OnDownloadCloudInfo().Add(me, &CloudDataView::UpdateInfo);
  CloudManager::OnCloudManagerSignIn().Add(me, &CloudDataView::ShowCurrentItems);
  CloudManager::OnConflictResolver().Add(me, &CloudDataView::ShowDifferenceManager);
  CloudManager::OnDeleteSuccess().Add(me, &CloudDataView::OnDeleted);
  CloudManager::OnDeleteFailed().Add(me, &CloudDataView::OnDeleteFailed);
  CloudDifferenceManager::OnUpdateSave().Add(me, &CloudDataView::ShowCurrentItems);
  _authViewController->CloudDataShown.Add(me, &CloudDataView::UpdateInfo);
  _logoutButton->onClick.Add(me, &CloudDataView::OnLogoutButton);
  _uploadSave->onClick.Add(me, &CloudDataView::UploadSave);
  _deleteAccount->onClick.Add(me, &CloudDataView::RemoveAccount);
}

// --- Who is signed in ----------------------------------------------------------------------------

void CloudDataView::OnSignIn() {
  // The view is switched first, so that the download's messages appear where the player is
  // looking.
  _authViewController->SwitchToCloudDataView();
  Download();
}

void CloudDataView::OnSignOut() {
  // A question still waiting for a calm moment concerns the account that was just left, so it must
  // not appear any more.
  StopRoutine(_question);
  // This also ends the patience timer, which would otherwise report a failure after the player has
  // signed out.
  StopWaiting("");
  // An upload wished for under this account must not start after the next one signs in.
  _wantsUpload = false;
  _userID->SetText("Unauthorized");
}

void CloudDataView::UpdateInfo() {
  auto user = FirebaseManager::firebaseUser();
  // A user without an address is shown as a guest. Without a user the label keeps its text, and
  // only the items are refreshed.
  if (user) _userID->SetText(user->email.empty() ? Localization::Get("CLOUD_GUEST") : user->email);
  ShowCurrentItems();
}

void CloudDataView::ShowCurrentItems() {
  auto* local = online::LocalData::Instance();
  // The values are read from the save again, since it may have changed after the last reload.
  local->ReloadData();
  // The old rows go first, or each refresh would add another set below them.
  ItemDifferenceView::Clear(_content);
  for (const online::CloudItemsData& item : local->localDatas) {
    ItemDifferenceView::Add(*_itemTemplate, _content, item.value, item);
  }
}

void CloudDataView::OnLogoutButton() {
  FirebaseManager::Instance()->SignOut();
  // A comparison made for this account says nothing about the next one.
  CloudManager::Instance()->saveChecked = false;
  _authViewController->SwitchToSignUpScreen();
}

// --- Waiting -------------------------------------------------------------------------------------

void CloudDataView::StartWaiting(const std::string& message) {
  // Ends an earlier timer, so that it can't cut the new wait short. It also unlocks the buttons,
  // which is why they are locked after it and not before.
  StopWaiting(message);
  _uploadSave->SetInteractable(false);
  _deleteAccount->SetInteractable(false);
  _patience = StartRoutine(GiveUp());
}

void CloudDataView::StopWaiting(const std::string& message) {
  StopRoutine(_patience);
  _uploadSave->SetInteractable(true);
  _deleteAccount->SetInteractable(true);
  _message->SetText(message.empty() ? "" : Localization::Get(message));
}

engine::Routine CloudDataView::GiveUp() {
  // Only the waiting ends here, not the request. The handlers stay connected, so a late answer
  // still replaces the failure message.
  co_await engine::RealSeconds(kPatience);
  StopWaiting("CLOUD_FAILED");
}

// --- Saves ---------------------------------------------------------------------------------------

void CloudDataView::Download() {
  CloudManager* manager = CloudManager::Instance();
  // Without a backend no answer would come, so the player is told at once instead of being left
  // waiting.
  if (!manager->AuthClass()) return StopWaiting("CLOUD_NOT_FOR_GUESTS");
  StartWaiting("CLOUD_LOOKING");
  manager->DownloadDataFromCloud();
}

void CloudDataView::OnDownloaded() {
  StopWaiting("");
  UploadIfWanted();
}

void CloudDataView::OnDownloadFailed() {
  const auto& user = CloudManager::Instance()->currentUser;
  // The event also comes when nothing is stored yet. A signed-in user whose raw is empty counts as
  // that case; with no user, or with some raw text, it is shown as a failure.
  bool isEmpty = user && user->raw.empty();
  StopWaiting(isEmpty ? "CLOUD_EMPTY" : "CLOUD_FAILED");
  // An empty cloud holds nothing to choose from, so an upload that was put off can go on. After a
  // real failure the wish stays set for the next download.
  if (isEmpty) UploadIfWanted();
}

void CloudDataView::UploadIfWanted() {
  // The flag is cleared even if canUpload is false, so one wish leads to one further attempt at
  // most. A conflict is then settled by the player's choice and not by this upload.
  if (std::exchange(_wantsUpload, false) && CloudManager::Instance()->canUpload) UploadSave();
}

void CloudDataView::UploadSave() {
  CloudManager* manager = CloudManager::Instance();
  if (!manager->AuthClass()) return StopWaiting("CLOUD_NOT_FOR_GUESTS");
  // Checked before the wait begins, so that being offline is reported at once and not after thirty
  // seconds.
  if (!CloudUtils::InternetAvailable()) return StopWaiting("internet_connection_error");
  StartWaiting("CLOUD_SAVING");
  manager->UploadLocalSave();
}

void CloudDataView::OnUploaded() {
  UpdateInfo();
  StopWaiting("CLOUD_SAVED");
  inn::PlaySfx("Reputation_Received_SFX");
}

void CloudDataView::OnUploadFailed() {
  StopWaiting("CLOUD_FAILED");
}

// The player has yet to choose between two saves, or nothing was compared so far.
void CloudDataView::OnUploadDenied() {
  // Makes the coming download count as not yet compared. The wish is noted before Download, so
  // that it is already set when the answer arrives.
  CloudManager::Instance()->saveChecked = false;
  _wantsUpload = true;
  Download();
}

void CloudDataView::ShowDifferenceManager(online::CloudData* cloudData) {
  StopWaiting("");
  // A newer conflict replaces one that is still waiting, so the player is asked once and about the
  // latest data.
  StopRoutine(_question);
  _question = StartRoutine(AskWhenCalm(cloudData));
}

// At once where the player deals with the account; never in the middle of something else.
engine::Routine CloudDataView::AskWhenCalm(engine::Ref<online::CloudData> cloudData) {
  // Waits only while all three are false: the account area is open, the conflict view is open, a
  // pop-up may open. If a tutorial blocks pop-ups but the account area is open, the question still
  // comes at once.
  while (!_authViewController->IsActiveAndEnabled() &&
         !_cloudDifferenceManager->IsActiveAndEnabled() && !PopUpUtilities::CanOpenPopUp(true)) {
    co_await engine::RealSeconds(0.5);
  }
  PopUps::Present("SaveConflict");
  // ShowConflictsResolver reads cloudData, so it has to be set before that call.
  _cloudDifferenceManager->cloudData = cloudData;
  _cloudDifferenceManager->ShowConflictsResolver();
}

void CloudDataView::RemoveAccount() {
  auto* navigation = Tovra::PopUp();
  auto* question =
      navigation ? navigation->GetPopup<framework::ConfirmationPopup>("WarningDeleteCloudSave")
                 : nullptr;
  // Without the question nothing is deleted, since the deletion is reached only by accepting it.
  if (!question) return;
  // The question is dismissed before the deletion starts, so that the waiting message isn't behind
  // it. It is held as a Ref and checked, as it may be gone by then.
  question->SetOnAccept({this, [this, question = engine::Ref(question)] {
                           if (question) question->Dismiss();
                           OnDeleteAccepted();
                         }});
  question->SetOnCancel({question, &framework::NavigationItem::Dismiss});
  navigation->PresentNavigationItem(question);
}

void CloudDataView::OnDeleteAccepted() {
  StartWaiting("CLOUD_DELETING");
  CloudManager::Instance()->DeleteUser();
}

void CloudDataView::OnDeleted() {
  StopWaiting("CLOUD_DELETED");
}

void CloudDataView::OnDeleteFailed() {
  StopWaiting("CLOUD_FAILED");
}

}  // namespace screens
