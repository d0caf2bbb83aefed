/*
 * Dresses a stage actor by matching the chunks of a look to named sprite renderers under its
 * object. Loads by name end in LoadVisualConfig, which looks the parts up on first use, notes the
 * look for its layers, then lets DressPart and AddExtraObjects work through the chunks in order.
 * The look's influence flags select which properties Apply writes, so the same chunk may replace a
 * part or merely tint it. The maps in _parts have to be filled before a chunk can find its
 * renderer.
 */
#include "narrative/scenes/NActorActivityController.h"

#include "engine/core/GameRun.h"
#include "framework/time/NTimeManager.h"

namespace narrative {

using engine::SceneObject;
using engine::SpriteRenderer;

namespace {

constexpr const char* kEnter = "Move_In";
// Has to contain "Extra_", which CleanRenderersChilds looks for, and none of the keywords below,
// or SetUpRenderers could take an extra object for a part.
constexpr const char* kExtraObject = "Extra_NewRenderer";

// In the order of the parts.
constexpr const char* kKeywords[] = {"Skin", "Cloth", "Hair", "Sprite_", "Item_", "FaceDeco_"};

// What a chunk changes of its part.
enum Change {
  kCleared = 1,
  kActive = 2,
  kSprite = 4,
  kOrder = 8,
  kColor = 16,
  kPlace = 32,
  kScale = 64,
  kColorOfSprite = 128,  // only with a new sprite
};
constexpr int kAll = kCleared | kActive | kSprite | kOrder | kColorOfSprite | kPlace;
constexpr int kHair = kCleared | kActive | kSprite | kPlace;
constexpr int kSkin = kActive | kColor;
constexpr int kLayeredCloth = kActive | kSprite | kOrder | kColor | kPlace;
constexpr int kHeld = kSprite | kOrder | kPlace | kScale;
constexpr int kHat = kActive | kHeld;
constexpr int kFaceDeco = kSprite | kOrder | kPlace;

// Clearing comes before the new sprite, which would otherwise be wiped again. With kSprite, a null
// sprite empties the part as well. kAll on a chunk without a sprite leaves the tint alone, since
// it holds kColorOfSprite but not kColor.
void Apply(SpriteRenderer& part, const VisualConfigurationChunkData& chunk, int changes) {
  SceneObject* object = part.Owner();
  if (changes & kCleared) part.SetPicture(nullptr);
  if (changes & kActive) object->SetActive(chunk.enabled);
  if (changes & kSprite) part.SetPicture(chunk.sprite);
  if (changes & kOrder) part.SetSortingOrder(chunk.sortingOrder);
  if (changes & kColor || (changes & kColorOfSprite && chunk.sprite)) part.SetTint(chunk.color);
  if (changes & kPlace) {
    object->SetLocalPosition(chunk.positionOffSet);
    object->SetLocalEulerAngles(chunk.rotationOffset);
  }
  if (changes & kScale) object->SetLocalScale(chunk.localScale);
}

}  // namespace

// --- On the stage -------------------------------------------------------------------------------

void NActorActivityController::OnCreate() {
  NActivityController::OnCreate();
  _originalScale = Owner()->LocalScale();
  if (characterAnimator) characterAnimator->SetKeepsState(true);
  if (!transitionAnimator) transitionAnimator = Get<engine::Animator>();
  // Without a character, dress data or a current outfit, no look is put on and the sprites stay as
  // they are.
  if (!character || !character->DressDataCollection()) return;
  ActorDressData* outfit =
      character->DressDataCollection()->GetCurrentEvent(framework::NTimeManager::CurrentTime());
  if (!outfit) return;
  for (const std::string& look : outfit->VisualConfigNames()) LoadConfigurationByName(look);
}

void NActorActivityController::DoFadeAnimation(const std::string& state, const std::string&) {
  if (characterAnimator) {
    characterAnimator->Play(state);
  } else {
    Owner()->SetActive(state == kEnter);
  }
}

void NActorActivityController::TriggerAnimation(std::string trigger) {
  if (characterAnimator) characterAnimator->SetTrigger(trigger);
}

// --- Dressing -----------------------------------------------------------------------------------

void NActorActivityController::SetUpRenderers() {
  for (auto& parts : _parts) parts.clear();
  for (SpriteRenderer* renderer : Owner()->GetAllInChildren<SpriteRenderer>(true)) {
    const std::string& name = renderer->Name();
    for (size_t i = 0; i < kPartCount; ++i) {
      if (name.find(kKeywords[i]) == std::string::npos) continue;
      if (_parts[i].emplace(name, renderer).second) break;
    }
  }
  _renderersInitialized = true;
}

SpriteRenderer* NActorActivityController::FindPart(Part part, const std::string& name) const {
  auto found = _parts[part].find(name);
  return found == _parts[part].end() ? nullptr : found->second.Get();
}

void NActorActivityController::LoadConfigurationByName(std::string name) {
  auto* looks = character ? ActorConfigurationHelper::GetConfigurationForActor(character) : nullptr;
  if (!looks) return;
  if (auto* configuration = looks->GetDataByName(name)) LoadVisualConfig(configuration);
}

CharacterVisualConfigurationData* NActorActivityController::GetConfigById(int id) const {
  auto* looks = character ? ActorConfigurationHelper::GetConfigurationForActor(character) : nullptr;
  return looks ? looks->GetDataById(id) : nullptr;
}

// The parts are looked up even when the look is null. Extra objects are added anew on each call,
// so those of earlier looks stay until CleanRenderersChilds is called.
void NActorActivityController::LoadVisualConfig(CharacterVisualConfigurationData* configuration) {
  if (!_renderersInitialized) SetUpRenderers();
  if (!configuration) return;
  EquipConfiguration(configuration);
  for (const VisualConfigurationChunkData& chunk : configuration->ConfigurationChunks()) {
    DressPart(chunk, configuration->Influence());
    AddExtraObjects(chunk);
  }
}

// One look can fill several layers, and a layer outside its influence keeps the look noted before.
// Only the record changes here; the sprites follow in DressPart.
void NActorActivityController::EquipConfiguration(CharacterVisualConfigurationData* configuration) {
  using enum BodyConfigMask;
  for (BodyConfigMask layer :
       {BodyConfigMask::Skin, BodyConfigMask::Cloth, BodyConfigMask::Hair, HairColor}) {
    if (configuration->Influence().Has(layer)) _equiped[layer] = configuration;
  }
}

CharacterVisualConfigurationData* NActorActivityController::GetEquipedConfigByLayer(
    BodyConfigMask layer) const {
  auto found = _equiped.find(layer);
  return found == _equiped.end() ? nullptr : found->second.Get();
}

void NActorActivityController::DressPart(const VisualConfigurationChunkData& chunk,
                                         BodyConfig influence) {
  using Mask = BodyConfigMask;
  const std::string& name = chunk.targetSceneNodeName;
  // The influence is compared as a whole, not tested with Has: a look with further flags goes on
  // to the parts below.
  if (SpriteRenderer* part = FindPart(Sprite, name); part && influence == Mask::Sprite) {
    return Apply(*part, chunk, kAll);
  }
  auto apply = [&](SpriteRenderer* part, Mask flag, int changes) {
    if (part && influence.Has(flag)) Apply(*part, chunk, changes);
  };
  SpriteRenderer* hair = FindPart(Hair, name);
  apply(hair, Mask::Hair, kAll);
  apply(hair, Mask::HairWithoutColor, kHair);
  // Comes after the other two, so the hair is tinted even when the chunk brings no sprite.
  apply(hair, Mask::HairColor, kColor);
  SpriteRenderer* skin = FindPart(Skin, name);
  apply(skin, Mask::Skin, kSkin);
  apply(skin, Mask::SkinMovable, kPlace);
  apply(skin, Mask::SkinSprite, kSprite);
  apply(FindPart(Item, name), Mask::Item, kHeld);
  if (SpriteRenderer* deco = FindPart(FaceDeco, name)) {
    apply(deco, Mask::FaceDeco, kFaceDeco);
    apply(deco, Mask::FaceDecoColor, kColor);
  } else if (SpriteRenderer* cloth = FindPart(Cloth, name)) {
    DressCloth(*cloth, chunk, influence);
  }
}

void NActorActivityController::DressCloth(SpriteRenderer& cloth,
                                          const VisualConfigurationChunkData& chunk,
                                          BodyConfig influence) {
  using enum BodyConfigMask;
  // Hats and Naked end the call here; plain Cloth is put on in full and then goes on to the
  // layered flags.
  if (influence.Has(BodyConfigMask::Cloth)) {
    if (influence.Has(ClothHat)) {
      if (chunk.targetSceneNodeName.find("_hat_") != std::string::npos) Apply(cloth, chunk, kHat);
      return;
    }
    if (influence.Has(Naked)) return Apply(cloth, chunk, kCleared);
    Apply(cloth, chunk, kAll);
  }
  if (!chunk.sprite) return;
  // LayeredCloth includes what the three narrower flags below do, and those can be combined with
  // one another.
  if (influence.Has(LayeredCloth)) return Apply(cloth, chunk, kLayeredCloth);
  if (influence.Has(ClothLayeredPositionOnly)) Apply(cloth, chunk, kPlace);
  if (influence.Has(ClothLayeredSpriteOnly)) Apply(cloth, chunk, kSprite);
  if (influence.Has(ClothLayeredSortingOnly)) Apply(cloth, chunk, kOrder);
}

// Hangs the extras under the first part, in the order of Part, that has the chunk's name; without
// one they are dropped. As direct children of that part they are within reach of
// CleanRenderersChilds.
void NActorActivityController::AddExtraObjects(const VisualConfigurationChunkData& chunk) {
  SpriteRenderer* parent = nullptr;
  for (int part = 0; part < kPartCount && !parent; ++part) {
    parent = FindPart(static_cast<Part>(part), chunk.targetSceneNodeName);
  }
  if (!parent) return;
  for (const VisualConfigurationExtraObject& extra : chunk.extraObjects) {
    auto* object = new SceneObject(kExtraObject, parent->Owner());
    auto* renderer = object->Add<SpriteRenderer>();
    renderer->SetPicture(extra.sprite);
    renderer->SetSortingOrder(extra.sortingOrder);
    renderer->SetTint(extra.color);
    object->SetPosition(extra.positionOffSet);
    object->SetRotation(engine::Quat::Euler(extra.rotationOffset));
    object->SetLocalScale(extra.localScale);
  }
}

// Reaches only direct children of the renderers in _parts, so it finds nothing before
// SetUpRenderers has run.
void NActorActivityController::CleanRenderersChilds() {
  for (const auto& parts : _parts) {
    for (const auto& [name, renderer] : parts) {
      if (!renderer) continue;
      // Walks a copy, because destroying a child may alter the list itself.
      for (SceneObject* child : std::vector(renderer->Owner()->Children())) {
        if (child->Name().find("Extra_") != std::string::npos) engine::Destroy(child);
      }
    }
  }
}

ENGINE_TYPE(NActorActivityController) {
  type.Base<NActivityController>();
  ENGINE_FIELDS(transitionAnimator, characterAnimator, characterNarrativeColor, character);
  ENGINE_METHODS(TriggerAnimation, LoadConfigurationByName);
}
ENGINE_TYPE(NBackgroundActivityController) {
  type.Base<NActorActivityController>();
}

}  // namespace narrative
