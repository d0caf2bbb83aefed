#pragma once

#include <vector>

#include "engine/core/Component.h"
#include "engine/ui/Picture.h"

namespace toolkit {

// Shows its title picture a second after the start, or none.
class LocalizedTittle : public engine::Component {
 public:
  void DrawTittle();
  void OnStart() override { StartRoutine(Wait()); }

 private:
  ENGINE_DESCRIBED(LocalizedTittle);
  engine::Routine Wait();

  engine::Ref<engine::Picture> picture;
  std::vector<engine::Ref<engine::Sprite>> Tittles;
};

}  // namespace toolkit
