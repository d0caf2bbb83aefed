/*
 * Writes the level to a label at each progression update, counted from one: a CurrentLevel of 0
 * reads as 1.
 */
#include "screens/hud/CurrentLevelView.h"

#include "engine/platform/TextForm.h"

namespace screens {

ENGINE_TYPE(CurrentLevelView) {
  type.Base<ProgressionView>();
  ENGINE_FIELDS(_txtLevel);
}

void CurrentLevelView::OnProgressionUpdated(inn::ProgressionData& progression) {
  if (_txtLevel) _txtLevel->SetText(engine::ToText(progression.CurrentLevel() + 1));
}

}  // namespace screens
