#pragma once

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"

namespace services {

// Shows the maker's other games. `State<CrossPromotion>()`.
class CrossPromotion {
 public:
  bool available = true;
  engine::Event<> onClose;

  // Puts the promotion under the parent, where it deactivates itself when closed. False when there
  // is nothing to show.
  bool ShowFullscreen(engine::SceneObject* parent);
};

// The buttons of a promotion.
class CrossPromotionCard final : public engine::Component {
 public:
  void Look();
  void Close();

 private:
  ENGINE_DESCRIBED(CrossPromotionCard);
  std::string _url;
};

}  // namespace services
