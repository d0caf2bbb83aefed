/*
 * Shows, hides and queries a notice that has a portrait and a landscape variant, either of which
 * may be missing. Accepting it is remembered in the preferences.
 */
#include "monetisation/GDPRPopUp.h"

#include "engine/app/Input.h"
#include "engine/app/Platform.h"

namespace monetisation {

ENGINE_TYPE(GDPRPopUp) {
  type.Field("GDPRChildPortrait", &GDPRPopUp::_portrait);
  type.Field("GDPRChildLandscape", &GDPRPopUp::_landscape);
  ENGINE_METHODS(AcceptAndKill);
}

bool GDPRPopUp::IsGDPROn() const {
  return (_portrait && _portrait->IsActive()) || (_landscape && _landscape->IsActive());
}

void GDPRPopUp::SetGDPRStatus(bool shown) {
  bool isWide = engine::Screen::Width() > engine::Screen::Height();
  if (engine::SceneObject* variant = isWide ? _landscape : _portrait) variant->SetActive(shown);
}

void GDPRPopUp::AcceptAndKill() {
  engine::Platform::Current().preferences.SetInt("HasShownGDPR", 1);
  // Both are hidden, since the screen may have turned after one was shown.
  if (_portrait) _portrait->SetActive(false);
  if (_landscape) _landscape->SetActive(false);
}

}  // namespace monetisation
