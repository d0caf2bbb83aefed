/*
 * Puts one reward on screen: its amount, run through the shared number formatting, and the icon
 * that belongs to it.
 */
#include "screens/levelup/LevelUpRewardView.h"

#include "toolkit/core/Extensions.h"

namespace screens {

ENGINE_TYPE(LevelUpRewardView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_txtAmount, _icon);
}

void LevelUpRewardView::Initialize(double amount, engine::Sprite* icon) {
  _txtAmount->SetText(toolkit::Extensions::DisplayNumber(amount));
  _icon->sprite = icon;
}

}  // namespace screens
