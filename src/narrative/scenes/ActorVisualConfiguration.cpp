/*
 * Finds how an actor looks, in two stages. ActorConfigurationHelper picks the actor's asset by
 * name or by character, out of maps that Actors fills from "ActorConfigurations" when it is built.
 * That asset then searches its relations for a name or an id and loads the look from its own
 * folder, so a relation is just a pointer to an asset. The descriptions at the end list the fields
 * that make up the authored data.
 */
#include "narrative/scenes/ActorVisualConfiguration.h"

#include <algorithm>

#include "engine/core/AssetStore.h"
#include "engine/core/GameRun.h"

namespace narrative {

CharacterVisualConfigurationData* ActorVisualConfiguration::Load(
    const VisualConfigurationRelation& relation) const {
  // The relation's name is the path within the folder: for an asset named "Fox" and a relation
  // "Winter" this loads "ActorConfigurationsData/Fox/Winter".
  return engine::Assets::Load<CharacterVisualConfigurationData>(Folder() + "/" +
                                                                relation.configName);
}

CharacterVisualConfigurationData* ActorVisualConfiguration::GetDataByName(
    const std::string& dataName) const {
  auto found =
      std::ranges::find(configurationsData, dataName, &VisualConfigurationRelation::configName);
  return found == configurationsData.end() ? nullptr : Load(*found);
}

CharacterVisualConfigurationData* ActorVisualConfiguration::GetDataById(int id) const {
  // Compares the relation's configId and not the id inside the look. With duplicate ids the first
  // relation in the list wins.
  auto found = std::ranges::find(configurationsData, id, &VisualConfigurationRelation::configId);
  return found == configurationsData.end() ? nullptr : Load(*found);
}

std::vector<CharacterVisualConfigurationData*>
ActorVisualConfiguration::GetCharacterVisualConfigList() const {
  // Goes by the folder and not by configurationsData, so a look that no relation names is in this
  // list too.
  return engine::Assets::LoadAll<CharacterVisualConfigurationData>(Folder());
}

std::vector<CharacterVisualConfigurationData*>
ActorVisualConfiguration::GetConfigurationSetByNameIncidences(const std::string& word) const {
  std::vector<CharacterVisualConfigurationData*> found;
  for (const VisualConfigurationRelation& relation : configurationsData) {
    // A case-sensitive search within the name: "Hat" finds "RedHat" but not "hat_red". An empty
    // word matches each relation.
    if (relation.configName.find(word) != std::string::npos) found.push_back(Load(relation));
  }
  return found;
}

namespace {

struct Actors {
  std::unordered_map<std::string, ActorVisualConfiguration*> byName;
  std::unordered_map<const TovraCharacter*, ActorVisualConfiguration*> byCharacter;

  Actors() {
    for (auto* actor : engine::Assets::LoadAll<ActorVisualConfiguration>("ActorConfigurations")) {
      // emplace leaves an entry that is already there, which lets the first asset win; assigning
      // through [] would let the last one win.
      byName.emplace(actor->CharacterName(), actor);
      // Without this check an asset that has no character would be filed under null and be found
      // for a null character.
      if (actor->Character()) byCharacter.emplace(actor->Character(), actor);
    }
  }
};

template <class Map, class Key>
ActorVisualConfiguration* FindIn(const Map& map, const Key& key) {
  auto found = map.find(key);
  return found == map.end() ? nullptr : found->second;
}

}  // namespace

ActorVisualConfiguration* ActorConfigurationHelper::GetConfigurationForActor(
    const std::string& actorName) {
  return FindIn(engine::State<Actors>().byName, actorName);
}
ActorVisualConfiguration* ActorConfigurationHelper::GetConfigurationForActor(
    const TovraCharacter* character) {
  return FindIn(engine::State<Actors>().byCharacter, character);
}

ENGINE_ENUM(BodyConfigMask, Hair, Skin, Cloth, SkinMovable, HairColor, Sprite, SkinSprite,
            HairWithoutColor, LayeredCloth, ClothLayeredPositionOnly, ClothLayeredSpriteOnly,
            ClothLayeredSortingOnly, ClothHat, Naked, Item, FaceDeco, FaceDecoColor);

ENGINE_TYPE(BodyConfig) {
  BodyConfig::Describe(type, "BodyConfig");
}
ENGINE_TYPE(VisualConfigurationExtraObject) {
  ENGINE_FIELDS(sprite, sortingOrder, positionOffSet, rotationOffset, localScale, color);
}
ENGINE_TYPE(VisualConfigurationChunkData) {
  ENGINE_FIELDS(targetSceneNodeName, sprite, color, enabled, sortingOrder, positionOffSet,
                rotationOffset, localScale, extraObjects);
}
ENGINE_TYPE(CharacterVisualConfigurationData) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(id, influence, configurationName, uniqueId, tag, configurationChunks);
}
ENGINE_TYPE(VisualConfigurationRelation) {
  ENGINE_FIELDS(configName, configId);
}
ENGINE_TYPE(ProductVisualConfiguration) {
  ENGINE_FIELDS(configId, product);
}
ENGINE_TYPE(ActorVisualConfiguration) {
  type.Base<engine::DataAsset>();
  ENGINE_FIELDS(characterName, character, configurationsData);
}

}  // namespace narrative
