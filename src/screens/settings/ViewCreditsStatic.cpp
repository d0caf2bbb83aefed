/*
 * Fills a label with the credits and opens the web pages of the two studios' other games on a
 * click.
 */
#include "screens/settings/ViewCreditsStatic.h"

#include "engine/app/Platform.h"
#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "framework/texts/Localization.h"

namespace screens {

ENGINE_TYPE(ViewCreditsStatic) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_spacesAtBeginning, _credits, _txtCreditsText, _scroll);
  ENGINE_METHODS(OnPellmoorClicked, OnQuillbyClicked);
}

void ViewCreditsStatic::LoadCredits() {
  // Variables are substituted in the assembled text, so they also work inside headers and names.
  // None of the line breaks go after the end.
  _txtCreditsText->SetText(framework::Localization::SubstituteVariables(
      _credits->GetCredits(_spacesAtBeginning, 0, 1, 1, 1)));
  // Each opening starts from the same place, wherever the list was left.
  if (_scroll) _scroll->SetVerticalPosition(1);
}

void ViewCreditsStatic::OnPellmoorClicked() {
  engine::Platform::Current().device.urls->Open(_credits->PellmoorGames());
}

void ViewCreditsStatic::OnQuillbyClicked() {
  engine::Platform::Current().device.urls->Open(_credits->QuillbyGames());
}

}  // namespace screens
