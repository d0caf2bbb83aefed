#pragma once

#include <functional>
#include <memory>

#include "engine/core/Event.h"
#include "engine/core/SceneObject.h"
#include "engine/graphics/Material.h"
#include "engine/graphics/Sprite.h"

namespace engine {
class ScreenWipe;
}

namespace framework {

// Covers and uncovers the whole screen with a wipe, `Tovra::Transitions()`; the interface takes no
// touches meanwhile. Beside a ScreenWipe.
class TransitionController final : public engine::Component {
 public:
  engine::Event<> EndFadeIn, EndFadeOut;

  // Covers the screen over `seconds`. A fade that runs is stopped without a word.
  void FadeIn(float seconds, std::function<void()> finished = {});
  void FadeOut(float seconds, std::function<void()> finished = {});
  // Covered at once.
  void ForceTransition();
  // 0 is clear, 1 covered.
  float FadeValue() const { return _fadeValue; }

  const std::shared_ptr<engine::Material>& FadeMaterial() const { return _material; }
  void SetFadeMaterial(std::shared_ptr<engine::Material> material);
  // What is clear in it is covered first; without one all is at once.
  engine::Sprite* TransitionTexture() const { return _transitionTexture; }
  void SetTransitionTexture(engine::Sprite* texture);
  // What the cover shows; without one it is black.
  engine::Sprite* PatternTexture() const { return _patternTexture; }
  void SetPatternTexture(engine::Sprite* texture);
  // How softly it ends.
  float FadeBorder() const { return _fadeBorder; }
  void SetFadeBorder(float border);
  // What is opaque is covered first.
  bool Negative() const { return _material->GetFloat("_Negative") > 0; }
  void SetNegative(bool negative);
  // Of the cover, while it's used.
  engine::Color TransitionColor() const { return _transitionColor; }
  void SetTransitionColor(engine::Color color);
  bool UseColor() const { return _useColor; }
  void SetUseColor(bool use);

  void OnCreate() override;
  void OnDisable() override;

 private:
  ENGINE_DESCRIBED(TransitionController);
  void Start(bool covers, float seconds, std::function<void()> finished);
  engine::Routine Fade(bool covers, float seconds, std::function<void()> finished);
  void SetFadeValue(float value);
  void ReturnInput();

  std::shared_ptr<engine::Material> _material;
  engine::Ref<engine::Sprite> _transitionTexture, _patternTexture;
  // The cover opens the way it closed.
  bool _pingPong = true;
  float _fadeBorder = 0.1f;
  engine::Color _transitionColor{1, 1, 1, 1};
  bool _useColor = false;

  engine::RoutineHandle _fadeCoroutine;
  engine::Ref<engine::SceneObject> _eventSystem;
  bool _holdsInput = false;
  float _fadeValue = 0;
};

}  // namespace framework
