#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Component.h"

namespace toolkit {

// A data asset by which scene components of class `W` are found by key. It is filled while the game
// runs, never saved. `V` is a second component on the same objects.
template <class W, class V>
class BaseAssetRecord : public engine::DataAsset {
 public:
  virtual bool RecordIsEmpty() const { return _assetRegistry.empty(); }
  // Fills the registry.
  virtual void Refresh() = 0;

  // None when the key is absent or its component is gone.
  virtual W* GetAssetByKey(const std::string& key) {
    auto found = _assetRegistry.find(key);
    return found == _assetRegistry.end() ? nullptr : found->second.Get();
  }
  virtual W* GetAsset(const std::string& key) { return BaseAssetRecord::GetAssetByKey(key); }
  // Replaces an earlier one of that name.
  virtual void AddToRecord(const std::string& characterName, W* object) {
    _assetRegistry[characterName] = object;
  }
  virtual bool ContainsKey(const std::string& key) const { return _assetRegistry.contains(key); }
  virtual void Remove(const std::string& key) { _assetRegistry.erase(key); }

  // None, not an empty list, for an empty record.
  virtual std::optional<std::vector<std::string>> GetCharacterNames() const {
    if (_assetRegistry.empty()) return std::nullopt;
    std::vector<std::string> names;
    for (const auto& [name, object] : _assetRegistry) names.push_back(name);
    return names;
  }
  virtual std::vector<V*> GetAssets() const {
    std::vector<V*> assets;
    for (const auto& [name, object] : _assetRegistry) {
      if (V* asset = object ? object->template Get<V>() : nullptr) assets.push_back(asset);
    }
    return assets;
  }

 protected:
  std::map<std::string, engine::Ref<W>> _assetRegistry;
};

}  // namespace toolkit
