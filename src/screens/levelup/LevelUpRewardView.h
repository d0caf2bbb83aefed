/*
 * Pairs a label with a picture to show one reward, which stays unfilled until Initialize sets
 * both.
 */
#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Picture.h"

namespace screens {

class LevelUpRewardView final : public engine::Component {
 public:
  void Initialize(double amount, engine::Sprite* icon);

 private:
  ENGINE_DESCRIBED(LevelUpRewardView);
  engine::Ref<engine::Label> _txtAmount;
  engine::Ref<engine::Picture> _icon;
};

}  // namespace screens
