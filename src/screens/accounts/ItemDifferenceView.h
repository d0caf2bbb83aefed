#pragma once

#include "engine/core/Component.h"
#include "online/cloud/CloudRecords.h"

namespace engine {
class Label;
class Picture;
}  // namespace engine

namespace screens {

// One tracked item of a save: "x12 coins".
class ItemDifferenceView final : public engine::Component {
 public:
  void Show(const std::string& value, const online::CloudItemsData& item);

  // Copies the row for an item, as the last one below `parent`.
  static void Add(const engine::SceneObject& itemTemplate, engine::SceneObject* parent,
                  const std::string& value, const online::CloudItemsData& item);
  // Destroys every active row.
  static void Clear(engine::SceneObject* parent);

 private:
  ENGINE_DESCRIBED(ItemDifferenceView);
  engine::Ref<engine::Picture> _icon;
  engine::Ref<engine::Label> _differenceValue;
};

}  // namespace screens
