#pragma once

#include <vector>

#include "framework/tools/TovraToolManager.h"

namespace framework {

// Initialises every tool of the loaded scenes as soon as it is created, and outlives scene loads.
// Put it on an object of its own. A scene works without one too.
class TovraManager : public engine::Component {
 public:
  static TovraManager* Instance();

  // None when there is no such tool.
  template <class T>
  static T* GetManager() {
    TovraManager* manager = Instance();
    if (!manager) return nullptr;
    for (TovraToolManager* tool : manager->_managers) {
      if (T* found = dynamic_cast<T*>(tool)) return found;
    }
    return nullptr;
  }

  void OnCreate() override;

 private:
  std::vector<engine::Ref<TovraToolManager>> _managers;
};

}  // namespace framework
