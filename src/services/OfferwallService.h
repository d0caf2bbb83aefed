#pragma once

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "services/Answers.h"

namespace services {

// Offers of sponsors that pay with hard currency; `State<OfferwallService>()`. This stand-in has
// one offer, a visit to the sponsor, once a day.
class OfferwallService {
 public:
  static constexpr int kCredit = 5;

  Answers answers = Answers::Normally;
  engine::Event<> onLoaded;
  engine::Event<int> onCredit;

  void Open();
  bool HasOffer() const;
  void TakeOffer();

 private:
  engine::Ref<engine::SceneObject> _wall;
};

// The wall's buttons.
class OfferwallCard final : public engine::Component {
 public:
  void Take();
  void Close();

  void OnStart() override;

 private:
  ENGINE_DESCRIBED(OfferwallCard);
  engine::Ref<engine::SceneObject> _offer, _nothing;
};

}  // namespace services
