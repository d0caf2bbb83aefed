#pragma once

#include "framework/popups/NavigationItem.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

namespace monetisation {

// Warns the player before the game hands over to another app. It has a canvas of its own, is made
// for one warning and goes with the answer; meanwhile the back key belongs to it.
class OutAppMessage : public engine::Component {
 public:
  using Callback = framework::NavigationItem::OpenCloseEvent;

  // Opens the template of that path. False when there is none.
  static bool Show(const std::string& route, const std::string& message, Callback accepted);

  // An empty title leaves the template's.
  void SetMessageSimple(const std::string& text, Callback accepted, const std::string& title = "");
  // Accepting opens the address first.
  void SetMessage(const std::string& text, const std::string& address, Callback accepted,
                  const std::string& title = "");
  void OnAcceptSimple();
  void OnAccept();
  void OnCancel();

  void OnCreate() override;
  void OnEnable() override;
  void OnFrame() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(OutAppMessage);
  void Set(const std::string& text, Callback accepted, const std::string& heading,
           void (OutAppMessage::*accept)());
  void Leave();

  engine::Ref<engine::Label> title, message;
  engine::Ref<engine::Button> acceptButton;
  std::vector<engine::Ref<engine::Button>> closeButtons;
  std::string sortingLayerName = "OverUI";
  std::string url;
  Callback callback;
};

}  // namespace monetisation
