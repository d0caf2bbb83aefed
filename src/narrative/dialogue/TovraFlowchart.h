#pragma once

#include <string>
#include <vector>

#include "flowkit/Flowchart.h"

namespace narrative {

// On what runs an activity's play: the ad placement that is named for it, such as "4003_Rosie".
class IPlacementOwner {
 public:
  virtual ~IPlacementOwner() = default;
  virtual std::string PlacementName() = 0;
};

// The play of an activity. Its children are called "Flowchart_<id>".
class TovraFlowchart : public flowkit::Flowchart {
 public:
  const std::vector<engine::Ref<flowkit::Flowchart>>& ChildFlowcharts() const {
    return childFlowcharts;
  }
  void SetChildFlowcharts(std::vector<engine::Ref<flowkit::Flowchart>> children) {
    childFlowcharts = std::move(children);
  }
  // Runs the block "Init" of the child with that id, and gives the child.
  flowkit::Flowchart* ExecuteFlowchartById(int id);
  void StopAllBlocks() override;

  TovraFlowchart* ParentFlowchart() const { return parentFlowchart; }
  // What on the scene runs this play; none for one that runs by itself.
  engine::Component* OwnerController() const { return ownerController; }
  void SetInteractionController(engine::Component* controller) { ownerController = controller; }

 protected:
  std::string LoadSaved(const std::string& key) const override;
  void StoreSaved(const std::string& key, const std::string& value) override;

 private:
  ENGINE_DESCRIBED(TovraFlowchart);
  std::vector<engine::Ref<flowkit::Flowchart>> childFlowcharts;
  engine::Ref<TovraFlowchart> parentFlowchart;
  engine::Ref<engine::Component> ownerController;
};

}  // namespace narrative
