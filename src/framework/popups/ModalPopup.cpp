/*
 * Runs a popup whose accept button is ignored during its opening and closing animations, and which
 * plays a named sound when its object is enabled and when it is told to close. Sounds go through
 * the audio manager, if there is one.
 */
#include "framework/popups/ModalPopup.h"

#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "framework/tools/ISfxPlayer.h"
#include "framework/tools/Tovra.h"

namespace framework {

ENGINE_TYPE(ModalPopup) {
  type.Base<NavigationItem>();
  ENGINE_FIELDS(_acceptButton, _title, _message, openSFX, closeSFX);
  ENGINE_METHODS(OnAcceptButton);
}

namespace {

void PlaySound(const std::string& name) {
  // An empty name is the way to have no sound.
  if (name.empty()) return;
  if (auto* audio = Tovra::AudioManager<ISfxPlayer>()) audio->PlaySFXByName(name);
}

}  // namespace

engine::Label* ModalPopup::title() const {
  if (!_title) engine::Log::Warning("Title text not set, but its trying to access it!");
  return _title;
}

engine::Label* ModalPopup::message() const {
  if (!_message) engine::Log::Warning("Message text not set, but its trying to access it!");
  return _message;
}

void ModalPopup::OnStart() {
  if (_acceptButton) _acceptButton->onClick.Add(this, &ModalPopup::OnAcceptButton);
}

void ModalPopup::OnAcceptButton() {
  if (!Animating()) _onAcceptButton();
}

void ModalPopup::OnEnable() {
  NavigationItem::OnEnable();
  // Tied to the object's enabling, so reopening an object that stayed active plays nothing.
  PlaySound(openSFX);
}

void ModalPopup::Close() {
  NavigationItem::Close();
  PlaySound(closeSFX);
}

}  // namespace framework
