#include "screens/levelup/LevelUpRewardView.h"

#include "toolkit/Extensions.h"

namespace screens {

ENGINE_TYPE(LevelUpRewardView) {
  type.Base<engine::Component>();
  type.Field("_txtAmount", &LevelUpRewardView::_txtAmount);
  type.Field("_icon", &LevelUpRewardView::_icon);
}

void LevelUpRewardView::Initialize(double amount, engine::Sprite* icon) {
  _txtAmount->SetText(toolkit::Extensions::DisplayNumber(amount));
  _icon->sprite = icon;
}

}  // namespace screens
