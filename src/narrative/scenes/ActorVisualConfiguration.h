#pragma once

#include <optional>
#include <string>
#include <unordered_map>
#include <vector>

#include "engine/core/Asset.h"
#include "engine/core/Math.h"
#include "engine/graphics/Sprite.h"
#include "monetisation/store_objects/ProductObject.h"
#include "narrative/dialogue/TovraCharacter.h"
#include "narrative/scenes/FlagSet.h"

// How actors can look: hats, hair, things in their paws.
namespace narrative {

// What a look changes.
enum class BodyConfigMask {
  Hair = 1,
  Skin = 2,
  Cloth = 4,
  SkinMovable = 8,
  HairColor = 16,
  Sprite = 32,
  SkinSprite = 64,
  HairWithoutColor = 128,
  LayeredCloth = 256,
  ClothLayeredPositionOnly = 512,
  ClothLayeredSpriteOnly = 1024,
  ClothLayeredSortingOnly = 2048,
  ClothHat = 4096,
  Naked = 8192,
  Item = 16384,
  FaceDeco = 32768,
  FaceDecoColor = 65536,
};
using BodyConfig = FlagSet<BodyConfigMask>;

// A further sprite that comes with a part.
struct VisualConfigurationExtraObject {
  engine::Ref<engine::Sprite> sprite;
  int sortingOrder = 0;
  engine::Vec3 positionOffSet, rotationOffset, localScale;
  engine::Color color;
};

// What one part of the actor, found by its object's name, looks like.
struct VisualConfigurationChunkData {
  std::string targetSceneNodeName;
  engine::Ref<engine::Sprite> sprite;
  engine::Color color;
  bool enabled = true;
  int sortingOrder = 0;
  engine::Vec3 positionOffSet, rotationOffset, localScale{1, 1, 1};
  std::vector<VisualConfigurationExtraObject> extraObjects;
};

// One look.
class CharacterVisualConfigurationData final : public engine::DataAsset {
 public:
  int Id() const { return id; }
  BodyConfig Influence() const { return influence; }
  const std::vector<VisualConfigurationChunkData>& ConfigurationChunks() const {
    return configurationChunks;
  }

 private:
  ENGINE_DESCRIBED(CharacterVisualConfigurationData);
  int id = 0;
  BodyConfig influence;
  std::string configurationName, uniqueId, tag;
  std::vector<VisualConfigurationChunkData> configurationChunks;
};

// A look that goes with something from a store.
struct ProductVisualConfiguration {
  int configId = -1;
  std::optional<monetisation::ProductObject> product;
};

struct VisualConfigurationRelation {
  std::string configName;
  int configId = 0;
};

// The looks of an actor, which lie in "ActorConfigurationsData/" + the asset's name. Lookups give
// none for what does not exist.
class ActorVisualConfiguration final : public engine::DataAsset {
 public:
  const std::string& CharacterName() const { return characterName; }
  TovraCharacter* Character() const { return character; }
  const std::vector<VisualConfigurationRelation>& ConfigurationsNames() const {
    return configurationsData;
  }
  CharacterVisualConfigurationData* GetDataByName(const std::string& dataName) const;
  CharacterVisualConfigurationData* GetDataById(int id) const;
  std::vector<CharacterVisualConfigurationData*> GetCharacterVisualConfigList() const;
  // Of the looks whose names hold the word; none for one that can't be loaded.
  std::vector<CharacterVisualConfigurationData*> GetConfigurationSetByNameIncidences(
      const std::string& word) const;

 private:
  ENGINE_DESCRIBED(ActorVisualConfiguration);
  std::string Folder() const { return "ActorConfigurationsData/" + Name(); }
  CharacterVisualConfigurationData* Load(const VisualConfigurationRelation& relation) const;

  std::string characterName;
  engine::Ref<TovraCharacter> character;
  std::vector<VisualConfigurationRelation> configurationsData;
};

// Finds an actor's looks; of several assets for one actor the first counts.
struct ActorConfigurationHelper {
  static ActorVisualConfiguration* GetConfigurationForActor(const std::string& actorName);
  static ActorVisualConfiguration* GetConfigurationForActor(const TovraCharacter* character);
};

}  // namespace narrative
