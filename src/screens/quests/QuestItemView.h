#pragma once

#include "inn/quests/QuestDescriptionData.h"
#include "screens/catalogs/ItemPropertyDisplayer.h"

namespace engine {
class Button;
class CanvasGroup;
class Label;
class Slider;
}  // namespace engine

namespace screens {

// How far a quest is, and the button that claims it: bind that to `OnClaimClicked`.
class QuestItemView : public ItemPropertyDisplayer {
 public:
  void DisplayProperty(inn::ICatalogable* product) override;
  void OnClaimClicked();

 private:
  ENGINE_DESCRIBED(QuestItemView);
  void Refresh(inn::QuestDescriptionData*);

  engine::Ref<engine::SceneObject> _checkIndicator;
  engine::Ref<engine::Button> _buttonClaim;
  engine::Ref<engine::Slider> _progressBar;
  engine::Ref<engine::Label> _txtProgress;
  engine::Ref<engine::SceneObject> _rewardContainer;
  engine::Ref<engine::CanvasGroup> _rewardCanvas;
  engine::Ref<inn::QuestDescriptionData> _quest;
};

// What a quest asks for, in the player's language, with its target for {0}.
class QuestDescriptionView : public ItemPropertyDisplayer {
 public:
  void DisplayProperty(inn::ICatalogable* product) override;

 private:
  ENGINE_DESCRIBED(QuestDescriptionView);
  engine::Ref<engine::Label> _txtDescription;
};

}  // namespace screens
