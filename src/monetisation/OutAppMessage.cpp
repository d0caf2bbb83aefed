/*
 * Shows a message with an accept button and close buttons on a canvas of its own. Show creates the
 * pop-up from an asset, fills it in and activates it; SetMessageSimple and SetMessage differ in
 * the accept handler that they pass to Set. While enabled it holds the back button and treats a
 * press as cancelling. Accepting and cancelling both go through Leave, which destroys the object.
 */
#include "monetisation/OutAppMessage.h"

#include "engine/app/Input.h"
#include "engine/app/Platform.h"
#include "engine/core/AssetStore.h"
#include "engine/ui/Button.h"
#include "engine/ui/Canvas.h"
#include "engine/ui/Label.h"
#include "engine/world/Camera.h"
#include "framework/popups/PopupNavigationController.h"

namespace monetisation {

using framework::PopupNavigationController;

ENGINE_TYPE(OutAppMessage) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(title, message, acceptButton, closeButtons, sortingLayerName);
}

namespace {
constexpr int kOrder = 11;
constexpr float kPlaneDistance = 1;
}  // namespace

bool OutAppMessage::Show(const std::string& route, const std::string& text, Callback accepted) {
  auto* source = engine::Assets::Load<engine::SceneObject>(route);
  auto* warning = source ? engine::Instantiate(source)->Get<OutAppMessage>() : nullptr;
  // False tells the caller that the asset wasn't found or carries no OutAppMessage.
  if (!warning) return false;
  warning->SetMessageSimple(text, std::move(accepted));
  warning->Owner()->SetActive(true);
  return true;
}

void OutAppMessage::OnCreate() {
  for (engine::Button* button : closeButtons) button->onClick.Add(this, &OutAppMessage::OnCancel);
}

void OutAppMessage::OnEnable() {
  if (auto* canvas = Get<engine::Canvas>()) {
    canvas->mode = engine::CanvasMode::Camera;
    canvas->worldCamera = engine::Camera::Main();
    canvas->sortingLayer.id =
        engine::SortingLayers::Id(sortingLayerName.empty() ? "OverUI" : sortingLayerName);
    canvas->order = kOrder;
    canvas->planeDistance = kPlaneDistance;
  }
  // Must stay paired with the release in OnDisable, or the back button would remain held after the
  // pop-up is gone.
  PopupNavigationController::HoldBackButton();
}

void OutAppMessage::OnDisable() {
  PopupNavigationController::ReleaseBackButton();
}

void OutAppMessage::OnFrame() {
  if (engine::Input::BackDown()) OnCancel();
}

void OutAppMessage::Set(const std::string& text, Callback accepted, const std::string& heading,
                        void (OutAppMessage::*accept)()) {
  // Without this, a second call to Set would add its handler to the first, and one tap would run
  // both.
  acceptButton->onClick.RemoveAll();
  acceptButton->onClick.Add(this, accept);
  callback = std::move(accepted);
  message->SetText(text);
  // An empty heading keeps the title that the asset came with.
  if (!heading.empty()) title->SetText(heading);
}

void OutAppMessage::SetMessageSimple(const std::string& text, Callback accepted,
                                     const std::string& heading) {
  Set(text, std::move(accepted), heading, &OutAppMessage::OnAcceptSimple);
}

void OutAppMessage::SetMessage(const std::string& text, const std::string& address,
                               Callback accepted, const std::string& heading) {
  url = address;
  Set(text, std::move(accepted), heading, &OutAppMessage::OnAccept);
}

void OutAppMessage::Leave() {
  Owner()->SetActive(false);
  engine::Destroy(Owner());
}

void OutAppMessage::OnAcceptSimple() {
  // Runs while the pop-up still exists, unlike in OnAccept, which leaves first.
  callback();
  Leave();
}

void OutAppMessage::OnAccept() {
  // Copied because Leave destroys the object that holds both members, and they are used after it.
  Callback accepted = callback;
  std::string address = url;
  Leave();
  engine::Platform::Current().device.urls->Open(address);
  accepted();
}

void OutAppMessage::OnCancel() { Leave(); }

}  // namespace monetisation
