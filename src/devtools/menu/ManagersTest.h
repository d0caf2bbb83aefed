#pragma once

#include "devtools/menu/CheatsUISection.h"
#include "framework/texts/LocalizedText.h"
#include "monetisation/codes/HttpPasswordRequest.h"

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
  // Tell how typed codes end, once this page was seen.
  void OnPasswordSuccess(const monetisation::CodeRequest& request,
                         const monetisation::RewardResponse& reward);
  void OnPasswordError(const monetisation::CodeRequest& request);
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

  // The keypad's 0 writes a number.
  void OnFrame() override;

 private:
  ENGINE_DESCRIBED(TestSaveManager);
  void ChangeVar();
};

// Tries the game clock's scheduler and the division of its day.
class TimeTest : public engine::Component {
 public:
  // Tells in five seconds that the time is up, also when the game ends meanwhile.
  void SetTimer();
  void GetPeriodNameByBlock(int block);
  void GetTotalDays();
  void GetArrangedInfo();
  void GetCurrentBlock();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(TimeTest);
  void OnTimeUp();

  engine::Ref<engine::Label> feedback;
};

// Takes the calls of a social network's tracker, and logs them.
class FacebookTracking : public engine::Component {
 public:
  void OnInit();
  void OnHide(bool isGameShown);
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
