#pragma once

#include <string>
#include <vector>

#include "engine/core/Asset.h"

namespace toolkit {

// Base of what authoring tools need to know of a new asset's kind.
class AssetCreationInfo : public engine::DataAsset {};

// A new asset on its way from an authoring tool.
class AssetCreationArgs {
 public:
  AssetCreationArgs() = default;
  AssetCreationArgs(std::string name, int id) : Name(std::move(name)), _id(id) {}

  int ID() const { return _id; }
  // 1 at least.
  void SetID(int id) { _id = id < 2 ? 1 : id; }
  // Numbers the name when others have it: "Crate" becomes "Crate (3)" beside a "Crate (2)".
  void ValidateName(const std::vector<std::string>& names);

  std::string Name;
  engine::Ref<AssetCreationInfo> CreationInfo;

 private:
  int _id = 0;
};

}  // namespace toolkit
