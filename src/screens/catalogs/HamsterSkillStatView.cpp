#include "screens/catalogs/HamsterSkillStatView.h"

#include "engine/core/SceneObject.h"
#include "engine/ui/Label.h"
#include "framework/LocalizedText.h"

namespace screens {

ENGINE_TYPE(HamsterSkillStatView) {
  type.Base<engine::Component>();
  type.Field("_txtName", &HamsterSkillStatView::_txtName);
  type.Field("_txtValue", &HamsterSkillStatView::_txtValue);
  type.Field("_txtUpgradeValue", &HamsterSkillStatView::_txtUpgradeValue);
  type.Field("_updateName", &HamsterSkillStatView::_updateName);
}

void HamsterSkillStatView::SetStat(const std::string& nameKey, const std::string& value,
                                   const std::string& upgrade) {
  if (_updateName && _txtName) _txtName->SetKey(nameKey);
  if (_txtValue) _txtValue->SetText(value);
  SetUpgradeValues(upgrade);
}

void HamsterSkillStatView::SetUpgradeValues(const std::string& upgrade) {
  if (!_txtUpgradeValue) return;
  _txtUpgradeValue->Owner()->SetActive(!upgrade.empty());
  _txtUpgradeValue->SetText(">" + upgrade);
}

}  // namespace screens
