#pragma once

#include "devtools/menu/CheatsUISection.h"
#include "framework/texts/LocalizedText.h"

namespace devtools {

// Calls the game's managers by hand: each button is one of these.
class ManagersTest : public CheatsUISection {
 public:
  void CallRateMePopup();
  void CallNotification();
  void TakeScreenshoot();
  void TakePortionShoot();
  void TakeSecondCameraShoot();
  // A picture of the screen, by the actions of `SocialShareActions`, which then share it again.
  void SharePicture();

  void PlayBGM(std::string clip);
  void StopAll();
  void PlayAdaptiveSoundOne() { PlayAdaptive("Adaptive01", adaptiveAudio02, adaptiveAudio01); }
  void PlayAdaptiveTwo() { PlayAdaptive("Adaptive02", adaptiveAudio01, adaptiveAudio02); }

  void ShowVideoAd(std::string placement);
  void ShowInterstitial();
  void ShowOfferwall();

  // One leads to the next.
  void OpenSimpleAlert();
  void OpenConfirmAlert();
  void OpenAlertByName(std::string popUp);
  void OpenGeneralPopup(std::string popUp);
  void GetCountry();

  void LogLoginEvent();
  // Puts the buttons of the scene "AdsTest" over the game.
  void OpenAdsTest();
  // What the cheats' server has to know of them, as JSON, into the clipboard and the log.
  void GetMethodsInfo();
  // Calls a cheat with parameters twice, the way the cheats' server does.
  void InvokeMethod();

  void TestPointers(bool shown);
  void TestSpawnParticles();

  void OnStart() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(ManagersTest);
  void OnVideoAvaible(bool available);
  void PlayAdaptive(const char* clip, uint64_t& replaced, uint64_t& playing);
  void Ask(const std::string& title, const std::string& message);
  void OnConfirmationAccept();
  void OnConfirmationCancel();
  void OnModalConfirm();

  engine::Ref<engine::Button> videoAdButton;
  engine::Ref<engine::Label> videoAdTitle;
  engine::Ref<engine::Sprite> targetSprite;
  uint64_t adaptiveAudio01 = 0, adaptiveAudio02 = 0;
};

// Writes to the save, and tells of every change of a name.
class TestSaveManager : public engine::Component {
 public:
  void Write();

 private:
  ENGINE_DESCRIBED(TestSaveManager);
  void ChangeVar();
};

// Shows a text in any language and look.
class LocalizationTest : public engine::Component {
 public:
  void ChangeMaterialIndex(int index);
  void ChangeLanguage(std::string code);

 private:
  ENGINE_DESCRIBED(LocalizationTest);
  engine::Ref<framework::LocalizeTovraGlyphtextUGUI> Text;
};

}  // namespace devtools
