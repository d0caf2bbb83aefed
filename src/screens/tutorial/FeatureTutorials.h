#pragma once

#include "engine/core/Component.h"

// Two short explanations, each given once when its matter first comes up. Their plays call
// `OnTutorialFinished` at the end.
namespace screens {

// The fever, once the player has taken some orders in a run.
class FeverTutorial final : public engine::Component {
 public:
  static constexpr const char* TutorialTicketKey = "TutorialFeverShown";
  static constexpr const char* TakeOrdersKey = "FeverTakeOrders";

  void OnTutorialFinished();
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(FeverTutorial);
  engine::Routine Begin();
  void OnOrders(const std::string&, double count);

  bool _initialized = false;
  engine::Ref<engine::SceneObject> _flowchart;
  double _ordersTarget = 0;
  int _minHotelCapacity = 3;
  engine::Ref<engine::SceneObject> _thermometer;
};

// The ad tickets, when the player gets the first one.
class TicketsTutorial final : public engine::Component {
 public:
  static constexpr const char* TutorialId = "TutorialAdTickets";
  static constexpr const char* TutorialTicketKey = "TutorialTicketShown";

  void OnTutorialFinished();
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(TicketsTutorial);
  engine::Routine Begin();
  void OnTickets(double balance);

  bool _initialized = false;
  engine::Ref<engine::SceneObject> _flowchart;
};

}  // namespace screens
