/*
 * Turns a product into quest displays: one view keeps progress, reward and claim button current,
 * the other writes the description when it is given a quest. QuestItemView stores its quest and
 * subscribes Refresh to the quest's updates, so later changes redraw the card without another
 * DisplayProperty call. A claim goes from the button to the quest, along with the position of the
 * reward.
 */
#include "screens/quests/QuestItemView.h"

#include "engine/ui/Button.h"
#include "engine/ui/CanvasGroup.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"
#include "framework/texts/Localization.h"
#include "toolkit/core/Extensions.h"

namespace screens {

using inn::QuestDescriptionData;
using toolkit::Extensions::DisplayNumber;

ENGINE_TYPE(QuestItemView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_checkIndicator, _buttonClaim, _progressBar, _txtProgress, _rewardContainer,
                _rewardCanvas);
  ENGINE_METHODS(OnClaimClicked);
}

ENGINE_TYPE(QuestDescriptionView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(_txtDescription);
}

void QuestItemView::DisplayProperty(inn::ICatalogable* product) {
  // A card can be given another quest, as when QuestsView reorders its list; ending the earlier
  // subscription keeps the former quest from redrawing it.
  EndListening();
  auto* quest = dynamic_cast<QuestDescriptionData*>(product);
  if (!quest) return;
  _quest = quest;
  quest->QuestUpdated.Add(WhileEnabled(this), &QuestItemView::Refresh);
  Refresh(quest);
}

void QuestItemView::Refresh(QuestDescriptionData*) {
  bool isClaimed = _quest->IsClaimed();
  double target = _quest->Target();
  // A claimed quest counts as full whatever progress it holds. With a target of 10, an unclaimed 4
  // is running, an unclaimed 10 is complete, and a claimed quest reads as 10 of 10.
  double progress = isClaimed ? target : _quest->Progress();
  bool isRunning = !isClaimed && progress < target;
  bool isComplete = !isClaimed && !isRunning;

  _rewardCanvas->alpha = isRunning ? 0.6f : 1;
  _checkIndicator->SetActive(isClaimed);
  _rewardContainer->SetActive(!isClaimed);
  _buttonClaim->Owner()->SetActive(isComplete);
  _progressBar->Owner()->SetActive(!isComplete);
  // The bar has just been hidden in favour of the claim button, so its value and text need no
  // update.
  if (isComplete) return;
  _progressBar->SetValue(isClaimed ? 1 : static_cast<float>(_quest->ProgressNormilized()));
  _txtProgress->SetText(DisplayNumber(progress) + "/" + DisplayNumber(target));
}

void QuestItemView::OnClaimClicked() {
  // The button shows the state of the last Refresh, so the quest itself is asked again before the
  // claim.
  if (!_quest || !_quest->CanBeClaimed()) return;
  engine::Vec3 place = _rewardContainer->Position();
  _quest->ClaimQuest(place.x, place.y);
}

void QuestDescriptionView::DisplayProperty(inn::ICatalogable* product) {
  auto* quest = dynamic_cast<QuestDescriptionData*>(product);
  if (!quest) return;
  _txtDescription->SetText(framework::Localization::GetFormat(quest->QuestDescription(),
                                                              DisplayNumber(quest->Target())));
}

}  // namespace screens
