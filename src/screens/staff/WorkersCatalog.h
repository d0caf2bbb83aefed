#pragma once

#include <vector>

#include "engine/motion/Curve.h"
#include "engine/ui/RectTransform.h"
#include "inn/catalog/ProductsCatalogData.h"
#include "inn/messages/ViewMessages.h"
#include "screens/catalogs/CatalogSelection.h"

namespace engine {
class Label;
}

// The screen of managers and staff.
namespace screens {

class ProductsCatalogView;

// Opens it, at a manager if one was asked for.
class WorkersCatalogListener final : public engine::Component {
 public:
  void OnStart() override;

 private:
  ENGINE_DESCRIBED(WorkersCatalogListener);
  void OnOpenRequested(toolkit::IEventPublisher*, const inn::OpenWorkersCatalogRequested& request);

  engine::Ref<engine::SceneObject> _screen;
  engine::Ref<ProductsCatalogView> _managersCatalog;
};

// For the button of the home screen.
class OpenWorkersCatalogMessenger final : public engine::Component,
                                          public toolkit::IEventPublisher {
 public:
  void OpenWorkersCatalogClicked();
};

// The staff's tab has a button that recruits; it slides in with the tab. Bind the tabs'
// `TabChanged` to `OnTabChanged`.
class StaffCatalogView final : public CatalogSelection {
 public:
  void OnTabChanged(int tab);

  void OnCreate() override { PutAway(); }
  void OnDisable() override { PutAway(); }

 private:
  ENGINE_DESCRIBED(StaffCatalogView);
  void PutAway();
  void SlideIn();
  void SlideOut();
  void PopUpButton();

  float _containerInPosition = 0, _containerOutPosition = 0;
  engine::Curve _outCurve, _inCurve;
  engine::Ref<engine::RectTransform> _recruitButtonContainer;
  engine::Ref<engine::SceneObject> _recruitButton;
};

// What the next one costs.
class StaffCostDisplayer final : public engine::Component {
 public:
  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(StaffCostDisplayer);
  void OnRecruited(const std::string&, double);
  engine::Ref<engine::Label> _txtCost;
};

// The chance of each rank, in the order of the catalog. A rank is the tip at the first level.
class StaffProbabilityView final : public engine::Component {
 public:
  static std::string GetPercentageString(int members, int remaining);

  void OnEnable() override;

 private:
  ENGINE_DESCRIBED(StaffProbabilityView);
  void OnRecruited(const std::string&, double);

  std::vector<engine::Ref<engine::Label>> _txtRankings;
  engine::Ref<inn::ProductsCatalogData> _staffCatalog;
};

}  // namespace screens
