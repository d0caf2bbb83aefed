/*
 * Switches the account area between signing in, registering and the cloud data by activating one
 * view and deactivating the other two. CheckLogged picks the first view: cloud data for a player
 * who is already logged in, registration for anyone else.
 */
#include "screens/accounts/AuthViewController.h"

#include "online/CloudUtils.h"

namespace screens {

ENGINE_TYPE(AuthViewController) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_signInView, _registerView, _cloudDataView);
  ENGINE_METHODS(SwitchToSignInScreen, SwitchToSignUpScreen);
}

void AuthViewController::CheckLogged() {
  if (online::CloudUtils::IsUserAlreadyLogged()) {
    SwitchToCloudDataView();
  } else {
    SwitchToSignUpScreen();
  }
}

void AuthViewController::SwitchToSignInScreen() {
  _registerView->SetActive(false);
  _cloudDataView->SetActive(false);
  _signInView->SetActive(true);
}

void AuthViewController::SwitchToSignUpScreen() {
  _signInView->SetActive(false);
  _cloudDataView->SetActive(false);
  _registerView->SetActive(true);
}

void AuthViewController::SwitchToCloudDataView() {
  _cloudDataView->SetActive(true);
  _signInView->SetActive(false);
  _registerView->SetActive(false);
  // Raised after the switch, so listeners such as CloudDataView::UpdateInfo find the view already
  // active.
  CloudDataShown.Invoke();
}

}  // namespace screens
