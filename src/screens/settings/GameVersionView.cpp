/*
 * Puts the text of the `GameVersion` asset into a label on each enable, or an empty text without
 * one.
 */
#include "screens/settings/GameVersionView.h"

#include "engine/core/AssetStore.h"
#include "engine/ui/Label.h"

namespace screens {

ENGINE_TYPE(GameVersionView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtVersion);
}

void GameVersionView::OnEnable() {
  _txtVersion->SetText(engine::Assets::LoadText("GameVersion").value_or(""));
}

}  // namespace screens
