#pragma once

#include "monetisation/cross_promo/CrossPromotionState.h"
#include "monetisation/cross_promo/WebPicture.h"

namespace engine {
class Button;
class Label;
}  // namespace engine

// The makers' games one below the other, and what an entry is made of.
namespace monetisation {

// Base of what shows a game.
class GameView {
 public:
  virtual ~GameView() = default;
  const std::optional<TovraGame>& game() const { return _game; }
  void Setgame(const TovraGame& game) {
    _game = game;
    Refresh();
  }
  virtual void Refresh() = 0;

 protected:
  std::optional<TovraGame> _game;
};

class TovraCrossGameIcon final : public WebPicture, public GameView {
 public:
  void Refresh() override;

 private:
  ENGINE_DESCRIBED(TovraCrossGameIcon);
};

// The wide picture.
class TovraCrossGameBanner final : public WebPicture, public GameView {
 public:
  void Refresh() override;

 private:
  ENGINE_DESCRIBED(TovraCrossGameBanner);
};

class TovraCrossGameName final : public engine::Component, public GameView {
 public:
  void Refresh() override;
  void OnCreate() override { Refresh(); }

 private:
  ENGINE_DESCRIBED(TovraCrossGameName);
  engine::Ref<engine::Label> _text;
};

class TovraCrossInstallButton final : public engine::Component, public GameView {
 public:
  void Refresh() override;
  void InstallGame();
  void OnCreate() override { Refresh(); }

 private:
  ENGINE_DESCRIBED(TovraCrossInstallButton);
  engine::Ref<engine::Button> _button;
};

// One entry, seen once it has a game; each of its parts may be missing.
class TovraCrossSceneNode final : public engine::Component, public GameView {
 public:
  void Refresh() override;

 private:
  ENGINE_DESCRIBED(TovraCrossSceneNode);
  engine::Ref<TovraCrossGameIcon> storeIcon;
  engine::Ref<TovraCrossGameName> gameName;
  engine::Ref<TovraCrossInstallButton> installButton;
};

// Entries beyond the list's end stay as they are.
class TovraCrossList final : public engine::Component {
 public:
  void HandleGames(const CrossPromotionState::Games& games);
  void OnCreate() override;
  void OnEnable() override { HandleGames(CrossPromotionState::games()); }

 private:
  ENGINE_DESCRIBED(TovraCrossList);
  std::vector<engine::Ref<TovraCrossSceneNode>> items;
};

}  // namespace monetisation
