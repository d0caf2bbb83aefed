#pragma once

#include <cstdint>
#include <unordered_map>
#include <vector>

#include "engine/core/SceneObject.h"
#include "engine/world/Drawable.h"

namespace engine {

class SortingGroup;
class SpriteMask;

// What one camera sees, in drawing order. Keep it: its memory is reused.
class DrawOrder {
 public:
  // Its place among the things of one group; later ones are drawn over earlier ones.
  struct Key {
    uint64_t layerAndOrder = 0;
    uint64_t nearness = 0;  // then the younger one
    auto operator<=>(const Key&) const = default;
    int Layer() const { return static_cast<int>(uint32_t(layerAndOrder >> 32) ^ kSign); }
    int Order() const { return static_cast<int>(uint32_t(layerAndOrder) ^ kSign); }
    float Distance() const;
    static constexpr uint32_t kSign = 0x80000000u;
  };

  void Gather(const Camera& camera);
  void Draw(DrawList& list, const Camera& camera);

  // The place of an object's picture from the outermost group inwards: comparing two of them tells
  // which is in front. The picture is the object's own or else the first one below it.
  static std::vector<Key> PlaceOf(const SceneObject* object, const Camera& camera);

 private:
  struct Entry {
    uint32_t scope;
    uint32_t group;  // the scope that this entry stands for; 0 for a drawable
    Key key;
    Drawable* drawable;
  };
  // The whole picture is scope 0, each group with something in it another one.
  struct Scope {
    uint32_t parent = 0;
    uint32_t first = 0, end = 0;
    std::vector<const SpriteMask*> masks;
  };

  static Key MakeKey(int layer, int order, float distance, uint64_t id);
  static SortingGroup* GroupOf(const SceneObject* object);
  uint32_t ScopeOf(SortingGroup* group, const Camera& camera);
  uint32_t AddScope(uint32_t parent);
  void DrawScope(uint32_t scope, DrawList& list, const Camera& camera);
  // False when the masks hide it wholly.
  bool ApplyMasks(uint32_t scope, MaskInteraction interaction, DrawList& list);

  std::vector<Entry> _entries;
  std::vector<Scope> _scopes;
  uint32_t _scopeCount = 0;
  std::vector<SortingGroup*> _groups;  // by scope
  uint32_t _openMasks = 0;             // the scope whose masks the list applies, plus one
};

}  // namespace engine
