#pragma once

#include <memory>
#include <string>
#include <unordered_set>
#include <vector>

#include "engine/core/AssetStore.h"
#include "engine/core/Scene.h"

namespace engine {

class TemplateBuilder;

// Builds a scene piece by piece, so that the frames go on meanwhile.
class SceneBuild {
 public:
  SceneBuild(AssetStore& assets, int index);
  // Frees what was built unless it was taken.
  ~SceneBuild();

  // Does a few hundredths of a frame's work; false when there was none left. Throws AssetError.
  bool Step();
  // 0..1.
  float Progress() const;
  // None when there is no such scene.
  std::unique_ptr<Scene> Take() { return std::move(_scene); }

 private:
  void Visit(const Json& json);
  bool ReadTemplate();

  AssetStore& _assets;
  std::string _file;
  const Json* _roots = nullptr;
  std::unique_ptr<Scene> _scene;
  std::unique_ptr<TemplateBuilder> _builder;
  size_t _visited = 0, _begun = 0;               // of the roots
  std::vector<std::string> _templates;           // still to read, the next one last
  std::unordered_set<std::string> _known;        // those whose own templates were looked for
  std::vector<std::unique_ptr<Json>> _expanded;  // of each root
};

}  // namespace engine
