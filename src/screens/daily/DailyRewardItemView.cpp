/*
 * Draws one day of the reward week: its number, its reward, whether it is claimed and whether it
 * is today. SetAsToday and SetClaimed both switch the particles, so the order of the calls
 * matters: SetAsToday goes first.
 */
#include "screens/daily/DailyRewardItemView.h"

#include "engine/ui/Label.h"
#include "engine/ui/RectTransform.h"
#include "framework/texts/Localization.h"
#include "screens/rewards/RewardableView.h"

namespace screens {

ENGINE_TYPE(DailyRewardItemView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_container, _rewardableView, _todayTitle, _todayParticles, _txtDay, _checkMark,
                _rewardContainer, _defaultWidth, _selectedWidth);
}

void DailyRewardItemView::SetRewardInfo(int day, bool claimed, const inn::RewardData& reward) {
  _txtDay->SetText(framework::Localization::Get("InfoTxtDay") + " " + engine::ToText(day));
  _rewardableView->LoadRewardData(&reward);
  SetClaimed(claimed);
}

void DailyRewardItemView::SetClaimed(bool claimed) {
  _checkMark->SetActive(claimed);
  _rewardContainer->SetActive(!claimed);
  // Only ever switches them off. Calling SetAsToday(true) afterwards would light them again on a
  // claimed day.
  if (claimed) _todayParticles->SetActive(false);
}

void DailyRewardItemView::SetAsToday(bool isToday) {
  _txtDay->Owner()->SetActive(!isToday);
  _todayParticles->SetActive(isToday);
  _todayTitle->SetActive(isToday);
  // Today's item takes the selected width; the height stays as it is.
  _container->SetSize({isToday ? _selectedWidth : _defaultWidth, _container->Height()});
}

}  // namespace screens
