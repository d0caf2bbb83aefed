/*
 * Turns a product's unlock state into what the shop card shows: buyable or not, and the reputation
 * or level it takes. Setting a product and enabling the component both go through Follow, which
 * renews the subscription and refreshes at once; later status changes reach Refresh directly.
 * Refresh works out one flag and drives the containers, the icon and the events from it.
 */
#include "screens/catalogs/ReputationAvailableView.h"

#include "engine/core/SceneObject.h"
#include "engine/platform/TextForm.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "inn/economy/EconomyManager.h"
#include "screens/badges/BadgeRules.h"
#include "toolkit/core/Extensions.h"

namespace screens {

ENGINE_TYPE(ReputationAvailableView) {
  type.Base<ItemPropertyDisplayer>();
  ENGINE_FIELDS(JustDiscovered, AlreadyDiscovered, _availableContainer, _availableContainers,
                _unavailableContainer, _txtRequiredReputation, _showLevel, _icon);
}

using Status = inn::UnlockData::AvailableStatus;

void ReputationAvailableView::SetUnlockable(inn::IUnlockable* unlockable) {
  _currentUnlockable = unlockable;
  Follow();
}

void ReputationAvailableView::Follow() {
  // Ended before the null check, so a product that cannot be unlocked leaves no handler behind,
  // and enabling again does not add a second one.
  EndListening();
  if (!_currentUnlockable) return;
  inn::UnlockData& unlock = _currentUnlockable->UnlockData();
  unlock.AvailableStatusChanged.Add(WhileEnabled(this), &ReputationAvailableView::Refresh);
  Refresh(unlock);
}

void ReputationAvailableView::Refresh(inn::UnlockData& unlock) {
  auto* bundleable = dynamic_cast<inn::IBundleable*>(_currentUnlockable.Get());
  // An unlocked product passes outright. Otherwise the status must not be Locked, and a bundleable
  // one must also be on offer: Available but off offer gives false, so the unavailable container
  // shows.
  bool isAvailable = unlock.IsUnlocked() || (unlock.Status() != Status::Locked &&
                                             (!bundleable || BadgeRules::IsOnOffer(*bundleable)));
  if (_txtRequiredReputation) {
    double needed = unlock.ReputationNeeded();
    inn::ProgressionData& levels = inn::EconomyManager::Instance()->Progression();
    // Levels count from zero, so a result of 4 is shown as 5.
    _txtRequiredReputation->SetText(
        _showLevel ? engine::ToText(levels.GetLevelByProgress(static_cast<float>(needed)) + 1)
                   : toolkit::Extensions::DisplayNumber(needed));
  }
  if (_availableContainer) _availableContainer->SetActive(isAvailable);
  for (engine::SceneObject* container : _availableContainers) {
    if (container) container->SetActive(isAvailable);
  }
  if (_unavailableContainer) _unavailableContainer->SetActive(!isAvailable);
  if (_icon) _icon->color.a = isAvailable ? 1 : 0.5f;
  if (!isAvailable) return;
  // Raised on each refresh that finds the status, enabling included, and not only when it changes.
  if (unlock.Status() == Status::Available) AlreadyDiscovered.Invoke();
  if (unlock.Status() == Status::JustDiscovered) JustDiscovered.Invoke();
}

}  // namespace screens
