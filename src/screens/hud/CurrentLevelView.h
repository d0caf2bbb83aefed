/*
 * A progression view with a single label, which its OnProgressionUpdated override fills with the
 * level.
 */
#pragma once

#include "engine/ui/Label.h"
#include "screens/hud/ProgressionView.h"

namespace screens {

class CurrentLevelView final : public ProgressionView {
 private:
  ENGINE_DESCRIBED(CurrentLevelView);
  void OnProgressionUpdated(inn::ProgressionData& progression) override;

  engine::Ref<engine::Label> _txtLevel;
};

}  // namespace screens
