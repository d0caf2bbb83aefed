#pragma once

#include "engine/core/SceneObject.h"

namespace monetisation {

class TovraCrossInterstatial;

// Fetches the list of the makers' games once a launch, unless a fresh one is kept.
class TovraCrossActions final : public engine::Component {
 public:
  // The one in the scenes, or none.
  static TovraCrossActions* instance();
  // This game's name in the list; "" without the component that knows it.
  std::string GameName() const;

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(TovraCrossActions);
  engine::Routine OnCacheWasFound();
  void GetGames();

  engine::Ref<TovraCrossInterstatial> _hInsertitial;
  bool downloadOnEnable = false;
};

}  // namespace monetisation
