#pragma once

#include <string>
#include <vector>

#include "engine/core/SceneObject.h"
#include "services/AdNetwork.h"

namespace engine {
class CanvasGroup;
class Label;
class Picture;
class Sprite;
}  // namespace engine

namespace services {

// An invented sponsor, with the keys of its texts.
struct Sponsor {
  std::string title, message;
  engine::Ref<engine::Sprite> picture;
};

// One advertisement on the screen.
class SponsorCard final : public engine::Component {
 public:
  void Show(bool pays, AdPlacement placement, float delay, float seconds);
  void Close();
  void Look();

  void OnEnable() override;
  void OnDisable() override;
  void OnDestroy() override;

 private:
  ENGINE_DESCRIBED(SponsorCard);
  engine::Routine Play(float delay, float seconds);

  std::vector<Sponsor> _sponsors;
  engine::Ref<engine::CanvasGroup> _group;
  engine::Ref<engine::Label> _title, _message, _countdown;
  engine::Ref<engine::Picture> _picture, _ring;
  engine::Ref<engine::SceneObject> _timer;  // with the ring and the countdown

  bool _pays = false;
  bool _isOpen = false;
  AdPlacement _placement;
};

}  // namespace services
