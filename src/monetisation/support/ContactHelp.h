#pragma once

#include <string>
#include <string_view>

#include "engine/core/SceneObject.h"

namespace engine {
class Label;
}

namespace monetisation {

enum class EInquiryHelp { None, Bug, Purchase, Suggestion, Other };

// The support screen: opens a mail to the makers that tells of the device, so that the player only
// has to describe what is wrong. Minors are asked first, and write to an address of their own.
class ContactHelp final : public engine::Component {
 public:
  void SetInquiry(EInquiryHelp inquiry) { inquiryType = inquiry; }
  void SendEmail();
  void ShowOutAppPopup();
  void SendMailTo();
  // For a part of the mail link.
  static std::string MyEscapeURL(std::string_view url);
  // The device's id with its letters mixed.
  static std::string MixedId(std::string identifier);

  void OnStart() override;
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(ContactHelp);
  std::string Subject() const;
  static std::string Body();

  engine::Ref<engine::Label> userIDText, gameVersionText, mailTitle;
  engine::Ref<engine::SceneObject> popup;  // made when first needed unless authored
  std::string outAppPopupRoute, outAppMessage, outAppTitle;
  std::string userID;
  std::string versionToShow;
  EInquiryHelp inquiryType = EInquiryHelp::None;
};

}  // namespace monetisation
