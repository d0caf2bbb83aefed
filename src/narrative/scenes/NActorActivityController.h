#pragma once

#include <array>
#include <map>
#include <string>
#include <unordered_map>

#include "engine/motion/Animator.h"
#include "engine/world/SpriteRenderer.h"
#include "narrative/dialogue/NarrativeScenes.h"
#include "narrative/scenes/ActorVisualConfiguration.h"
#include "narrative/scenes/NActivityController.h"

namespace narrative {

// An actor made of many sprites. Names tell which part of it one is: "Skin", "Cloth", "Hair",
// "Sprite_", "Item_" or "FaceDeco_" is in them; a hat's also holds "_hat_". At first it wears what
// its character has for the day.
class NActorActivityController : public NActivityController, public IStageActor {
 public:
  int ActivityId() const override { return Id(); }
  bool IsActor() const override { return data && data->Type() == NActivityType::Actor; }
  engine::SceneObject* Object() const override { return Owner(); }
  engine::Vec3 OriginalScale() const override { return _originalScale; }
  engine::Animator* CharacterAnimator() const override { return characterAnimator; }
  TovraCharacter* DialogueCharacter() const override { return character; }
  engine::Color CharacterNarrativeColor() const override { return characterNarrativeColor; }
  // Without an animator, "Move_In" shows the actor and all else hides it.
  void DoFadeAnimation(const std::string& state, const std::string& eventName) override;
  void TriggerAnimation(std::string trigger);

  // Looks up the parts, once unless it's called again.
  void SetUpRenderers();
  void LoadConfigurationByName(std::string name);
  CharacterVisualConfigurationData* GetConfigById(int id) const;
  void LoadVisualConfig(CharacterVisualConfigurationData* configuration);
  // What was put on last of Skin, Cloth, Hair or HairColor.
  CharacterVisualConfigurationData* GetEquipedConfigByLayer(BodyConfigMask layer) const;
  // Takes away the further sprites that looks have brought.
  void CleanRenderersChilds();

  void OnCreate() override;

 private:
  ENGINE_DESCRIBED(NActorActivityController);
  enum Part { Skin, Cloth, Hair, Sprite, Item, FaceDeco, kPartCount };

  engine::SpriteRenderer* FindPart(Part part, const std::string& name) const;
  void EquipConfiguration(CharacterVisualConfigurationData* configuration);
  void DressPart(const VisualConfigurationChunkData& chunk, BodyConfig influence);
  static void DressCloth(engine::SpriteRenderer& cloth, const VisualConfigurationChunkData& chunk,
                         BodyConfig influence);
  void AddExtraObjects(const VisualConfigurationChunkData& chunk);

  engine::Ref<engine::Animator> transitionAnimator, characterAnimator;
  engine::Color characterNarrativeColor{1, 127 / 255.0f, 78 / 255.0f, 1};
  engine::Ref<TovraCharacter> character;

  std::array<std::unordered_map<std::string, engine::Ref<engine::SpriteRenderer>>, kPartCount>
      _parts;
  std::map<BodyConfigMask, engine::Ref<CharacterVisualConfigurationData>> _equiped;
  bool _renderersInitialized = false;
  engine::Vec3 _originalScale{1, 1, 1};
};

// The scenery behind everybody.
class NBackgroundActivityController final : public NActorActivityController {
 public:
  NBackgroundActivityData* BackgroundData() const {
    return dynamic_cast<NBackgroundActivityData*>(Data());
  }
};

}  // namespace narrative
