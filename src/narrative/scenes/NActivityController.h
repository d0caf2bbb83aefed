#pragma once

#include "engine/core/Component.h"
#include "narrative/scenes/NActivityData.h"
#include "toolkit/camera/CameraDrag.h"

namespace narrative {

class NInteractionControllerBase;

// Shows one activity. Its template is named by the activity's data, and names that data.
class NActivityController : public engine::Component, public toolkit::IFocusable {
 public:
  int Id() const { return data ? data->Id() : 0; }
  NActivityData* Data() const { return data; }
  NInteractionControllerBase* InteractionController() const { return interactionController; }
  void SetAutoSorting(bool sorts) { useAutoSorting = sorts; }

  // What is farther away lies behind.
  void Sort();
  // On the template: a live copy. It takes the activity's items, each once in a scene.
  NActivityController* GenerateInstance(engine::SceneObject* parent) const;

  engine::Vec3 FocusPosition() const override { return Owner()->Position(); }
  const toolkit::FocusSettings& Focus() const override;

  void OnCreate() override;

 protected:
  ENGINE_DESCRIBED(NActivityController);
  engine::Ref<NActivityData> data;
  engine::Ref<NInteractionControllerBase> interactionController;
  bool useAutoSorting = true;
  float fakeOffset = 0;
  bool isTutorial = false;
};

}  // namespace narrative
