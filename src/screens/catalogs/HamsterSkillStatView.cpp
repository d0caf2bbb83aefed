/*
 * Fills the texts of one stat line, passing over those that aren't set.
 */
#include "screens/catalogs/HamsterSkillStatView.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "framework/texts/LocalizedText.h"

namespace screens {

ENGINE_TYPE(HamsterSkillStatView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtName, _txtValue, _txtUpgradeValue, _updateName);
}

void HamsterSkillStatView::SetStat(const std::string& nameKey, const std::string& value,
                                   const std::string& upgrade) {
  // With `_updateName` off, the name already on the label stays and `nameKey` is ignored.
  if (_updateName && _txtName) _txtName->SetKey(nameKey);
  if (_txtValue) _txtValue->SetText(value);
  SetUpgradeValues(upgrade);
}

void HamsterSkillStatView::SetUpgradeValues(const std::string& upgrade) {
  if (!_txtUpgradeValue) return;
  // An empty upgrade hides the label, so the bare ">" written next isn't seen; "12" shows as
  // ">12".
  _txtUpgradeValue->Owner()->SetActive(!upgrade.empty());
  _txtUpgradeValue->SetText(">" + upgrade);
}

}  // namespace screens
