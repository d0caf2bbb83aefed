/*
 * Fills one roadmap entry from its zone and guides the player to it. OnEnable draws the furniture
 * count, the property displayers and the container for a completed or incomplete zone. RoadmapView
 * calls RegisterCompletion on its entries and Highlight on the one it advises. _isHighlighted
 * records that this entry took the shared highlight and hand, and so has to release them on a
 * click or when destroyed.
 */
#include "screens/roadmap/RoadmapZoneView.h"

#include "engine/ui/Label.h"
#include "engine/ui/ScrollRect.h"
#include "inn/HotelController.h"
#include "screens/PopUps.h"
#include "screens/tutorial/TappyHandController.h"
#include "toolkit/screens/HighlightSystem.h"

namespace screens {

using toolkit::HighlightSystem;

ENGINE_TYPE(RoadmapZoneView) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(ZoneCompleted, _zoneTarget, _completedContainer, _incompleteContainer,
                _highlightCorners, _txtFurnitureCount, _properties, _minigameProperties);
  type.Field("goButton", &RoadmapZoneView::GoButton);
  type.Field("buyButton", &RoadmapZoneView::BuyButton);
  type.Field("reputationIndicator", &RoadmapZoneView::ReputationIndicator);
  ENGINE_METHODS(OnGoClicked);
}

void RoadmapZoneView::OnEnable() {
  _highlightCorners->SetActive(_isHighlighted);
  SetFurnitureCount();
  Initialize(_zoneTarget);
}

void RoadmapZoneView::OnDestroy() {
  // Other entries share the same highlight and hand, so one that did not take them must leave them
  // alone.
  if (_isHighlighted) RemoveHighlight();
}

void RoadmapZoneView::SetFurnitureCount() {
  // A zone that is not unlocked counts as owning nothing: with 12 skins it reads "0/12", and
  // "5/12" once it is unlocked with five of them.
  int owned = _zoneTarget->UnlockData().IsUnlocked() ? _zoneTarget->GetUnlockedSkinsCount() : 0;
  std::string text = engine::Format("{}/{}", owned, _zoneTarget->GetAllSkinsCount());
  for (engine::Label* label : _txtFurnitureCount) label->SetText(text);
}

void RoadmapZoneView::Initialize(inn::ZoneData* zone) {
  _zoneTarget = zone;
  for (ItemPropertyDisplayer* displayer : _properties) displayer->DisplayProperty(zone);
  // Only the first minigame is shown. A zone without one leaves these displayers untouched.
  if (!_minigameProperties.empty() && !zone->MiniGames().empty()) {
    auto* miniGame = dynamic_cast<inn::ICatalogable*>(zone->MiniGames().front().Get());
    for (ItemPropertyDisplayer* displayer : _minigameProperties) {
      displayer->DisplayProperty(miniGame);
    }
  }
  _completedContainer->SetActive(IsCompleted());
  _incompleteContainer->SetActive(!IsCompleted());
}

void RoadmapZoneView::RegisterCompletion() {
  // The mark is kept on the zone, not on this entry, and is set before the event, so a handler
  // already finds the zone registered and later calls return here.
  if (!IsCompleted() || IsCompletionRegistered()) return;
  _zoneTarget->SetCompletionRegistered(true);
  ZoneCompleted.Invoke();
}

void RoadmapZoneView::Highlight() {
  _isHighlighted = true;
  _highlightCorners->SetActive(true);
  if (auto* list = GetInParents<engine::ScrollRect>()) list->Reveal(Owner()->Rect());
  HighlightSystem::Instance()->AddToHighlight(Owner(), HighlightSystem::HighlightType::Dark);
  // A locked zone still lacks reputation, so the hand points to that indicator; otherwise it
  // points to the buy button.
  bool isLocked = _zoneTarget->UnlockData().Status() == inn::UnlockData::AvailableStatus::Locked;
  TappyHandController::Instance()->ShowTappyHand({
      .Target = isLocked ? ReputationIndicator : BuyButton,
      .Offset = {0.8f, -0.3f},
      .Angle = 45,
  });
}

void RoadmapZoneView::RemoveHighlight() {
  _isHighlighted = false;
  _highlightCorners->SetActive(false);
  // OnDestroy can come while the shared systems are going down too, so each is used only if it is
  // still available.
  if (HighlightSystem::IsInstanceAvailable()) HighlightSystem::Instance()->RemoveHighlight();
  if (TappyHandController::IsInstanceAvailable()) TappyHandController::Instance()->HideTappyHand();
}

void RoadmapZoneView::OnGoClicked() {
  inn::HotelController::Instance()->SelectZone(_zoneTarget);
  PopUps::Close(Owner());
  if (_isHighlighted) RemoveHighlight();
}

}  // namespace screens
