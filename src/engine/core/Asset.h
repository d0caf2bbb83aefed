#pragma once

#include <string>

#include "engine/core/Object.h"

namespace engine {

// Something loaded once and shared by all who name it; compared by identity.
class Asset : public Object {
 public:
  const std::string& Name() const override { return _name; }
  // What it is loaded by; empty for a copy.
  const std::string& Path() const { return _path; }
  void SetName(std::string name) { _name = std::move(name); }

 private:
  friend class AssetStore;
  std::string _name;
  std::string _path;
};

// Base of the game's own data: described by ENGINE_TYPE, authored as JSON under assets/data.
class DataAsset : public Asset {};

}  // namespace engine
