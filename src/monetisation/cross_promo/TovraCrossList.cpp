/*
 * Hands the list of games to a column of entries, the first game to the first entry and so on. An
 * entry turns itself on and passes its game to its icon, name and install button, each of which
 * keeps a copy and redraws itself in Refresh. Pictures go through WebPicture, which holds an
 * address until its object is enabled, so a game may be set before that.
 */
#include "monetisation/cross_promo/TovraCrossList.h"

#include <algorithm>

#include "engine/app/Platform.h"
#include "engine/platform/Log.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"
#include "services/MakersServices.h"

namespace monetisation {

ENGINE_TYPE(TovraCrossGameIcon) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_image);
}
ENGINE_TYPE(TovraCrossGameBanner) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_image);
}
ENGINE_TYPE(TovraCrossGameName) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_text);
}
ENGINE_TYPE(TovraCrossInstallButton) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(_button);
}
ENGINE_TYPE(TovraCrossSceneNode) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(storeIcon, gameName, installButton);
}
ENGINE_TYPE(TovraCrossList) {
  type.Base<engine::Component>();
  ENGINE_FIELDS(items);
}

void TovraCrossGameIcon::Refresh() {
  if (_game) SetPicture(_game->storeIcon, true);
}

void TovraCrossGameBanner::Refresh() {
  if (!_game) return;
  engine::Log::Info("Refresh");
  engine::Log::Info(_game->socialImage);
  SetPicture(_game->socialImage, true);
}

void TovraCrossGameName::Refresh() {
  // Looked up here and not only at creation, because Setgame may call this before OnCreate does.
  if (!_text) _text = Get<engine::Label>();
  if (_game) _text->SetText(_game->name);
}

void TovraCrossInstallButton::Refresh() {
  if (!_button) _button = Get<engine::Button>();
  if (!_game) return;
  // Refresh can run more than once, and without this a click would open the store once for each
  // run. It also drops listeners that others added.
  _button->onClick.RemoveAll();
  _button->onClick.Add(this, &TovraCrossInstallButton::InstallGame);
}

// Needs a game. Refresh adds the listener only when there is one, so a click finds it set; other
// callers must see to that themselves.
void TovraCrossInstallButton::InstallGame() {
  if (services::IsStoreOrWebAddress(_game->androidLink)) {
    engine::Platform::Current().device.urls->Open(_game->androidLink);
  }
}

void TovraCrossSceneNode::Refresh() {
  if (!_game) return;
  Owner()->SetActive(true);
  if (storeIcon) storeIcon->Setgame(*_game);
  if (gameName) gameName->Setgame(*_game);
  if (installButton) installButton->Setgame(*_game);
}

void TovraCrossList::OnCreate() {
  // Brings lists that come later; OnEnable takes the one already there.
  CrossPromotionState::SuccessGamesEvent().Add(this, &TovraCrossList::HandleGames);
}

void TovraCrossList::HandleGames(const CrossPromotionState::Games& games) {
  if (!games) return;
  // Stops at the shorter of the two: with five entries and three games, entries 0 to 2 are set.
  for (size_t i = 0; i < std::min(items.size(), games->size()); ++i) items[i]->Setgame((*games)[i]);
}

}  // namespace monetisation
